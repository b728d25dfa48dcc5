// SPDX-License-Identifier: MIT
pragma solidity ^0.8.24;

/// Figures of several kinds, any number of each (ERC-1155). Who makes the contract hands them out.
contract Collectibles {
    event TransferSingle(address indexed operator, address indexed from, address indexed to, uint256 id, uint256 value);
    event ApprovalForAll(address indexed owner, address indexed operator, bool approved);

    string private address_;
    address private immutable issuer;
    mapping(uint256 => mapping(address => uint256)) private owned;
    mapping(address => mapping(address => bool)) public isApprovedForAll;

    constructor(string memory uri_) {
        (address_, issuer) = (uri_, msg.sender);
    }

    function supportsInterface(bytes4 id) external pure returns (bool) {
        return id == 0x01ffc9a7 || id == 0xd9b67a26 || id == 0x0e89341c;
    }

    /// Readers put the id in place of {id}.
    function uri(uint256) external view returns (string memory) {
        return address_;
    }

    function balanceOf(address owner, uint256 id) external view returns (uint256) {
        return owned[id][owner];
    }

    function mint(address to, uint256 id, uint256 value) external {
        require(msg.sender == issuer && to != address(0), "not to be had");
        owned[id][to] += value;
        emit TransferSingle(msg.sender, address(0), to, id, value);
    }

    function setApprovalForAll(address operator, bool approved) external {
        isApprovedForAll[msg.sender][operator] = approved;
        emit ApprovalForAll(msg.sender, operator, approved);
    }

    function safeTransferFrom(address from, address to, uint256 id, uint256 value, bytes calldata data) external {
        require(msg.sender == from || isApprovedForAll[from][msg.sender], "not yours");
        require(to != address(0), "nobody");
        owned[id][from] -= value;
        owned[id][to] += value;
        emit TransferSingle(msg.sender, from, to, id, value);
        if (to.code.length > 0) require(
            Receiver(to).onERC1155Received(msg.sender, from, id, value, data) == Receiver.onERC1155Received.selector, "refused");
    }
}

interface Receiver {
    function onERC1155Received(address operator, address from, uint256 id, uint256 value, bytes calldata data) external returns (bytes4);
}
