// SPDX-License-Identifier: MIT
pragma solidity ^0.8.24;

/// Things of which there is only one each (ERC-721). Who makes the contract hands them out.
contract Deed {
    event Transfer(address indexed from, address indexed to, uint256 indexed id);
    event Approval(address indexed owner, address indexed spender, uint256 indexed id);

    string public name;
    string public symbol;
    string private base;
    address private immutable issuer;
    mapping(uint256 => address) private owners;
    mapping(address => uint256) public balanceOf;
    mapping(uint256 => address) public getApproved;

    constructor(string memory name_, string memory symbol_, string memory base_) {
        (name, symbol, base, issuer) = (name_, symbol_, base_, msg.sender);
    }

    function supportsInterface(bytes4 id) external pure returns (bool) {
        return id == 0x01ffc9a7 || id == 0x80ac58cd || id == 0x5b5e139f;
    }

    function ownerOf(uint256 id) public view returns (address owner) {
        owner = owners[id];
        require(owner != address(0), "no such deed");
    }

    function tokenURI(uint256 id) external view returns (string memory) {
        ownerOf(id);
        return string.concat(base, text(id), ".json");
    }

    function mint(address to, uint256 id) external {
        require(msg.sender == issuer && to != address(0) && owners[id] == address(0), "not to be had");
        (owners[id], balanceOf[to]) = (to, balanceOf[to] + 1);
        emit Transfer(address(0), to, id);
    }

    function approve(address spender, uint256 id) external {
        require(msg.sender == ownerOf(id), "not yours");
        getApproved[id] = spender;
        emit Approval(msg.sender, spender, id);
    }

    function transferFrom(address from, address to, uint256 id) external {
        require(from == ownerOf(id) && (msg.sender == from || msg.sender == getApproved[id]), "not yours");
        require(to != address(0), "nobody");
        delete getApproved[id];
        (balanceOf[from], balanceOf[to], owners[id]) = (balanceOf[from] - 1, balanceOf[to] + 1, to);
        emit Transfer(from, to, id);
    }

    function text(uint256 number) private pure returns (string memory) {
        if (number == 0) return "0";
        uint256 length;
        for (uint256 rest = number; rest > 0; rest /= 10) length++;
        bytes memory digits = new bytes(length);
        for (; number > 0; number /= 10) digits[--length] = bytes1(uint8(48 + number % 10));
        return string(digits);
    }
}
