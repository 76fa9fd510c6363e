// Juno plays the piano. Milo hears it from there, and sees her hands move.
#include "components/framework/SceneElement.h"
#include "components/seats/SingPersonActionComponent.h"
#include "engine/input/Touch.h"
#include "engine/sound/SoundSource.h"
#include "games/singing/instruments/UIYueQiCtr.h"
#include "games/singing/instruments/YueQi.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"

// Plays one scene on two sides at once, with isFirst choosing who acts and who checks. The first
// stands in front of the piano, uses it through its icon and taps keys; the second stands aside
// and has to hear each note from her avatar. Both come together at each Meet, so the names and
// their order have to match on both sides. The keys are tapped only after the first Meet, when the
// listener is in place.
void TourDuet(Tour& tour) {
    Two two(tour, "music-room");
    auto piano = FindThing(tour, ComponentClass::YueQiSave);
    if (two.isFirst) {
        StandAt(piano->ThisNode().PointToWorld({0, 0, 1.2f}), piano->ThisNode().Angles().y + 180);
        two.Live(0.5);
        piano->ThisNode().Get<SingPersonActionComponent>()->Use(true);
        two.Live(1);
        TapIcon(tour, piano);
        two.Expect("the keys", [] { return bool(Node::FindBehaviour<YueQi>()); });
    } else {
        StandAt(piano->ThisNode().PointToWorld({-2.2f, 0, 2.4f}),
                piano->ThisNode().Angles().y + 112);
    }
    two.Meet("at the piano");

    auto heard = [&] { return two.Other()->ThisNode().GetBelow<engine::SoundSource>(); };
    // These index the list of YueQi behaviours, so it needs at least nine entries; the hands are
    // checked in the last three rounds.
    for (int key : {4, 6, 8, 8, 8}) {
        if (two.isFirst)
            engine::Touch::Tap(&Node::FindBehaviours<YueQi>()[std::size_t(key)]->ThisNode());
        else
            two.Expect(
                "a note from where she stands",
                [&] { return heard() && heard()->IsPlaying() && heard()->space == 1; }, 5);
        if (key == 8)
            two.Expect("her hands", [&] {
                return (two.isFirst ? OwnPlayer()->curClipname : two.Other()->curClipname) ==
                       "piano_middle";
            });
        two.Live(0.4);
    }
    tour.Snap("plays");
    two.Meet("heard");
    if (two.isFirst)
        UIYueQiCtr::GetInstance()->OnCloseView();
    else
        two.Expect("her hands at rest", [&] { return two.Other()->curClipname == "idle"; });
    two.Meet("at rest");
}
