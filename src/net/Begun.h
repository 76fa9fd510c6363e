// Begun: when something began that waits for nobody, a vote, a race or a film. Whoever shows its time asks how much is
// left, however late they hear of it or come back to it:
//
//   countdown_.Wait(Begun::At(event.createtime).Left(LRSCfg::DurationExile), LRSTipShowText::FangZhuVote);
#pragma once

class Begun {
public:
    static Begun JustNow() { return Begun(Clock::SinceStart()); }
    static Begun Ago(double seconds) { return Begun(Clock::SinceStart() - seconds); }
    // With the message that is being read, which may have waited while the phone slept.
    static Begun AsTold();
    // As game servers stamp their events, in seconds or milliseconds since 1970. What can't be such a time means just now.
    static Begun At(std::int64_t time);

    // A push that says how many seconds are left, and which an event with that stamp came along with: it may have waited
    // while the phone slept. 0: there was none.
    template <class Push>
    static Push AsOfNow(Push push, std::int64_t event) {
        push.T = StillLeft(push.T, event);
        return push;
    }
    static unsigned StillLeft(unsigned told, std::int64_t event);

    double Since() const { return Clock::SinceStart() - at_; } // seconds
    int Left(int lasts) const; // whole seconds, as a countdown shows them

private:
    explicit Begun(double at) : at_(at) {}

    double at_; // in Clock::SinceStart()
};
