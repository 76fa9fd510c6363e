// Ways through the world with the whole client: into a room, through a door to another one, and home when the
// server is gone.
#include "account/link/ReconnectController.h"
#include "assets/cache/ResourceManager.h"
#include "avatar/record/ElementModule.h"
#include "chat/messages/JsonChatDataList.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/voice/PersonalChatVoice.h"
#include "commerce/offers/FirstChargeView.h"
#include "commerce/offers/Unasked.h"
#include "components/boards/writing/WriteCharController.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/framework/UseInteractionState.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "config/AppSettings.h"
#include "config/account/Gender.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "editor/cobuild/vote/CommonPkController.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Polyline.h"
#include "engine/image/Image.h"
#include "engine/input/Touch.h"
#include "engine/scene/Scene.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/video/VideoPlayer.h"
#include "games/runner/pages/UIRunBallViewCtr.h"
#include "games/web/MiniGameForm.h"
#include "home/manager/SceneHomeManager.h"
#include "hub/HomeView.h"
#include "hub/doors/JumpSceneComponent.h"
#include "hub/entries/HomeTiTleItem.h"
#include "hub/team/PlayMateManager.h"
#include "media/RecordSaveVideoView.h"
#include "media/publish/RelasePhotoForm.h"
#include "media/shows/UIDDTCtr.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "room/GameReconnectController.h"
#include "room/SharedKeys.h"
#include "room/Whereabouts.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/RoomSceneController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "scene/light/LightShowControll.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/FriendsHomePageView.h"
#include "social/homepage/UIFriendsHomePageView.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/inbox/MyMessNewsFeedView.h"
#include "social/messages/ChatController.h"
#include "tasks/guide/StartLearnGuider.h"
#include "tasks/panel/TaskWays.h"
#include "tests/SignedIn.h"
#include "tests/web/TestServer.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/BackKey.h"

using brask::events::GameCustomEvent;
using engine::Touch;

namespace {

// Drives the running client through its own controllers, messages and taps, and reads the result
// from named nodes in the world and from singletons such as RoomSync. A typical case first tells
// the server how to answer with Make, starts a way by a door, a jump or an invitation, and then
// waits for a page or a room before it checks. The helpers here find a door by its id and bring
// the avatar in front of it; where the walk doesn't matter, cases call Play on the door instead.
// The waits carry the order: leaving one out starts the next way while the last is still going on,
// which some cases do on purpose.
class WaysTest : public SignedIn {
protected:
    using SignedIn::SignedIn;
    // The camera's running state stands for the world being drawn. The cases expect it to be on in
    // a room and off again under UIMain.
    static bool IsWorldDrawn() { return CameraController::GetInstance()->GetCamera()->IsRunning(); }
    // The voice service may be null, and then the answer is false. The order of the two operands
    // matters, as IsJoinVoice would otherwise be called on nothing.
    static bool HasVoices() {
        auto service = PersonalChatVoice::Instance()->zeGoSDKConfig;
        return service && service->IsJoinVoice();
    }
    // Searches the elements that exist now, so the result depends on the room: both moon-garden
    // and lantern-lake have a door called "door". Look it up again after a change of room. It
    // throws for an unknown id, which lets callers go on with ->Play() without a null check.
    static Ref<JumpSceneComponent> Door(const std::string& id) {
        for (const auto& element : SceneElement::WithComponent(ComponentClass::JumpSceneSave))
            if (auto door = element->Get<JumpSceneComponent>(); door->data->doorid == id)
                return door;
        throw Error("there is no such door: " + id);
    }
    // Places the avatar rather than walking it there, then repeats the tap until it lands, because
    // the door's icon needn't be there in the first round.
    static void TapDoor(const std::string& id) {
        auto door = Door(id);
        auto player = PlayerController::GetInstance();
        // The point is in the door's own space, 0.3 along its x axis and 1.5 along its z axis, so
        // the avatar stands on the same side however the door is turned in its room.
        player->SetRolePosition(door->ThisNode().PointToWorld({0.3f, 0, 1.5f}));
        // Only the turn about the upright axis is taken from the door. The other two angles are
        // zero, so the avatar stands straight even if the door is tilted.
        player->SetRoleEuler({0, door->ThisNode().Angles().y, 0});
        Watcher::Dispatch(MessageTypes::camerastartpos);
        Await([&] {
            // The icon is read anew in each round and may still be null. The check before the tap
            // keeps ThisNode from being called on a missing icon, and Await simply tries again.
            const auto& icon = door->m_TriggerExtendComponent->ClickIconBoo;
            return icon && Touch::Tap(&icon->ThisNode());
        });
    }
};

} // namespace

// A single refusal must leave the user in their room with a door that still works. The second half
// checks where one comes out, which way the camera looks, and which page going home leads to.
TEST_F(WaysTest, ADoorOpensAfterARefusalAndLeadsOutOfItsTwin) {
    Enter("moon-garden");
    // The refusal counts for one request. The second tap therefore gets through without any
    // further word to the server.
    server->Make("room/roomData/", "refuse=7&times=1");
    ExpectError("request");
    TapDoor("door");
    ::Await([] { return bool(Node::FindInWorld("UniversalHnit")); }); // the notice goes soon
    EXPECT_TRUE(RoomSync::GetInstance()->IsInRoom());

    TapDoor("door");
    Door("door_sun")->Play(); // one way at a time
    AwaitRoom("lantern-lake");
    // This is another door than the one that was tapped, although the id is the same: the search
    // now runs in lantern-lake.
    auto twin = Door("door");
    Vector3 before = twin->ThisNode().PointToWorld(twin->data->startlocalPoint);
    // Arrival is a distance below 0.3 and not equality, since an avatar seldom stops on the exact
    // point. The position is asked for in each round, while the target was worked out once before.
    Await([=] {
        return (PlayerController::GetInstance()->GetRolePosition() - before).Length() < 0.3f;
    });
    AwaitNode("UIRefreshScene");
    // This points from the inner point of the twin to the point before it, which is the direction
    // in which the user came out.
    Vector3 out = before - twin->ThisNode().PointToWorld(twin->data->endLocalPoint);
    Vector3 look = CameraController::GetInstance()->GetCamera()->ThisNode().Forward();
    // Heights go before the vectors are normalised, so that the camera's tilt doesn't count. A
    // camera that looks down by 30 degrees would otherwise reach -0.87 at best and fail the check
    // below.
    out.y = look.y = 0;
    // For vectors of length one, -1 means exactly opposite directions. The bound of -0.9 leaves
    // about 25 degrees to either side.
    EXPECT_LT(Vector3::Dot(look.Normalised(), out.Normalised()), -0.9f) << "one sees the face";

    // One flag serves two journeys home. It has to stay false after the way through the door, and
    // it has to become true after the jump that names the friends as its origin.
    bool sawFriends = false;
    brask::uikit::Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::OPEN_MyMessHaoYou_VIEW,
        brask::uikit::DataListener([&](const Any&) { sawFriends = true; }));
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    EXPECT_FALSE(sawFriends);
    constexpr int FromFriends = 3; // who leads back there
    // The second argument is remembered until the user goes home. It alone makes the difference to
    // the journey before, whose BackHome must not send the message about friends.
    HomeController::GetInstance()->JumpToRefreshScene(Room("greenhouse"), FromFriends);
    AwaitRoom("greenhouse");
    HomeController::GetInstance()->BackHome();
    Await([&] { return sawFriends; });
}

// The room is visited twice: first to measure the door, then to arrive through it while a guest
// stands on the very spot where one comes out.
TEST_F(WaysTest, WhoComesOutOfADoorPassesWhoStandsBeforeIt) {
    auto place = [] { return PlayerController::GetInstance()->GetRolePosition(); };
    Enter("lantern-lake");
    const auto twin = Door("door");
    // Both points are turned into world coordinates while the room is loaded. As plain vectors
    // they stay usable after BackHome, when the door's node may be gone.
    const Vector3 before = twin->ThisNode().PointToWorld(twin->data->startlocalPoint),
                  inside = twin->ThisNode().PointToWorld(twin->data->endLocalPoint);
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    auto milo = Create<Guest>(server->Api(), "Milo");
    milo->Enter("lantern-lake");
    milo->Walk(before);
    // The guest must have arrived before the user sets out. Otherwise the spot might be free on
    // arrival, and the case would pass without anybody to walk past.
    Await([&] { return milo->isIn && (milo->position - before).Length() < 0.1f; });

    Enter("moon-garden");
    TapDoor("door");
    AwaitRoom("lantern-lake");
    AwaitNode("UIRefreshScene");
    EXPECT_GT((place() - before).Length(), 0.5f) << "they stand in each other";
    // Distance from the guest isn't enough, since the user could have stopped short of them. If
    // the guest stood 2 from the inner point, a user at 1.2 would be 0.8 clear of them and yet
    // fail here.
    EXPECT_GT((place() - inside).Length(), (before - inside).Length());
}

TEST_F(WaysTest, TheBarIsFullWhenTheRoomIsThere) {
    std::string last;
    HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden"));
    AwaitNode("LoadView");
    // The text is read in each round as long as the page exists, so what remains in the variable
    // is the last value seen before the page closed. The page is looked up again each time because
    // it vanishes during the wait.
    Await([&] {
        auto page = Node::FindInWorld("LoadView");
        if (page)
            last = page->FindDeep("protext")->Get<engine::Label>()->Text();
        return !page;
    });
    // A page that closed early, for instance at 60%, would leave that number behind and fail.
    EXPECT_EQ(last, "99%");
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
}

TEST_F(WaysTest, BehindADoorThatLeadsNowhereIsTheHub) {
    AllowErrors("error code:7"); // for each time that the door asks
    Enter("moon-garden");
    // Chance takes one of the two, and whoever follows them leads on.
    Door("door")->data->roomid = "touserhome,touserhome";
    // Both halves of the door's id are equal, so the draw leads to the same request whichever it
    // takes, and this one refusal meets it.
    server->Make("scene/sceneMineData", "refuse=7&times=1");
    Door("door")->Play();
    Await([] { // the user reads why
        // The notice may not be there yet, so null is tested first. The text is compared too, as
        // the node's name doesn't tell which notice is shown.
        auto toast = Node::FindInWorld("UniversalHnit");
        return toast && toast->GetBelow<engine::Label>()->Text() == "There is no such room";
    });
    AwaitNode("UIMain");

    Enter("moon-garden");
    // Without a limit on the times, this refusal holds until it is taken back below, even if the
    // client asks more than once on its way.
    server->Make("room/roomScene", "refuse=7");
    Door("door")->Play();
    AwaitNode("UIMain");
    Await([] { return !Node::FindInWorld("LoadView"); });
    EXPECT_FALSE(RoomSync::GetInstance()->IsInRoom());
    // An empty rule takes the refusal back. Without it, the next Enter would be refused as well.
    server->Make("room/roomScene", "");
    Enter("moon-garden");
    AllowErrors("roomScene");
    // Ten minutes is far longer than the case waits, so the loading page stays until its close
    // button is used. The rule is set after Enter, which would otherwise use up its single time,
    // and the journey at the end is answered normally again.
    server->Make("room/roomScene", "delay=600&times=1"); // the user may turn back
    Door("door")->Play();
    Await([] { return bool(Touch::Tap("UGUI/UILayerGuide/LoadView/UILoad2/closeBtn")); });
    AwaitNode("UIMain");
    // After a refusal and an abandoned journey, the same door has to lead to its room as if
    // nothing had happened.
    Enter("moon-garden");
    Door("door")->Play();
    AwaitRoom("lantern-lake");
    AwaitNode("UIRefreshScene");
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
}

// The lesson's room refuses the user, who comes there for something else later.
TEST_F(WaysTest, ALessonBeginsOnItsOwnWayOnly) {
    SendMessage(GameCustomEvent::StartLearnGuiderViewOpen);
    // The first row of the table is taken, so the table must not be empty. The same lesson is used
    // for the refused way, the unrelated visit and the way that succeeds.
    const auto lesson = CfgManager::Instance().dic_vantor_Guide_newer.front();
    // Starts the lesson and agrees to the question that follows. It finds the guider's view in the
    // world, so StartLearnGuiderViewOpen must be sent before each call.
    auto go = [&] {
        Node::FindBehaviour<StartLearnGuider>()->TypeGuider(lesson);
        Await([] { return bool(Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure")); });
    };
    // One line whose node name contains "GuiderLine" is enough. The lines are collected anew at
    // each call, so this works both as a single check and as the condition of a wait.
    auto begins = [] { // dots lead there
        auto lines = Node::FindBehaviours<engine::Polyline>();
        return std::ranges::any_of(
            lines, [](const auto& line) { return line->ThisNode().Name().contains("GuiderLine"); });
    };
    server->Make("room/roomScene", "refuse=7");
    ExpectError("request");
    go();
    // The wait is for the logged refusal, because UIMain alone could still be the page from before
    // the journey and would prove nothing.
    Await([this] {
        return std::ranges::any_of(log, [](const auto& line) { return line.contains("code:7"); });
    });
    AwaitNode("UIMain");
    Await([] { return !Node::FindInWorld("LoadView"); });
    server->Make("room/roomScene", "");
    Enter(lesson->room_id);
    AwaitNode("UIRefreshScene");
    ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
    // By now the page has been open for a second, so a lesson left over from the refused journey
    // would have had time to draw its lines.
    EXPECT_FALSE(begins());
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    SendMessage(GameCustomEvent::StartLearnGuiderViewOpen);
    go();
    AwaitRoom(lesson->room_id);
    Await(begins);
}

// The door's page is already up when the user turns back, so a journey is under way that has to be
// dropped and not merely hidden.
TEST_F(WaysTest, WhoGoesHomeOnTheThresholdStaysThere) {
    Enter("moon-garden");
    Door("door")->Play();
    AwaitNode("UILoadJumpView");
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    ::Await([end = Clock::SinceStart() + 3] { return Clock::SinceStart() > end; }, 5);
    // Three seconds have passed in the hub, time in which the abandoned journey could still bring
    // its room. The room's data is asked for, which is stricter than the question whether the user
    // is inside.
    EXPECT_FALSE(RoomSync::GetInstance()->GetRoomData());
    EXPECT_FALSE(Node::FindInWorld("UILoadJumpView"));
}

TEST_F(WaysTest, WhoGoesHomeBeforeARoomAnswersIsntPulledIn) {
    for (const char* scene : {"", "Square"}) { // once from a document, once from a bundle
        Enter("greenhouse", scene);
        AwaitNode("UIRefreshScene");
        // The voices have to be joined before the user leaves. Otherwise the last check would hold
        // even if leaving did nothing about them.
        Await(&HasVoices);
        // The order of these two calls is the point of the case: the request for the room is open
        // when the user goes home, and its answer then finds nobody who wants it.
        RoomSync::GetInstance()->Reconnection(); // the client asks for it again
        HomeController::GetInstance()->BackHomeFromLoading();
        AwaitNode("UIMain");
        ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
        EXPECT_FALSE(RoomSync::GetInstance()->IsInRoom()) << scene;
        EXPECT_FALSE(HasVoices()) << scene;
    }
}

// The avatar stands a frame before the room's page.
TEST_F(WaysTest, WhoGoesHomeAsTheyArriveIsntPulledIn) {
    for (const char* scene : {"", "Square"}) { // once from a document, once from a bundle
        SCOPED_TRACE(scene);
        // The avatar from before is kept for comparison, since in the second round one may still
        // exist. A mere check for an avatar could then pass before the new one has been made.
        const Ref<Player> before = OwnPlayer();
        HomeController::GetInstance()->JumpToRefreshScene(Room("greenhouse", scene));
        Await([=] { return OwnPlayer() && OwnPlayer() != before; });
        // This has to stop the case and not just note a failure. Once the room's page is open, the
        // short moment between avatar and page is over and the rest would check something else.
        ASSERT_FALSE(Node::FindInWorld("UIRefreshScene"));
        HomeController::GetInstance()->BackHomeFromLoading();
        AwaitNode("UIMain");
        ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
        EXPECT_FALSE(RoomSync::GetInstance()->IsInRoom());
        EXPECT_FALSE(Node::FindInWorld("UIRefreshScene"));
    }
    const Ref<Player> before = OwnPlayer();
    // The same moment is now tried on the way to the family's home, which has a page and a way
    // back of its own.
    SceneHomeManager::GetfamilyData();
    Await([=] { return OwnPlayer() && OwnPlayer() != before; });
    ASSERT_FALSE(Node::FindInWorld("SceneHomeView"));
    HomeController::GetInstance()->ToHub({});
    AwaitNode("UIMain");
    EXPECT_FALSE(Node::FindInWorld("SceneHomeView"));
}

// Each event falls between the avatar's arrival and the opening of the page, for both kinds of
// scene, which makes four journeys. None of them may keep the page from opening.
TEST_F(WaysTest, WhatHappensAsOneArrivesKeepsNobodyOut) {
    const std::function<void()> events[] = {
        [] { PlayerController::GetInstance()->PlayerRoload(); }, // their new look was saved
        [] { RoomSync::GetInstance()->Reconnection(); }};
    for (const char* scene : {"", "Square"}) // once from a document, once from a bundle
        for (const auto& happens : events) {
            // The difference of the two addresses is the index of the event. "Square 1" in a
            // failure thus means the scene from a bundle with the reconnection.
            SCOPED_TRACE(Format("{0} {1}", scene, &happens - events));
            const Ref<Player> before = OwnPlayer();
            HomeController::GetInstance()->JumpToRefreshScene(Room("greenhouse", scene));
            Await([=] { return OwnPlayer() && OwnPlayer() != before; });
            ASSERT_FALSE(Node::FindInWorld("UIRefreshScene"));
            happens();
            AwaitNode("UIRefreshScene");
            AwaitRoom("greenhouse");
            // The first event reloads the avatar, so its body has to be there again by the time
            // the page is open.
            EXPECT_TRUE(OwnPlayer()->HasBody());
            HomeController::GetInstance()->BackHome();
            AwaitNode("UIMain");
        }
}

// For instance from a page in the hub.
TEST_F(WaysTest, WhoIsKeptOutOfAHomeStaysWhereTheyAre) {
    auto milo = Create<Guest>(server->Api(), "Milo");
    milo->Ask("user/mouldSave", {{"mould_gender", "1"}, {"mould_wear", "{}"}});
    // The ban needs the id of the guest's home, which stands in their user info.
    const Json home = milo->Ask("user/userInfo", {{"uid", milo->id}})["user_info"];
    milo->Ask("room/roomBlackerSet",
              {{"room_id", home["home_room_id"].AsText()}, {"uid", OwnId()}});
    auto pages = FriendsHomePageController::GetInstance();
    pages->OpenPageUI(milo->id, {}, false);
    // The page exists before its data does. VisitHome is called once the user info has arrived.
    Await([=] { return pages->Page() && pages->Page()->mUI->mJsonUserInfoData; });
    pages->Page()->mUI->VisitHome();
    AwaitNode("UGUI/UILayerGuide/Custom/Box/Sure"); // the question says for how long
    ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
    EXPECT_TRUE(pages->Page());
    EXPECT_FALSE(Node::FindInWorld("LoadView"));
}

TEST_F(WaysTest, WhoIsRefusedIsBackOnTheTabTheyWereOn) {
    AllowErrors("error code:7");
    SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::xiaoxi);
    AwaitNode("UIMyMessage");
    server->Make("room/roomScene", "refuse=7&times=1");
    HomeController::GetInstance()->JumpToRefreshScene(Room("greenhouse", "Square"));
    // First the way into the scene is awaited and then the way out of it. Waiting only for the
    // second would succeed at once, before the journey had begun.
    for (bool isOnTheWay : {true, false})
        Await([=] { return LightSceneController::GetInstance()->IsLightScene() == isOnTheWay; });
    AwaitNode("UIMyMessage");
    EXPECT_EQ(HomeController::GetInstance()->mLastHOmeTab, HomeTab::xiaoxi);
}

// The shop is reached in two ways, by an entry of the hub and by the tab bar, and in both the tab
// from before has to come back.
TEST_F(WaysTest, WhoLeavesTheShopIsBackOnTheTabTheyWereOn) {
    SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::home);
    Ref<HomeTiTleItem> clothes;
    // The entries are searched in each round until one has the right label, as they may be filled
    // in after the tab opens.
    Await([&] {
        for (const auto& entry : Node::FindBehaviours<HomeTiTleItem>())
            if (entry->ThisNode().GetBelow<engine::Label>()->Text() == "Clothes")
                clothes = entry;
        return bool(clothes);
    });
    // Waits until the shop is really gone, so that the next tab isn't chosen while the old page
    // still exists.
    auto leaveShop = [] {
        Await([] { return bool(Touch::Tap("UGUI/UILayerPop/ShopView/UIShop/Top/Back")); });
        Await([] { return !Node::FindInWorld("UIShop"); });
    };
    clothes->Get<engine::Button>()->Click();
    leaveShop();
    EXPECT_EQ(HomeController::GetInstance()->mLastHOmeTab, HomeTab::home);
    EXPECT_TRUE(Node::FindInWorld("UIMain"));
    for (HomeTab tab : {HomeTab::home, HomeTab::dongtai, HomeTab::my}) {
        SendMessage(GameCustomEvent::Home_Change_Tab, tab);
        // Lets the client run between the two messages, so that the first tab is in place before
        // the shop's tab follows it.
        Run(1);
        SendMessage(GameCustomEvent::Home_Change_Tab,
                    HomeTab::shangcheng); // which has one of its own
        leaveShop();
        auto hub =
            brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::HomeView).As<HomeView>();
        EXPECT_EQ(hub->bottomBtnIndex, tab);
    }
}

TEST_F(WaysTest, WhoLeavesAVoteIsBackOnTheRankingThatLedThere) {
    const std::string join = "UGUI/UGUIRoot/CommonRankListView/RankingList/Me/Join";
    SendMessage(GameCustomEvent::RankingListView, "1+7");
    Await([&] { return bool(Touch::Tap(join)); });
    // The pair exists before it can be seen. An opacity of 1 means that it has faded in
    // completely, so the back key is pressed on a vote that is really open.
    Await([] { // the first pair shows
        auto pair = Node::FindInWorld("UGUI/UGUIRoot/CommonPkView/CommonPk/pair");
        return pair && pair->Get<engine::CanvasGroup>()->Alpha() == 1;
    });
    BackKey::Button()->Click();
    // The button has to be within reach and not just exist, since the ranking could still lie
    // beneath the vote. The second press of the key then leaves the ranking itself.
    Await([&] { return bool(Touch::CanReach(Node::FindInWorld(join))); });
    BackKey::Button()->Click();
    AwaitNode("UIMain");
}

// The notice that they were sent out stays until it is read, in whatever room that is.
TEST_F(WaysTest, WhoIsSentOutOfARoomIsOutAtOnce) {
    Enter("greenhouse");
    AwaitNode("UIRefreshScene");
    bool goesElsewhere = false;
    SendMessage(GameCustomEvent::WriteCharView_Open,
                WriteCharController::Opening{.size = 90, .text = {}});
    AwaitNode("WriteCharView");
    Node::FindInWorld("WriteCharView")->GetBelow<engine::InputField>()->SetText("on a board");
    // Both questions set the same flag, so an answer given in the user's place by either of them
    // would show.
    LeaveQuestion::AskInGame([&] { goesElsewhere = true; });
    const char* leave = "UGUI/UILayerPop/LeaveGame/Box/Buttons/Leave";
    EXPECT_TRUE(Node::FindInWorld(leave));
    // For instance to choose a photo for a letter.
    SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
    AwaitNode("UGUI/UILayerPop/PhotoVideoView");
    HintBillboard::Show("提示", "别人正在唱，要切歌吗？", [&](bool) { goesElsewhere = true; });
    Protos::UserBlackSync kick;
    // The message is meant for one person, so it carries the user's own id. It is serialised and
    // handed over under the key "Black", as if it had come from the room.
    kick.UserName = std::string(MainAccountData::Instance()->userBase->user_id);
    SharedKeys::Tell("Black", kick.Serialize(), {});
    AwaitNode("UIMain");
    EXPECT_FALSE(Touch::Tap(leave)) << "there is nothing to leave";
    EXPECT_FALSE(Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure"));
    EXPECT_FALSE(Node::FindInWorld("PhotoVideoView"));
    EXPECT_FALSE(goesElsewhere);
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    Await([] { return bool(Touch::Tap("UGUI/UILayerGuide/Custom/Box/Sure")); });
    ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
    // The notice from the old room is confirmed inside the new one. Reading it must not send the
    // user out a second time.
    EXPECT_TRUE(RoomSync::GetInstance()->IsInRoom());
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
}

// Their film isn't saved anywhere else. The room was wide, and the hub is upright.
TEST_F(WaysTest, WhoIsSentOutKeepsTheirFilm) {
    Enter("greenhouse");
    AwaitNode("UIRefreshScene");
    SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
    RecordSaveVideoView::Instance()->ShowVideoRelase(*engine::Image(64, 128).ToJpeg(), "a film",
                                                     "film.mp4", 64, 128);
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    // The lines below use the form directly, so the case has to end here if it is gone.
    ASSERT_TRUE(RelasePhotoForm::Instance());
    // The setting lets this page come unasked. The refusal in the next line is therefore due to
    // the open form, and once that is closed the same question is answered with yes, without any
    // other change.
    AppSettings::Set("unasked", "CommentView");
    EXPECT_FALSE(Unasked::MayShow(EnumUIView::CommentView)) << "it would lie over the film";
    RelasePhotoForm::Instance()->CloseRelase();
    Await([] { return bool(Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure")); });
    Await([] { return !RelasePhotoForm::Instance(); });
    EXPECT_TRUE(Unasked::MayShow(EnumUIView::CommentView));
    EXPECT_FALSE(*LandScapeChange::isLandscape);
}

// For instance the team goes on when the user has just left.
TEST_F(WaysTest, WhoIsTakenAlongOnTheWayHomeArrivesThere) {
    for (const char* scene : {"", "Square"}) {
        Enter("greenhouse", scene);
        AwaitNode("UIRefreshScene");
        // The present orientation is pinned, so the device doesn't report a turn until the value
        // is reset below. This keeps the way home waiting when the next journey starts.
        engine::Device::Pretend().orientation =
            engine::Device::GetOrientation(); // the phone turns slowly
        HomeController::GetInstance()->BackHome();
        ::Await([end = Clock::SinceStart() + 0.1] { return Clock::SinceStart() > end; });
        Enter("moon-garden");
        AwaitNode("UIRefreshScene");
        engine::Device::Pretend().orientation.reset();
        ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
        EXPECT_EQ(engine::Scene::Current().Name(), "Game") << scene;
        EXPECT_TRUE(RoomSync::GetInstance()->IsInRoom()) << scene;
        for (const char* page : {"UIMain", "LoadView"})
            EXPECT_FALSE(Node::FindInWorld(page)) << page << " of " << scene;
        EXPECT_TRUE(IsWorldDrawn());
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
        EXPECT_FALSE(IsWorldDrawn()) << "nobody sees it";
    }
}

// The server tells of the team only when the user is back in the hub.
TEST_F(WaysTest, TheTeamDoesntCoverWhatTheUserHasLeftTheRoomFor) {
    PlayMateManager::GetInstance()->CreateTeamJoinRequest();
    AwaitNode("UIplaymate");
    Enter("greenhouse");
    AwaitNode("UIRefreshScene");
    // This leaves the room for the tasks in the hub. The team's page is due now, but would cover
    // what the user came for.
    MyMessNewsFeedController::NewsFeed_TaskJump();
    AwaitNode("TaskView");
    ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
    EXPECT_FALSE(Node::FindInWorld("UIplaymate"));
    Enter("greenhouse");
    AwaitNode("UIRefreshScene");
    // A plain way home has no other aim, so now the team's page may open.
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIplaymate");
    Enter("greenhouse");
    AwaitNode("UIRefreshScene");
    // Here the task itself leads to the team, so the page has to come although the user left the
    // room for a task.
    TaskWays::Go("enterother|zudui"); // which is about the team
    AwaitNode("UIplaymate");
}

// The second jump leads to the very room in which the user already stands. For both types it has
// to load again and open its page.
TEST_F(WaysTest, RoomsForSongsAndClassesOpenAgain) {
    auto home = HomeController::GetInstance();
    for (auto type : {MSceneType::RobSong, MSceneType::School}) {
        auto room = Room("greenhouse", "Square", type);
        home->JumpToRefreshScene(room);
        AwaitNode("UIRefreshScene");
        home->JumpToRefreshScene(room);
        AwaitRoom("greenhouse");
        AwaitNode("UIRefreshScene");
        home->BackHome();
        AwaitNode("UIMain");
    }
}

namespace {

// The avatar wears clothes that the client doesn't bring along, so it comes after the room.
class LateAvatarTest : public WaysTest {
protected:
    // The saved clothes name a dress that doesn't exist in the client. Each attempt to load it may
    // log an error, so the constructor allows that name for the whole case.
    LateAvatarTest() : WaysTest(R"({"clothSave": [{"id": 1, "strValue": "no_such_dress"}]})") {
        AllowErrors("no_such_dress");
    }
};

} // namespace

TEST_F(LateAvatarTest, AConcertHasLightSticksAndEndsWithItsRoom) {
    auto home = HomeController::GetInstance();
    // The room's own scene is replaced by a document and its details from elsewhere, handed over
    // as the last two arguments. The lambda holds home by reference, and the answer comes later,
    // so the method must still be running then.
    auto enter = [&](const Shared<CustomScenesData>& scene, const Shared<CustomSceneInfo>& info) {
        home->JumpToRefreshScene(Room("greenhouse", "Square", MSceneType::School), 0, {}, false,
                                 scene, info);
    };
    RefreshSceneProxy::GetRoomSceneData(
        "rooftop", Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(enter), {}, {});
    AwaitNode("UIRefreshScene");
    auto film = LightShowControll::GetInstance()->ThisNode().Get<engine::VideoPlayer>();
    Await([&] { return film->IsPlaying(); });
    EXPECT_TRUE((*CommonChatMono::Instance)->ThisNode().FindDeep("LightBoom")->IsActive());
    // The reference becomes empty when the node is destroyed, which is used further down to see
    // that the old body has gone.
    const Ref<Node> stick = OwnPlayer()->ThisNode().FindDeep("deng");
    ASSERT_TRUE(stick);
    // The stick counts as seen if there is a renderer below it. Its node may stay in the hand
    // while nothing of it is drawn.
    auto isSeen = [&] { return bool(stick->GetBelow<engine::Renderer>()); };
    EXPECT_TRUE(isSeen());
    // The toy is hung beside the stick under the same parent and gets a renderer, which makes it
    // something the hand visibly holds. When it is destroyed, the stick has to come back.
    Ref<Node> toy = Create<Node>("toy", stick->Parent());
    toy->Add<engine::MeshRenderer>();
    Await([&] { return !isSeen(); }); // a hand holds only one thing
    Destroy(toy);
    Await(isSeen);
    // Another gender needs another body, so the reload replaces the avatar's nodes. The light
    // stick has to be put into the new hand as well.
    VantaClient::ElementModule::Instance()->CustomData->mould_gender = Gender::Man;
    PlayerController::GetInstance()->PlayerRoload();
    Await([&] { return !stick; });
    EXPECT_TRUE(OwnPlayer()->ThisNode().FindDeep("deng")) << "the new body has none";
    OwnPlayer()->Stand();
    // The avatar now counts as busy with an interaction. The tap on the button still has to land,
    // but the clip must stay "idle".
    Watcher::Dispatch(MessageTypes::ComponentInteractionState, true,
                      UseInteractionState::SingleAction);
    EXPECT_TRUE(Touch::Tap("LightBoom"));
    EXPECT_EQ(OwnPlayer()->curClipname, "idle") << "they stand up on their chair";
    home->BackHome();
    AwaitNode("UIMain");
    EXPECT_FALSE(film->IsPlaying());
    EXPECT_FALSE(ResourceManager::GetInstance()->ContainsBundle("Square")) << "it stays in memory";
}

// The user may come by an invitation, without the room's page, which tells of the game.
TEST_F(WaysTest, HoppingToASongBeginsByEveryWay) {
    for (bool isFromARoom : {false, true}) {
        if (isFromARoom)
            Enter("moon-garden");
        PlayMateManager::GetInstance()->NewsFeed_RoomJump("song-way", "song-way", 1, "");
        AwaitNode("RunBallView");
        EXPECT_FALSE(RoomSync::GetInstance()->IsInRoom());
        UIRunBallViewCtr::Instance()->BackToHub();
        AwaitNode("UIMain");
    }
    PlayMateManager::GetInstance()->NewsFeed_RoomJump("song-way", "song-way", 1, "");
    AwaitNode("RunBallView");
    Enter("moon-garden"); // taken along by a team
    EXPECT_FALSE(Node::FindInWorld("RunBallView"));
    EXPECT_TRUE(IsWorldDrawn());
}

// The party's own page says how one waits there.
TEST_F(WaysTest, TheLoadingPageDoesntStayOverAPartyThatGathers) {
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    PlayMateManager::GetInstance()->NewsFeed_RoomJump("party", "party", 1, "");
    AwaitNode("DANMatchView");
    // The party's page may open while the loading page is still closing, so this waits instead of
    // checking once.
    Await([] { return !LoadController::GetInstance()->IsOpen(); });
}

TEST_F(WaysTest, AnInvitationWaitsUntilOneHasArrived) {
    // The details under "extend" are a text that holds JSON, not a nested object. They have to
    // stay quoted when the whole invitation is written out below.
    const Json invitation =
        Json::Object({{"master", Json::Object({{"user_id", "7"}, {"nickname", "Ada"}})},
                      {"sub_type", int(ChatType::yaoQing_Scene)},
                      {"extend", R"({"room_id": "rooftop", "room_id_origin": "rooftop"})"}});
    auto invite = [&] {
        ChatController::GetInstance()->MsgPushCommad(
            Json::Object({{"event_type", 1}, {"data", invitation}}).Write(), "7");
    };
    auto isInvited = [] { return bool(Node::FindBehaviour<UIMyMessNewsFeedItem>()); };
    // The first invitation comes while the loading page is open, the second while a door's page
    // covers the screen. Both have to be kept and shown after arrival, not dropped.
    PlayMateManager::GetInstance()->NewsFeed_RoomJump("moon-garden", "moon-garden", 1, "");
    Await([] { return LoadController::GetInstance()->IsOpen(); });
    invite();
    AwaitNode("UIRefreshScene");
    EXPECT_FALSE(Node::FindBehaviour<HintBillboard>()) << "it would lie over a game";
    Await(isInvited);

    TapDoor("door"); // which closes over the screen before the next room loads
    AwaitNode("UILoadJumpView");
    invite();
    AwaitRoom("lantern-lake");
    Await(isInvited);
}

// The user is called away while three pages and a question are open. All of them have to be gone
// on arrival.
TEST_F(WaysTest, NothingLiesOverTheRoomWhereTheTeamGoes) {
    for (auto page :
         {GameCustomEvent::OPEN_UIOPTION_VIEW, GameCustomEvent::MainHomeActivityCenterView_Open,
          GameCustomEvent::ON_COLLECTIONSCENE_OPEN})
        SendMessage(page);
    AwaitNode("MainPageActiveEntrance");
    bool isAnswered = false;
    HintBillboard::Show("提示", "是否删除此作品", [&](bool) { isAnswered = true; });
    PlayMateManager::GetInstance()->NewsFeed_RoomJump("moon-garden", "moon-garden", 1, "");
    AwaitRoom("moon-garden");
    AwaitNode("UIRefreshScene");
    for (const char* page : {"OptionView", "MainPageActiveEntrance", "UICollectionView"})
        EXPECT_FALSE(Node::FindInWorld(page)) << page;
    EXPECT_FALSE(Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure"));
    // The question is about deleting a work, and its callback sets the flag for either answer.
    // Closing it on the way must count neither as yes nor as no.
    EXPECT_FALSE(isAnswered);
}

TEST_F(WaysTest, OfTwoInvitationsTheOneThatWasAgreedToLeads) {
    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    RelasePhotoForm::Instance()->ShowGJRelase(engine::Image(30, 40), "localphoto");
    // Something has to be written, as only then is there something to lose and a question to be
    // asked before the user goes.
    Node::FindInWorld("photodesc")->Get<engine::InputField>()->SetText("Hello");
    auto invite = [](const char* room) {
        PlayMateManager::GetInstance()->NewsFeed_RoomJump(room, room, 1, "");
    };
    // The user agrees to lose what is written.
    const char* sure = "UGUI/UILayerPop/hintbillboard/GB/Sure";
    invite("moon-garden");
    AwaitNode(sure);
    server->Make("room/roomData", "times=1&delay=1");
    invite("rooftop");
    Await([&] { return bool(Touch::Tap(sure)); });
    AwaitRoom("moon-garden");
    AwaitNode("UIRefreshScene");
    ::Await([end = Clock::SinceStart() + 2] { return Clock::SinceStart() > end; });
    // Two seconds have passed since arrival, longer than the delayed answer needs, so a late pull
    // towards the second room would have shown by now.
    EXPECT_EQ(std::string(RoomSync::GetInstance()->curroomid), "moon-garden");
    EXPECT_FALSE(Touch::Tap(sure));
}

TEST_F(WaysTest, AnInvitationLeadsAlsoFromTheThresholdOfADoor) {
    // The three waits meet the door's journey at different stages. The invitation has to lead to
    // its room from each of them, and the door's page must not remain.
    for (double seconds :
         {0.1, 1., 2.}) { // it closes over the screen, and its room is left, in between
        SCOPED_TRACE(seconds);
        Enter("moon-garden");
        AwaitNode("UIRefreshScene");
        Door("door")->Play();
        ::Await([end = Clock::SinceStart() + seconds] { return Clock::SinceStart() > end; });
        PlayMateManager::GetInstance()->NewsFeed_RoomJump("rooftop", "rooftop", 1, "");
        AwaitRoom("rooftop");
        AwaitNode("UIRefreshScene");
        EXPECT_FALSE(Node::FindInWorld("UILoadJumpView"));
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
}

// For instance by an invitation into a room that is gone.
TEST_F(WaysTest, WhoIsRefusedOnTheirWayElsewhereKeepsTheirPlace) {
    AllowErrors("error code:7");
    // The refusal is set right before the invitation and holds for one request, so the journey
    // that is already under way keeps its own answers.
    auto tryAnother = [this] {
        server->Make("room/roomData", "refuse=7&times=1");
        PlayMateManager::GetInstance()->NewsFeed_RoomJump("rooftop", "rooftop", 1, "");
    };
    HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden"));
    AwaitNode("LoadView");
    tryAnother();
    AwaitRoom("moon-garden");
    AwaitNode("UIRefreshScene");

    for (const char* scene : {"", "Square"}) {      // once from a document, once from a bundle
        server->Make("room/roomScene", "refuse=7"); // the room's chat asks for it, too
        HomeController::GetInstance()->JumpToRefreshScene(Room("greenhouse", scene));
        ::Await([end = Clock::SinceStart() + 3] { return Clock::SinceStart() > end; });
        server->Make("room/roomScene", "");
        // After three seconds the refused journey must be over, with the user still in the room
        // they had. The refusal was lifted before this, so it can't disturb the next round.
        EXPECT_EQ(std::string(RoomSync::GetInstance()->curroomid), "moon-garden") << scene;
    }

    Door("door")->Play();
    AwaitNode("UILoadJumpView");
    tryAnother();
    // The door's page has to close by itself once the invitation is refused. The checks after it
    // make sure that the old room can be used again and isn't just still named.
    Await([] { return !Node::FindInWorld("UILoadJumpView"); });
    AwaitNode("UIRefreshScene");
    EXPECT_EQ(std::string(RoomSync::GetInstance()->curroomid), "moon-garden");
    EXPECT_TRUE(OwnPlayer()->HasBody()) << "nobody can walk";
    EXPECT_TRUE(Node::FindBehaviour<CommonChatMono>()) << "nobody can talk";
}

TEST_F(WaysTest, WhoIsCalledElsewhereWhileTheScreenTurnsEntersOneRoom) {
    engine::Device::Pretend().orientation =
        engine::Device::GetOrientation(); // the phone turns slowly
    HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden"));
    // The first journey has asked for the wide screen, but the pinned orientation keeps the turn
    // from being completed. The second jump thus starts in the middle of it.
    Await([] { return *LandScapeChange::isLandscape; });
    HomeController::GetInstance()->JumpToRefreshScene(Room("greenhouse", "Square"));
    ::Await([] { return LightSceneController::GetInstance()->IsLightScene(); }); // reached at once
    AwaitRoom("greenhouse");
    engine::Device::Pretend().orientation.reset();
    AwaitNode("UIRefreshScene");
    // If the first journey had gone on after the turn, its scene would stand beside the second one
    // and the count would be 2.
    EXPECT_EQ(Node::FindBehaviours<RefreshSceneSpawn>().size(), 1u) << "both scenes";
}

// The user wants something that the server answers slowly, then follows an invitation. The late
// answer must neither pull them away nor open its page, whether it comes during the journey or
// after it.
TEST_F(WaysTest, WhoeverGoesToAFriendIsntPulledWhereTheyWantedBefore) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter("70001"); // a party to dance at
    Await([&] { return mia->isIn; });
    auto dance = [] {
        SendMessage(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
        Node::FindInWorld("PartyView")->FindDeep("Dance")->Get<engine::Button>()->Click();
    };
    auto seeShows = [] {
        SendMessage(GameCustomEvent::OPEN_DDTC, Any());
        Watcher::Dispatch(UIDDTCtr::DDTEnterDDTFun);
    };
    auto build = [] { CommonPkController::Instance->BuildOwn(); };
    auto seeOffer = [] { SendMessage(GameCustomEvent::FirstChargeHomePage, 1); };
    // An answer after 1 second is meant to fall into the journey, one after 4 seconds into the
    // stay in the friend's room.
    constexpr int onTheWay = 1, there = 4; // the answer comes when they are
    struct {
        const char* path;
        int delay;
        std::function<void()> want;
    } const cases[] = {{"room/roomData", there, [] { TaskWays::Go("enterscene|moon-garden"); }},
                       {"family/familySceneId", there, &SceneHomeManager::GetfamilyData},
                       {"room/roomPartyRandNew", onTheWay, dance},
                       {"circle/circlePostShowRoom", onTheWay, seeShows},
                       {"room/roomDataByRoomType", onTheWay, build},
                       {"payment/paymentFirst", there, seeOffer}};
    for (const auto& [path, delay, want] : cases) {
        SCOPED_TRACE(path);
        AwaitNode("UIMain");
        server->Make(path, "times=1&delay=" + ToText(delay));
        want();
        using namespace std::chrono; // the server's clock doesn't run faster
        // The start is taken when the lambda is made, right after the wish, so both waits below
        // count from that moment and not from each other.
        auto passed = [start = steady_clock::now()](milliseconds time) {
            return steady_clock::now() > start + time;
        };
        ::Await([=] { return passed(500ms); }); // by now the server has it
        // This keeps the user on the way long enough. The invitation follows at about 0.5 seconds
        // and its scene takes 1.5 more, so it comes at 2 seconds or later, while the old answer
        // comes at about 1.
        if (delay == onTheWay)
            server->Make("room/roomScene", "times=1&delay=1.5");
        PlayMateManager::GetInstance()->NewsFeed_RoomJump("lantern-lake", "lantern-lake", 1, "");
        AwaitRoom("lantern-lake");
        AwaitNode("UIRefreshScene");
        ::Await([=, late = seconds(delay) + 500ms] { return passed(late); });
        // The wait before this ends half a second after the old answer was due, so at 4.5 seconds
        // for the longer delay. If the journey took longer than that, it ends at once.
        EXPECT_EQ(std::string(RoomSync::GetInstance()->curroomid), "lantern-lake");
        EXPECT_FALSE(Node::FindBehaviour<FirstChangeMono>());
        HomeController::GetInstance()->BackHome();
    }
}

TEST_F(WaysTest, AnEditorThatStillLoadsStaysBehind) {
    auto callAway = [] {
        PlayMateManager::GetInstance()->NewsFeed_RoomJump("moon-garden", "moon-garden", 1, "");
        AwaitRoom("moon-garden");
    };
    // Stands for a game that the server reports as still running. The options page is opened in
    // between, as it has to be gone when the user is back in the hub.
    auto goOnPlaying = [] { // a game that is over by then, so they are back at once
        Protos::RoomRestorePush push;
        push.RoomType = int(MSceneType::TAIKONGSHA);
        push.GameStatus = 1;
        auto games = GameReconnectController::GetInstance();
        // The reset has to come before the push, so that each round is treated like a new link and
        // not like one that was dealt with already.
        games->ResetInGameArg(); // as with a new link
        games->RoomRestorePush(push);
        SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW);
        games->ToGoOn();
    };
    // Both kinds of scene are combined with both ways to leave. The page tells where each way
    // ends: in the other room or in the hub.
    struct {
        const char* bundle;
        std::function<void()> leave;
        const char* page;
    } cases[] = {{"", callAway, "UIRefreshScene"},
                 {"Square", callAway, "UIRefreshScene"},
                 {"", goOnPlaying, "UIMain"},
                 {"Square", goOnPlaying, "UIMain"}};
    // The document is fetched once and shared by all rounds, each of which overwrites its bundle's
    // name before the editor is opened.
    Shared<CustomScenesData> scene;
    RefreshSceneProxy::GetRoomSceneData(
        "rooftop",
        Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(
            [&](const auto& document, const auto&) { scene = document; }),
        {}, {});
    Await([&] { return bool(scene); });
    for (const auto& [bundle, leave, page] : cases) {
        bool isOpen = false;
        scene->scene_hp = bundle;
        auto open = [&](const auto&, const auto&) { isOpen = true; };
        RoomSceneController::GetInstance()->CreateScene(
            scene, "rooftop", Callback<Ref<RefreshSceneSpawn>, Ref<LightMapSceneSpawn>>(open),
            false);
        // This node shows that the filling of the room has begun. The editor mustn't have opened
        // by then, or the moment to leave it while it loads is missed.
        AwaitNode("RefreshSceneNode"); // the room is being filled
        EXPECT_FALSE(isOpen) << "nobody can be called away any more";
        leave();
        AwaitNode(page);
        isOpen = false; // the page could open as long as the room hadn't let them in
        ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
        EXPECT_FALSE(isOpen) << bundle;
        EXPECT_EQ(engine::Scene::Current().Name(), "Game") << bundle;
        EXPECT_TRUE(Node::FindInWorld(page)) << bundle;
        EXPECT_FALSE(Node::FindInWorld("OptionView")) << bundle;
        // The world is drawn if the way ended in a room, and not if it ended in the hub. The
        // std::string makes this a comparison of the text and not of two pointers.
        EXPECT_EQ(IsWorldDrawn(), page != std::string("UIMain")) << bundle;
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
}

// All pages have closed by the time that the surfaces come, and the screen has turned.
TEST_F(WaysTest, AnEditorWhoseSurfacesComeLateHasAWayHome) {
    // The surfaces are held back for ten minutes, so the close button of the loading page is the
    // way out. The callback stays empty, as the user leaves before an editor could be handed over.
    server->Make(PROTOCOLS::sceneMineShard, "delay=600&times=1");
    RoomSceneController::GetInstance()->CreateScene(
        Create<CustomScenesData>(), "rooftop",
        Callback<Ref<RefreshSceneSpawn>, Ref<LightMapSceneSpawn>>(), false);
    Await([] { return bool(Touch::Tap("UGUI/UILayerGuide/LoadView/UILoad2/closeBtn")); });
    AwaitNode("UIMain");
}

TEST_F(WaysTest, WhoseGameIsGoneComesHomeFromAnEditorThatLoads) {
    AllowErrors("110143");
    server->Make(PROTOCOLS::sceneMineShard, "delay=600&times=1");
    server->Make(PROTOCOLS::roomDataByRoomType, "refuse=110143&times=1");
    RoomSceneController::GetInstance()->CreateScene(
        Create<CustomScenesData>(), "rooftop",
        Callback<Ref<RefreshSceneSpawn>, Ref<LightMapSceneSpawn>>(), false);
    // The hub has to be gone first. Otherwise the wait for UIMain at the end could be met by the
    // page from which the editor was opened.
    Await([] { return !Node::FindInWorld("UIMain"); });
    Protos::RoomRestorePush push;
    push.RoomType = int(MSceneType::TAIKONGSHA);
    push.GameStatus = 1;
    GameReconnectController::GetInstance()->RoomRestorePush(push);
    // The user agrees to go back to the game, and the refusal set above meets that request. The
    // editor is still loading then, so neither place can take them and the hub has to.
    Node::FindInWorld("UIGameReconnectView")
        ->FindDeep("surelevelBtn")
        ->Get<engine::Button>()
        ->Click();
    AwaitNode("UIMain");
}

TEST_F(WaysTest, WhoLeavesTheirGameAfterAllStaysInTheHub) {
    AwaitNode("UIMain");
    // The answer comes half a second late, so it is still on its way when the user changes their
    // mind.
    server->Make("room/roomDataByRoomType", "times=1&late=0.5");
    Protos::RoomRestorePush push;
    push.RoomType = int(MSceneType::TAIKONGSHA);
    push.GameStatus = 1;
    GameReconnectController::GetInstance()->RoomRestorePush(push);
    AwaitNode("UIGameReconnectView");
    // Both buttons are clicked in one go: the user first agrees to return and then gives it up
    // before the room's data can arrive.
    for (const char* button : {"surelevelBtn", "cancellevelBtn"})
        Node::FindInWorld("UIGameReconnectView")->FindDeep(button)->Get<engine::Button>()->Click();
    EXPECT_FALSE(UILoading::Instance()->IsShown()) << "nobody waits for the room any more";
    bool isPulledAway = false;
    ::Await([&, end = Clock::SinceStart() + 3] {
        // The result is gathered over all rounds of the three seconds. A look at the end alone
        // would miss a loading page that opened and closed in between.
        isPulledAway |= bool(Node::FindInWorld("LoadView"));
        return Clock::SinceStart() > end;
    });
    EXPECT_FALSE(isPulledAway);
}

TEST_F(WaysTest, WhatIsInTheHubOpensThereFromAnywhere) {
    // The places are a room with its options open, a room of another type, and the page for the
    // avatar. The tasks have to open over the hub from each of them.
    const std::function<void()> places[] = {[] {
                                                Enter("moon-garden");
                                                AwaitNode("UIRefreshScene");
                                                SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW);
                                                AwaitNode("OptionView");
                                            },
                                            [] {
                                                HomeController::GetInstance()->JumpToRefreshScene(
                                                    Room("friends-plaza", "", MSceneType::ZL));
                                                AwaitNode("QB_Dynamic");
                                            },
                                            [] {
                                                SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW,
                                                            false);
                                                AwaitNode("UICharacter");
                                            }};
    for (const auto& go : places) {
        go();
        // If the user weren't somewhere else at this point, the check for an empty place below
        // would hold without any way home.
        ASSERT_TRUE(Whereabouts::Current());
        MyMessNewsFeedController::NewsFeed_TaskJump();
        AwaitNode("TaskView");
        AwaitNode("UIHome11");
        EXPECT_FALSE(Whereabouts::Current());
        EXPECT_FALSE(*LandScapeChange::isLandscape);
        Await([] { return !Node::FindInWorld("LoadView"); });
        EXPECT_TRUE(Node::FindInWorld("TaskView"));
        EXPECT_FALSE(Node::FindInWorld("OptionView")) << "it lies over the hub";
    }
}

// Such a game lies over the hub already.
TEST_F(WaysTest, AGameThatIsAPageEndsWhenItIsLeftForALostLink) {
    HomeController::GetInstance()->JumpToRefreshScene(Room("balloons", "", MSceneType(60)));
    Await([] { return bool(MiniGameForm::Instance()); });
    ReconnectController::GetInstance()->GoHome();
    // The page is the game, so its instance has to disappear. Waiting for UIMain alone wouldn't
    // show that, as the hub lies beneath it all the time.
    Await([] { return !MiniGameForm::Instance(); });
    AwaitNode("UIMain");
}

// One server holds the room and is destroyed, while a second one keeps answering for the hub. The
// user must be offered a way home and then not be troubled about the link again.
TEST_F(WaysTest, WithoutItsServerARoomHasAWayHome) {
    Enter("cloudtop-cafe");
    server->Make(PROTOCOLS::bagActionList, "delay=30"); // nothing else asks for these
    SharedCall::Ask(PROTOCOLS::bagActionList, {}, Callback<Json>([](const Json&) {}),
                    &SharedCall::Ignore, Asking::Quiet);
    ::Await([end = Clock::SinceStart() + 0.3] { return Clock::SinceStart() > end; });
    // It answers each question with the same empty lists, which is enough for the hub's pages to
    // open without their content.
    TestServer api{[](const TestServer::Question&) { // which isn't on the same machine
        return TestServer::Ok(R"({"code": "0", "tab_list": [], "banner_list": [], "title_list": [],
                                  "button_list": [], "user_list": [],
                                  "data": {"room_list": []}})");
    }};
    *PROTOCOLS::URL = api.Address("/api/");
    for (const char* what : {"/content/", "Couldn't connect", "partial file",
                             PROTOCOLS::bagActionList}) // still wanted
        AllowErrors(what);
    // This comes after the new address and the allowed errors are in place. In another order,
    // requests that break off here could fail the case or go to a server that is gone.
    server.reset();
    const char* home = "UGUI/UILayerSys/ReconnetView/UIReconnect/win/Box/Buttons/homeBtn";
    ::Await(
        [=] {
            // The button has to exist and be within reach, as the view could still be covered when
            // it appears. The node is looked up in each round because the view opens only after
            // the link is lost.
            auto button = Node::FindInWorld(home);
            return button && Touch::CanReach(button);
        },
        3);
    // The result is kept so that its reason can be printed. The part after the check runs only on
    // failure, so the error isn't read from a tap that worked.
    auto tapped = Touch::Tap(home);
    EXPECT_TRUE(tapped) << tapped.error();
    AwaitNode("UIMain");
    ::Await([end = Clock::SinceStart() + 8] { return Clock::SinceStart() > end; }, 10);
    // Eight seconds in the hub leave time for another attempt at the lost link, which would bring
    // the view back.
    EXPECT_FALSE(Node::FindInWorld("ReconnetView")) << "nobody needs the link there";
    EXPECT_FALSE(Node::FindInWorld("LoadView"));
}
