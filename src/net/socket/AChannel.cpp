/*
 * Picks a transport by the address's prefix and drives it in FixedStep: Update runs the
 * transport's Step, then checks the connect timeout, then reports a failure. OnError only records
 * the code, so listeners hear of it from Update alone.
 */
#include "net/socket/AChannel.h"

#include "engine/scene/Frame.h"
#include "net/socket/KChannel.h"
#include "net/socket/TChannel.h"
#include "net/socket/WChannel.h"

namespace Network {

DESCRIBE(AChannel, Object)

using engine::Stage;

Ref<AChannel> AChannel::Open(const std::string& address) {
    if (address.starts_with("tcp://"))
        return Create<TChannel>(address.substr(6));
    if (address.starts_with("ws://"))
        return Create<WChannel>(address.substr(5));
    return Create<KChannel>(address);
}

// Cast through int64, as a double beyond 32 bits can't go straight to uint32. It wraps after some
// 49.7 days, which the unsigned subtraction in Update survives.
std::uint32_t AChannel::Now() { return std::uint32_t(std::int64_t(Clock::SinceStart() * 1000)); }

AChannel::AChannel(ErrorCode whenNobodyAnswers) : whenNobodyAnswers_(whenNobodyAnswers) {
    engine::OnStage(Stage::FixedStep, {this, &AChannel::Update});
}

std::optional<std::uint32_t> AChannel::Send(const std::string& message) {
    if (!isConnected_)
        return std::nullopt;
    if (!Put(message))
        Log::Error(
            Format("a message of {0} bytes can't be sent to the game server", message.size()));
    return Mark();
}

void AChannel::OnConnect() {
    // The flag is set before the callback, so listeners can already Send from within it.
    if (!std::exchange(isConnected_, true))
        engine::Guarded("the connection to the game server", [&] { ConnectCallback(); });
}

void AChannel::OnError(ErrorCode code) {
    if (!HasFailed())
        error_ = code;
}

void AChannel::Update() {
    Ref<AChannel> self = this; // listeners may end it
    if (!HasFailed())
        Step();
    if (!self)
        return;
    if (!isConnected_ && Now() - createTime_ > ConnectTimeout)
        OnError(whenNobodyAnswers_);
    if (HasFailed()) {
        engine::OffStage(Stage::FixedStep, {this, &AChannel::Update});
        ErrorCallback(error_);
    }
}

} // namespace Network
