// SaidAgain: lines that go out a second time, since the link broke before anybody knew whether they had arrived. They end
// with two spaces, which nobody sees. Whoever has just heard the same line without them leaves it out.
#pragma once

class SaidAgain {
public:
    static std::string First(std::string text); // without such an end that somebody typed
    static std::string Mark(const std::string& text);
    // Whether they had said it before. From now on they have.
    static bool IsKnown(const std::string& userId, const std::string& text);
};
