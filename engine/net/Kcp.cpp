/*
 * Carries messages reliably and in order over datagrams that may get lost, doubled or overtaken.
 * Send cuts a message into numbered segments and queues them; Update sends what is due, and with
 * it acknowledgements and news of the window. Input takes the peer's datagrams, drops what arrived
 * from outgoing_ and joins incoming_ into messages, which Receive hands out. Nothing leaves except
 * through Update, which must therefore be called again and again, and whose time is the clock for
 * every timeout.
 */
#include "engine/net/Kcp.h"

#include <bit>
#include <cstring>

namespace engine {

// As it travels, little-endian.
struct Kcp::Header {
    // The fields are copied to and from the wire as they lie here, 24 bytes without gaps, so their
    // order and sizes are the protocol.
    std::uint32_t conversation;
    std::uint8_t command;
    // How many segments of the same message still follow; 0 marks the last.
    std::uint8_t fragment;
    std::uint16_t window; // how many more segments the sender of this can take
    // A push carries the time of its sending, and its acknowledgement brings the same time back.
    std::uint32_t time;
    std::uint32_t number;
    std::uint32_t next; // the sender of this has every segment below it
    std::uint32_t size;
};

namespace {

enum Command : std::uint8_t { Push = 81, Acknowledge = 82, AskWindow = 83, TellWindow = 84 };

// Milliseconds.
constexpr int ShortestTimeout = 30, LongestTimeout = 60000;
constexpr int PeerInterval = 20; // many peers answer only so often
constexpr int FirstProbe = 7000, LongestProbe = 120000;

constexpr int MaxFastResends = 5; // of a segment; from then on only timeouts count

// How far `a` is ahead of `b`. Times and numbers wrap around.
std::int32_t Ahead(std::uint32_t a, std::uint32_t b) { return std::int32_t(a - b); }

} // namespace

Kcp::Kcp(std::uint32_t conversation, const Settings& settings, Output output)
    : conversation_(conversation), settings_(settings), output_(std::move(output)) {}

// -- Receiving ---------------------------------------------------------------------------------------

// Cuts the next segment off.
bool Kcp::Next(std::string_view& datagram, Header& header, std::string_view& data) {
    static_assert(sizeof(Header) == HeaderSize && std::endian::native == std::endian::little);
    if (datagram.size() < HeaderSize)
        return false;
    // Copied rather than cast, since the bytes may lie at any address.
    std::memcpy(&header, datagram.data(), HeaderSize);
    datagram.remove_prefix(HeaderSize);
    // The size comes from the peer and is checked before anything is cut off by it.
    if (header.size > datagram.size() || header.command < Push || header.command > TellWindow)
        return false;
    data = datagram.substr(0, header.size);
    datagram.remove_prefix(header.size);
    return true;
}

std::optional<std::uint32_t> Kcp::Conversation(std::string_view datagram) {
    Header header;
    std::string_view data;
    return Next(datagram, header, data) ? std::optional(header.conversation) : std::nullopt;
}

bool Kcp::Begins(std::string_view datagram) {
    Header header;
    std::string_view data;
    return Next(datagram, header, data) && header.command == Push && header.number == 0;
}

// Where KCP has its command they have a 0.
std::string Kcp::Wrap(const Beside& beside) {
    // The fifth byte stays 0. Commands run from 81 to 84, so Next refuses such a datagram and
    // Unwrap knows it by that byte.
    std::string datagram(sizeof(beside.conversation) + 1, '\0');
    std::memcpy(datagram.data(), &beside.conversation, sizeof(beside.conversation));
    return datagram.append(beside.data);
}
std::optional<Kcp::Beside> Kcp::Unwrap(std::string_view datagram) {
    constexpr std::size_t head = sizeof(std::uint32_t) + 1;
    if (datagram.size() < head || datagram[head - 1] != '\0')
        return std::nullopt;
    Beside beside{0, datagram.substr(head)};
    std::memcpy(&beside.conversation, datagram.data(), sizeof(beside.conversation));
    return beside;
}

// Looks through the whole datagram before Input changes anything, so one bad segment turns all of
// it away. An empty datagram fails too, as the loop runs at least once.
bool Kcp::IsOurs(std::string_view datagram) const {
    Header header;
    std::string_view data;
    do {
        if (!Next(datagram, header, data) || header.conversation != conversation_ ||
            Ahead(header.next, sendFirst_ + inFlight_) > 0) // has what we never sent
            return false;
    } while (!datagram.empty());
    return true;
}

bool Kcp::Input(std::string_view datagram) {
    if (!IsOurs(datagram))
        return false;
    std::optional<Acknowledgement> latest;
    Header header;
    std::string_view data;
    while (Next(datagram, header, data)) {
        // A datagram that was overtaken tells nothing new.
        if (Ahead(header.next, remoteNext_) >= 0) {
            remoteNext_ = header.next;
            remoteWindow_ = header.window;
        }
        if (header.command == Push)
            TakePush(header, data);
        else if (header.command == AskWindow)
            tellsRoom_ = true;
        else if (header.command == Acknowledge && TakeAcknowledgement(header) &&
                 (!latest || Ahead(header.number, latest->number) > 0))
            latest = {header.number, header.time};
    }
    // Must come before ForgetReceived, which moves sendFirst_ and the front of outgoing_, from
    // which the overtaken are counted. Only the furthest acknowledgement counts, so one datagram
    // adds at most one to each segment.
    if (latest)
        CountOvertaken(*latest);
    ForgetReceived();
    return true;
}

// True when it is news.
bool Kcp::TakeAcknowledgement(const Header& header) {
    // A number before sendFirst_ wraps to a huge index and so fails the same test as one too far
    // ahead.
    std::uint32_t index = header.number - sendFirst_;
    if (index >= inFlight_ || outgoing_[index].isAcknowledged)
        return false;
    outgoing_[index].isAcknowledged = true;
    Measure(header.time);
    return true;
}

void Kcp::Measure(std::uint32_t sentAt) {
    // The peer sends back the time of the very copy that arrived, so resent segments can be
    // measured as well.
    int time = Ahead(now_, sentAt);
    if (time < 0 || time > LongestTimeout)
        return;
    if (roundTrip_ == 0) {
        roundTrip_ = time;
        deviation_ = time / 2;
    } else {
        // The deviation is taken from the old mean, so it comes first. A first time of 100 gives
        // deviation 50 and timeout 300; a second of 140 gives 47, mean 105 and timeout 293.
        deviation_ = (3 * deviation_ + std::abs(time - roundTrip_)) / 4;
        roundTrip_ = (7 * roundTrip_ + time) / 8;
    }
    roundTrip_ = std::max(roundTrip_, 1);
    timeout_ = std::clamp(roundTrip_ + std::max(PeerInterval, 4 * deviation_), ShortestTimeout,
                          LongestTimeout);
}

void Kcp::CountOvertaken(const Acknowledgement& latest) {
    for (std::uint32_t i = 0; i < latest.number - sendFirst_; ++i)
        if (Ahead(latest.time, outgoing_[i].sentAt) >= 0) // not one that was resent since
            ++outgoing_[i].overtaken;
}

// Removes only from the front, because a segment's index is its number less sendFirst_. An
// acknowledged one behind a missing one waits there.
void Kcp::ForgetReceived() {
    while (inFlight_ > 0 &&
           (Ahead(remoteNext_, sendFirst_) > 0 || outgoing_.front().isAcknowledged)) {
        outgoing_.pop_front();
        ++sendFirst_;
        --inFlight_;
    }
}

void Kcp::TakePush(const Header& header, std::string_view data) {
    std::int32_t place = Ahead(header.number, receiveNext_);
    // Too far ahead to keep, so it isn't acknowledged either and the peer will send it again.
    if (place >= settings_.receiveWindow)
        return;
    // Also for one that came before: the first word may be lost.
    acknowledgements_.push_back({header.number, header.time});
    if (place < 0)
        return;
    // The gap before it is filled with empty places, whose isHere is false until their segments
    // come.
    if (std::size_t(place) >= incoming_.size())
        incoming_.resize(place + 1);
    if (!incoming_[place].isHere)
        incoming_[place] = {std::string(data), header.fragment, header.time, true};
    Assemble();
}

// Moves segments on in order, up to the first gap. When the reader is slow and unread_ reaches the
// window, they wait in incoming_ and receiveNext_ stands still.
void Kcp::Assemble() {
    while (!incoming_.empty() && incoming_.front().isHere && unread_ < settings_.receiveWindow) {
        Incoming segment = std::move(incoming_.front());
        incoming_.pop_front();
        ++receiveNext_;
        // Within a message the fragments count down, such as 2, 1, 0; any other step means that a
        // new message has begun.
        if (fragmentsLeft_ > 0 && segment.fragment != fragmentsLeft_ - 1)
            unfinished_ = {}; // the rest of the message before never comes
        fragmentsLeft_ = segment.fragment;
        unfinished_.data += segment.data;
        ++unfinished_.segments;
        unfinished_.sentAt = segment.sentAt;
        if (fragmentsLeft_ == 0) {
            unread_ += unfinished_.segments;
            messages_.push_back(std::exchange(unfinished_, {}));
        }
    }
}

std::optional<std::string> Kcp::Receive() {
    if (messages_.empty())
        return std::nullopt;
    Message message = std::move(messages_.front());
    messages_.pop_front();
    sentAt_ = message.sentAt;
    // Asked before the message is taken off. The peer is told of room only if there was none and
    // Assemble hasn't filled it again.
    bool wasFull = unread_ >= settings_.receiveWindow;
    unread_ -= message.segments;
    Assemble();
    if (wasFull && unread_ < settings_.receiveWindow)
        tellsRoom_ = true;
    return std::move(message.data);
}

// -- Sending -----------------------------------------------------------------------------------------

bool Kcp::Send(std::string_view message) {
    std::size_t size = settings_.mtu - HeaderSize;
    std::size_t count = (message.size() + size - 1) / size;
    if (count == 0 || count > MaxSegments)
        return false;
    for (std::size_t i = 0; i < count; ++i)
        outgoing_.push_back(
            {std::string(message.substr(i * size, size)), std::uint8_t(count - 1 - i)});
    return true;
}

void Kcp::Update(std::uint32_t now) {
    now_ = now;
    for (const Acknowledgement& received : std::exchange(acknowledgements_, {}))
        Add(Acknowledge, received.time, received.number);
    AskForRoom();
    if (std::exchange(tellsRoom_, false))
        Add(TellWindow, 0, 0);

    std::uint32_t window = std::min<std::uint32_t>(settings_.sendWindow, remoteWindow_);
    // Never shrinks here: with 5 on their way and a window that falls to 2, all 5 stay, since they
    // still need resending until acknowledged.
    inFlight_ = std::max(inFlight_, std::min(window, std::uint32_t(outgoing_.size())));
    for (std::uint32_t i = 0; i < inFlight_; ++i)
        if (!outgoing_[i].isAcknowledged)
            SendDue(outgoing_[i], sendFirst_ + i);
    Flush();
}

// While the peer has no room, its word that there is some again can get lost.
void Kcp::AskForRoom() {
    if (remoteWindow_ > 0) {
        probeWait_ = 0;
        return;
    }
    if (probeWait_ == 0) {
        // The first time only starts the waiting. If there is still no room after 7 seconds it
        // asks, then again after 10.5 more, and so on up to two minutes.
        probeWait_ = FirstProbe;
    } else if (Ahead(now_, nextProbe_) >= 0) {
        probeWait_ = std::min(probeWait_ + probeWait_ / 2, LongestProbe);
        Add(AskWindow, 0, 0);
    } else {
        return;
    }
    nextProbe_ = now_ + probeWait_;
}

// Sends a segment when it is new, when its time has run out, or when enough later ones have
// overtaken it. Each timeout makes the next wait half as long again, 300, 450, 675; a fast resend
// keeps the wait as it is.
void Kcp::SendDue(Outgoing& segment, std::uint32_t number) {
    if (segment.timesSent == 0)
        segment.timeout = timeout_;
    else if (Ahead(now_, segment.resendAt) >= 0)
        segment.timeout = std::min(segment.timeout + segment.timeout / 2, LongestTimeout);
    else if (settings_.fastResend == 0 || segment.overtaken < settings_.fastResend ||
             segment.timesSent > MaxFastResends)
        return;
    ++segment.timesSent;
    segment.overtaken = 0;
    segment.sentAt = now_;
    segment.resendAt = now_ + segment.timeout;
    Add(Push, now_, number, segment.data, segment.fragment);
}

void Kcp::Add(std::uint8_t command, std::uint32_t time, std::uint32_t number, std::string_view data,
              std::uint8_t fragment) {
    // Small segments share a datagram until the next one wouldn't fit.
    if (datagram_.size() + HeaderSize + data.size() > std::size_t(settings_.mtu))
        Flush();
    // Every segment, whatever its command, also tells the window and the next number wanted.
    // unread_ can pass the window, as a message is counted whole, so the room is held at 0 or
    // more.
    Header header{.conversation = conversation_,
                  .command = command,
                  .fragment = fragment,
                  .window = std::uint16_t(std::max(settings_.receiveWindow - unread_, 0)),
                  .time = time,
                  .number = number,
                  .next = receiveNext_,
                  .size = std::uint32_t(data.size())};
    datagram_.append(reinterpret_cast<const char*>(&header), HeaderSize);
    datagram_ += data;
}

void Kcp::Flush() {
    // Sends what is left over, and nothing at all when no segment was added.
    if (!datagram_.empty())
        output_(datagram_);
    datagram_.clear();
}

} // namespace engine
