// Juno carries Milo on her back: she runs, jumps, falls off a stage, puts him down beside a thin wall, and carries
// him once more until he leaves the room.
#include "core/events/MessageTypes.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "interaction/DoubleInteraction.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

static bool StandsFree() {
    return IsFree() && !OwnPlayer()->ThisNode().Parent() &&
           OwnPlayer()->characterController()->IsEnabled();
}

// The same in both clients.
static void Box(Vector3 place, Vector3 size) {
    auto box = Create<Node>("Box");
    box->SetPosition(place);
    box->Add<engine::BoxCollider>()->SetSize(size);
}

void TourCarrying(Tour& tour) {
    Two two(tour, "playground");
    Box({0, 0.75f, -8}, {4, 1.5f, 4});   // a stage
    Box({-1, 1, 3.32f}, {6, 2, 0.04f});  // a wall
    auto clips = [&](const char* what) { // of Juno and of Milo, in both clients
        std::string own = OwnPlayer()->curClipname, other = two.Other()->curClipname;
        two.Say(Format("{0}: {1} / {2}", what, own, other));
        return std::pair(two.isFirst ? own : other, two.isFirst ? other : own);
    };
    auto carries = [&](const std::string& step) {
        two.isFirst ? StandAt({0, 1.52f, -8}, 0) : StandAt({1, 1.52f, -8}, 270);
        two.Live(1.5);
        if (two.isFirst)
            DoubleInteraction::GetInstance()->SendAction(DoubleAction::BackHuman, two.Other());
        else if (two.Expect("is asked", Arrives("btn_agree")))
            tour.Tap("btn_agree");
        two.Expect("on her back", [&] {
            auto carrier = two.isFirst ? Ref<RoleBase>(OwnPlayer()) : two.Other();
            return bool(carrier->Child);
        });
        two.Meet(step);
    };
    auto expectClips = [&](const char* when, const std::string& gait) {
        auto [juno, theo] = clips(when);
        two.Expect(std::string(when) + " as a pair", juno == "invertFront_BackHuman_" + gait &&
                                                         theo == "invertBack_BackHuman_" + gait);
    };

    carries("carried");
    if (two.isFirst)
        Go(0, 1.4f);
    two.Live(1.3); // off the stage
    expectClips("after a fall", "Run");
    two.Meet("fallen");
    if (two.isFirst)
        Watcher::Dispatch(MessageTypes::jumphandle);
    two.Live(0.3);
    tour.Snap("jumps");
    two.Live(1.2);
    expectClips("after a jump", "Run");
    two.Meet("jumped");
    if (two.isFirst)
        Go(0, 0);
    two.Meet("stops");
    two.Live(1);
    expectClips("stands", "Idle");

    // She leans on the wall with him; he steps to where there is room.
    if (two.isFirst) {
        StandAt({0, 0.02f, 3.02f}, 180);
        two.Live(1);
        tour.Tap("closeUniversal_but");
    }
    two.Expect("is free", &StandsFree, 4);
    two.Live(3);
    tour.Snap("put-down");
    clips("put down");
    Vector3 own = Place(), other = two.Other()->ThisNode().Position();
    two.Say("stands at " + ToText(own) + ", the other one at " + ToText(other));
    two.Expect("side by side", (own - other).Length() > 0.5f);
    two.Expect("on this side of the wall", own.z < 3.1f && other.z < 3.1f);
    two.Meet("put down");

    carries("carried again");
    if (!two.isFirst)
        return LeaveRoom(tour);
    two.Expect("alone", [&] { return !two.Other(); }, 20);
    two.Live(3);
    tour.Snap("alone");
    two.Expect("free, and stands", StandsFree() && OwnPlayer()->curClipname == "idle");
}
