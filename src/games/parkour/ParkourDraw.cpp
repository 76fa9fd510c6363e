#include "games/parkour/ParkourDraw.h"

#include "util/GameTool.h"

#include <algorithm>

void ParkourDraw::Add(const std::string& pieceId, const std::string& difficulty) {
    if (difficulties_.emplace(pieceId, difficulty).second)
        randomPoolDict[difficulty].push_back(pieceId);
}

// Every few levels the next one takes part; once all do, the easiest ones stay away.
std::string ParkourDraw::Difficulty(int level) const {
    constexpr int randomLevelUpCount = 5;
    const int count = int(randomPoolDict.size());
    const int top = difficultListOffset + level / randomLevelUpCount + 1;
    const int hardest = std::clamp(top, 0, count - 1);
    const int easiest = std::clamp(top - count, 0, std::max(0, count - 3));
    return std::next(randomPoolDict.begin(), GameTool::GetRandomInt(easiest, hardest))->first;
}

std::string ParkourDraw::GetRandomTrackId(int level) {
    constexpr int randomCacheCount = 20;
    auto pool = randomPoolDict.find(Difficulty(level));
    auto& pieces = pool->second;
    auto drawn = pieces.begin() + GameTool::Random(0, int(pieces.size()));
    const std::string piece = *drawn;
    pieces.erase(drawn);
    if (pieces.empty()) {
        randomPoolDict.erase(pool);
        --difficultListOffset;
    }
    randomCacheQueue.push_back(piece);
    if (int(randomCacheQueue.size()) > std::min(randomCacheCount, Count() - 1)) {
        Return(randomCacheQueue.front());
        randomCacheQueue.pop_front();
    }
    return piece;
}

void ParkourDraw::Return(const std::string& pieceId) {
    auto& pieces = randomPoolDict[difficulties_.at(pieceId)];
    difficultListOffset += pieces.empty();
    pieces.push_back(pieceId);
}
