/*
 * Scores hits for two teams and plays the companions that the server itself runs. Move arms a
 * companion on its first call, then alternates between walking and pausing, and after each pause
 * either shoots or looks for a new place. Shoot only shows shots and hits to others; the score
 * changes in Hit. Over takes the guns away again from those in armed_.
 */
#include "localserver/games/stages/FoamStage.h"

#include "engine/files/Files.h"
#include "localserver/Figures.h"
#include "localserver/games/PartyMatch.h"
#include "proto/clients.pb.h"

using engine::Files;

PartyStage::Seat FoamStage::SeatOf(const Contestant& who) const {
    auto camp = scene_.Tagged("team", who.team == 1 ? "red" : "blue");
    // Seats 1 to 4 take points 0 to 3, and seat 5 begins at 0 again.
    return {scene_.PointsOf(camp.at(0)).at((who.seat - 1) % 4), who.team == 1 ? -90.f : 90.f};
}

// As a cell that the team has taken: clients count those.
void FoamStage::Hit(const Contestant& who, const Contestant&) {
    ++hits_[who.team == 2];
    Protos::EStageCellOccupyPush push;
    // The sum of both teams gives each hit a number of its own: after 3 and 2 hits it is 5, and
    // the next is 6, whoever scores.
    push.CellId = hits_[0] + hits_[1];
    push.TeamId = who.team;
    push.Type = 1;
    match_.TellAll(Rooms::Opcode::EStageCellOccupyPush, push);
}

// -- The server's own ------------------------------------------------------------------------------------------------

static const Json& Gun() {
    static const Json guns =
        Json::Parse(Files::Read(Files::ContentFolder() + "/tables/vantor_gun.json").value())
            .value();
    static const Json first = guns[0];
    return first;
}

static void Arm(const std::string& userId, bool on) {
    Protos::MoxTpsSync gun;
    gun.Userid = userId;
    gun.State = on ? "1" : "0";
    gun.Weaponkey = on ? Gun().Write() : "";
    Figures::SetState(userId, "MoxTpsWeaponUserSyncChange", gun.Serialize());
}

void FoamStage::Over() {
    for (const std::string& id : armed_)
        Arm(id, false);
}

void FoamStage::Move(Companion& own, Contestant& who, double seconds) {
    // The insertion succeeds once per id, so the gun isn't announced again at each step.
    if (armed_.insert(own.id).second)
        Arm(own.id, true);
    if (own.Walk(seconds) || match_.Now() < own.rests)
        return;
    own.rests = match_.Now() + Random(8, 25) / 10.;
    // Two pauses in three end with a shot, the third with a walk.
    if (Random(0, 2) > 0)
        return Shoot(own, who);
    // Between the blocks on their half, the way out of the castle first.
    static const Vector3 behind[] = {{12.2f, 0, 3.8f}, {12.2f, 0, -3.8f}, {8.2f, 0, 0},
                                     {8, 0, 4.3f},     {8.3f, 0, -4.4f},  {5, 0, 0.4f},
                                     {4.9f, 0, 4.8f},  {4.6f, 0, -4.2f}};
    float side = who.team == 1 ? 1 : -1;
    // The places are those of team 1. For the other team x and z change sign: (12.2, 0, 3.8)
    // becomes (-12.2, 0, -3.8).
    Vector3 goal = behind[Random(0, int(std::size(behind)) - 1)] * Vector3(side, 1, side);
    std::vector<Vector3> way;
    if (std::abs(own.place.x) > 14)
        way = {{14.8f * side, 0, 0}, {12.2f * side, 0, 0}, {12.2f * side, 0, 3 * side}};
    way.push_back(goal);
    own.Go(way);
}

void FoamStage::Shoot(Companion& own, const Contestant& who) const {
    constexpr float reach = 16;
    const Contestant* target = nullptr;
    Vector3 at;
    for (const Contestant& other : people) {
        auto place = Rooms::Get().PlaceOf(other.id);
        if (other.team == who.team || !place || Vector3::Distance(*place, own.place) > reach)
            continue;
        // Without a target yet, `at` means nothing, so that is tested first.
        if (!target || Vector3::Distance(*place, own.place) < Vector3::Distance(at, own.place)) {
            target = &other;
            at = *place;
        }
    }
    if (!target)
        return;
    own.TurnTo(at);
    own.Do("idle");
    Vector3 way = (at - own.place).Normalised();
    Protos::MoxFpsFireSync shot;
    shot.Userid = own.id;
    shot.MoxFpsFireDir = ToText(way);
    Figures::Share(own.id, "PushFpsFire", shot.Serialize());
    // One shot in four hits; the others are seen but do nothing more.
    if (Random(0, 3) > 0)
        return;
    Protos::MoxFpsHitSync hit;
    hit.Userid = own.id;
    hit.Hitplayerid = target->id;
    hit.Args = Gun()["gun_id"].AsText();
    Figures::SetState(own.id, "MoxWeaponHitUserSyncChange", hit.Serialize());
}
