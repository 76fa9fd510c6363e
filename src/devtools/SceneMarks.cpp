/*
 * Registers three behaviours that do nothing, and builds a fixed spiral of points on first use.
 */
#include "devtools/SceneMarks.h"

DESCRIBE(MuHomePageView, Behaviour)
DESCRIBE(ImpostorTest, Behaviour)
DESCRIBE(OpenImpostorLod, Behaviour, METHODS(OpenImpostorLodGroup))

// Twice round a tower.
const std::array<Vector3, 59>& PointConfig::slidepath1() {
    static const auto points = [] {
        std::array<Vector3, 59> way;
        for (std::size_t i = 0; i < way.size(); ++i) {
            // Point 0 is (4, 12, 0), point 29 has share 0.5 and one full turn, so (4, 6, 0), and
            // point 58 ends at (4, 0, 0).
            float share = float(i) / float(way.size() - 1),
                  turn = share * 4 * std::numbers::pi_v<float>;
            way[i] = {4 * std::cos(turn), 12 * (1 - share), 4 * std::sin(turn)};
        }
        return way;
    }();
    return points;
}
