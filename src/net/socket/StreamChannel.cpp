/*
 * Drives one TCP stream for the channels built on it. Step moves bytes, calls Begin once when TCP
 * is up, then hands on whole messages until Take finds none.
 */
#include "net/socket/StreamChannel.h"

namespace Network {

DESCRIBE(StreamChannel, AChannel)

StreamChannel::StreamChannel(const std::string& address, ErrorCode whenNobodyAnswers,
                             ErrorCode whenItBreaks)
    : AChannel(whenNobodyAnswers), whenItBreaks_(whenItBreaks) {
    if (auto stream = engine::TcpStream::Connect(address)) {
        stream_ = std::move(*stream);
    } else {
        Log::Warning(stream.error());
        OnError(whenNobodyAnswers);
    }
}

void StreamChannel::SendNow() {
    if (IsConnected() && !HasFailed() && !stream_->Write())
        OnError(whenItBreaks_);
}

void StreamChannel::Step() {
    Ref<StreamChannel> self = this;
    if (auto moved = stream_->Update(); !moved) {
        Log::Warning(moved.error());
        // IsConnected is the channel's own state, so a break during a WebSocket handshake still
        // counts as nobody answering.
        return OnError(IsConnected() ? whenItBreaks_ : whenNobodyAnswers_);
    }
    if (stream_->IsConnected() && !std::exchange(hasBegun_, true))
        Begin();
    // ReadCallback may end the channel, so self is asked before a member is touched again.
    while (self && !HasFailed()) {
        auto message = Take(stream_->received);
        if (!message)
            return;
        ReadCallback(*message);
    }
}

} // namespace Network
