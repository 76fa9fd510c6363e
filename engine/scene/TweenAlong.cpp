// Tweens that lead through points.
#include "engine/scene/Tween.h"

namespace engine {

namespace {

// A way as short pieces, to find places on it by their distance from its start.
class Way {
public:
    // Needs at least one point, which Along provides by putting the start in front.
    Way(std::vector<Vector3> points, Corners corners) {
        auto isSame = [](Vector3 a, Vector3 b) { return Vector3::Distance(a, b) < 1e-4f; };
        // Drops a point that all but equals the one kept before it, such as a first point where
        // the node already stands.
        points.erase(std::unique(points.begin(), points.end(), isSame), points.end());
        places_.push_back(points[0]);
        lengths_.push_back(0);
        for (std::size_t i = 1; i < points.size(); ++i) {
            constexpr int pieces = 20;
            Vector3 from = points[i - 1], to = points[i];
            // The ends have no neighbour, so one is made by mirroring: from 0 to 10 the point
            // before is -10.
            Vector3 before = i > 1 ? points[i - 2] : from * 2 - to;
            Vector3 after = i + 1 < points.size() ? points[i + 1] : to * 2 - from;
            // A round stretch gets 19 places in between, a sharp one just its end.
            for (int piece = 1; corners == Corners::Round && piece < pieces; ++piece)
                Add(Curve(before, from, to, after, float(piece) / pieces));
            Add(to);
        }
    }

    Vector3 At(float part) const {
        if (places_.size() < 2)
            return places_[0];
        float along = part * lengths_.back();
        // The search leaves out the first and last length, so i has a neighbour on both sides.
        // With lengths 0, 10, 30 and part 0.5, along is 15, i is 2 and t is 5 / 20 = 0.25.
        auto next = std::upper_bound(lengths_.begin() + 1, lengths_.end() - 1, along);
        std::size_t i = next - lengths_.begin();
        // Eases that overshoot go on straight beyond the ends.
        float t = (along - lengths_[i - 1]) / (lengths_[i] - lengths_[i - 1]);
        return Mix(places_[i - 1], places_[i], t);
    }

private:
    void Add(Vector3 place) {
        float length = Vector3::Distance(places_.back(), place);
        // A piece without length would make At divide by zero.
        if (length < 1e-6f)
            return;
        places_.push_back(place);
        lengths_.push_back(lengths_.back() + length);
    }

    // Between b and c. What separates the points in time is the root of their distance, so that close
    // ones get no loops.
    static Vector3 Curve(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) {
        auto gap = [](Vector3 from, Vector3 to) {
            return std::max(std::sqrt(Vector3::Distance(from, to)), 1e-3f);
        };
        float first = gap(a, b), middle = gap(b, c), last = gap(c, d);
        // The slopes at b and c, scaled by the middle gap because t runs from 0 to 1 across it.
        // Points 100 apart have a gap of 10, not 100.
        Vector3 leaves = ((b - a) / first - (c - a) / (first + middle) + (c - b) / middle) * middle;
        Vector3 arrives = ((c - b) / middle - (d - b) / (middle + last) + (d - c) / last) * middle;
        Vector3 way = c - b;
        // At t = 0 this is b; at t = 1 the slopes cancel out and b + way, which is c, remains.
        return b + leaves * t + (way * 3 - leaves * 2 - arrives) * (t * t) +
               (leaves + arrives - way * 2) * (t * t * t);
    }

    std::vector<Vector3> places_;
    std::vector<float> lengths_; // from the start to each
};

Tween Along(const Ref<Node>& node, std::vector<Vector3> points, float seconds, Corners corners,
            Vector3 (Node::*get)() const, void (Node::*set)(Vector3)) {
    // Thrown here it reaches the caller; thrown in a step, Apply would catch it and end the tween.
    if (points.empty())
        throw Error("a way needs a point to lead to");
    return StartTween(node, seconds,
                      [node = &*node, points = std::move(points), corners, get, set,
                       way = std::optional<Way>()](float part) mutable {
                          // Built at the first step, after any delay, so the way starts where the
                          // node is by then. The start is read with the same pair of functions
                          // that moves the node, so the points must be in that pair's space.
                          if (!way) {
                              points.insert(points.begin(), (node->*get)());
                              way.emplace(points, corners);
                          }
                          (node->*set)(way->At(part));
                      });
}

} // namespace

Tween MoveAlong(const Ref<Node>& node, std::vector<Vector3> points, float seconds,
                Corners corners) {
    return Along(node, std::move(points), seconds, corners, &Node::Position, &Node::SetPosition);
}

Tween MoveLocalAlong(const Ref<Node>& node, std::vector<Vector3> points, float seconds,
                     Corners corners) {
    return Along(node, std::move(points), seconds, corners, &Node::LocalPosition,
                 &Node::SetLocalPosition);
}

} // namespace engine
