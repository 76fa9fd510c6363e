/*
 * Lists the places of a show page by page and takes the stage from one place to another. ShowList
 * starts the list anew, Ask turns replies into rows, and a chosen cell leads to EnterScene.
 * Entering goes through callbacks: the room's data, leaving the place before, building the new
 * one, and then Arrive. A newer entry or StayHere makes the steps of an older one late, and they
 * do nothing.
 */
#include "animaker/view/ShowPlaces.h"

#include "commerce/shop/ShopProxy.h"
#include "engine/controls/ListRow.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "scene/LoadController.h"
#include "scene/RoomSceneController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ShowPlace, Record)
DESCRIBE(ShowPlaces, GrowingList)
DESCRIBE(ShowPlaceCell, Behaviour, FIELDS(Icon, Name), METHODS(Choose))

// -- The list ------------------------------------------------------------------------------------------------------

void ShowPlaces::ShowList(EAniSceneStyple style) {
    // The style and the empty lists have to be in place before Restart, as Ask reads both.
    eAniSceneStyple = style;
    pages_ = {};
    places_.clear();
    Restart();
}

void ShowPlaces::Ask(const Callback<bool>& done) {
    const bool isMine = eAniSceneStyple == EAniSceneStyple::Mine;
    SharedCall::Form form;
    // The first request carries no page number.
    if (pages_.page != 0)
        form["page"] = ToText(pages_.page);
    if (isMine)
        form["scene_status"] = "5";
    auto take = [=, this](const Json& reply) {
        const Json& list = isMine ? reply["scene_list"] : reply["data"];
        auto rows = List<Shared<ShowPlace>>::Empty();
        for (const Json& row : list[isMine ? "list" : "room_list"].Items()) {
            auto place = Create<ShowPlace>();
            place->room_id = row["room_id"].AsText();
            // One's own places have an id apart from their room's; for the others the room's id
            // serves as both.
            place->id = isMine ? row["scene_id"].AsText() : std::string(place->room_id);
            place->name = row[isMine ? "scene_name" : "room_desc"].AsText();
            place->icon = row[isMine ? "scene_icon" : "room_icon"].AsText();
            rows.push_back(place);
        }
        pages_.Add(rows, pages_.Unknown, &ShowPlace::id);
        if (pages_.page <= 2) // which may count from 0 or from 1: the first one comes twice then
            pages_.isComplete = rows.empty();
        // Rows without a room are left out only here. pages_ keeps them, so they still count when
        // pages are compared.
        places_ = pages_.rows;
        std::erase_if(places_, [](const auto& place) { return place->room_id.empty(); });
        done(true);
    };
    SharedCall::Ask(isMine ? PROTOCOLS::sceneMine : PROTOCOLS::showSceneList, form, IfWanted(take),
                    IfWanted([=](const Json&) { done(false); }), Asking::Quiet);
}

void ShowPlaces::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<ShowPlaceCell>()->Show(places_[std::size_t(index)]);
}

void ShowPlaceCell::Show(const Shared<ShowPlace>& place) {
    place_ = place;
    Name->SetText(engine::PeersText(place->name));
    PictureLoader::Show(Icon, place->icon, DownType::Texture);
}

void ShowPlaceCell::Choose() { ThisNode().GetAbove<ShowPlaces>()->Choose(place_); }

// -- Going there ---------------------------------------------------------------------------------------------------

void ShowPlaces::StayHere() {
    // stood_ is emptied before going back: the old place has been taken down by now, so if
    // entering it again is refused, the bare stage is shown. Next() makes the entry that was being
    // waited for late.
    const std::string before = std::exchange(stood_, {});
    entered_.Next();
    auto gone = [=, this] {
        if (!IsWanted())
            return;
        ShowBareStage();
        if (!before.empty())
            EnterScene(before);
    };
    RoomSceneController::GetInstance()->_BackOnlyScene({this, gone}, false);
}

void ShowPlaces::EnterScene(const std::string& roomId) {
    silence_.Hold(RoomSilence::All);
    // The name changes at once, while stood_ still holds the place that was last reached;
    // `refused` needs the difference.
    sceneDataN = roomId;
    entered_.Next();
    // Checked in each callback below, since another place may be chosen, or the stage may go,
    // between any two steps.
    auto isLate = [this, isLast = entered_.StillWanted()] { return !isLast() || !IsWanted(); };
    auto lost = [=, this] {
        if (isLate())
            return;
        Toast("场景加载失败");
        stood_.clear();
        ShowBareStage();
    };
    auto stands = [=, this] {
        if (isLate())
            return;
        stood_ = roomId;
        Arrive(RoomSceneController::GetInstance()->BirthPoint());
    };
    // Only now the one before goes: nobody waits in front of nothing.
    auto known = [=, this](const Shared<RoomData>& room) {
        auto gone = [=, this] {
            if (isLate())
                return;
            RoomSceneController::GetInstance()->_CreateOnlyScene(room, {this, stands}, true, true,
                                                                 {this, lost});
            // The user gets a way out while the new place is being built, which leads to StayHere.
            LoadController::GetInstance()->ShowWayBack({this, &ShowPlaces::StayHere});
        };
        if (!isLate())
            RoomSceneController::GetInstance()->_BackOnlyScene({this, gone}, false);
    };
    auto refused = [=, this](const Json&) {
        if (isLate())
            return;
        // A refusal comes before anything was taken down. If a place stands, it stays and only its
        // name is put back; if none does, the bare stage is shown.
        if (stood_.empty())
            return RoomSceneController::GetInstance()->_BackOnlyScene({this, lost}, false);
        Toast("场景加载失败");
        sceneDataN = stood_;
    };
    ShopProxy::GetRoomData(roomId, Callback<Shared<RoomData>>(this, known), {this, refused});
}
