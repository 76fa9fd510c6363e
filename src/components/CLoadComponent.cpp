/*
 * Gathers what the screens and clothes racks of a scene need and asks the server for many at once,
 * then hands each its share of the answer. Additions start a short timer, though not before
 * OnSceneLoaded has set stands_; Ask sends whatever is outstanding, and refusals come back to it
 * through refused_. Apart from that it keeps what the avatar is busy with, which governs the icons
 * and the room's buttons. EndScene stops the timers and empties what belonged to the scene.
 */
#include "components/CLoadComponent.h"

#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/screens/VideoBinderComponent.h"
#include "components/screens/WatchMovieVideoMonoProxy.h"
#include "components/seats/SeatPlace.h"
#include "components/shopping/WearClothComponent.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "proto/records/RoomData.h"
#include "proto/records/UserClothElementData.h"
#include "room/PlayerEnterCinema.h"
#include "room/PlayerEnterShopingCenter.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(CLoadComponent, Singleton<CLoadComponent>)

// The racks of clothes in one part of a shop, and what they sell.
class WearArea final : public Record {
public:
    static constexpr const char* Everywhere = "None"; // of racks that are in no area

    void Show(bool show) const {
        // A rack may have been destroyed since it was added, and its reference is then empty.
        for (const auto& rack : racks)
            if (rack)
                rack->ThisNode().SetActive(show);
    }

    std::vector<std::string> elementIds;
    List<Ref<WearClothComponent>> racks;
    // isLoaded means that the clothes for every rack listed so far have come; isEntered that the
    // racks may be seen.
    bool isLoaded = false, isEntered = false;
};

void CLoadComponent::Created() {
    Singleton::Created();
    Hearing hears(this);
    hears(MessageTypes::RoomJoinOK, &CLoadComponent::OnRoomJoined);
    hears(MessageTypes::ComponentInteractionState, &CLoadComponent::OnInteraction);
    hears(MessageTypes::TriggerICONCLOSE, &CLoadComponent::HideIcons);
    hears(MessageTypes::bag_seed_use, &CLoadComponent::OnSeed);
    hears(RefreshSceneController::Refreshscene_scenechange, &CLoadComponent::EndScene);
    hears(RefreshSceneController::Refreshscene_sceneloadok, &CLoadComponent::OnSceneLoaded);
}
void CLoadComponent::FixedStep() { TriggerExtendComponent::FeelUser(); }

// Empty for a game too, although IsInteraction_ing() is true then.
std::string CLoadComponent::InteractionContent() const {
    switch (currentInteractionStateEnum) {
    case UseInteractionState::Vehicle: return "使用载具";
    case UseInteractionState::SingleAction:
    case UseInteractionState::DoubleAction: return "动作交互中";
    case UseInteractionState::Fishing: return "正在钓鱼";
    case UseInteractionState::Basket: return "正在打篮球";
    case UseInteractionState::RideTake: return "正在骑行";
    default: return "";
    }
}

bool CLoadComponent::HasJoystick() const {
    return IsInteraction_ing() && !IsInGame() && !PlayerController::GetInstance()->IsContorl;
}

bool CLoadComponent::HasAvatar() const {
    // Outside a game being busy is enough. In a game the avatar counts as taken only while the own
    // player is missing or has no body.
    return IsInteraction_ing() && !(IsInGame() && OwnPlayer() && OwnPlayer()->HasBody());
}

void CLoadComponent::OnInteraction(bool busy, UseInteractionState state) {
    const bool needsHands = busy && state != UseInteractionState::Game;
    // IsInGame() still answers for the state before this event here, and for the new one after the
    // assignment below.
    if (needsHands && !IsInGame())
        Watcher::Dispatch(MessageTypes::OnClickExitProp);
    busy_.HoldIf(needsHands, RoomButtons::Bag | RoomButtons::Moves);
    currentInteractionStateEnum = state;
    // A game hides the icons whether it reports busy or not. Otherwise offers return once the
    // avatar is free, and while it is busy nothing is offered anew.
    if (IsInGame())
        HideIcons();
    else if (!busy)
        TriggerExtendComponent::OfferAll();
}

void CLoadComponent::HideIcons() {
    TriggerExtendComponent::HideIcons();
    SeatPlace::HideOffers();
}

// -- Asking the server -------------------------------------------------------------------------------------

void CLoadComponent::OnSceneLoaded() {
    stands_ = true;
    // Ask follows at once, so a retry that is still waiting would only repeat it.
    refused_.End();
    Ask();
    FindGround();
}

// Things go on appearing while people walk there already, so several are asked for together.
void CLoadComponent::AskSoon() {
    constexpr float pause = 0.5f;
    if (!stands_)
        return;
    // Each addition starts the pause again: things that appear at 0, 0.3 and 0.6 seconds go out in
    // one request at 1.1.
    later_.Kill();
    later_ = engine::CallLater(this, pause, {this, &CLoadComponent::Ask});
}

void CLoadComponent::AskAgain(const Json& refusal) {
    if (refusal.IsNull()) // no answer came, and the user has stopped waiting
        return;
    if (stands_)
        refused_.LaterOnce({this, &CLoadComponent::Ask});
}

void CLoadComponent::Ask() {
    AskForVideos();
    // Walks over a copy, as LoadEnterWear accesses wearAreas itself through an operator that can
    // insert.
    for (const auto& [name, area] : Map(wearAreas))
        if (area->isEntered && !area->isLoaded)
            LoadEnterWear(name);
}

// -- Racks of clothes ---------------------------------------------------------------------------------------

void CLoadComponent::AddClothelement(const std::string& elementIds, const std::string& areaName,
                                     const Ref<WearClothComponent>& rack) {
    if (elementIds.empty() || elementIds == "None")
        return;
    std::string name = areaName.empty() ? WearArea::Everywhere : areaName;
    auto& area = wearAreas[name];
    if (!area)
        area = Create<WearArea>();
    // Racks without an area count as entered from the start; for a named area this keeps what
    // LoadEnterWear or LoadExitWear set.
    area->isEntered |= name == WearArea::Everywhere;
    rack->ThisNode().SetActive(area->isEntered);
    area->racks.push_back(rack);
    // One new rack makes the whole area due again, even if its other racks have their clothes.
    area->isLoaded = false;
    // Racks may share elements: "a,b" followed by "b,c" leaves a, b and c, each asked for once.
    for (const std::string& id : engine::Split(elementIds, ","))
        if (std::ranges::find(area->elementIds, id) == area->elementIds.end())
            area->elementIds.push_back(id);
    AskSoon();
}

void CLoadComponent::LoadEnterWear(const std::string& areaName) {
    auto& known = wearAreas[areaName];
    if (!known)
        known = Create<WearArea>(); // its racks come later
    // A share of its own, which the callback below also holds, since EndScene may empty the map
    // before the answer comes.
    Shared<WearArea> area = known;
    area->isEntered = true;
    // An area without racks stays unloaded, so that racks added later are still asked for.
    if (area->isLoaded || area->racks.empty())
        return area->Show(true);
    std::string ids = engine::Join(area->elementIds, ",");
    // Keeps the racks as they were when asked. If a fourth joins while three are asked for, 3
    // differs from 4 and the area stays due.
    auto sell = [area, asked = area->racks](const Json& reply) {
        auto clothes = SharedCall::Rows<VantaClient::UserClothElementData>(reply["element_data"]);
        area->isLoaded = asked.size() == area->racks.size(); // false if more racks came meanwhile
        // The user may have left the area meanwhile; its racks then get their clothes but stay
        // hidden.
        area->Show(area->isEntered);
        for (const auto& rack : asked)
            if (rack)
                rack->RequestComplete(clothes);
    };
    SharedCall::Ask("room/roomDisplayrackAll", {{"element_ids", ids}}, {this, sell},
                    {this, &CLoadComponent::AskAgain}, Asking::Quiet);
}

void CLoadComponent::LoadExitWear(const std::string& areaName) {
    // Only hides the racks. isLoaded stays, so coming back shows them without another request.
    if (const auto* area = wearAreas.Get(areaName)) {
        (*area)->isEntered = false;
        (*area)->Show(false);
    }
}

void CLoadComponent::OnSeed(const Shared<BagList>& seed) {
    // Emptied before the call, so that one seed serves one plot and the callback can set a new
    // one. If whoever waited is gone, the user is told to tap a plot first.
    auto plot = std::exchange(seedChosen, {});
    plot.IsAlive() ? plot(seed) : Toast("请先点一块空地");
}

// -- Screens ------------------------------------------------------------------------------------------------

void CLoadComponent::AddVideoelement(const std::string& guid) {
    // Compares only with the guids still waiting, as those already asked for have left the list.
    if (!guid.empty() && std::ranges::find(videoGuids, guid) == videoGuids.end())
        videoGuids.push_back(guid);
    AskSoon();
}

void CLoadComponent::AskForVideos() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    if (!room || videoGuids.empty())
        return;
    // Takes the whole list, so that guids added while the request is under way go into the next
    // one.
    auto asked = std::exchange(videoGuids, {});
    auto refused = [=, this](const Json& reply) {
        // A different room record means another room, whose list must not receive these guids.
        if (room != RoomSync::GetInstance()->GetRoomData())
            return; // the user has left, and the screens are gone
        // Put back before AskAgain, since the retry reads them from here. With no answer there is
        // no retry, and they wait for the next Ask.
        videoGuids.insert(videoGuids.end(), asked.begin(), asked.end());
        AskAgain(reply);
    };
    auto came = [=, this](const Json& reply) {
        // Another copy of the room has the same guids.
        if (room == RoomSync::GetInstance()->GetRoomData())
            OnVideos(reply);
    };
    SharedCall::Ask(WatchMovieVideoMonoProxy::roomNet,
                    {{"room_id", room->room_id}, {"guid", engine::Join(asked, ",")}}, {this, came},
                    {this, refused}, Asking::Quiet);
}

void CLoadComponent::OnVideos(const Json& reply) {
    // Taken from the first answer that has any and kept when the scene ends.
    if (videoCategories.empty())
        videoCategories = SharedCall::Rows<VideoCategory>(reply["category"]);
    for (const Json& one : reply["list"].Items()) {
        // An element may have vanished since it was asked for, or have no screen; its entry is
        // then skipped.
        auto element = SceneElement::Find(one["guid"].AsText());
        if (auto screen = element ? element->Get<VideoBinderComponent>() : nullptr)
            screen->RequestComplete(
                WatchMovieVideoMonoProxy::Read(one["video_list"], one["video_limit"].AsInt()));
    }
}

// -- The end ------------------------------------------------------------------------------------------------

void CLoadComponent::EndScene() {
    // From here on AskSoon and AskAgain do nothing, so a late refusal can't start a retry in the
    // next scene.
    stands_ = false;
    busy_.Free();
    later_.Kill();
    refused_.End();
    videoGuids.clear();
    wearAreas.clear();
    seedChosen = {};
    skis = nullptr;
    FlowModel = nullptr;
    isSkier = false;
    // The player may be gone already, and what entering a cinema or shop put on it goes with it.
    if (auto player = OwnPlayer()) {
        Destroy(player->Get<PlayerEnterCinema>());
        Destroy(player->Get<PlayerEnterShopingCenter>());
    }
    currentInteractionStateEnum = UseInteractionState::None;
    // Stays false until RoomJoinOK arrives again.
    isroomJionNet = false;
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    bus->Broadcast(GameCustomEvent::UniversalMatchView_Close);
    bus->Broadcast(GameCustomEvent::DanmuView_Close);
}
