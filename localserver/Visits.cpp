// Residents who visit a user: they come in by the door, go where the user has gone, and stay for a while.
#include "localserver/Accounts.h"
#include "localserver/Figures.h"
#include "localserver/Residents.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"
#include "proto/clients.pb.h"

#include <cmath>
#include <numbers>

static constexpr double patience = 120, stay = 90; // seconds

// Makes the home when there is none yet, so asking for one also adds it.
Residents::Home& Residents::HomeIn(const std::string& room) {
    auto found = std::ranges::find(homes_, room, &Home::room);
    return found != homes_.end() ? *found : homes_.emplace_back(room);
}

bool Residents::Visit(const std::string& personId, const std::string& hostId,
                      const std::string& roomId) {
    auto room = World::FindRoom(roomId);
    // Residents are busy when they already visit somebody, have something in `asked`, or are in
    // this very room. Those who are merely at home in another room may come.
    bool isBusy = false;
    for (const Home& home : homes_)
        for (const Person& person : home.people)
            isBusy |= person.id == personId &&
                      (!person.host.empty() || !person.asked.empty() || home.room == roomId);
    if (isBusy || !room || !IsForAll(roomId) || room->IsClosedTo(personId) ||
        room->KeepsOut(personId))
        return false;
    // Whoever still waits for another host gives that up.
    std::erase_if(guests_, [&](const Guest& guest) { return guest.id == personId; });
    // Only a note: the visitor comes in once `WelcomeGuests` finds a trail of the host in that
    // room. Asked at 100, they give up at 220.
    guests_.push_back({personId, hostId, roomId, time_ + patience});
    return true;
}

void Residents::WelcomeGuests() {
    const Rooms& rooms = Rooms::Get();
    // Their rooms become homes, which note their trails.
    for (const auto& user : World::Get().people)
        if (std::string room = rooms.RoomOf(user->Id()); !user->token.empty() && !room.empty())
            HomeIn(room);
    // The list is emptied before the loop, so that those who must wait longer can be put back into
    // it meanwhile. Whoever is past `until` isn't put back and so is forgotten.
    for (const Guest& guest : std::exchange(guests_, {}))
        if (HomeIn(guest.room).trails.contains(guest.host))
            Arrive(guest);
        else if (time_ < guest.until)
            guests_.push_back(guest);
    // By index, because `EndVisits` can add homes through `HomeIn` while this runs.
    for (std::size_t i = 0; i < homes_.size(); ++i)
        EndVisits(homes_[i]);
}

// Turns the visitor's own heading by `degrees` and goes `distance` that way over the ground; 0
// degrees points along Z. With a heading of 0, 90 degrees and 1.6 give a point 1.6 further along
// X. A state that can't be parsed counts as all zeros.
Vector3 Residents::Beside(const std::string& visitorId, float degrees, float distance) {
    auto told = Protos::SyncUserPosition::Parse(Rooms::Get().StateOf(visitorId, visitorId))
                    .value_or(Protos::SyncUserPosition());
    const float yaw = (told.RY + degrees) * std::numbers::pi_v<float> / 180;
    return Vector3(told.X, told.Y, told.Z) + Vector3(std::sin(yaw), 0, std::cos(yaw)) * distance;
}

// Needs a trail of the host in that room, which `WelcomeGuests` has checked; `at` throws without
// one.
void Residents::Arrive(const Guest& guest) {
    Person person;
    person.id = guest.id;
    person.does = {"idle", "think"};
    person.host = guest.host;
    person.leaves = time_ + stay;
    person.greets = time_ + 1;
    // Out of the home where they were, or they would be in two rooms at once.
    for (Home& home : homes_)
        std::erase_if(home.people, [&](const Person& one) { return one.id == guest.id; });

    Home& home = HomeIn(guest.room);
    const auto& trail = home.trails.at(guest.host);
    person.position = trail.front();
    if (trail.size() < 4) { // the host still stands at the door, so they stop there, too
        // Counted before this one joins, so several visitors of one host spread around them: the
        // first at 70 degrees, the second at 110, the third at 150.
        const auto others = std::ranges::count(home.people, guest.host, &Person::host);
        person.position = Beside(guest.host, 70 + 40 * float(others), 1.6f);
    }
    person.way = {person.position};
    person.yaw = person.turnsTo = person.looks = Towards(person.position, trail.back());
    Figures::Enter(*Accounts::ById(guest.id), guest.room);
    // Shown before the move into the list, which leaves `person` without its contents.
    Show(person);
    home.people.push_back(std::move(person));
}

// Where the host has gone there is a way.
void Residents::Accompany(Home& home, Person& person) {
    constexpr float slack = 2; // before they set out again
    auto found = home.trails.find(person.host);
    if (found == home.trails.end() || !person.asked.empty() ||
        (person.clip == "wave" && time_ < person.until))
        return;
    const std::vector<Vector3>& trail = found->second;
    float near = 1.5f; // one behind the other
    // Counts those ahead in the list with the same host, so the distances to keep are 1.5, 2.3,
    // 3.1 and so on. `person` must be an element of `home.people` itself; with a copy this loop
    // would not find its end.
    for (const Person* other = home.people.data(); other != &person; ++other)
        near += other->host == person.host ? 0.8f : 0;
    const float left = Vector3::Distance(person.position, trail.back());
    // Two limits keep them from starting and stopping at each small step of the host: the first
    // visitor stops closer than 1.5 but sets out again only from 3.5.
    if (left < near || (!person.walks && left < near + slack)) {
        if (std::exchange(person.walks, false)) {
            person.way = {person.position};
            person.looks = person.turnsTo = Towards(person.position, trail.back());
            Begin(person, "idle");
        }
        return;
    }
    auto distance = [&](Vector3 at) { return Vector3::Distance(at, person.position); };
    // From the nearest point of the trail they go on to the one after it, and to a second one if
    // that is closer than 0.4. With point 5 nearest the goal is 6, or 7 when 6 is almost reached.
    // The last point is never passed.
    auto next = std::ranges::min_element(trail, {}, distance);
    for (int i = 0; i < 2 && next + 1 != trail.end() && (i == 0 || distance(*next) < 0.4f); ++i)
        ++next;
    person.way = {*next};
    person.walks = true;
}

void Residents::EndVisits(Home& home) {
    static const std::vector<std::string> farewells = {
        "I have to go. See you soon!", "That was nice. Bye!", "I left the kettle on. Till later!"};
    constexpr double goodbye = 3;
    // Collected first, because erasing from `home.people` inside the loop over it would break that
    // loop.
    std::vector<std::string> gone;
    for (Person& person : home.people) {
        if (person.host.empty())
            continue;
        auto host = Rooms::Get().PlaceOf(person.host);
        // Without the host in this room they go at once, with no farewell. Otherwise one who came
        // at 200 says goodbye after 290, once thanks to `isLeaving`, and is gone after 293.
        bool isAlone = !host || Rooms::Get().RoomOf(person.host) != home.room;
        if (isAlone || time_ > person.leaves + goodbye)
            gone.push_back(person.id);
        else if (time_ > person.leaves && !std::exchange(person.isLeaving, true))
            Say(person, *host, Any(farewells), "wave");
    }
    for (const std::string& id : gone) {
        std::erase_if(home.people, [&](const Person& person) { return person.id == id; });
        // Those with a life of their own go back to their room, the others leave altogether.
        if (auto own = lives_.find(id); own != lives_.end())
            Settle(HomeIn(own->second.room), *Accounts::ById(id), own->second.about);
        else
            Rooms::Get().Dismiss(id);
    }
}
