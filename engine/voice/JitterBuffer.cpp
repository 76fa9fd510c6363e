#include "engine/voice/JitterBuffer.h"

#include "engine/voice/VoiceCodec.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

// -- As it travels: the number, whether it is the last one, how long the frame is, both frames ---------

static constexpr std::size_t head = 5;

std::string VoicePacket::Write() const {
    return std::string{char(number & 255), char(number >> 8), char(isLast),
                       char(frame.size() & 255), char(frame.size() >> 8)} +
           frame + before;
}
VoicePacket VoicePacket::Read(std::string_view data) {
    if (data.size() <= head)
        return {};
    auto byte = [&](int i) { return std::uint8_t(data[std::size_t(i)]); };
    std::size_t size = byte(3) | std::size_t(byte(4)) << 8;
    if (size > data.size() - head)
        return {};
    return {std::uint16_t(byte(0) | byte(1) << 8), byte(2) != 0,
            std::string(data.substr(head, size)), std::string(data.substr(head + size))};
}

// -- In ---------------------------------------------------------------------------------------------

void JitterBuffer::Put(VoicePacket packet, double now) {
    constexpr long isAnother = 500; // so far away only a voice that has begun anew is
    long number = newest_ + std::int16_t(packet.number - std::uint16_t(newest_));
    if (!hasBegun_ || std::abs(number - newest_) > isAnother) {
        waiting_.clear();
        isPlaying_ = false;
        hasBegun_ = true;
        newest_ = next_ = number = long(packet.number);
        earliest_ = now - double(number) * VoiceCodec::Seconds;
    }
    newest_ = std::max(newest_, number);
    if (std::exchange(hasPaused_, packet.isLast))
        // The speaker's clock may have stood still in the pause.
        earliest_ = now - double(number) * VoiceCodec::Seconds;
    Measure(number, now);
    if (number >= next_)
        waiting_.try_emplace(number, std::move(packet.frame), packet.isLast);
    if (number > next_ && !packet.before.empty())
        waiting_.try_emplace(number - 1, std::move(packet.before), false);
}

// How late it is beside the quickest ones, and so how long to wait for others.
void JitterBuffer::Measure(long number, double now) {
    constexpr double forgets = 0.998, drifts = 1e-5; // a packet; half of it in seven seconds
    constexpr int most = 25;
    double started = now - double(number) * VoiceCodec::Seconds;
    if (started > earliest_ + 1)
        earliest_ = started; // there was a pause, whose beginning got lost
    earliest_ = std::min(earliest_ + drifts, started);
    late_ = std::max(late_ * forgets, started - earliest_);
    depth_ = std::clamp(int(std::ceil(late_ / VoiceCodec::Seconds)) + 1, 2, most);
}

// -- Out --------------------------------------------------------------------------------------------

// After the network has held everything up, what is old isn't worth hearing.
void JitterBuffer::CatchUp() {
    constexpr int tolerated = 10;
    if (waiting_.rbegin()->first - next_ <= depth_ + tolerated)
        return;
    next_ = waiting_.rbegin()->first - depth_;
    waiting_.erase(waiting_.begin(), waiting_.lower_bound(next_));
}

JitterBuffer::Next JitterBuffer::Miss() {
    constexpr int most = 5; // then there is nothing to go on from
    if (!waiting_.empty()) {
        missed_ = 0;
        ++next_;
        return {Next::Lost, ""};
    }
    if (++missed_ <= most)
        return {Next::Lost, ""};
    missed_ = 0;
    isPlaying_ = false;
    return {};
}

JitterBuffer::Next JitterBuffer::Take() {
    if (!isPlaying_) {
        bool isWhole = std::ranges::any_of(waiting_, [](auto& one) { return one.second.isLast; });
        if (waiting_.empty() || (int(waiting_.size()) < depth_ && !isWhole))
            return {};
        isPlaying_ = true;
        next_ = waiting_.begin()->first;
    }
    if (!waiting_.empty())
        CatchUp();
    auto found = waiting_.find(next_);
    if (found == waiting_.end())
        return Miss();
    missed_ = 0;
    ++next_;
    Next next{Next::Frame, std::move(found->second.frame)};
    isPlaying_ = !found->second.isLast;
    waiting_.erase(found);
    return next;
}

} // namespace engine
