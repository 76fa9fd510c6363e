// TweenPath: a way through key points on which position, rotation and scale each keep their own time. Where a thing
// is follows from the time alone, so it is the same for everybody, also where nobody looked meanwhile.
#pragma once

#include "components/motion/TweenBinderSaveData.h"

class TweenPath {
public:
    using Point = ObjComponentConfig::GlimraSegmentData;
    using Points = List<Shared<Point>>;
    struct Pose {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
    };

    TweenPath() = default;
    TweenPath(Points points, bool isLocal) : points_(std::move(points)), isLocal_(isLocal) {}
    // The same points in their other order; each piece takes as long as before.
    TweenPath Back() const;

    double Length() const; // seconds until all three are there
    Pose At(double time) const;

private:
    enum Channel { Position, Rotation, Scale };
    struct Place {
        const Point *from, *to;
        float part; // eased
    };
    float Rest(const Point& point, Channel channel) const;
    float Seconds(std::size_t piece) const;
    Place Find(Channel channel, double time) const;

    Points points_;
    bool isLocal_ = false, isBack_ = false;
};

// TweenCourse: such a way, gone once, again and again, or to and fro.
class TweenCourse {
public:
    enum Loop { Once, Again }; // any other number: to and fro

    TweenCourse() = default;
    TweenCourse(const TweenPath& way, int loop);
    double Round() const { return round_; } // seconds until it begins anew
    bool IsOver(double time) const { return loop_ == Once && time >= round_; }
    TweenPath::Pose At(double time) const;

private:
    TweenPath there_, back_;
    int loop_ = Once;
    double length_ = 0, round_ = 0;
};
