/*
 * Marks lines that are sent twice and recognises them on arrival. First takes the mark off what
 * somebody typed, Mark adds it for the second sending, and IsKnown keeps hashes of sender and text
 * for two minutes.
 */
#include "chat/messages/SaidAgain.h"

#include <algorithm>
#include <deque>

constexpr std::string_view Again = "  ";

std::string SaidAgain::First(std::string text) {
    // One space goes at a time, so "Hi" with three spaces ends as "Hi" with one.
    while (text.ends_with(Again))
        text.pop_back();
    return text;
}

std::string SaidAgain::Mark(const std::string& text) { return text + std::string(Again); }

namespace {
struct Heard {
    std::size_t line;
    double at;
};
} // namespace

bool SaidAgain::IsKnown(const std::string& userId, const std::string& text) {
    constexpr double Longest = 120; // seconds until a link is back; later they are new words
    static PerWorld<std::deque<Heard>> heard;
    const double now = Clock::SinceStart();
    while (!heard->empty() && now - heard->front().at > Longest)
        heard->pop_front();
    const bool isAgain = text.ends_with(Again);
    const std::string first = isAgain ? text.substr(0, text.size() - Again.size()) : text;
    const std::size_t line = std::hash<std::string>()(userId + "\n" + first);
    // An unmarked line is never known, so the same words said twice on purpose both count as new.
    if (isAgain && std::ranges::find(*heard, line, &Heard::line) != heard->end())
        return true;
    heard->push_back({line, now});
    return false;
}
