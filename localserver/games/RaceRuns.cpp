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

static constexpr float sample = 0.3f;  // seconds from one place to the next
static constexpr float running = 3.2f; // metres a second; faster ones look the same

// Writes down somebody's way, place by place.
class Runner {
public:
    Runner(Vector3 place, float pace) : place_(place), pace_(pace) {}

    enum class How { Runs, Jumps, Slides, Rides };

    void Wait(float seconds) { Move(place_, seconds, How::Runs); }
    void Go(Vector3 to, How how) {
        constexpr float slide = 9, air = 4, shortest = 0.05f;
        float speed = how == How::Slides ? slide : how == How::Jumps ? std::min(air, pace_) : pace_;
        Move(to, std::max(Vector3::Distance(place_, to) / speed, shortest), how);
    }
    // Stands on a lift that sets out every `period` seconds.
    void Ride(Vector3 to, float period, float seconds) {
        Wait(period - std::fmod(time_ + early_, period));
        Move(to, seconds, How::Rides);
    }

    Protos::PlayerPathRecord record;

private:
    static constexpr float early_ = 0.7f;   // from when the course moves until robots set out
    static constexpr float standing = 0.1f; // who gets no further

    void Move(Vector3 to, float seconds, How how) {
        const Vector3 from = place_, way = to - from;
        const float begin = time_;
        time_ += seconds;
        if (std::abs(way.x) + std::abs(way.z) > standing && how != How::Rides)
            yaw_ = std::atan2(way.x, way.z) * engine::RadiansToDegrees;
        for (; next_ < time_; next_ += sample)
            Add(from + way * ((next_ - begin) / seconds), next_ - begin, seconds, way, how);
        place_ = to;
    }

    void Add(Vector3 at, float since, float seconds, Vector3 way, How how) {
        const float part = since / seconds;
        constexpr float steep = 0.6f, highest = 1.3f;
        if (how == How::Jumps)
            at.y += std::min(way.Length() * steep, highest) * 4 * part * (1 - part);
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
        state.Movespeed =
            how == How::Runs && way.Length() > standing ? std::min(pace_ / running, 1.f) : 0;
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
    auto any = [](int from, int to) { return float(Random(from, to)) / 10; }; // tenths
    constexpr float countDown = 2.6f; // from when robots set out
    constexpr float tired = 1.7f;     // too slow to be there in time
    const float pace = Random(0, 5) == 0 ? tired : running + any(0, 16);
    const float side = any(-5, 5);
    const Json way = GamesFile()["races"][course].ToJson();
    auto number = [](const Json& point, std::size_t i) { return float(point[i].AsDouble()); };
    constexpr unsigned row = 5; // of seats, as clients have them
    const Vector3 start{float(seat % row) - 2, number(way[0], 1), 2 - float(seat / row)};
    Runner runner(start, pace);
    runner.Wait(countDown + any(2, 9));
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
