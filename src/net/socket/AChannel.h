// AChannel: a conversation with the game server in whole messages, whatever carries them. It moves in
// every fixed step and tells of what happens there. Session puts messages on it.
#pragma once

#include "net/socket/ErrorCode.h"

namespace Network {

class AChannel : public Object {
    DESCRIBED(AChannel)
    // "127.0.0.1:7000" speaks KCP; "tcp://127.0.0.1:7000" and "ws://127.0.0.1:7000/rooms" what they say.
    static Ref<AChannel> Open(const std::string& address);

    static constexpr std::uint32_t ConnectTimeout = 10000; // milliseconds

    Callback<> ConnectCallback;
    Callback<std::string> ReadCallback; // each message
    Callback<ErrorCode> ErrorCallback;  // once; nothing comes after it

    // A mark for HasArrived; none before it is connected, when the message is dropped.
    std::optional<std::uint32_t> Send(const std::string& message);
    virtual bool HasArrived(std::uint32_t mark) const = 0;
    virtual void SendNow() = 0; // what else waits for the next step

    // How many seconds ago the message that is being read was sent, as far as its link tells.
    static double Age() { return age_; }

protected:
    explicit AChannel(ErrorCode whenNobodyAnswers);
    virtual void Step() = 0;
    virtual bool Put(const std::string& message) = 0; // false: not of this length
    virtual std::uint32_t Mark() const = 0;
    bool IsConnected() const { return isConnected_; }
    void OnConnect();             // whoever hears of it may end the channel
    void OnError(ErrorCode code); // told after this step or the next, so that nobody loses the link
                                  // while using it
    bool HasFailed() const { return error_ != ErrorCode::ERR_Success; }
    static std::uint32_t Now(); // milliseconds
    const ErrorCode whenNobodyAnswers_;
    static inline double age_ = 0;

private:
    void Ending() override { SendNow(); } // somebody's goodbye may be the last thing that was said
    void Update();
    std::uint32_t createTime_ = Now();
    bool isConnected_ = false;
    ErrorCode error_ = ErrorCode::ERR_Success;
};

} // namespace Network
