// What a room's buttons offer for a while: water, rods, fireworks, seats, vehicles, things in the hand, guides.
#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "commerce/showcase/CommodityShowcaseView.h"
#include "components/CLoadComponent.h"
#include "components/framework/UseInteractionState.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/files/BundleWriter.h"
#include "inventory/BagList.h"
#include "player/CameraInputTouch.h"
#include "player/PlayerController.h"
#include "player/guns/TPSWeaponConfig.h"
#include "player/hud/GuideHead.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tasks/scenetasks/NewbieSceneTaskDataModel.h"
#include "tests/player/Hud.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/NewbieGuideConfig.h"

using brask::events::GameCustomEvent;
using M = MessageTypes;

namespace {

// Sends the page the messages that water, fireworks, vehicles, props and guides send, then reads
// which parts show and what the page tells others. Hear registers a listener that adds to heard,
// and Heard hands that text over and empties it, so a check sees what came since the one before.
// Press leaves the finger down; the test has to lift it after whatever should happen meanwhile.
// Many steps need a short Run first, so that the page has settled before something on it is
// touched.
class HudActivitiesTest : public HudTest {
protected:
    Ref<Node> Part(const std::string& path) const { // "jumpBtn/Large"
        // Uses two names at most: the first is looked for at any depth of the page, the second
        // below what was found. Further names would be ignored.
        auto names = engine::Split(path, "/");
        auto part = page->FindDeep(names[0]);
        return names.size() > 1 ? part->Find(names[1]) : part;
    }
    bool Shows(const std::string& path) const { return Part(path)->IsActive(); }
    // Writes down what is told, as "name value, ".
    template <class... A>
    void Hear(const Event<A...>& event, const std::string& name) {
        // The name is copied into the listener, which lives on after this call. The text goes to
        // the fixture's heard, hence the captured this.
        Watcher::On(event, Callback<A...>([=, this](const A&... values) {
                        heard += name;
                        ((heard += " " + ToText(values)), ...);
                        heard += ", ";
                    }));
    }
    std::string Heard() { return std::exchange(heard, ""); }
    static Vector2 Middle(const Ref<Node>& node) { return engine::Canvas::ToPixel(*node, {}); }
    void Press(const std::string& name) {
        // Lets the page settle, as the place of the button is worked out on the next line.
        Run(0.1);
        engine::Touch::Down(Middle(Part(name)));
    }
};

} // namespace

TEST_F(HudActivitiesTest, WhateverHidesAButtonLetsItGo) {
    Hear(M::jumphandleEnter, "jump");
    Hear(M::jumphandleExit, "jumped");
    Hear(M::swimUp, "up");
    Hear(M::OnClickExitProp, "hands");
    Press("jumpBtn/Large");
    // Hides the jump button under the finger. The end of the jump must be told once, not again as
    // the finger is lifted.
    Watcher::Dispatch(M::showswing, true);
    engine::Touch::Up();
    // Going into the water also empties the hands, and that is told before the jump ends.
    EXPECT_EQ(Heard(), "jump, hands, jumped, ");
    EXPECT_EQ(Shown(), "Arxb");
    Press("swimBtns/Up");
    // The same on the way out: the button for swimming up vanishes while it is held, and still
    // exactly one False follows the True.
    Watcher::Dispatch(M::showswing, false);
    engine::Touch::Up();
    EXPECT_EQ(Heard(), "up True, up False, ");
    EXPECT_EQ(Shown(), "Aywrxjb");
}

TEST_F(HudActivitiesTest, TheNextThingToDoHasTheCorner) {
    Run(0.1);
    // Taken before the message, while the large jump button still has this place.
    Vector2 corner = Middle(Part("jumpBtn/Large"));
    Watcher::Dispatch(M::fishThrowPoleUI, true);
    Run(0.1);
    // The rod's button must lie within a pixel of that place, and the jump button becomes the
    // small one instead of going away.
    EXPECT_LT((Middle(Part("fishThrowPoleUI")) - corner).Length(), 1);
    EXPECT_FALSE(Shows("jumpBtn/Large"));
    EXPECT_TRUE(Shows("jumpBtn/Small"));
    Watcher::Dispatch(M::fishThrowPoleUI, false);
    Run(0.1);
    EXPECT_TRUE(Shows("jumpBtn/Large"));
}

// Full hands have buttons of their own beside those of the room.
TEST_F(HudActivitiesTest, FullHandsStillGetIntoACar) {
    // Whether parts cover each other depends on the shape of the window, so it is set before the
    // page is looked at.
    engine::Window::SetSize(2400, 1080);
    // Seat 0 offers the wheel of a car, and the offer stands through all three cases.
    Watcher::Dispatch(M::VehicleTrigger, 0);
    const std::pair<const char*, std::function<void(bool)>> hands[] = {
        {"of somebody", [](bool on) { Watcher::Dispatch(M::closeUniversal_but, on, 0); }},
        {"with fireworks", [](bool on) { Watcher::Dispatch(M::FireworkOnSet, on); }},
        {"empty", [](bool) {}},
    };
    for (const auto& [name, hold] : hands) {
        hold(true);
        Run(0.1);
        EXPECT_TRUE(CanTap(Part("driveBtn"))) << name;
        EXPECT_TRUE(CanTap(Part("yusheBtn"))) << name;
        // Empties the hands before the next case, so that the last one really has nothing in them.
        hold(false);
    }
}

TEST_F(HudActivitiesTest, ABiteMakesTheButtonBeat) {
    Watcher::Dispatch(M::fishCollectPoleUI, true);
    EXPECT_EQ(Shown(), "Axb");
    auto reel = Part("reelIn");
    Watcher::Dispatch(M::FishedEffect, true);
    // Told twice on purpose: a second bite must not start a beat that the single False below fails
    // to end.
    Watcher::Dispatch(M::FishedEffect, true);
    Run(0.3);
    EXPECT_GT(reel->LocalScale().x, 1.1f);
    Watcher::Dispatch(M::FishedEffect, false);
    Run(0.3);
    // Exactly 1, so the button goes back to its size wherever in the beat it was stopped.
    EXPECT_EQ(reel->LocalScale().x, 1);
}

TEST_F(HudActivitiesTest, FireworksHoldTheUserForAMoment) {
    auto player = PlayerController::GetInstance();
    Watcher::Dispatch(M::FireworkOnSet, true);
    // Five seconds in all. At 1.5 the user is held, at 2.5 no longer, since the controls come back
    // after two.
    Watcher::Dispatch(M::FireworkShowCountDown, 5);
    Run(1.5);
    EXPECT_FALSE(player->IsContorl);
    EXPECT_FALSE(Shows("fireworkThrow"));
    Run(1);
    EXPECT_TRUE(player->IsContorl) << "three seconds before the end";
    player->IsContorl = false; // a slide takes the controls
    // This makes 4.9 seconds, just before the end, and the 0.3 below makes 5.2, just after it.
    Run(2.4);
    EXPECT_TRUE(Shows("fireworkCountDown"));
    Run(0.3);
    EXPECT_FALSE(Shows("fireworkCountDown"));
    EXPECT_TRUE(Shows("fireworkThrow"));
    // The controls were given back once already, so the end of the countdown must not give them
    // back a second time.
    EXPECT_FALSE(player->IsContorl) << "the slide loses the user";

    Watcher::Dispatch(M::FireworkShowCountDown, 5);
    // Quitting early gives the controls back at once, without waiting for the two seconds.
    Watcher::Dispatch(M::FireworkOnClickQuit);
    EXPECT_TRUE(player->IsContorl) << "put away meanwhile";
    for (bool shows : {false, true}) // the bag lies over the page for a moment
        page->SetActive(shows);
    Watcher::Dispatch(M::FireworkOnSet, true);
    EXPECT_FALSE(Shows("fireworkThrow")) << "another one from the bag needs no time";
    // The countdown goes on though the first firework was put away, and hiding the page for a
    // moment has not ended it. The next firework has to wait for it too.
    EXPECT_TRUE(Shows("fireworkCountDown"));
    Watcher::Dispatch(M::FireworkOnClickQuit);
    // Long enough for the countdown to run out with empty hands. The button for throwing must not
    // appear then.
    Run(6);
    EXPECT_FALSE(Shows("fireworkThrow"));

    Watcher::Dispatch(M::FireworkShowCountDown, 5);
    // The page goes while it holds the user, so it has to let go in its own end.
    DestroyNow(page);
    EXPECT_TRUE(player->IsContorl) << "the room was left meanwhile";
}

TEST_F(HudActivitiesTest, WhoSitsCanGetUp) {
    for (bool sits : {true, false}) {
        Watcher::Dispatch(M::actionExitUIGameShow, sits);
        EXPECT_EQ(Shows("actionExitUI"), sits);
        // Getting up and jumping take turns: one shows exactly when the other does not.
        EXPECT_EQ(Shows("jumpBtn"), !sits);
    }
}

TEST_F(HudActivitiesTest, OnlyTheFirstKindOfPairCanBeCancelled) {
    Hear(M::cancelDoubleAction, "cancelled");
    // The button is there to be tapped for both ids, but the two taps may send a single message
    // between them.
    for (int id : {1, 0}) {
        Watcher::Dispatch(M::closeUniversal_but, true, id);
        Run(0.1);
        Tap(Part("closeUniversal_but"));
    }
    EXPECT_EQ(Heard(), "cancelled, ");
}

// -- Vehicles ------------------------------------------------------------------------------------------------------

TEST_F(HudActivitiesTest, SeatsSayWhatOneCanDo) {
    // Seat 0 is the driver's and 3 a passenger's. With -1 the user sits inside and can get off but
    // not jump, and with -2 the offers are gone and the jump is back.
    struct {
        int seat;
        const char* shown;
    } cases[] = {{0, "drive jump "}, {3, "ride jump "}, {-1, "off "}, {-2, "jump "}};
    // All cases use the same page, so each must also take away what the one before it showed: -1
    // hides the jump button that 3 had left.
    for (const auto& c : cases) {
        Watcher::Dispatch(M::VehicleTrigger, c.seat);
        std::string shown;
        for (auto [name, word] : {std::pair{"driveBtn", "drive "},
                                  {"rideBtn", "ride "},
                                  {"getoffBtn", "off "},
                                  {"jumpBtn", "jump "}})
            if (Shows(name))
                shown += word;
        EXPECT_EQ(shown, c.shown) << c.seat;
    }
}

TEST_F(HudActivitiesTest, WhoGetsInCanReachThePedals) {
    // The controller opens the showcase when the message below comes, so it must be registered
    // first.
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::CommodityShowcaseController, "CommodityShowcaseController");
    SendMessage(GameCustomEvent::OPEN_CommodityShowcase_VIEW, Json::Object());
    for (int seat : {0, -1}) {
        // Looked at before each message: it is open at first and still open after seat 0, which is
        // an offer. After -1, when the user sits inside, it must be gone.
        EXPECT_TRUE(Node::FindBehaviour<UICommodityShowcase>());
        Watcher::Dispatch(M::VehicleTrigger, int(seat));
        Run(0.1);
    }
    EXPECT_FALSE(Node::FindBehaviour<UICommodityShowcase>());
}

TEST_F(HudActivitiesTest, ARefusedTestDriveCanBeTriedAgain) {
    brask::uikit::Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::CommodityShowcaseProxy,
                                                          "CommodityShowcaseProxy");
    Await([&] { return !questions.empty(); }); // the wheel of actions asks first
    Run(0.1);
    // Forgets the page's own first question, so that the count below begins with the first tap.
    questions.clear();
    // A refusal, then a list without goods, then the car with the id that is to be driven. The
    // first two must leave the button fit for another tap.
    answers = {
        R"({"code": "1", "message": "Closed"})", R"({"code": "0", "goods_list": []})",
        R"({"code": "0", "goods_list": [{"goods_id": "5", "element": {"model_prefab": "Car"}}]})"};
    Watcher::Dispatch(M::VehicleTestDrive, std::string("5"));
    Run(0.1);
    ExpectError("Closed");
    for (std::size_t asked = 1; asked <= 4; ++asked) { // also whether it was bought since the third
        Tap(Part("testdriveBtn"));
        // Waits for the question and also for the end of the work on it, or the next tap could
        // come too early to count.
        Await([&] { return questions.size() == asked && !IsBusy(); });
        Run(0.1);
    }
    EXPECT_FALSE(Shows("vehiclebuyBtn"));
    Watcher::Dispatch(M::VehicleTestDrive, std::string());
    EXPECT_FALSE(Shows("testdriveBtn"));
}

// -- In the hand -----------------------------------------------------------------------------------------------------

TEST_F(HudActivitiesTest, OneThingIsHeldAtATime) {
    ExpectError("没有animator"); // this avatar has no body: it only holds things
    PlayerController::GetInstance()->SetRole(Create<Node>("Avatar")->Add<Player>());
    Hear(M::FireDown, "fire");
    Hear(M::camerahandle, "turn");
    auto thing = Create<BagList>();
    thing->item_id = "3";
    // Kind 0 is a wand here. It takes the wheel of actions off the page, and no crosshair appears.
    Watcher::Dispatch(MoxEventType::ShowProp, 0, thing, true);
    Run(0.1);
    EXPECT_EQ(Shown(), "Ayrxjb");
    EXPECT_FALSE(Shows("crosshair"));
    Press("propuse");
    engine::Touch::Up();
    // A tap on it ends with the camera told to stand still, and no shot is told.
    EXPECT_EQ(Heard(), "turn 0 0, ") << "a wand doesn't shoot";

    Watcher::Dispatch(MoxEventType::ShowWeaponProp, nullptr);
    EXPECT_TRUE(Shows("crosshair"));
    Press("propuse");
    // The finger slides 90 to the left while it fires, so the same button also turns the camera by
    // -90.
    engine::Touch::Move(Middle(Part("propuse")) + Vector2(-90, 0));
    // Takes the gun away under the finger. The shot and the turn must both end, once each,
    // although the finger is lifted later.
    Watcher::Dispatch(MoxEventType::ShowProp, 1, thing, false);
    engine::Touch::Up();
    EXPECT_EQ(Heard(), "fire True, turn -90 0, fire False, turn 0 0, ");
    EXPECT_FALSE(Shows("prop"));
    EXPECT_EQ(Shown(), "Aywrxjb");
}

TEST_F(HudActivitiesTest, ADisguiseEndsWithTheLink) {
    ExpectError("没有animator");
    PlayerController::GetInstance()->SetRole(Create<Node>("Avatar")->Add<Player>());
    auto thing = Create<BagList>();
    thing->item_id = "3";
    for (int kind : {0, 1}) { // a wand and a gun
        Watcher::Dispatch(MoxEventType::ShowProp, kind, thing, true);
        Run(0.1);
        // A tap on the wand changes the user's shape. The gun is left unused, so its round has no
        // disguise to end.
        if (kind == 0)
            Tap(Part("propuse"));
        EXPECT_EQ(OwnPlayer()->CurShapeShift(), kind == 0);
        EXPECT_EQ(Shows("yusheBtn"), kind == 1) << "nobody would see the gesture";
        Watcher::Dispatch("TakeRideReconnect");
        EXPECT_FALSE(OwnPlayer()->CurShapeShift());
        // The lost link takes the wand away along with the disguise, but the gun stays in the
        // hand.
        EXPECT_EQ(Shows("prop"), kind == 1);
    }
}

TEST_F(HudActivitiesTest, WhoSitsHoldsNothing) {
    ExpectError("没有animator");
    PlayerController::GetInstance()->SetRole(Create<Node>("Avatar")->Add<Player>());
    CLoadComponent::GetInstance(); // it hears when somebody sits down
    Watcher::Dispatch(MoxEventType::ShowWeaponProp, nullptr);
    EXPECT_TRUE(Shows("prop"));
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::SingleAction);
    EXPECT_FALSE(Shows("prop"));
    // A weapon that is announced while the user sits is refused, so the page has to remember the
    // seat.
    Watcher::Dispatch(MoxEventType::ShowWeaponProp, nullptr);
    EXPECT_FALSE(Shows("prop")) << "one can't aim from a seat";
    // After getting up a weapon can be shown again, as the next steps see.
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
    EXPECT_EQ(Shown(), "Aywrxjb");

    Watcher::Dispatch(MoxEventType::ShowWeaponProp, nullptr);
    EXPECT_TRUE(Shows("prop"));
    Watcher::Dispatch(M::SceneQuit); // to another room, where the hands are empty
    EXPECT_FALSE(Shows("prop"));
}

TEST_F(HudActivitiesTest, PuttingAThingAwayLeavesTheOthers) {
    ExpectError("没有animator");
    auto avatar = Create<Node>("Avatar")->Add<Player>();
    PlayerController::GetInstance()->SetRole(avatar);
    // The node must be called Hand and hang below the avatar, since the text given to
    // SetGobjToNode names it.
    auto hand = Create<Node>("Hand", &avatar->ThisNode());
    auto thing = Create<BagList>();
    thing->item_id = "3";
    Watcher::Dispatch(MoxEventType::ShowProp, 2, thing, true);
    auto lamp = Create<CFG_Vantor_item>();
    lamp->item_prefab = "lamp";
    // Ties item 3, which the user holds, to the prefab "lamp". This is how the page can know which
    // of the two things to remove.
    CfgManager::Instance().dic_vantor_item["3"] = lamp;
    for (const char* name : {"lamp", "cup"}) {
        std::string file = Format("templates/{0}.yaml", name);
        // Packs a tiny template into a bundle of its own for each name, so that both things can be
        // loaded without real files.
        engine::BundleWriter writer({.main = file});
        writer.Add(file, "/part: {}");
        ResourceManager::GetInstance()->AddSceneBundle(name, AssetBundle::Open(*writer.Finish()));
        avatar->SetGobjToNode(name, "Hand|0,0,0|0,0,0|1,1,1");
    }
    // Puts away item 3 alone. The cup hangs on the same hand but belongs to no item that is held.
    Watcher::Dispatch(M::OnClickExitProp);
    Run(0.1);
    EXPECT_FALSE(hand->Find("lamp"));
    EXPECT_TRUE(hand->Find("cup"));
}

// -- Guides ----------------------------------------------------------------------------------------------------------

TEST_F(HudActivitiesTest, TheGuideSpeaksAndSaysGoodbye) {
    // Without a guide before it, the message that closes the lesson must not bring up a goodbye.
    Watcher::Dispatch(M::StartLearnGuiderClose);
    EXPECT_FALSE(Shows("mGuideHeadEnd")) << "there was no guide";
    Watcher::Dispatch(M::NewbieGuide_Title, std::string("Walk"));
    EXPECT_TRUE(Shows("mGuideHead"));
    Watcher::Dispatch(M::NewbieGuide_GuideEnd);
    Watcher::Dispatch(M::NewbieGuide_Title, std::string());
    EXPECT_FALSE(Shows("mGuideHead"));
    // The same message as at the start, but now a guide has spoken, so the goodbye appears.
    Watcher::Dispatch(M::StartLearnGuiderClose);
    // It stays for about 15 seconds: it is there at 14.8 and gone at 15.2.
    Run(14.8);
    EXPECT_TRUE(Shows("mGuideHeadEnd"));
    Run(0.4);
    EXPECT_FALSE(Shows("mGuideHeadEnd"));
}

TEST_F(HudActivitiesTest, GuidesGetThePageOfOrdinaryRooms) {
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    // Listens in place of the guide's own page and writes down which guide was asked for and what
    // it points at.
    bus->AddListener(GameCustomEvent::OPEN_NewbieGuide_VIEW, Callback<Any>([&](const Any& hook) {
                         auto config = hook.As<Shared<NewbieGuideConfig>>();
                         heard +=
                             EnumName(config->mGuideType) + " " + config->mguide_trigge_pos + ", ";
                     }));
    auto room = Create<RoomData>();
    room->scene_id = "meadow";
    room->room_type = 1;
    RoomSync::GetInstance()->RoomJoin(room, "meadow", MSceneType::NOR, false);
    // The suffix must not reach the guide, which is told the plain name.
    page->SetName("UIRefreshScene(Clone)");
    Watcher::Dispatch(GuideHead::RefreshSceneSlider_Guide);
    EXPECT_EQ(Heard(), "MoveHandGuide UIRefreshScene, ");
    // Asks again when the room becomes known, as the first chance may have come too early.
    Watcher::Dispatch(M::RoomJoinOK); // the page was there before the room was known
    EXPECT_EQ(Heard(), "MoveHandGuide UIRefreshScene, ");
    // With type 2 in place of 1 the very same message opens no guide.
    room->room_type = 2;
    Watcher::Dispatch(GuideHead::RefreshSceneSlider_Guide);
    EXPECT_EQ(Heard(), "");
}

TEST_F(HudActivitiesTest, TasksShowUntilAllAreClaimed) {
    auto models = brask::uikit::Emvc::Inst()->ModelMgr();
    models->RegistAndInit(EnumGameModel::NewbieSceneTaskDataModel, "NewbieSceneTaskDataModel");
    auto model =
        models->GetModel(EnumGameModel::NewbieSceneTaskDataModel).As<NewbieSceneTaskDataModel>();
    // The first number is that of the whole list, the one inside belongs to a task. The button
    // hides when both are 2. A task at 1 shows it with a mark, and a list at 1 whose task is at 2
    // shows it without one.
    struct {
        const char* tasks;
        bool shown, marked;
    } cases[] = {{R"({"guide_status": 2, "task_list": [{"guide_status": 2}]})", false, false},
                 {R"({"guide_status": 2, "task_list": [{"guide_status": 1}]})", true, true},
                 {R"({"guide_status": 1, "task_list": [{"guide_status": 2}]})", true, false}};
    for (const auto& c : cases) {
        model->mTaskData = engine::FromJson<NewbieSceneTaskData>(*Json::Parse(c.tasks));
        // Nothing redraws the button when the data is replaced, so the test asks for it.
        hud->UpdateSceneTask();
        EXPECT_EQ(Shows("SceneTaskBtn"), c.shown) << c.tasks;
        EXPECT_EQ(Shows("SceneTaskBtn_tishiImg"), c.marked) << c.tasks;
    }
    // The last case left the button showing, so this sees that it can be hidden although a task is
    // open.
    hud->ShowLrs(false);
    EXPECT_FALSE(Shows("SceneTaskBtn"));
}
