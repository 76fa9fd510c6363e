// SaidAgain: lines that go out a second time, since the link broke before anybody knew whether they had arrived. They end
// with two spaces, which nobody sees. Whoever has heard the same line without them leaves it out.
#pragma once

class SaidAgain {
public:
    static std::string Mark(const std::string& text);
    // Whether they had said it before. From now on they have.
    static bool IsKnown(const std::string& userId, const std::string& text);
};
