// The tour through what opens over the hub, and through a door from one room into another.
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Touch.h"
#include "engine/ui/Picture.h"
#include "hub/HomeController.h"
#include "hub/doors/JumpSceneComponent.h"
#include "hub/party/UIPartyHouseCtr.h"
#include "player/PlayerController.h"
#include "room/RoomSync.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

// Opens pages over the hub one after another, many of them by sending the message that opens them,
// then goes through a door from moon-garden into lantern-lake and ends at the list of rooms one
// has been to. Enter returns only once RoomSync reports the room and its page is up; TakeDoor
// relies on that, as it searches the elements of the scene. The tour signs in twice, as Nele for
// the page that comes unasked and as Juno for the rest.
static void Enter(Tour& tour, const std::string& id) {
    SetOut(id);
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 30);
    tour.Arrive("UIRefreshScene");
    tour.Wait(1);
}

// Before the door, and in.
static void TakeDoor(Tour& tour, const std::string& id) {
    for (const auto& element : SceneElement::WithComponent(ComponentClass::JumpSceneSave)) {
        auto door = element->Get<JumpSceneComponent>();
        if (door->data->doorid != id)
            continue;
        Node& node = door->ThisNode();
        auto player = PlayerController::GetInstance();
        // The point is given in the door's own space, 1.5 before it and 0.3 to the side, so it
        // fits a door that is turned any way. Only the door's y angle is taken over, which keeps
        // the avatar upright.
        player->SetRolePosition(node.PointToWorld({0.3f, 0, 1.5f}));
        player->SetRoleEuler({0, node.Angles().y, 0});
        Watcher::Dispatch(MessageTypes::camerastartpos);
        tour.Picture("before-a-door");
        // The door's event is run directly, so the outcome doesn't hang on how the avatar walks.
        door->m_TriggerExtendComponent->ExecuteEvent(ComponentClass::JumpSceneSave);
        return;
    }
    // A door that is found returns from within the loop, so this is reached only when no door has
    // the id.
    tour.Expect(false, "there is no door");
}

void TourHubPages(Tour& tour) {
    // Has to be set before the sign-in, after which the page comes up without a tap. It is emptied
    // once the page was seen, or Juno's sign-in could bring it up too.
    AppSettings::Set("unasked", "HomeJumpView");
    SignInAs(tour, "Nele");
    tour.Arrive("UIHomeJump");
    AppSettings::Set("unasked", "");
    tour.Picture("something-to-do");
    tour.Tap("Close");
    SignInAsJuno(tour);
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW, 1);
    tour.Arrive("OnlineTimeRewardView");
    tour.Wait(2);
    tour.Picture("gift-for-being-online");
    SendMessage(GameCustomEvent::MainHomeActivityCenterView_Open);
    tour.Arrive("MainPageActiveEntrance");
    tour.Until(
        [] {
            auto page = Node::FindInWorld("MainPageActiveEntrance");
            // Pictures may come later than their page, so every loader must have its texture
            // first. With no loaders at all this is true at once.
            return std::ranges::all_of(page->GetAllBelow<PictureLoader>(), [](const auto& loader) {
                return bool(loader->ThisNode().template Get<engine::Picture>()->Texture());
            });
        },
        "a picture doesn't come");
    tour.Picture("activities");
    tour.Tap("Back");
    // These three, with one's own id in the middle, are put into the model before the page opens,
    // so that it has somebody to show.
    for (int id : {10023, engine::ToInt(OwnId()), 10041}) {
        auto person = Create<MaiXuInfo>();
        person->id = id;
        UIPartyHouseCtr::Model()->infoMgr.AddOrUpdateInfo(person);
    }
    SendMessage(GameCustomEvent::OPEN_PARTYHOUSE_VIEW);
    tour.Arrive("CreatePartyView");
    tour.Picture("who-waits-for-a-microphone");
    tour.Tap("UGUI/UILayerPop/UIPartyHouseView/CreatePartyView/Waiting/Behind");
    brask::uikit::UIManager::Inst()->PushView(EnumUIView::NewJumpView);
    tour.Arrive("UINewJump");
    tour.Picture("where-to-first");
    tour.Tap("node_match");
    tour.Arrive("SoulMatch");
    tour.Tap("Stop");

    Enter(tour, "moon-garden");
    tour.Picture("gift-in-a-room");
    TakeDoor(tour, "door");
    tour.Arrive("UILoadJumpView");
    tour.Picture("into-the-door");
    // IsInRoom alone may still hold for the room that is being left, so the room's id has to have
    // changed as well.
    tour.Until(
        [] {
            auto sync = RoomSync::GetInstance();
            return sync->IsInRoom() && std::string(sync->curroomid) == "lantern-lake";
        },
        "the door leads nowhere", 30);
    tour.Picture("out-of-the-other");
    tour.Wait(2);
    tour.Picture("in-the-next-room");
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIMain");

    tour.Wait(1.5);
    tour.Picture("back-in-the-hub");
    auto entries = Node::FindInWorld("Entries")->Get<engine::ScrollView>();
    // Counted from 0 with the template in front, 7 is the seventh entry; another entry put before
    // it would shift this.
    auto mine = entries->content->Child(7); // after their template
    entries->ScrollTo(*mine);
    tour.Tap(mine);
    tour.Arrive("UICollectionView");
    tour.Picture("rooms-one-has-been-to");
    tour.Tap("btn_like");
    tour.Picture("rooms-one-likes");
    tour.Tap("Back");
}
