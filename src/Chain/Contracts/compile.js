// Turns the contracts beside it into contracts.json. Only needed after a change of theirs:
//   npm install --no-save solc@0.8.39 && node compile.js
const { readFileSync, writeFileSync } = require('fs')
const { compile } = require('solc')

const names = ['Coin', 'Deed', 'Collectibles']
const output = JSON.parse(compile(JSON.stringify({
  language: 'Solidity',
  sources: Object.fromEntries(names.map(name => [name, { content: readFileSync(`${__dirname}/${name}.sol`, 'utf8') }])),
  settings: {
    evmVersion: 'cancun',
    optimizer: { enabled: true, runs: 200 },
    metadata: { bytecodeHash: 'none', appendCBOR: false },
    outputSelection: { '*': { '*': ['evm.bytecode.object'] } },
  },
})))
const errors = (output.errors ?? []).filter(error => error.severity === 'error')
if (errors.length) throw new Error(errors.map(error => error.formattedMessage).join('\n'))
const code = Object.fromEntries(names.map(name => [name, output.contracts[name][name].evm.bytecode.object]))
writeFileSync(`${__dirname}/contracts.json`, JSON.stringify(code, null, 2) + '\n')
for (const name of names) console.log(`${name}: ${code[name].length / 2} bytes`)
