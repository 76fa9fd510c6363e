/*
 * Builds the course by setting the room's pieces end to end, then follows the user along it
 * through three events. The list from Pieces() decides what is loaded, in which order the pieces
 * stand and from which number their random parts are drawn. Loading has to fill parkourMap before
 * OnLoadGenerate() reads it and fills tracks_. After that the handlers move reviveTrack and
 * deadLine along the course as the user gets on.
 */
#include "games/stage/kinds/DANGameStage_RandomRace.h"

#include "components/framework/SceneElement.h"
#include "core/events/Hearing.h"
#include "games/module/MoxScene.h"
#include "games/parkour/ParkourGameEvent.h"
#include "games/parkour/ParkourTrack.h"
#include "games/stage/DANGameModel.h"
#include "player/PlayerController.h"
#include "scene/document/CustomScenesData.h"

#include <algorithm>

namespace Mox_HL {

DESCRIBE(DANGameStage_RandomRace, DANGameStage)

// -- The pieces --------------------------------------------------------------------------------------------------------

std::vector<std::string> DANGameStage_RandomRace::Pieces() const {
    // A piece named twice keeps its first place: A, B, A becomes A, B.
    std::vector<std::string> pieces;
    for (const std::string& id : Room().ScenePiece)
        if (std::ranges::find(pieces, id) == pieces.end())
            pieces.push_back(id);
    return pieces;
}

void DANGameStage_RandomRace::OnCustomSceneElements(
    const Callback<bool, List<Shared<ElementData>>>& go) {
    auto came = [=, this](const Shared<ParkourGameMap>& map) {
        parkourMap = map;
        const auto pieces = Pieces();
        // An empty list counts as a failed load, because OnLoadGenerate() takes tracks_[0] without
        // asking.
        go(!pieces.empty() && map->HasAll(pieces), map->allElementDatas);
    };
    ParkourGameMap::Load(Pieces(), {this, came});
}

void DANGameStage_RandomRace::OnLoadGenerate() {
    std::string course;
    // The dot keeps different lists apart: "1" and "12" give "1.12.", but "11" and "2" give
    // "11.2.".
    for (const auto& id : Pieces())
        course += id + ".";
    const unsigned chance = SharedChance(course);
    for (const auto& id : Pieces()) {
        auto element = mscene->CreateElement(parkourMap->Track(id));
        if (!element)
            throw Error("the piece " + id + " of a course has no model");
        element->ThisNode().SetName(id);
        auto track = element->ThisNode().Add<ParkourTrack>();
        track->Begin(chance + unsigned(tracks_.size()));
        // The new piece is not in tracks_ yet, so back() is still the one before it. The first
        // piece stays where it was created.
        if (!tracks_.empty())
            track->SetPosByStartPoint(tracks_.back()->EndPos());
        tracks_.push_back(track);
    }
    deadLine = Create<Node>("DeathLine", stagenode)->Add<ParkourDeadLine>();
    reviveTrack = tracks_[0];
    UpdateCurTrack(reviveTrack);
}

DANGameStage::Seat DANGameStage_RandomRace::SeatPoint(const DANGameUserData& user) const {
    return {SeatBeside(tracks_[0]->BornPos(), user.Sit), 0};
}

// -- On the way --------------------------------------------------------------------------------------------------------

void DANGameStage_RandomRace::Listen(bool on) {
    DANGameStage::Listen(on);
    Hearing change(this, on);
    change(ParkourGameEvent::UpdateCheckPoint, &DANGameStage_RandomRace::UpdateCheckPoint);
    change(ParkourGameEvent::UpdateCurTrack, &DANGameStage_RandomRace::UpdateCurTrack);
    change(ParkourGameEvent::Death, &DANGameStage_RandomRace::Death);
}

void DANGameStage_RandomRace::UpdateCheckPoint(const Ref<ParkourTrack>& track) {
    const bool isGoal = track == tracks_.back();
    if (!IsAlive() || isGoal)
        track->SayAgain(); // until the server grants it
    if (!IsAlive())
        return;
    // This moves on at the goal too, so a fall while the server's answer is awaited leads back to
    // the last piece and no further.
    reviveTrack = track;
    if (isGoal)
        AskToCross();
}

void DANGameStage_RandomRace::UpdateCurTrack(const Ref<ParkourTrack>& track) {
    deadLine->PutBelow(*track);
}

void DANGameStage_RandomRace::Death() {
    auto avatar = OwnPlayer();
    if (!avatar || !IsAlive())
        return;
    avatar->ClearAllForce();
    reviveTrack->SetPlayerToBornPos();
    avatar->PlayEffect("tx001", 1, {0, -1.1f, 0});
}

} // namespace Mox_HL
