/*
 * Brings the server's own players into a room and moves them there. Company picks somebody of the
 * crowd who isn't online and enters them; a game then gives that Companion a way with Go and calls
 * Walk repeatedly with the seconds gone by. Place, direction and clip reach Figures through Show,
 * so a turn alone isn't seen until the next Show.
 */
#include "localserver/games/Company.h"

#include "localserver/Accounts.h"
#include "localserver/Crowd.h"
#include "localserver/Figures.h"
#include "localserver/Rooms.h"

#include <cmath>
#include <random>

int Random(int from, int to) {
    static std::mt19937 random{std::random_device()()};
    return std::uniform_int_distribution(from, to)(random);
}

// -- One of them -----------------------------------------------------------------------------------------------------

void Companion::Stand(Vector3 at, float yaw, const std::string& clip) {
    way_.clear();
    place = at;
    yaw_ = yaw;
    Show(clip);
}

void Companion::Go(const std::vector<Vector3>& way) { way_.assign(way.begin(), way.end()); }

bool Companion::Walk(double seconds) {
    // What can be walked this time, spent point by point: with pace 2.5 and one second, a point 1
    // m off leaves 1.5 m towards the next.
    float left = pace * float(seconds);
    while (!way_.empty() && left > 0) {
        float far = Vector3::Distance(place, way_.front());
        TurnTo(way_.front());
        if (far > left) {
            place = Vector3::MoveTowards(place, way_.front(), left);
            break;
        }
        left -= far;
        place = way_.front();
        way_.pop_front();
    }
    if (!way_.empty())
        Show(pace > 2.2f ? "run" : "walk");
    else if (clip_ == "run" || clip_ == "walk")
        Show("idle");
    return !way_.empty();
}

void Companion::TurnTo(Vector3 to) {
    Vector3 way = to - place;
    // Closer than a centimetre there is no direction to speak of, so they keep the one they had.
    if (std::hypot(way.x, way.z) > 0.01f)
        yaw_ = std::atan2(way.x, way.z) * engine::RadiansToDegrees;
}

void Companion::Do(const std::string& clip) {
    way_.clear();
    Show(clip);
}

void Companion::Show(const std::string& clip) {
    clip_ = clip;
    Figures::Show(id, place, yaw_, clip);
}

// -- All -------------------------------------------------------------------------------------------------------------

Companion& Company::Invite() {
    constexpr int known = 1000; // of the crowd, and none of them is anybody's neighbour
    std::string id;
    do
        id = Crowd::FanNumber(Random(0, known));
    while (Rooms::Get().IsOnline(id));
    Figures::Enter(*Crowd::ById(id), room_);
    return people_.emplace_back(id, Random(20, 29) / 10.f);
}

void Company::Dismiss(const std::string& id) {
    if (std::erase_if(people_, [&](const Companion& one) { return one.id == id; }))
        Rooms::Get().Dismiss(id);
}

void Company::DismissAll() {
    // The id is copied because Dismiss still needs it after erasing the Companion that holds it.
    while (!people_.empty())
        Dismiss(std::string(people_.back().id));
}

Companion* Company::Find(const std::string& id) {
    auto found = std::ranges::find(people_, id, &Companion::id);
    return found == people_.end() ? nullptr : &*found;
}
