/*
 * Joins the lines of games.yaml into a graph, in which lines meet where they share a point, and
 * finds ways through it.
 */
#include "localserver/games/HousePaths.h"

#include "localserver/games/StageScene.h"

#include <algorithm>
#include <deque>

HousePaths::HousePaths() {
    for (const engine::Yaml& line : GamesFile()["hiding-house"].Items()) {
        std::size_t last = 0;
        bool isFirst = true;
        for (Vector3 point : PointsIn(line)) {
            // Lines A-B-C and B-D give the points 0 to 3: B is 1 in both and leads to 0, 2 and 3,
            // and the ends are C and D.
            auto known = std::ranges::find(points_, point);
            std::size_t number = known - points_.begin();
            if (known == points_.end())
                points_.push_back(point);
            if (!std::exchange(isFirst, false)) {
                next_[last].push_back(number);
                next_[number].push_back(last);
            }
            last = number;
        }
        ends_.push_back(points_.at(last));
    }
}

std::size_t HousePaths::Nearest(Vector3 place) const {
    auto far = [&](Vector3 point) { return Vector3::Distance(point, place); };
    return std::ranges::min_element(points_, {}, far) - points_.begin();
}

std::vector<Vector3> HousePaths::Way(Vector3 from, Vector3 to) const {
    std::size_t start = Nearest(from), goal = Nearest(to);
    // Searched from the goal, so cameFrom holds the next step towards it and the way comes out in
    // walking order. It has the fewest points, not the least length.
    std::map<std::size_t, std::size_t> cameFrom{{goal, goal}};
    for (std::deque open{goal}; !open.empty() && !cameFrom.contains(start); open.pop_front())
        for (std::size_t point : next_.at(open.front()))
            if (cameFrom.try_emplace(point, open.front()).second)
                open.push_back(point);
    std::vector<Vector3> way;
    // The way stays empty if no lines connect the two, and is one point if start and goal are the
    // same.
    for (std::size_t at = start; cameFrom.contains(at); at = cameFrom[at]) {
        way.push_back(points_[at]);
        if (at == goal)
            break;
    }
    return way;
}
