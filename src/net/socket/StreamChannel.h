// StreamChannel: what the channels over TCP have in common.
#pragma once

#include "engine/net/TcpStream.h"
#include "net/socket/AChannel.h"

namespace Network {

class StreamChannel : public AChannel {
    DESCRIBED(StreamChannel)
    bool HasArrived(std::uint32_t mark) const override {
        return stream_ && stream_->HasArrived(mark);
    }
    void SendNow() override;

protected:
    StreamChannel(const std::string& address, ErrorCode whenNobodyAnswers, ErrorCode whenItBreaks);
    virtual void Begin() = 0; // the other end is there
    // Takes the next message, if it is whole, off the front of what has come in.
    virtual std::optional<std::string> Take(std::string& bytes) = 0;
    void Write(std::string_view bytes) { stream_->Send(bytes); }

private:
    void Step() override;
    std::uint32_t Mark() const override { return stream_->Mark(); }

    std::optional<engine::TcpStream> stream_;
    ErrorCode whenItBreaks_;
    bool hasBegun_ = false;
};

} // namespace Network
