#include "chat/messages/SaidAgain.h"

#include <algorithm>
#include <deque>

constexpr std::string_view Again = "  ";

std::string SaidAgain::Mark(const std::string& text) { return text + std::string(Again); }

bool SaidAgain::IsKnown(const std::string& userId, const std::string& text) {
    constexpr std::size_t Most = 200; // lines of a lively world, while a link is made anew
    static PerWorld<std::deque<std::size_t>> heard;
    const bool isAgain = text.ends_with(Again);
    const std::string first = isAgain ? text.substr(0, text.size() - Again.size()) : text;
    const std::size_t line = std::hash<std::string>()(userId + "\n" + first);
    if (isAgain && std::ranges::find(*heard, line) != heard->end())
        return true;
    heard->push_back(line);
    if (heard->size() > Most)
        heard->pop_front();
    return false;
}
