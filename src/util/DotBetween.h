// "2 h ago · 3 km"; no dot where one of them is empty.
#pragma once

inline std::string DotBetween(const std::string& first, const std::string& second) {
    return first + (first.empty() || second.empty() ? "" : " · ") + second;
}
