// The tour to the music room: the keys of the piano, a beat on the drums, and a guitar that one takes along. Walking away ends
// each.
#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Touch.h"
#include "engine/sound/SoundSource.h"
#include "games/singing/instruments/YueQi.h"
#include "games/singing/instruments/YueQiView.h"
#include "player/PlayerController.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

using engine::Touch;

// Plays the three instruments of the music room in turn and checks after each that its panel goes
// away. At the piano and the drums the user first takes a place and then opens the panel with the
// icon, while the guitar needs only the icon. Press then taps a key and expects both a sound at
// the avatar and the matching move. The panel is closed in three ways: by its button, by walking
// off and by leaving the room.
static bool IsOpen() { return bool(Node::FindBehaviour<YueQiView>()); }

static void TakePlace(Tour& tour, const Ref<SceneElement>& instrument) {
    // Finds the icon again at each call and gives null until a touch can reach it. The name is
    // built from the instrument's guid, so that icons of other instruments don't match.
    auto icon = [&]() -> Ref<Node> {
        for (const auto& one : Node::FindBehaviours<ScreenUIIconSet2>())
            if (one->ThisNode().Name() == instrument->guid + "_sing_0" &&
                Touch::CanReach(&one->ThisNode()))
                return &one->ThisNode();
        return {};
    };
    tour.Until([&] { return bool(icon()); }, "there is no place at the instrument");
    tour.Tap(icon());
    // Taking the place hangs the avatar's node below the instrument's, and that is the sign waited
    // for.
    tour.Until([&] { return OwnPlayer()->ThisNode().IsUnder(instrument->ThisNode()); },
               "nobody takes it");
}

static void Press(Tour& tour, std::size_t key, const char* move) {
    const auto keys = Node::FindBehaviours<YueQi>();
    // Keys count from 0 in the order in which they are found, so key 12 needs at least 13 of them.
    tour.Expect(keys.size() > key, "a key is missing");
    // Heard only for a moment.
    tour.Expect(Touch::Tap(&keys[key]->ThisNode()).has_value(), "a key can't be pressed");
    tour.Until([] { return bool(OwnPlayer()->ThisNode().GetBelow<engine::SoundSource>()); },
               "nothing is heard");
    tour.Until([=] { return OwnPlayer()->curClipname == move; },
               std::string("nobody plays ") + move);
    tour.Wait(0.2);
}

static void WalkAway(Tour& tour) {
    // The push lasts until Go(0, 0). The panel is not closed by hand here, so walking alone has to
    // end it.
    Go(0, -1);
    tour.Wait(1);
    Go(0, 0);
    tour.Until([] { return !IsOpen(); }, "the panel stays");
}

void TourInstruments(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "music-room");
    auto piano = FindThing(tour, ComponentClass::YueQiSave);
    tour.Wait(2);
    tour.Snap("room");
    StandAt(piano->ThisNode().PointToWorld({0.4f, 0, 1.3f}), piano->ThisNode().Angles().y + 180);
    tour.Wait(0.5);
    TakePlace(tour, piano);
    TapIcon(tour, piano);
    tour.Until(&IsOpen, "there are no keys");
    tour.Wait(1); // until they are in their place
    Press(tour, 2, "piano_low");
    Press(tour, 12, "piano_high");
    tour.Snap("piano");
    tour.Tap("UGUI/UILayerPop/UIYueQiView/YueQi/m_gangqing_parent/Close");
    tour.Wait(0.5);
    tour.Expect(!IsOpen() && OwnPlayer()->curClipname == "idle", "the hands stay on the keys");
    tour.Snap("closed");
    // The button has closed only the panel and the user still has the place, so the icon is enough
    // to open it again.
    TapIcon(tour, piano);
    tour.Until(&IsOpen, "one can't play again");
    WalkAway(tour);

    // The piano, the drums and the guitar share one component class, and the last argument picks
    // among them: none for the piano, 1 for the drums, 2 for the guitar.
    auto drums = FindThing(tour, ComponentClass::YueQiSave, 1);
    StandAt(drums->ThisNode().PointToWorld({0, 0, 1.4f}), 180);
    tour.Wait(0.5);
    TakePlace(tour, drums);
    TapIcon(tour, drums);
    tour.Until(&IsOpen, "there are no drums");
    tour.Wait(1);
    Press(tour, 0, "drums_kick");
    Press(tour, 6, "drums_cymbal_left");
    tour.Snap("drums");
    WalkAway(tour);

    auto guitar = FindThing(tour, ComponentClass::YueQiSave, 2);
    // The guitar's origin lies above the floor, so the spot is taken 0.6 below it.
    StandAt(guitar->ThisNode().PointToWorld({0, -0.6f, 1.2f}), guitar->ThisNode().Angles().y + 180);
    tour.Wait(0.5);
    tour.Snap("bench");
    TapIcon(tour, guitar);
    tour.Until(&IsOpen, "there are no chords");
    tour.Wait(1);
    Press(tour, 0, "guitar_down");
    Watcher::Dispatch(MessageTypes::cameratargerotatey, guitar->ThisNode().Angles().y);
    tour.Wait(1);
    tour.Snap("guitar");
    // The panel is left open on purpose, as the check below is about whether leaving the room
    // removes it.
    LeaveRoom(tour);
    tour.Expect(!IsOpen(), "the panel comes along");
}
