// UsualKcp: the other end as many write it: it answers and sends in rounds of 20 ms or, when it is
// an eager one, also as soon as its window moves; and it hands over a message only once all of it
// lies in its receive window. Plain and slow, to measure and test Kcp against.
#pragma once

#include <cstdint>
#include <cstring>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

// Cuts messages into numbered segments and repeats these until they are acknowledged, while it
// puts the segments of the other end back in order. Send() only queues: Flush() sends, called by
// Update() and, for an eager one, by Input(). What arrives goes from Input() to early_, through
// Order() to received_ and out by Receive(). The caller has to keep calling Update() with the
// time, as now_ stamps segments and measures round trips. Output must copy what it wants to keep,
// since its view ends with the call.
class UsualKcp {
public:
    using Output = std::function<void(std::string_view datagram)>;
    UsualKcp(std::uint32_t conversation, bool isEager, Output output)
        : conversation_(conversation), isEager_(isEager), output_(std::move(output)) {}

    void Send(std::string_view message) {
        // Rounds up: 1000 bytes make pieces of 676 and 324 with the fragments 1 and 0, which count
        // what still follows. An empty message makes none.
        int count = int((message.size() + Most - 1) / Most);
        for (int i = 0; i < count; ++i)
            queue_.push_back({std::string(message.substr(i * Most, Most)), count - 1 - i});
    }
    int Waiting() const { return int(queue_.size() + sent_.size()); }

    void Input(std::string_view datagram) {
        std::uint32_t first = una_, latest = 0, latestTime = 0;
        bool hasAcknowledged = false;
        while (datagram.size() >= sizeof(Header)) {
            Header header;
            std::memcpy(&header, datagram.data(), sizeof header);
            std::string data(datagram.substr(sizeof header, header.size));
            datagram.remove_prefix(sizeof header + header.size);
            remoteWindow_ = header.window;
            sent_.erase(sent_.begin(), sent_.lower_bound(header.una));
            if (header.command == 82) {
                Measure(int(now_ - header.time));
                sent_.erase(header.number);
                if (!std::exchange(hasAcknowledged, true) || header.number > latest)
                    latest = header.number, latestTime = header.time;
            } else if (header.command == 81 && header.number < next_ + Window) {
                // Also for a segment that was here before, since its first acknowledgement may be
                // lost; without a new one the other end would keep repeating it.
                acknowledgements_.push_back({header.number, header.time});
                if (header.number >= next_)
                    early_.try_emplace(header.number, Segment{data, header.fragment});
            }
            una_ = sent_.empty() ? number_ : sent_.begin()->first;
        }
        // Once per datagram. If 3, 4 and 5 left at 100 and 5 is acknowledged, 3 and 4 are
        // overtaken; a 4 sent again at 120 is not, as it left later.
        if (hasAcknowledged)
            for (auto& [number, segment] : sent_)
                if (number < latest && segment.time <= latestTime)
                    ++segment.overtaken;
        Order();
        if (isEager_ && una_ != first)
            Flush();
    }

    std::optional<std::string> Receive() {
        // A front fragment of 2 needs three pieces here. So a message may have 128 at most, which
        // is all that received_ holds.
        if (received_.empty() || int(received_.size()) <= received_.front().fragment)
            return std::nullopt;
        // A full window was told as 0 free places, for which the other end may have stopped, so
        // the next Flush() has to tell of the new room.
        tellsRoom_ |= received_.size() >= Window;
        std::string message;
        for (bool isLast = false; !isLast; received_.pop_front()) {
            message += received_.front().data;
            isLast = received_.front().fragment == 0;
        }
        Order();
        return message;
    }

    void Update(std::uint32_t now) {
        now_ = now;
        if (now - round_ >= Interval) {
            round_ = now;
            Flush();
        }
    }

private:
    static constexpr std::uint32_t Interval = 20, Window = 128, SendWindow = 64;
    static constexpr std::size_t Mtu = 700, Most = Mtu - 24;
    // Goes out as it lies in memory: 24 bytes without gaps, which Most counts on.
    struct Header {
        std::uint32_t conversation;
        std::uint8_t command, fragment;
        std::uint16_t window;
        std::uint32_t time, number, una, size;
    };
    struct Segment {
        std::string data;
        int fragment = 0;
        std::uint32_t time = 0, resendAt = 0, wait = 0;
        int timesSent = 0, overtaken = 0;
    };

    void Measure(int time) {
        // Comes before roundTrip_ changes, as it needs the old mean; a mean of 0 says that there
        // is none yet. A first 80 gives a deviation of 40 and a timeout of 80 + 160 = 240; a 120
        // after it gives 40, 85 and 245.
        deviation_ =
            roundTrip_ == 0 ? time / 2 : (3 * deviation_ + std::abs(time - roundTrip_)) / 4;
        roundTrip_ = std::max(1, roundTrip_ == 0 ? time : (7 * roundTrip_ + time) / 8);
        timeout_ =
            std::uint32_t(std::max(30, roundTrip_ + std::max(int(Interval), 4 * deviation_)));
    }

    // What can be read in order, as far as there is room for it.
    void Order() {
        while (received_.size() < Window && early_.contains(next_))
            received_.push_back(std::move(early_.extract(next_++).mapped()));
    }

    void Flush() {
        std::string datagram;
        auto add = [&](Header header, const std::string& data) {
            if (datagram.size() + sizeof header + data.size() > Mtu)
                output_(std::exchange(datagram, {}));
            datagram.append(reinterpret_cast<const char*>(&header), sizeof header) += data;
        };
        auto free = std::uint16_t(Window - received_.size());
        for (auto [number, time] : std::exchange(acknowledgements_, {}))
            add({conversation_, 82, 0, free, time, number, next_, 0}, "");
        if (std::exchange(tellsRoom_, false))
            add({conversation_, 84, 0, free, 0, 0, next_, 0}, "");
        // With una_ 10 and 5 free places over there, numbers up to 14 go out. With 0 none do,
        // though those in sent_ are still repeated.
        for (; !queue_.empty() && number_ < una_ + std::min(SendWindow, remoteWindow_); ++number_) {
            sent_.emplace(number_, std::move(queue_.front()));
            queue_.pop_front();
        }
        for (auto& [number, segment] : sent_) {
            bool isLate = segment.timesSent > 0 && int(now_ - segment.resendAt) >= 0;
            // A segment goes out when it is new, when its wait is over, which then grows by half
            // (200, 300, 450), or when it was overtaken, but that counts only up to five sendings.
            if (segment.timesSent == 0)
                segment.wait = timeout_;
            else if (isLate)
                segment.wait += segment.wait / 2;
            else if (segment.overtaken < 1 || segment.timesSent > 5)
                continue;
            ++segment.timesSent;
            segment.overtaken = 0;
            segment.time = now_;
            segment.resendAt = now_ + segment.wait;
            add({conversation_, 81, std::uint8_t(segment.fragment), free, now_, number, next_,
                 std::uint32_t(segment.data.size())},
                segment.data);
        }
        if (!datagram.empty())
            output_(datagram);
    }

    std::uint32_t conversation_;
    bool isEager_;
    Output output_;
    std::uint32_t now_ = 0, round_ = 0;
    std::deque<Segment> queue_;             // still to be sent
    std::map<std::uint32_t, Segment> sent_; // not yet acknowledged
    std::uint32_t una_ = 0, number_ = 0, remoteWindow_ = Window, timeout_ = 200;
    int roundTrip_ = 0, deviation_ = 0;
    std::map<std::uint32_t, Segment> early_;
    std::deque<Segment> received_;
    std::uint32_t next_ = 0;
    bool tellsRoom_ = false;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> acknowledgements_;
};
