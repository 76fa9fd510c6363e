// What becomes free is offered to who stands there already. Otherwise its icon would only come after a step away and
// back.
#include "components/CLoadComponent.h"
#include "components/cameras/CameraFovBinderComponent.h"
#include "components/courses/ProjectileShootComponent.h"
#include "components/effects/EffectBinderComponent.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/motion/LadderComponent.h"
#include "components/motion/TweenComponent.h"
#include "components/shopping/GeneralBuyComponent.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "player/PlayerGameComponentManager.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/TemplateText.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/ScreenPart.h"

namespace {

// These tests check when the icon of a thing is on the screen and can be tapped. The player stands
// inside the box of a cloud before each test begins, so later offers have to come without anybody
// entering. A test makes the icon go, by a tap, a message, a page over it or a hidden thing, then
// ends the cause and looks whether it returns only for who is still there. Icons are found by the
// guid of their thing, and the short runs in between give them time to appear, move or go.
class OffersTest : public OwnAvatar {
protected:
    OffersTest() {
        CLoadComponent::GetInstance()->Init();
        // The cloud's box is 6 wide and reaches 3 from the origin, so the player is inside at 1.4.
        // A flight of the cloud takes half a second.
        player->ThisNode().SetPosition({0, 0.02f, 1.4f});
        cloud = Create<Node>("cloud");
        PlaceThing(cloud, "cloud",
                   R"({"componentkey": "TweenBinderSave", "tweenSets": [
                       {"Ease": 1, "RunTimes": 0.5, "Position": {"y": 1}, "Scale": {"x": 1, "y": 1, "z": 1}}]})",
                   R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 6, "y": 6, "z": 6}})");
        Run(0.3);
    }
    static Ref<Node> Icon(const char* thing = "cloud") {
        // The icon is looked up again at each call, so no test holds on to one that has been taken
        // away meanwhile.
        return Node::FindInWorld(std::string("UGUI/UILayerPop/ScreenIcon/") + thing);
    }
    // A thing around the user.
    Ref<Node> Thing(const char* name, const char* component) {
        // The cloud has to be gone before the new thing is placed, not a moment later. A test that
        // calls this can't use the cloud afterwards.
        DestroyNow(cloud); // icons cover each other
        auto thing = Create<Node>(name);
        PlaceThing(thing, name, component,
                   R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 6, "y": 6, "z": 6}})");
        Run(0.3);
        return thing;
    }
    Ref<Node> cloud;
};

} // namespace

TEST_F(OffersTest, ACloudCanBeSentOffAgain) {
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(CanTap(Icon())) << i;
        Tap(Icon());
        // The cloud is on its way now, so an offer to everybody must leave it out.
        TriggerExtendComponent::OfferAll(); // as happens after a hug
        Run(0.3);
        EXPECT_FALSE(CanTap(Icon()));
        EXPECT_GT(cloud->Position().y, 0.3f) << "it stands still";
        // Together with the 0.3 seconds before, this is longer than the flight. The icon has to be
        // back for the second round though the player hasn't moved.
        Run(0.5);
    }
}

// Icons keep beside the user's face, and a sway of the head may send them to its other side.
TEST_F(OffersTest, NoIconSlipsAwayUnderAFinger) {
    ASSERT_TRUE(CanTap(Icon()));
    // The point is worked out before the cloud moves, and the finger stays there. The icon must
    // not move off from under it until the finger is lifted, or the tap would be lost.
    engine::Touch::Down(engine::Canvas::ToPixel(*Icon(), Icon()->Rectangle().Area().Centre()));
    cloud->SetPosition({0.6f, 0, 0});
    Run(0.1);
    engine::Touch::Up();
    Run(0.3);
    EXPECT_GT(cloud->Position().y, 0.3f) << "nobody has tapped it";
}

TEST_F(OffersTest, WhoHasHandsAgainIsOfferedWhatStandsThere) {
    using M = MessageTypes;
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::FireWork);
    Watcher::Dispatch(M::TriggerICONCLOSE);
    Run(0.1);
    EXPECT_FALSE(CanTap(Icon()));
    // Nothing but this message brings the icon back, as the player has stood still all the time.
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
    Run(0.1);
    EXPECT_TRUE(CanTap(Icon()));
    player->ThisNode().SetPosition({9, 0.02f, 9}); // but it isn't offered to who has gone
    Run(0.1);
    // The same message comes again, now with the player at 9 and the box ending at 3.
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
    Run(0.1);
    EXPECT_FALSE(CanTap(Icon()));
}

// For instance a seed that was found. Its box and icon may have been placed in the world, not with it.
TEST_F(OffersTest, WhatHasGoneIsNotOffered) {
    DestroyNow(cloud);
    auto seed = Create<Node>("seed");
    auto record = Create<BuildsData>();
    record->guid = "seed";
    // Box and icon have places in the world, so they might outlive the seed. The icon has to go
    // because the seed itself is hidden.
    record->objcomponents = {
        R"({"componentkey": "BoxExtendSave", "isWorldTransform": true, "Scale": {"x": 6, "y": 6, "z": 6}})",
        R"({"componentkey": "IconPositonSave", "isWorldTransform": true, "Position": {"x": 0, "y": 0.5, "z": 0}})",
        R"({"componentkey": "TweenBinderSave", "tweenSets": [{"Ease": 1, "RunTimes": 1}]})"};
    seed->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
    Run(0.3);
    ASSERT_TRUE(CanTap(Icon("seed")));
    seed->SetActive(false);
    Run(0.3);
    EXPECT_FALSE(CanTap(Icon("seed")));
}

// For instance somebody in a story, who is offered again only to whoever is still there.
TEST_F(OffersTest, WhatComesBackKnowsWhoHasGone) {
    for (float place : {1.4f, 7.0f}) {
        cloud->SetActive(false);
        Run(0.1);
        // The player moves while the cloud is hidden, so the cloud can't feel them leave. When it
        // returns it has to check anew: 1.4 is inside the box, 7 is not.
        player->ThisNode().SetPosition({0, 0.02f, place});
        Run(0.1);
        cloud->SetActive(true);
        Run(0.1);
        TriggerExtendComponent::OfferAll();
        Run(0.3);
        EXPECT_EQ(CanTap(Icon()), place < 3) << place;
    }
}

TEST_F(OffersTest, NothingIsOfferedOverWhatOneReads) {
    auto page = Create<Node>("page", Node::FindInWorld("UGUI/UGUIRoot"));
    auto panel = Create<Node>("panel", page);
    for (const auto& node : {page, panel})
        node->AddRectangle().Stretch();
    // The panel fills the whole page, so as long as it is open there is no place left for an icon.
    panel->Add<ScreenPart>();
    for (bool isOpen : {true, false}) {
        panel->SetActive(isOpen);
        Run(0.3);
        EXPECT_EQ(CanTap(Icon()), !isOpen);
    }
    panel->SetActive(true);
    for (const auto& node : {panel, page}) { // as the cart of a boutique closes
        // A page that can't be seen counts as closed. The first round makes the panel itself
        // transparent, the second the page above it, so the alpha of parents has to count as well.
        node->Add<engine::CanvasGroup>()->SetAlpha(0);
        Run(0.3);
        EXPECT_TRUE(CanTap(Icon()));
        // The panel has to be visible again before the page is tried, or the second round would
        // pass because of the first.
        node->Get<engine::CanvasGroup>()->SetAlpha(1);
    }
}

TEST_F(OffersTest, WhatAGuideHasShownIsOfferedAfterwardsToo) {
    Thing("shop", R"({"componentkey": "GeneralBuySave", "shopItems": [{"id": "1"}]})");
    ASSERT_TRUE(CanTap(Icon("shop")));
    GeneralBuyComponent::IconSet(true, 0.1f);
    Run(0.3);
    GeneralBuyComponent::IconSet(false, 0.1f);
    Run(0.3);
    // The guide has put its own showing away, and the icon with it. The player is still in the
    // box, so UsedEnd has to offer the shop again.
    EXPECT_FALSE(CanTap(Icon("shop")));
    GeneralBuyComponent::UsedEnd();
    Run(0.5);
    EXPECT_TRUE(CanTap(Icon("shop")));
}

TEST_F(OffersTest, TheStickHidesNoSign) {
    auto page = Node::FindInWorld("UGUI/UGUIRoot");
    const float height = page->Rectangle().Height();
    auto stick = Create<Node>("stick", page);
    stick->AddRectangle().SetAnchors({0.3f, 0}, {0.7f, 0});
    stick->Rectangle().SetPivot({0.5f, 0});
    stick->Rectangle().SetHeight(height * 0.45f);
    auto isOver = [&] {
        // The icon's area is turned into the coordinates of the stick, since two areas can be
        // compared only in the same ones.
        return Icon()->Rectangle().AreaIn(*stick).Overlaps(stick->Rectangle().Area());
    };
    cloud->SetPosition({0, -0.8f, 0});
    Run(0.1);
    // This makes sure that icon and stick really overlap at first. Otherwise the check after
    // adding the ScreenPart would pass without anything having moved.
    ASSERT_TRUE(isOver());
    stick->Add<ScreenPart>();
    Run(0.3);
    EXPECT_FALSE(isOver());
    EXPECT_TRUE(CanTap(Icon()));
    // As wide as somebody's card, which nothing may cover.
    stick->Rectangle().SetAnchors({0, 0}, {1, 0});
    // The icon could step aside for a part two fifths as wide as the page. One that goes from edge
    // to edge leaves nothing beside it, and the icon is put away.
    Run(0.3);
    EXPECT_FALSE(CanTap(Icon()));
}

TEST_F(OffersTest, NoSignLiesOnAButtonAtTheTop) {
    auto page = Node::FindInWorld("UGUI/UGUIRoot");
    Run(0.1);
    // All areas in this test are in the coordinates of the page, whose y grows upwards. They are
    // read once the icon has come to rest.
    const engine::Rect sign = Icon()->Rectangle().AreaIn(*page);
    // The part gets its size and place first and counts as a button only then. The wait is long
    // enough for the icon to have found its new place.
    auto add = [&](const engine::Rect& area) {
        auto part = Create<Node>("part", page);
        part->AddRectangle().SetSize(area.Size());
        part->Rectangle().SetAnchoredPosition(area.Centre());
        part->Add<ScreenPart>()->rank = ScreenRank::Button;
        Run(0.6);
    };
    const Vector2 centre = sign.Centre();
    // This button begins 40 below the middle of the icon and reaches 160 above it, so the way down
    // is the shorter one.
    const engine::Rect present{centre.x - 100, centre.y - 40, 200, 200};
    add(present);
    const engine::Rect below = Icon()->Rectangle().AreaIn(*page);
    EXPECT_FALSE(below.Overlaps(present));
    EXPECT_TRUE(CanTap(Icon()));

    // This part is as high as the icon and lies right across it, but has no width. An area without
    // any size mustn't push the icon away.
    add({centre.x, below.y, 0, below.height}); // a row without buttons
    EXPECT_NEAR((Icon()->Rectangle().AreaIn(*page).Centre() - below.Centre()).Length(), 0, 2);

    const float bottom = page->Rectangle().Area().y;
    // The stick fills everything from the bottom of the page to 20 below the button. That gap is
    // too low for the icon, so it has to go to the side of both.
    const engine::Rect stick{centre.x - 100, bottom, 200, present.y - 20 - bottom};
    add(stick);
    const engine::Rect beside = Icon()->Rectangle().AreaIn(*page);
    EXPECT_FALSE(beside.Overlaps(present) || beside.Overlaps(stick));
    EXPECT_TRUE(CanTap(Icon())) << "there is no room between them";
}

TEST_F(OffersTest, TheSingersEmptyStageHidesNoSign) {
    auto page = engine::BuildTemplate("UI/RobSong/RobSongView", Node::FindInWorld("UGUI/UGUIRoot"));
    cloud->SetPosition({0, 1.5f, 0});
    Run(0.3);
    // The icon has to lie over the stage first, or being able to tap it would prove nothing. The
    // stage takes up room but shows nothing, so it must not count as covered.
    ASSERT_TRUE(
        Icon()->Rectangle().AreaIn(*page).Overlaps(page->Find("Stage")->Rectangle().AreaIn(*page)));
    EXPECT_TRUE(CanTap(Icon()));
}

TEST_F(OffersTest, ACameraFilmsForWhoIsThere) {
    auto film =
        Thing("film", R"({"componentkey": "CameraBinderSave"})")->Get<CameraFovBinderComponent>();
    Tap(Icon("film"));
    // Nobody listens for the page to open yet, so the tap must not leave a camera running that no
    // page could show or close.
    EXPECT_FALSE(film->cameraCreat()) << "no page shows it";
    Run(0.3);
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    const auto id = brask::events::GameCustomEvent::CameraFovController_Open;
    // The callback does nothing. That somebody listens at all is what stands for the page.
    Callback<Any> page{film, [](const Any&) {}};
    bus->AddListener(id, page);
    Tap(Icon("film"));
    ASSERT_TRUE(film->cameraCreat());
    EXPECT_TRUE(film->cameraCreat()->IsEnabled());
    // Walking out of the box has to switch the camera off, although no page was closed.
    player->ThisNode().SetPosition({30, 0.02f, 30});
    Run(0.3);
    EXPECT_FALSE(film->cameraCreat()->IsEnabled());
    // The bus is shared by the whole program, so a listener left on it could make the first tap of
    // another test succeed.
    brask::uikit::Emvc::RemoveListener(id, page);
}

// The icon moves for whoever comes near, and has a price: somebody comes, and goes again.
TEST_F(OffersTest, NobodyTakesAnIconFromWhoStandsThere) {
    auto other = Create<Protos::RoomUserInfo>();
    // The other person has the id 1, which the key of the messages below ends with.
    other->UserInfo.Make().UserId = "1";
    AiController::GetInstance()->CreateRoomUser(other, false);
    DestroyNow(cloud);
    auto gate = Create<Node>("gate");
    auto record = Create<BuildsData>();
    record->guid = "gate";
    record->objcomponents = {
        R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 6, "y": 6, "z": 6}})",
        R"({"componentkey": "IconPositonSave"})",
        R"({"componentkey": "TweenBinderSave", "triggerType": 1, "tweenSets": [
            {"Ease": 1, "RunTimes": 1, "Position": {"y": 1}, "Scale": {"x": 1, "y": 1, "z": 1}}]})",
        R"({"componentkey": "LightBinderSave"})"};
    gate->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
    // The movement takes one second, so whatever the player's own presence has started is over
    // before the messages come.
    Run(2);
    for (bool starts : {true, false}) {
        // The message is about the movement of the gate alone. The light has a say in the same
        // icon, and neither a start nor an end from somebody else may take the icon from the
        // player.
        Protos::TweenComponentSync message;
        message.Guid = "gate";
        message.Start = starts;
        SharedKeys::Tell("TweenComponentSync_1", message.Serialize(), {});
        Run(0.1);
        EXPECT_TRUE(CanTap(Icon("gate"))) << starts;
    }
}

TEST_F(OffersTest, AWheelGoesOnUntilATapStartsItAnew) {
    auto wheel = Thing("wheel", R"({"componentkey": "TweenBinderSave", "loopType": 1, "tweenSets": [
        {"Ease": 1, "RunTimes": 10, "Position": {"y": 10}, "Scale": {"x": 1, "y": 1, "z": 1}}]})");
    // The wheel rises 10 in 10 seconds, so 1 in each second. The first tap starts it and it stands
    // at 1. The second lets it go on to 2, the third begins again from the bottom, and so on in
    // turns. Unlike the cloud, it has to stay open to taps while it moves.
    for (float there : {1, 2, 1, 2}) {
        ASSERT_TRUE(CanTap(Icon("wheel")));
        Tap(Icon("wheel"));
        Run(1);
        EXPECT_NEAR(wheel->Position().y, there, 0.3f);
    }
}

TEST_F(OffersTest, ATapStartsALauncherAndTheNextOneStopsIt) {
    auto cannon = Thing("cannon", R"({"componentkey": "ProjectileShootSave", "triggerType": 0})");
    // The third tap shows that stopping leaves the launcher ready to be started again.
    for (bool shoots : {true, false, true}) {
        ASSERT_TRUE(CanTap(Icon("cannon")));
        Tap(Icon("cannon"));
        Run(0.3);
        EXPECT_EQ(cannon->Get<ProjectileShootComponent>()->isPlay(), shoots);
    }
}

// The gift comes back after its three seconds, also when the effect has ended before.
TEST_F(OffersTest, AGiftThatSomebodyElseTapsTooIsOfferedAgain) {
    // The effect isn't there to be loaded, which is the case of one that ends before the pause
    // does.
    AllowErrors("confetti");
    auto gift = Thing("gift", R"({"componentkey": "EffectBinderSave", "restartTime": 3,
                                  "effectTimeSync": 2, "effectSubitems": [{"fxDesc": "confetti"}]})");
    Tap(Icon("gift"));
    Run(1);
    EXPECT_FALSE(CanTap(Icon("gift")));
    Protos::EffectRoomSync message;
    message.Guid = "gift";
    message.Isexecute = true;
    // This comes one second into the player's own pause of three. After three more seconds both
    // are over, and the second start mustn't have made the gift forget to come back.
    SharedKeys::Tell("EffectRoomSync", message.Serialize(), {"uid1", false});
    Run(3);
    ASSERT_TRUE(CanTap(Icon("gift")));
    Tap(Icon("gift"));
    // A tap after the pause has to start the effect. If the message had left it marked as playing,
    // the tap would switch it off.
    EXPECT_TRUE(gift->Get<EffectBinderComponent>()->isPlay()) << "it goes off for everybody";
}

// Whoever started it may have a sleeping phone when its time is over.
TEST_F(OffersTest, WhatSomebodyElseHasStartedEndsInItsTime) {
    AllowErrors("sparks");
    auto lamp = Thing("lamp", R"({"componentkey": "EffectBinderSave", "ison": true,
                                  "effectTimeSync": 2, "effectSubitems": [{"fxDesc": "sparks"}]})");
    Protos::EffectRoomSync message;
    message.Guid = "lamp";
    message.Isexecute = true;
    SharedKeys::Tell("EffectRoomSync", message.Serialize(), {"uid1", false});
    // An effect lasts 2 seconds here, so after 3 the other person's must have ended without any
    // message to say so.
    Run(3);
    Tap(Icon("lamp"));
    EXPECT_TRUE(lamp->Get<EffectBinderComponent>()->isPlay()) << "the tap switched it off";

    Run(1.5);
    SharedKeys::Tell("EffectRoomSync", message.Serialize(), {"uid1", false});
    // The player's own effect began at second 3 and would end at 5. The message came at 4.5 and
    // carries it on to 6.5. The tap comes at 5.5, so it finds the lamp still on and switches it
    // off.
    Run(1); // the user's own time is over, theirs isn't
    Tap(Icon("lamp"));
    EXPECT_FALSE(lamp->Get<EffectBinderComponent>()->isPlay()) << "the tap switched it on";
}

TEST_F(OffersTest, WhatShowsNearbyGoesOnForWhoSitsDown) {
    const char* around =
        R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 6, "y": 6, "z": 6}})";
    // The flames are made as a child before the campfire gets its component, so that it can find
    // them.
    auto campfire = Create<Node>("campfire"), flames = Create<Node>("flames", campfire);
    auto logs = campfire->Add<engine::MeshRenderer>();
    PlaceThing(campfire, "campfire",
               R"({"componentkey": "EffectModelAttributeSave", "triggleType": 1})", around);
    auto cannon = Create<Node>("cannon");
    PlaceThing(cannon, "cannon", R"({"componentkey": "ProjectileShootSave", "triggerType": 1})",
               around);
    // The flames are put out by hand, so they can only burn in the first check if the campfire has
    // lit them for the player nearby.
    flames->SetActive(false);
    auto expect = [&](bool isOn) {
        Run(0.5);
        EXPECT_EQ(flames->IsActive(), isOn);
        EXPECT_EQ(logs->IsEnabled(), isOn);
        EXPECT_EQ(cannon->Get<ProjectileShootComponent>()->isPlay(), isOn);
    };
    expect(true);
    // Without the controller the box no longer feels the player, but they haven't gone anywhere
    // and everything has to stay on.
    player->SetEnableCharacterController(false);
    expect(true);
    // The controller is still off, so going away has to be noticed by the place alone. The box
    // ends at 3.
    player->ThisNode().SetPosition({9, 0, 0});
    expect(false);
}

// A ladder feels whoever comes from outside, but who gets off it is inside already.
TEST_F(OffersTest, WhoLetsGoOfALadderMayClimbItAgain) {
    using brask::uikit::Emvc;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController, "AniController");
    player->ThisNode().Add<PlayerGameComponentManager>()->Init(player);
    DestroyNow(cloud);
    auto settings = Create<ObjComponentConfig::LadderComponentData>();
    settings->endpos = {0, 4, 0};
    settings->collidertrigger = 1;
    settings->istrigger = "1";
    // The box reaches from 0.5 under the ground to 4.5 above it and 1.5 to the front and back. The
    // player is therefore inside it the whole way up and down and never enters it again.
    settings->colliderboxpos = "0,2,0";
    settings->colliderboxscale = "2,5,3";
    auto ladder = Create<Node>("ladder")->Add<LadderComponent>();
    // The icon is named after this guid, and the tests look for it by that name, so it has to be
    // set before the ladder can offer itself.
    ladder->SetGuId("ladder");
    ladder->Init(settings);
    player->ThisNode().SetPosition({0, 0.02f, -0.5f});
    Run(0.3);
    ASSERT_TRUE(CanTap(Icon("ladder")));
    Tap(Icon("ladder"));
    Run(2);
    // The stick is pushed up until the player is well above the ground, then let go, which should
    // leave them hanging on the ladder.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Run(2);
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    Run(0.5);
    ASSERT_GT(player->ThisNode().Position().y, 1.6f);
    EXPECT_FALSE(CanTap(Icon("ladder")));
    // The end of any clip usually leads back to standing. On a ladder it has to lead back to the
    // clip for holding on.
    player->ActionCom(); // the end of a clip, for instance of a wave
    Run(0.5);
    EXPECT_EQ(player->curClipname, "stairstand") << "they stand in the air";
    // Jumping lets go of the ladder. The player falls to its foot, still inside the box, and has
    // to be offered it again without a step outside.
    Watcher::Dispatch(MessageTypes::jumphandle);
    Run(2);
    EXPECT_LT(player->ThisNode().Position().y, 0.1f);
    EXPECT_TRUE(CanTap(Icon("ladder")));
    // The player stays where they are in both rounds, so the icon has to follow whether their
    // hands are free, and not only their coming and going.
    for (bool hasRod : {true, false}) {
        CLoadComponent::GetInstance()->currentInteractionStateEnum =
            hasRod ? UseInteractionState::Fishing : UseInteractionState::None;
        PlayerController::GetInstance()->IsContorl = !hasRod;
        Run(0.5);
        EXPECT_EQ(CanTap(Icon("ladder")), !hasRod);
    }
    ladder->ThisNode().SetActive(false);
    Run(0.1);
    EXPECT_FALSE(CanTap(Icon("ladder"))) << "a story has taken it away";
}
