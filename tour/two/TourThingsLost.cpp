// Juno is at a hoop, a piano and a DJ booth, and now she, now Milo loses the link. She goes on, and he sees and hears it.
#include "components/fishing/FishingBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/sport/BasketBallBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Slider.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Canvas.h"
#include "games/singing/BoothSongs.h"
#include "games/singing/booth/DJFuncMono.h"
#include "games/singing/booth/DJMeshUIMono.h"
#include "games/singing/instruments/YueQi.h"
#include "games/singing/picker/TopRankSongItem.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"

using engine::Touch;

// Breaks this phone's link and then lets four seconds pass, so that the loss and the return have
// had time to show. The other phone knows nothing of it, which is why the callers hold a meeting
// afterwards.
static void LoseLink(Two& two) {
    two.Say("loses the link");
    BreakLink();
    two.Live(4);
}

// Presses on the ball, holds until the bar is near its middle and lets go. The two seconds at the
// end give the ball time to land, so a caller may read the points right after.
static void Throw(Two& two) {
    auto bar = Node::FindInWorld("worldCanvas")->GetBelow<engine::Slider>();
    Touch::Down(engine::Canvas::ToPixel(*Node::FindInWorld("gameBasketball"), {}));
    two.Live(0.3);
    // The band is open at both ends, 0.46 to 0.54: a bar at 0.47 ends the wait, one at 0.55 does
    // not. The finger stays down meanwhile, as the release belongs to this moment.
    two.Expect("the bar", [&] { return std::abs(bar->Value() - 0.5f) < 0.04f; });
    Touch::Up();
    two.Live(2);
}
// Looks for the ball below the other one's figure. Nobody there, no ball and a hidden ball all
// give false, so "no ball" does not by itself say that she is in the room.
static bool HoldsBall(const Ref<Ai>& other) {
    auto ball = other ? other->ThisNode().FindDeep("basketball") : nullptr;
    return ball && ball->IsActive();
}

// Juno plays and Milo watches. Her link breaks first, and he looks at her after "juno is back";
// then his breaks while she waits for "milo is back" with the ball still in her hand.
void TourHoopLost(Tour& tour) {
    Two two(tour, "playground");
    auto hoop = FindThing(tour, ComponentClass::BasketBallSave);
    Node& place = hoop->ThisNode();
    // Both stand 4 in front of the hoop and 2 apart, so neither is inside the other. The half turn
    // makes them look back at it.
    StandAt(place.PointToWorld({two.isFirst ? 0.f : 2.f, 0, 4}), place.Angles().y + 180);
    two.Live(1.5);
    // Reads the count anew at each call, so the same lambda serves for before and after.
    auto points = [&] { return hoop->Get<BasketBallBinderComponent>()->throwBasketBallCount; };
    if (two.isFirst) {
        tour.Tap(hoop->guid);
        two.Live(0.5);
        Throw(two);
        Touch::Down(engine::Canvas::ToPixel(*Node::FindInWorld("gameBasketball"), {}));
        two.Live(0.3);
        // The finger is down through the whole break and its four seconds, and is lifted
        // afterwards. Nobody times this throw by the bar, so it may hit or miss.
        LoseLink(two); // while she aims
        Touch::Up();
        two.Live(2);
        tour.Picture("link-back");
        // Taken after the interrupted throw, so whatever that one brought is already in it.
        const int before = points();
        Throw(two);
        // At least 3 shows that the first hit outlived the break, and exactly 3 more that the game
        // still counts. If the interrupted ball missed, it is 3 and then 6; if it went in, 6 and
        // then 9.
        tour.Expect(before >= 3 && points() == before + 3,
                    Format("{0} points, then {1}", before, points()));
    }
    two.Meet("juno is back");
    if (!two.isFirst) {
        tour.Picture("sees-juno");
        two.Expect("she has a ball", [&] { return HoldsBall(two.Other()); }, 5);
        LoseLink(two);
        two.Expect("she still has", [&] { return HoldsBall(two.Other()); }, 5);
        tour.Picture("still-sees-juno");
    }
    // Juno does not go on to the end of the game before this, so while Milo's link is away the
    // ball he is to see is still in play.
    two.Meet("milo is back");
    // The game has run out when she can move again, which may take up to a minute.
    if (two.isFirst)
        two.Expect("its end", [] { return PlayerController::GetInstance()->IsContorl; }, 60);
    two.Live(2);
    tour.Picture("over");
    two.Meet("over");
    if (!two.isFirst)
        two.Expect("no ball", [&] { return !HoldsBall(two.Other()); }, 5);
    two.Meet("the end");
}

// A fish that nobody has put away yet stays in her hand.
void TourFishLost(Tour& tour) {
    Two two(tour, "playground");
    // Juno does the fishing; Milo just takes his place and waits at "caught", however many casts
    // she needs.
    if (two.isFirst) {
        StandAt({8.2f, 0, 2.1f}, 75);
        two.Live(1);
        TapIcon(tour, FindThing(tour, ComponentClass::FishingSave));
        two.Expect("a rod", &FishingBinderComponent::IsFish);
        StandAt({11.7f, 0.52f, 1}, 90);
        // A cast need not bring a fish, so she throws again until the canvas of a catch is there.
        // The five seconds after pulling in give it time to appear before the loop looks.
        while (!Node::FindInWorld("m_propFishing_canvas")) {
            tour.Arrive("fishThrowPoleUI");
            tour.Tap("fishThrowPoleUI");
            tour.Arrive("biteHint", 30);
            tour.Tap("fishCollectPoleUI");
            two.Live(5);
        }
    } else {
        StandAt({9.4f, 0, 3.2f}, 150);
    }
    two.Meet("caught");
    // One question for both phones: Juno looks at her own hands, Milo at those of her figure. The
    // figure is asked for each time, and if it is missing the answer is no.
    auto isHeld = [&] {
        auto hands = two.isFirst ? OwnPlayerSet() : two.Other() ? two.Other()->playerSet : nullptr;
        return hands && hands->FishModel;
    };
    // Both phones go through both rounds, first her loss and then his, so that their meetings have
    // the same names in the same order.
    for (bool isFirst : {true, false}) {
        if (two.isFirst == isFirst)
            LoseLink(two);
        two.Meet(isFirst ? "juno is back" : "milo is back");
        // The wait comes before the check because Expect is content with the first sight of the
        // fish. Without it, a fish that vanishes shortly after the return could still pass.
        two.Live(6);
        two.Expect("a fish", isHeld, 5);
        tour.Picture(isFirst ? "after-juno" : "after-milo");
        two.Meet(isFirst ? "after juno" : "after milo");
    }
    // Until this tap the catch is left unanswered, and that is what keeps the fish in her hand
    // through both breaks.
    if (two.isFirst)
        tour.Tap("m_sure_button");
    two.Expect("no fish", [&] { return !isHeld(); }, 5);
    two.Meet("the end");
}

void TourPianoLost(Tour& tour) {
    Two two(tour, "music-room");
    auto piano = FindThing(tour, ComponentClass::YueQiSave);
    if (two.isFirst) {
        StandAt(piano->ThisNode().PointToWorld({0.4f, 0, 1.3f}),
                piano->ThisNode().Angles().y + 180);
        two.Live(0.5);
        // She takes her place at the piano first and opens the keys by the icon afterwards; that a
        // YueQi exists is the sign that they are there.
        tour.Tap(piano->guid + "_sing_0");
        two.Live(1);
        TapIcon(tour, piano);
        two.Expect("the keys", [] { return bool(Node::FindBehaviour<YueQi>()); });
        two.Live(1);
    } else {
        // Turned towards Juno's place, not the middle of the piano: from here it is 2.6 along x
        // and -1.1 along z, a yaw of about 113.
        StandAt(piano->ThisNode().PointToWorld({-2.2f, 0, 2.4f}),
                piano->ThisNode().Angles().y + 112);
    }
    two.Meet("at the piano");
    // Asks whether her figure sounds at this very moment. A note that has died away does not
    // count, so she has to keep playing while he listens.
    auto heard = [&] {
        auto sound = two.Other()->ThisNode().GetBelow<engine::SoundSource>();
        return sound && sound->IsPlaying();
    };
    // The round for "nobody" breaks no link. It shows that notes reach Milo at all, before a break
    // could be blamed for silence.
    for (const char* who : {"nobody", "juno", "milo"}) {
        // The std::string makes this a comparison of letters; two plain pointers would be compared
        // by address.
        if (who == std::string(two.isFirst ? "juno" : "milo"))
            LoseLink(two);
        two.Meet(Format("{0} is back", who));
        tour.Picture(Format("after-{0}", who));
        if (!two.isFirst)
            two.Expect("a note", heard, 5);
        else if (auto keys = Node::FindBehaviours<YueQi>(); keys.size() > 8)
            two.Expect(
                "plays",
                [&] {
                    // The ninth key, hence the test for more than 8 above. She strikes it about
                    // every 0.4 seconds for up to 8 seconds, longer than the 5 that Milo listens.
                    Touch::Tap(&keys[8]->ThisNode());
                    two.Live(0.4);
                    // Asks without waiting whether Milo has come to the meeting. Meet would hold
                    // her up here, and the notes he waits for would stop.
                    return two.HasMet(Format("heard {0}", who));
                },
                8);
        else
            tour.Expect(false, "the keys are gone");
        two.Meet(Format("heard {0}", who));
    }
    if (two.isFirst)
        LeaveRoom(tour);
    two.Meet("the end");
}

void TourBoothLost(Tour& tour) {
    Two two(tour, "70001");
    two.Expect("a booth", [] { return bool(Node::FindBehaviour<DJMeshUIMono>()); });
    two.Live(2);
    if (two.isFirst) {
        StandAt(Node::FindBehaviour<DJMeshUIMono>()->ThisNode().PointToWorld({0, -1, 0.3f}), 0);
        two.Live(1);
        // The key is a thing in the room and not on a canvas, so its place, 0.05 above its origin,
        // goes through the camera to become a pixel. That happens after she has stood for a
        // second, when the view is the one she taps in.
        const Vector3 pixel = engine::Camera::Main()->WorldToScreen(
            Node::FindInWorld("DJkeyboard1")->Position() + Vector3::Up * 0.05f);
        Touch::Down({pixel.x, pixel.y});
        two.Live(0.2);
        Touch::Up();
        two.Expect("the panel", &DJFuncMono::IsOpen);
        two.Live(0.6);
        tour.Tap("UGUI/UGUIRoot/DJFuncView/DJFuncView/Over/BgParent_rect/Song/Buttons/selectSong");
        // More than one, because the second song of the list is taken below.
        two.Expect("songs", [] { return Node::FindBehaviours<TopRankSongItem>().size() > 1; });
        two.Live(1);
        Touch::Tap(Node::FindBehaviours<TopRankSongItem>()[1]->ThisNode().FindDeep("AddSing"));
        two.Expect("plays", [] { return bool(BoothSongs::Get()->Playing()); }, 30);
    }
    two.Meet("plays");
    // Exactly one: a return may neither lose the song nor add it a second time.
    auto hasSong = [] { return BoothSongs::Get()->Songs().size() == 1; };
    for (bool isFirst : {true, false}) {
        if (two.isFirst == isFirst)
            LoseLink(two);
        two.Meet(isFirst ? "juno is back" : "milo is back");
        two.Live(3);
        two.Expect("the song is there", hasSong, 5);
        if (two.isFirst)
            two.Expect("it plays on", [] { return bool(BoothSongs::Get()->Playing()); }, 5);
        tour.Picture(isFirst ? "after-juno" : "after-milo");
        two.Meet(isFirst ? "after juno" : "after milo");
    }
    if (two.isFirst) {
        // The song was the single one, so going on to the next leaves nothing: it stops for her,
        // and the list becomes empty on both phones.
        tour.Tap("UGUI/UGUIRoot/DJFuncView/DJFuncView/Over/BgParent_rect/Song/Buttons/Next");
        two.Expect("it is over", [] { return !BoothSongs::Get()->Playing(); }, 5);
    }
    two.Expect("nothing waits", [&] { return BoothSongs::Get()->Songs().empty(); }, 5);
    two.Meet("the end");
}
