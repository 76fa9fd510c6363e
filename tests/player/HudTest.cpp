// The buttons over a room: who walks by them, what games leave of them, and that there is always a way out.
#include "tests/player/Hud.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Joystick.h"
#include "engine/input/Pointers.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/web/WebRequest.h"
#include "player/CameraHandle.h"
#include "player/CameraInputTouch.h"
#include "player/actions/AniController.h"
#include "player/hud/ActionWheel.h"
#include "player/hud/CameraDrag.h"
#include "player/hud/ExitPanel.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "social/cards/ImageCard2Controller.h"
#include "tests/player/OwnAvatar.h"
#include "tests/room/GameUnderWay.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

// Plays touches, keys and messages on the page that the fixture built and compares what listeners
// were told, or which buttons are left. Listeners and controllers are set up first, as they must
// be there when the message is sent. Where the server has a part, answers is filled before the tap
// that asks, and questions is emptied after the page's own first request so that its size counts
// what the test caused. A finger that was put down must be lifted before the next one is put down.
TEST_F(HudTest, LettingGoStopsWhateverEndsIt) {
    Watcher::On(MessageTypes::movehandle,
                Callback<float, float>([&](float x, float y) { told.emplace_back(x, y); }));
    auto hold = [&] {
        // Forgets what was told so far, so that the checks see this touch and not the one before.
        told.clear();
        Vector2 thumb = engine::Canvas::ToPixel(*page->FindDeep("sensing"), {});
        engine::Touch::Down(thumb);
        engine::Touch::Move(thumb + Vector2(0, 60));
        // Ends this lambda when nothing came, since back() of an empty vector must not be called.
        ASSERT_FALSE(told.empty());
        EXPECT_GT(told.back().y, 0);
    };
    hold();
    // Somebody else sets it to 0, for instance a horse that begins to listen now.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    Run(0.05);
    EXPECT_GT(told.back().y, 0); // told again, though the thumb lies still
    // Ends the walk though the thumb still lies there. After it the stick must not tell its old
    // value again.
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    Run(0.05);
    EXPECT_EQ(told.back(), Vector2());
    engine::Touch::Up();
    hold();
    // Takes the stick away under the thumb, so the stop has to come from the page and not from the
    // finger. The call with true below makes the stick work again for the last round.
    hud->VehicleEnter(false);
    EXPECT_EQ(told.back(), Vector2());
    engine::Touch::Up();
    hud->VehicleEnter(true);
    hold();
    // The page goes while the thumb is down. Without a last zero the avatar would walk on.
    DestroyNow(page);
    EXPECT_EQ(told.back(), Vector2());
    engine::Touch::Up();
}

TEST_F(HudTest, GamesLeaveWhatTheyNeed) {
    struct {
        MSceneType type;
        const char* left;
    } cases[] = {{MSceneType::NOR, "Aywrxjb"},
                 {MSceneType::WHOISSPY, "ywx"},
                 {MSceneType::SugarRun, "jb"},
                 {MSceneType::DAN, "jb"},
                 {MSceneType::FPS, "b"}};
    for (const auto& c : cases) {
        // The kinds follow each other on one page, so each call must also bring back what the last
        // one took: the second leaves "ywx", and the third must show "jb" again.
        RoomButtons::Lack(RoomKind::Of(c.type).lacks);
        EXPECT_EQ(Shown(), c.left) << int(c.type);
    }
}

TEST_F(HudTest, WhatWasHiddenBeforeStaysHidden) {
    // Two switches act on the gesture button and the wheel: one for the user's own state and one
    // for a pause. They show when both allow it, so the end of a pause must not show what was
    // hidden before it.
    Watcher::Dispatch(MessageTypes::Showyushebtn, false);
    Watcher::Dispatch(MessageTypes::ShowyushebtnCheckState, false);
    Watcher::Dispatch(MessageTypes::ShowyushebtnCheckState, true);
    EXPECT_EQ(Shown(), "Arxjb");
    Watcher::Dispatch(MessageTypes::ShowyushebtnCheckState, false); // an opening
    Watcher::Dispatch(MessageTypes::Showyushebtn, true);            // who sat gets up meanwhile
    EXPECT_EQ(Shown(), "Arxjb");
    // Now the other switch has been turned on during the pause, and its end shows both buttons.
    Watcher::Dispatch(MessageTypes::ShowyushebtnCheckState, true);
    EXPECT_EQ(Shown(), "Aywrxjb");
    Watcher::Dispatch(MessageTypes::Showyushebtn, false);
    hud->setPartItemShow(false);
    // Hiding twice is undone by showing once: the calls are not counted.
    hud->setPartItemShow(false);
    EXPECT_FALSE(Node::FindInWorld("backBtn"));
    hud->setPartItemShow(true);
    EXPECT_TRUE(Node::FindInWorld("backBtn"));
    // The y and the w are still missing, as they were switched off before the whole page was
    // hidden.
    EXPECT_EQ(Shown(), "Arxjb");
    EXPECT_FALSE(Node::FindInWorld("UIBack")) << "nobody wants to leave";
}

TEST_F(HudTest, ThereIsAlwaysAWayOut) {
    auto panel = page->Find("UIBack")->Get<ExitPanel>();
    int left = 0;
    // Counts how often the user really leaves. The same callback is given to the panel each time.
    Callback<> leave = [&] { ++left; };
    panel->Open(leave); // the server doesn't answer
    Run(0.1);
    // Leaving must work without the list of people, which never comes here.
    Tap("btn_Exit");
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(Node::FindInWorld("UIBack"));

    panel->Open(leave);
    Run(0.1);
    Tap("btn_Cance");
    // Still 1: staying closes the panel and does not call back.
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(Node::FindInWorld("UIBack"));

    bool isGuideShown = true;
    // Remembers the last word on whether guides may show. Opening the panel hides them.
    brask::uikit::Emvc::Inst()->EventBus()->AddListener(
        brask::events::GameCustomEvent::NewbieGuide_ViewShow,
        [&](const Any& show) { isGuideShown = show.As<bool>(); });
    panel->Open(leave);
    EXPECT_FALSE(isGuideShown);
    // The panel goes without a tap on either button, and must still let the guides show again.
    DestroyNow(&panel->ThisNode()); // the room goes
    EXPECT_TRUE(isGuideShown);
}

TEST_F(HudTest, ATapAsTheLinkComesBackEndsNoGame) {
    GameUnderWay::Begin();
    // Without this state the test would prove nothing, so it stops here if the room counts as
    // entered.
    ASSERT_FALSE(RoomSync::GetInstance()->IsInRoom()) << "it is entered anew";
    Tap("backBtn");
    // The button must ask before it ends the game, even in the moment when there is no room.
    EXPECT_TRUE(Node::FindInWorld("UGUI/UILayerPop/LeaveGame"));
}

TEST_F(HudTest, KeysWalkNobodyBehindAPage) {
    Watcher::On(MessageTypes::movehandle,
                Callback<float, float>([&](float x, float y) { told.emplace_back(x, y); }));
    auto player = MakePlayer();
    player->useGravity = false;
    PlayerController::GetInstance()->SetRole(player);
    auto press = [](engine::Key key, bool down) {
        using Kind = engine::InputEvent::Kind;
        engine::Pointers::Handle({.kind = down ? Kind::KeyDown : Kind::KeyUp, .key = key});
    };
    press(engine::Key::W, true);
    Run(0.1);
    // Told once, however long the key is held.
    EXPECT_EQ(told, (std::vector<Vector2>{{0, 1}}));
    page->Find("UIBack")->Get<ExitPanel>()->Open({});
    // Pressed while the panel is open, so it must not make the avatar jump.
    press(engine::Key::Space, true);
    Run(0.1);
    // Opening the panel has ended the walk with a zero, though nobody let go of the key.
    EXPECT_EQ(told, (std::vector<Vector2>{{0, 1}, {}}));
    EXPECT_FALSE(player->IsJump());
    Tap("btn_Cance");
    Run(0.1);
    EXPECT_EQ(told, (std::vector<Vector2>{{0, 1}, {}, {0, 1}})) << "it is still held";
    // Lets both keys go, so that neither is still held after the test.
    press(engine::Key::W, false);
    press(engine::Key::Space, false);
}

TEST_F(HudTest, TheButtonsMakeRoomForThePageToRecordWith) {
    using brask::events::GameCustomEvent;
    int hidden = 0, opened = 0;
    // Kept in variables because the same callbacks are needed again to take them off.
    Callback<Any> hide = [&](const Any&) { ++hidden; };
    Callback<> open = [&] { ++opened; };
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    bus->AddListener(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, hide);
    bus->AddListener(GameCustomEvent::OPEN_RECORDVIDEO_VIEW, open);
    Tap("recorabtn");
    EXPECT_EQ(hidden, 1);
    EXPECT_EQ(opened, 1);
    // The callbacks count in variables of this test, so they must be off the bus before those are
    // gone.
    bus->RemoveListener(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, hide);
    bus->RemoveListener(GameCustomEvent::OPEN_RECORDVIDEO_VIEW, open);
}

TEST_F(HudTest, WhoLeavesCanFollowTheOthers) {
    // In the order of the questions: the people in the room, a refused attempt to follow, and one
    // that works and gives the new state, 3.
    answers = {R"({"code": "0", "user_list": [{"user_id": "8", "nickname": "Mia"},
                                              {"user_id": "9", "nickname": "Theo"}]})",
               R"({"code": "1", "message": "Not now"})", R"({"code": "0", "follow": "3"})"};
    auto awaitAnswers = [] { Await([] { return !engine::WebRequest::IsAnyUnderWay(); }); };
    awaitAnswers(); // the wheel has asked for its actions
    questions.clear();
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::ImageCard2Controller, "ImageCard2Controller");
    auto theo = Create<MainAccountData::User_Info>();
    theo->user_id = "9";
    // The new state must reach this very object, which the card controller was given.
    theo->follow = 2; // he follows the user
    ImageCard2Controller::Instance()->AddData(theo, "");
    std::string followed;
    Watcher::On(MessageTypes::friendFollow,
                Callback<std::string, int>([&](const std::string& user, int state) {
                    followed += user + ":" + ToText(state) + " ";
                }));
    page->Find("UIBack")->Get<ExitPanel>()->Open({});
    // The rows appear when the answer has come, one for each person in it.
    Await([] { return Node::FindBehaviours<ExitPanelRow>().size() == 2; });
    Run(0.1);
    // The second row is Theo's, as the rows keep the order of the answer.
    auto follow = Node::FindBehaviours<ExitPanelRow>()[1]->ThisNode().Find("Action");
    ExpectError("Not now");
    Tap(follow);
    // The list was the first question, the attempt to follow is the second.
    Await([&] { return questions.size() == 2; });
    // The refusal has been dealt with when the button can be used again. A tap before that would
    // be lost.
    Await([&] { return follow->Get<engine::Button>()->IsInteractable(); });
    EXPECT_EQ(followed, "") << "refused; it can be tried again";
    Tap(follow);
    Await([&] { return !followed.empty(); });
    EXPECT_EQ(followed, "9:3 ");
    EXPECT_EQ(theo->follow, 3) << "his card still offers it";
    EXPECT_FALSE(follow->IsActive());
    auto stay = Node::FindInWorld("btn_Cance");
    // The button must keep its height exactly when a row goes, or the user could hit the one that
    // leaves.
    const float height = stay->Position().y;
    Watcher::Dispatch(MessageTypes::RoomLeave, "8"); // somebody leaves before the user does
    Run(0.1);
    EXPECT_EQ(stay->Position().y, height) << "a finger may be on its way to it";
    // Stops the test if the row is not gone, as the next line takes the first one without looking.
    ASSERT_EQ(Node::FindBehaviours<ExitPanelRow>().size(), 1u);
    EXPECT_EQ(Node::FindBehaviours<ExitPanelRow>()[0]->ThisNode().GetBelow<engine::Label>()->Text(),
              "Theo");

    answers = {R"({"code": "0", "user_list": []})"};
    Tap("btn_Cance");
    page->Find("UIBack")->Get<ExitPanel>()->Open({});
    Run(0.1);
    // Looked at before the new answer can fill the panel: rows from the last opening must not show
    // meanwhile.
    EXPECT_TRUE(Node::FindBehaviours<ExitPanelRow>().empty()) << "they may have left";

    awaitAnswers();
    questions.clear();
    // Mia belongs to the first opening and the empty list to the second.
    answers = {R"({"code": "0", "user_list": [{"user_id": "8", "nickname": "Mia"}]})",
               R"({"code": "0", "user_list": []})"};
    // The first question is answered after 300 milliseconds, the second at once. So the empty list
    // arrives first, and Mia comes when her panel has long been closed. She must not get into the
    // new one.
    for (int milliseconds : {300, 0}) { // the first answer comes last
        delay = std::chrono::milliseconds(milliseconds);
        Tap("btn_Cance");
        // Counted after the old panel is closed and before the new one opens, so that the wait
        // below sees the question of this round and the delay is not changed before it is asked.
        auto asked = questions.size();
        page->Find("UIBack")->Get<ExitPanel>()->Open({});
        Await([&] { return questions.size() > asked; });
        Run(0.1);
    }
    awaitAnswers();
    Run(0.1);
    EXPECT_TRUE(Node::FindBehaviours<ExitPanelRow>().empty()) << "of the last room";
}

TEST_F(HudTest, TheWheelChoosesByHeight) {
    // Places are numbered from the top. On a height of 1200, 800 is the first and 300 the sixth,
    // and 0, at the very bottom, is still the sixth and not a seventh.
    struct {
        float pointer;
        int place;
    } cases[] = {{800, 1}, {700, 2}, {550, 3}, {450, 4}, {350, 5}, {300, 6}, {0, 6}};
    for (const auto& c : cases)
        EXPECT_EQ(ActionWheel::GetSection(1200, c.pointer), c.place) << c.pointer;
}

TEST_F(HudTest, AnActionIsChosenWhereItStands) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                               "AniController");
    // A reference, so later checks read the current name without asking again.
    const std::string& done = AniController::GetInstance()->curActionName;
    (*ActionWheelData::Pos2ActName)[2] = {"cheer", ""};
    // The icons are set anew because the list was changed after the page was built. Place 2 is the
    // one given an action.
    page->Find("mVehicleOtherPlane/btn_ActionWheel")->Get<ActionWheel>()->SetWheelIcon();
    auto middle = [&](const std::string& name) {
        return engine::Canvas::ToPixel(*page->FindDeep(name), {});
    };
    auto wheel = page->FindDeep("wheel");
    // One whole gesture: down on the button, over to a place, up again. Places count from 1 and
    // children from 0, hence the minus 1.
    auto slideTo = [&](int place, bool fallsAsleep = false) {
        engine::Touch::Down(middle("btn_ActionWheel"));
        Run(0.1);
        auto slot = wheel->Child(place - 1);
        engine::Touch::Move(engine::Canvas::ToPixel(*slot->Find("txt_num"), {}));
        // Must hold before the finger is lifted, as the mark shows what would be chosen.
        EXPECT_TRUE(slot->Find("img-choose")->IsActive()) << place;
        if (fallsAsleep)
            engine::Pointers::ReleaseAll();
        engine::Touch::Up();
        EXPECT_FALSE(wheel->IsActive());
    };
    // Places without an action can be pointed at, but letting go there does nothing except close
    // the wheel.
    for (int place : {1, 3, 4, 5, 6}) {
        slideTo(place);
        EXPECT_EQ(done, "") << place;
    }
    auto tap = [](const Ref<Node>& node) {
        engine::Touch::Down(engine::Canvas::ToPixel(*node, {}));
        engine::Touch::Up();
        Run(0.1);
    };
    tap(page->FindDeep("btn_ActionWheel"));
    EXPECT_EQ(done, "") << "a tap only shows them";
    // The second child is place 2. After a tap has opened the wheel, a second tap chooses.
    tap(wheel->Child(1)->Find("txt_num"));
    EXPECT_EQ(done, "cheer");
    engine::Touch::Down(middle("btn_ActionWheel"));
    // Right after an action the button does not open the wheel. It does again 3.1 seconds later.
    EXPECT_FALSE(wheel->IsActive()) << "it rests";
    engine::Touch::Up();
    Run(3.1);
    tap(page->FindDeep("btn_ActionWheel"));
    EXPECT_TRUE(wheel->IsActive());
    engine::Pointers::Handle({.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Back});
    EXPECT_FALSE(wheel->IsActive()) << "the phone's back key closes it";
    (*ActionWheelData::Pos2ActName)[2] = {"wave", ""};
    // All touches are let go by the system before the finger is lifted. The wheel must close
    // without doing "wave", which has just been put in this place so that a mistake would show.
    slideTo(2, true);
    EXPECT_EQ(done, "cheer") << "the phone fell asleep";
    // Works without a pause, because the slide before it did nothing that the wheel would have to
    // rest from.
    slideTo(2);
    EXPECT_EQ(done, "wave");
}

TEST_F(HudTest, TheWheelIsUnderTheFingerOnOtherPhones) {
    auto scaler = engine::Canvas::Of(*page)->Root().ThisNode().Add<engine::CanvasScaler>();
    scaler->SetLeastSize({1, 1800}); // a tablet's page is drawn smaller
    engine::Window::SetSize(1536, 2048);
    // Tries it with and without a bar at the bottom, which takes 63 from the page.
    for (float bar : {0, 63}) {
        engine::Device::Pretend().notchBottom = bar;
        Run(0.1);
        for (int place = 1; place <= ActionWheelData::WheelSize; ++place) {
            engine::Touch::Down(engine::Canvas::ToPixel(*page->FindDeep("btn_ActionWheel"), {}));
            Run(0.1);
            auto slot = page->FindDeep("wheel")->Child(place - 1);
            // The place has to be hit in its middle and also 30 above and below it. This fails if
            // pixels of the screen and units of the page are mixed up.
            for (float up : {-30, 0, 30}) {
                engine::Touch::Move(engine::Canvas::ToPixel(*slot->Find("txt_num"), {0, up}));
                EXPECT_TRUE(slot->Find("img-choose")->IsActive())
                    << place << ", " << bar << ", " << up;
            }
            engine::Touch::Up();
        }
    }
}

// Their other thumb is on the stick.
TEST_F(HudTest, WhoWalksCanChooseAgainAtOnce) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                               "AniController");
    (*ActionWheelData::Pos2ActName)[2] = {"cheer", ""};
    // The player is needed because the wheel asks whether its user is walking.
    auto player = MakePlayer();
    PlayerController::GetInstance()->SetRole(player);
    auto wheel = page->FindDeep("wheel");
    for (bool walks : {true, false}) {
        // Walking comes first: its choice is dropped, and that must not make the wheel rest. The
        // second round follows without a wait and has to succeed.
        walks ? player->SetInputNoAction(0, 1, true) : player->StopMove();
        Vector2 button = engine::Canvas::ToPixel(*page->FindDeep("btn_ActionWheel"), {});
        engine::Touch::Down(button);
        EXPECT_TRUE(wheel->IsActive());
        Run(0.1);
        engine::Touch::Move(engine::Canvas::ToPixel(*wheel->Child(1)->Find("txt_num"), {}));
        engine::Touch::Up();
        EXPECT_EQ(AniController::GetInstance()->curActionName, walks ? "" : "cheer");
    }
}

TEST_F(HudTest, OneFingerTurnsTheCameraAndTwoZoom) {
    Watcher::On(MessageTypes::camerahandle, Callback<float, float>([&](float x, float y) {
                    heard += Format("turn {0} {1}, ", x, y);
                }));
    Watcher::On(MessageTypes::camerascalehandle,
                Callback<float>([&](float by) { heard += Format("zoom {0}, ", by); }));
    auto touch = page->Find("Look")->Get<CameraInputTouch>();
    // Makes the events by hand, so that each finger has a number of its own and moves along x
    // only.
    auto at = [](int finger, float x) {
        engine::PointerEvent event;
        event.pointer = finger;
        event.position = {x, 0};
        return event;
    };
    touch->OnPointerDown(at(1, 100));
    touch->OnDrag(at(1, 130));
    touch->OnPointerDown(at(2, 200));
    touch->OnPointerDown(at(3, 500)); // a third finger, which doesn't count
    touch->OnDrag(at(3, 900));
    // The first two fingers are 70 apart. At 72 nothing is told; at 73 the whole change of 3 is
    // told as 0.3, so the small step before it was not lost.
    touch->OnDrag(at(2, 202));
    touch->OnDrag(at(2, 203));
    touch->OnPointerUp(at(2, 203));
    touch->OnPointerUp(at(1, 130));
    // Both fingers are lifted, but one zero is enough. The 400 that the third finger moved appears
    // nowhere.
    EXPECT_EQ(heard, "turn 30 0, zoom 0.3, turn 0 0, ");

    heard.clear();
    auto fire = page->FindDeep("shootUI")->Get<CameraDrag>(); // one thumb holds the fire button
    // This finger lies on another part, so the one on the view is alone there: it turns by 30 and
    // does not zoom.
    fire->OnPointerDown(at(1, 900));
    touch->OnPointerDown(at(2, 200));
    touch->OnDrag(at(2, 230));
    fire->OnDrag(at(1, 910));
    touch->OnPointerUp(at(2, 230));
    fire->OnPointerUp(at(1, 910));
    // Both turn the camera, by 30 and by 10, and the end is told once for the two.
    EXPECT_EQ(heard, "turn 30 0, turn 10 0, turn 0 0, ");

    heard.clear();
    touch->OnPointerDown(at(1, 100));
    touch->caninput = false; // another area has the touches, and the finger rests
    // Moves 300 while input is off. Neither this nor the first drag after it may turn the view.
    touch->OnDrag(at(1, 400));
    touch->caninput = true;
    touch->OnDrag(at(1, 401));
    EXPECT_EQ(heard, ""); // nor does the view jump
    touch->OnPointerUp(at(1, 401));

    auto handle = Create<Node>("handle")->Add<CameraHandle>(); // however far the finger goes
    auto drag = at(1, 130);
    // The handle tells a direction and not a distance: (30, 40) is 50 long, which makes 0.6 and
    // 0.8.
    drag.delta = {30, 40};
    heard.clear();
    handle->OnPointerDown(drag);
    handle->OnDrag(drag);
    handle->OnPointerUp(drag);
    EXPECT_EQ(heard, "turn 0.6 0.8, turn 0 0, ");
}
