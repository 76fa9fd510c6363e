// ErrorCode: why a link to the game server ended.
#pragma once

namespace Network {

enum class ErrorCode : int {
    ERR_Success = 0,
    ERR_SocketReset = 10052,        // the server sent a message without content
    ERR_PacketParserError = 100005, // the server sent what is no frame
    ERR_KcpCantConnect = 102005,    // no word from the server in time
    ERR_PeerDisconnect = 102008,    // TCP
    ERR_SocketCantSend = 102009,
    ERR_SocketError = 102010,             // no socket, or no such address
    ERR_KcpWaitSendSizeTooLarge = 102011, // far more is sent than gets through
    ERR_WebsocketPeerReset = 103001,
    ERR_WebsocketMessageTooBig = 103002,
    ERR_WebsocketConnectError = 103004,
    ERR_WebsocketRecvError = 103006,
};

} // namespace Network
