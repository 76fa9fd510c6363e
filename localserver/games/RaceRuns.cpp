#include "localserver/games/RaceRuns.h"

#include "engine/data/Encode.h"
#include "localserver/Accounts.h"
#include "localserver/World.h"
#include "localserver/games/Company.h"
#include "localserver/games/StageScene.h"
#include "proto/clients.pb.h"

#include <cmath>

using engine::Vector3;

const std::vector<std::string>& RaceRuns::Courses() {
    static const std::vector<std::string> courses = [] {
        std::vector<std::string> names;
        for (const auto& course : GamesFile()["races"].Members())
            names.push_back(course.key);
        return names;
    }();
    return courses;
}

static constexpr float sample = 0.3f; // seconds from one place to the next

// Writes down somebody's way, place by place.
class Runner {
public:
    Runner(Vector3 place, float pace) : place_(place), pace_(pace) {}

    enum class How { Runs, Jumps, Slides, Rides };

    void Wait(float seconds) { Move(place_, seconds, How::Runs); }
    void Go(Vector3 to, How how) {
        constexpr float slide = 9, air = 4;
        float speed = how == How::Slides ? slide : how == How::Jumps ? std::min(air, pace_) : pace_;
        Move(to, std::max(Vector3::Distance(place_, to) / speed, 0.05f), how);
    }
    // Stands on a lift that sets out every `period` seconds.
    void Ride(Vector3 to, float period, float seconds) {
        Wait(period - std::fmod(time_ + early_, period));
        Move(to, seconds, How::Rides);
    }

    Protos::PlayerPathRecord record;

private:
    // Robots set out so long after the course has begun to move.
    static constexpr float early_ = 0.7f;

    void Move(Vector3 to, float seconds, How how) {
        const Vector3 from = place_, way = to - from;
        const float begin = time_;
        time_ += seconds;
        if (std::abs(way.x) + std::abs(way.z) > 0.1f && how != How::Rides)
            yaw_ = std::atan2(way.x, way.z) * engine::RadiansToDegrees;
        for (; next_ < time_; next_ += sample)
            Add(from + way * ((next_ - begin) / seconds), next_ - begin, seconds, way, how);
        place_ = to;
    }

    void Add(Vector3 at, float since, float seconds, Vector3 way, How how) {
        const float part = since / seconds;
        if (how == How::Jumps)
            at.y += std::min(way.Length() * 0.6f, 1.3f) * 4 * part * (1 - part);
        auto& where = record.SyncUserPositions.emplace_back();
        where.X = at.x;
        where.Y = at.y;
        where.Z = at.z;
        where.RY = yaw_;
        where.Ani = "idle";
        where.TrafficID = "0";
        auto& state = where.SugarAni.Make();
        state.OnGround = how != How::Jumps;
        state.InHuati = how == How::Slides;
        state.JumpTime = how == How::Jumps ? since : 0;
        state.Movespeed = how == How::Runs && way.Length() > 0.1f ? std::min(pace_ / 3.2f, 1.f) : 0;
    }

    Vector3 place_;
    const float pace_;
    float yaw_ = 0, time_ = 0, next_ = 0;
};

static std::string Recorded(const std::string& course) {
    std::vector<std::string> runs;
    for (const auto& person : World::Get().people)
        if (person->kept["paths"].Has(course))
            runs.push_back(person->kept["paths"][course].AsText());
    return runs.empty() ? "" : runs[std::size_t(Random(0, int(runs.size()) - 1))];
}

// A point of a way is [x, y, z], and after it how one gets there, unless one runs.
std::string RaceRuns::Run(const std::string& course, unsigned seat) {
    constexpr int theirs = 4; // each so many runs as a person has, if there is one
    if (seat % theirs == 0)
        if (std::string run = Recorded(course); !run.empty())
            return run;
    constexpr float countDown = 2.6f;       // from when robots set out
    const bool isTired = Random(0, 5) == 0; // too slow to be there in time
    const float pace = isTired ? 1.7f : 3.2f + float(Random(0, 16)) / 10;
    const float side = float(Random(-5, 5)) / 10;
    const Json way = GamesFile()["races"][course].ToJson();
    auto number = [](const Json& point, std::size_t i) { return float(point[i].AsDouble()); };
    Vector3 start{float(seat % 5) - 2, number(way[0], 1),
                  2 - float(seat / 5)}; // as clients seat it
    Runner runner(start, pace);
    runner.Wait(countDown + float(Random(2, 9)) / 10);
    const Vector3 inLine(start.x, 0, start.z - 1);
    for (const Json& point : way.Items()) {
        Vector3 to{number(point, 0), number(point, 1), number(point, 2)};
        const std::string how = point.Size() > 3 ? point[3].AsText() : "";
        if (how == "jump")
            runner.Go(to, Runner::How::Jumps);
        else if (how == "slide")
            runner.Go(to, Runner::How::Slides);
        else if (how == "lift")
            runner.Ride(to, number(point, 4), number(point, 5));
        else // at the finish each has a place of their own, as at the start
            runner.Go(to + (&point == &way.Items().back() ? inLine : Vector3::Right * side),
                      Runner::How::Runs);
    }
    runner.Wait(sample);
    return engine::ToBase64(runner.record.Serialize());
}
