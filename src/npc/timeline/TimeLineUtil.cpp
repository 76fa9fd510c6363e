/*
 * Draws distinct places by weight plus chance, and measures a node's bounds.
 */
#include "npc/timeline/TimeLineUtil.h"

#include "engine/draw/Bounds.h"
#include "util/GameTool.h"

#include <numeric>

std::vector<int> TimeLineUtil::WeightRandom(const std::vector<float>& weights, int count) {
    if (count < 1)
        return {};
    // The sum starts at 1, so weights that are all 0 still have a range to draw from. {3, 1} gives
    // 5: scores of 3 to 8 against 1 to 6.
    const float sum = std::accumulate(weights.begin(), weights.end(), 1.0f);
    std::vector<std::pair<float, int>> scores;
    for (int i = 0; i < int(weights.size()); ++i)
        scores.push_back({weights[std::size_t(i)] + GameTool::Random(0.0f, sum), i});
    std::ranges::sort(scores, std::greater());
    std::vector<int> chosen;
    for (int i = 0; i < std::min(count, int(scores.size())); ++i)
        chosen.push_back(scores[std::size_t(i)].second);
    return chosen;
}

engine::Box TimeLineUtil::GetBounds(const Ref<Node>& thing) { return engine::BoundsOf(*thing); }
