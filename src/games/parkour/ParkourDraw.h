// ParkourDraw: which piece of an endless course comes next. The farther somebody is, the harder pieces take part; none comes
// again before many others.
#pragma once

#include <deque>
#include <map>
#include <string>
#include <vector>

class ParkourDraw {
public:
    static constexpr int Fewest = 6; // pieces: those that show, and the next one

    void Add(const std::string& pieceId, const std::string& difficulty);
    int Count() const { return int(difficulties_.size()); }
    std::string GetRandomTrackId(int level);

private:
    std::string Difficulty(int level) const;
    void Return(const std::string& pieceId);

    std::map<std::string, std::string> difficulties_;               // by piece
    std::map<std::string, std::vector<std::string>> randomPoolDict; // by difficulty; none is empty
    std::deque<std::string> randomCacheQueue; // drawn lately, the oldest first
    int difficultListOffset = 0;
};
