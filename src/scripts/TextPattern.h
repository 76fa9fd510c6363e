// TextPattern: looks for a pattern of the scripts in a text. It finds what the interpreter's own
// functions find, but its steps count: some patterns take longer than anybody lives.
#pragma once

#include "scripts/Interpreter.h"

class TextPattern {
public:
    // Both texts belong to the scripts and end with a zero. A "^" before the pattern isn't part of it.
    TextPattern(lua_State* state, std::string_view text, std::string_view pattern)
        : state_(state), text_(text), pattern_(pattern) {}

    const char* MatchAt(const char* start); // where it ends, or none
    int Captures() const { return count_; }

    // What was captured, in the order of "(" in the pattern; the whole match, `start` to `end`, as the
    // only one when there is none. Leaves a text or a place on the stack.
    void PushCapture(int index, const char* start, const char* end) const;
    int PushCaptures(const char* start, const char* end) const;

private:
    using At = const char*;
    struct Capture {
        At start;
        std::ptrdiff_t length; // or one of these:
        static constexpr std::ptrdiff_t Open = -1, Place = -2;
    };
    At Match(At text, At item);
    At MatchOn(At text, At item);
    At MatchOften(At text, At item, At itemEnd);
    At MatchSeldom(At text, At item, At itemEnd);
    At MatchCapture(At text, At rest, std::ptrdiff_t length);
    At MatchCaptureEnd(At text, At rest);
    At MatchBalanced(At text, At pair);
    At MatchAgain(At text, char digit);
    bool IsBorder(At text, At set, At setEnd);
    bool IsOne(At text, At item, At itemEnd);
    bool IsInSet(unsigned char letter, At set, At setEnd);
    At ItemEnd(At item);
    void Work(std::size_t steps = 1);
    At TextEnd() const { return text_.data() + text_.size(); }
    At PatternEnd() const { return pattern_.data() + pattern_.size(); }

    static constexpr int MostCaptures = 32;
    lua_State* state_;
    std::string_view text_, pattern_;
    Capture captures_[MostCaptures];
    int count_ = 0;
    int depth_ = 0;
    std::size_t steps_ = 0;
};
