/*
 * Works out a pose from a time alone, with no state that changes on the way. Find looks up, for
 * one channel, the piece that the time falls into and how far along it is; At mixes the two points
 * for each of the three channels. TweenCourse folds the time into one round and asks the way there
 * or the way back.
 */
#include "components/motion/TweenPath.h"

#include "engine/scene/Tween.h"

#include <algorithm>
#include <cmath>

TweenPath TweenPath::Back() const {
    TweenPath back = *this;
    std::ranges::reverse(back.points_);
    back.isBack_ = !isBack_;
    return back;
}

float TweenPath::Rest(const Point& point, Channel channel) const {
    return std::max(0.f, channel == Position   ? point.Delaytime_P
                         : channel == Rotation ? point.Delaytime_R
                                               : point.Delaytime_S);
}
// RunTimes belongs to the point that a piece leads to on the way there. For A, B (2 s), C (3 s)
// the pieces take 2 and 3 seconds; on the way back C to B must read C's 3 and B to A B's 2.
float TweenPath::Seconds(std::size_t piece) const {
    return std::max(0.f, points_[isBack_ ? piece : piece + 1]->RunTimes);
}

double TweenPath::Length() const {
    double length = 0;
    for (Channel channel : {Position, Rotation, Scale}) {
        // The way back doesn't rest at its first point, as the way there has ended with that rest.
        double sum = points_.empty() || isBack_ ? 0 : Rest(*points_[0], channel);
        for (std::size_t i = 0; i + 1 < points_.size(); ++i)
            sum += Seconds(i) + Rest(*points_[i + 1], channel);
        length = std::max(length, sum);
    }
    return length;
}

// Needs at least one point. The pointers lead into points_, so they hold only as long as this path
// does.
TweenPath::Place TweenPath::Find(Channel channel, double time) const {
    if (!isBack_)
        time -= Rest(*points_[0], channel);
    for (std::size_t i = 0; i + 1 < points_.size(); ++i) {
        double seconds = Seconds(i), rest = Rest(*points_[i + 1], channel);
        if (time < seconds + rest) {
            // With a piece of 2 seconds and a rest of 1, time 1 gives 0.5 and time 2.5 gives 1. A
            // time still within the first rest is negative here and gives 0.
            float part = time >= seconds ? 1 : std::max(0.f, float(time / seconds));
            auto ease =
                engine::Ease(std::clamp(points_[i + 1]->Ease, 0, int(engine::Ease::InOutFlash)));
            // The ends skip the easing, so the points themselves are met exactly.
            return {&*points_[i], &*points_[i + 1],
                    part == 0 || part == 1 ? part : Eased(ease, part)};
        }
        time -= seconds + rest;
    }
    return {&*points_.back(), &*points_.back(), 1};
}

TweenPath::Pose TweenPath::At(double time) const {
    Place move = Find(Position, time), turn = Find(Rotation, time), grow = Find(Scale, time);
    if (isLocal_)
        return {engine::Mix(move.from->LocalPosition, move.to->LocalPosition, move.part),
                engine::Mix(turn.from->LocalRotate, turn.to->LocalRotate, turn.part),
                engine::Mix(grow.from->LocalScale, grow.to->LocalScale, grow.part)};
    return {engine::Mix(move.from->Position, move.to->Position, move.part),
            engine::Mix(turn.from->Rotate, turn.to->Rotate, turn.part),
            engine::Mix(grow.from->Scale, grow.to->Scale, grow.part)};
}

TweenCourse::TweenCourse(const TweenPath& way, int loop)
    : there_(way), back_(way.Back()), loop_(loop), length_(way.Length()),
      round_(loop == Once || loop == Again ? length_ : length_ + back_.Length()) {}

TweenPath::Pose TweenCourse::At(double time) const {
    // A round of no length would make fmod return NaN. To and fro with 4 seconds there and 3 back,
    // time 12 becomes 5, which is second 1 of the way back.
    if (loop_ != Once && round_ > 0)
        time = std::fmod(time, round_);
    return loop_ == Once || loop_ == Again || time < length_ ? there_.At(time)
                                                             : back_.At(time - length_);
}
