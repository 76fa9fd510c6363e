// The tour through a story of the square: somebody asks for help, the camera shows where, and whatever goes wrong, one can
// walk on.
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Renderer.h"
#include "engine/input/Touch.h"
#include "npc/timeline/TalkView.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

static bool IsTalking() { return bool(Node::FindBehaviour<TalkView>()); }
// A story can take away more than one thing, so all three have to be back: being free, the player
// running and the player's own camera.
static bool CanWalk() {
    return IsFree() && OwnPlayer()->IsRunning() &&
           CameraController::GetInstance()->GetPlayerCamera()->IsEnabled();
}
// False also when no line has this name, so a line that was taken off the list counts as done. The
// step has to exist in the line, as its node is used without a check.
static bool Runs(const char* name, int step) {
    for (const auto& line : TimeLineManager::GetInstance()->timeLines)
        if (line->Name() == name)
            return line->GetNodeById(step)->isStart;
    return false;
}

// Asks about the copy of a character that the line itself holds, not about the one who stands on
// the square.
static bool IsSeen(const char* name, const std::string& tid) {
    for (const auto& line : TimeLineManager::GetInstance()->timeLines)
        if (line->Name() == name)
            return line->cloneCharacters[tid]->GetBelow<engine::Renderer>()->IsEnabled();
    return false;
}

static void Answer(Tour& tour, const char* button) {
    tour.Wait(0.7); // they sleep for half a second
    tour.Tap(std::string("UGUI/UILayerSys/TalkView/") + button);
}

// Goes through the story twice over: first a tap that gets no words, then the real one, with the
// flight of the camera, the search for the parcel and its return. After each part one has to be
// able to walk again.
void TourStory(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "harbour-square");
    // Somebody can be on the square before his parts are. The trigger and the animator are awaited
    // too, since the tap on his icon and the story need them.
    tour.Until(
        [] {
            auto otto = SceneElement::Find("otto");
            return otto && otto->ThisNode().GetBelow<TriggerExtendComponent>() &&
                   otto->ThisNode().GetBelow<engine::Animator>();
        },
        "there is no story", 30);
    auto otto = SceneElement::Find("otto");
    Node& place = otto->ThisNode();
    StandAt(place.PointToWorld({0, 0, 1.8f}), place.Angles().y + 180);
    // Set for one time, so it hits the first tap below and leaves the second one to get its words.
    MakeTrouble("scene/sceneMineTimelineDialog", "refuse=0&times=1");
    TapIcon(tour, otto);
    // First that the step begins, then that it ends. The second wait alone would pass at once,
    // before anything had happened.
    tour.Until([] { return Runs("parcel", 3); }, "the tap does nothing");
    tour.Until([] { return !Runs("parcel", 3); }, "who has nothing to say keeps one there");
    tour.Until([&] { return CanWalk() && IsOffered(otto); }, "one can't go on");

    TapIcon(tour, otto);
    tour.Until(IsTalking, "he doesn't talk");
    tour.Wait(1.5);
    tour.Snap("a-question");
    Answer(tour, "Says/Next");
    Answer(tour, "Options/A");
    tour.Until([] { return Runs("parcel", 9); }, "the camera doesn't fly");
    tour.Expect(!CanWalk(), "one can walk while the camera flies");
    // While the camera flies one can't walk, but the way out of the room has to stay within reach.
    tour.Expect(bool(engine::Touch::CanReach(Node::FindInWorld("backBtn"))), "one can't leave");
    tour.Wait(2);
    tour.Snap("he-walks");
    tour.Wait(4.5);
    tour.Snap("where-to-look");
    tour.Until([] { return Runs("parcel", 13); }, "the camera doesn't come back");
    tour.Until(CanWalk, "one can't go and look");

    // Nothing is tapped here: standing in the place is what finds the parcel and brings up the
    // reward.
    StandAt({2, 0, -26.8f}, 0);
    tour.Arrive("UGUI/UILayerSys/CommonGetView");
    tour.Wait(1);
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close");
    // What the player holds is a string, empty for nothing. It has to be filled now, and empty
    // again when the parcel has been handed over.
    tour.Expect(!OwnPlayerSet()->RetHoldString().empty(), "there is no parcel");
    tour.Wait(1);
    tour.Snap("found");

    StandAt(place.PointToWorld({0, 0, 1.8f}), place.Angles().y + 180);
    TapIcon(tour, otto);
    tour.Until(IsTalking, "he doesn't talk");
    tour.Wait(1.5);
    tour.Snap("here-it-is");
    Answer(tour, "Says/Next");
    // The same pause as in Answer, written out because a picture and a check come between it and
    // the tap.
    tour.Wait(0.7);
    tour.Snap("a-happy-duck");
    // The line can speak for him while his copy isn't drawn, so the talk alone doesn't prove that
    // he is there.
    tour.Expect(IsSeen("parcel-back", "otto"), "he talks, and isn't there");
    tour.Tap("UGUI/UILayerSys/TalkView/Says/Next");
    tour.Arrive("confetti");
    tour.Wait(0.8);
    tour.Snap("thanks");
    tour.Arrive("UGUI/UILayerSys/CommonGetView");
    tour.Expect(OwnPlayerSet()->RetHoldString().empty(), "the parcel is still there");
    tour.Wait(1);
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close");
    // The reward is closed, but the line may still be running, so leaving waits until one can
    // walk.
    tour.Until(CanWalk, "the story doesn't end");
    tour.Wait(0.5);
    LeaveRoom(tour);
}
