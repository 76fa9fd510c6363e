// Juno rides, jumps on the spot and leaves the horse in mid-air. Milo waits beside it: three seconds later it stands on its
// feet, and he is offered it. Then they share a picnic for two, and he is there first.
#include "components/framework/SceneElement.h"
#include "components/rides/TakeRideComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Touch.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"

// Plays two scenes in one room, first a ride that is handed over and then a picnic for two, on
// both sides at once with isFirst choosing the part. Each Meet holds one side until the other has
// got as far, so both go through the same names in the same order. The ride ends with both off the
// horse, which the picnic starts from. Somebody counts as seated once their avatar has a parent
// node.
static bool IsSeated(const Ref<RoleBase>& avatar) { return bool(avatar->ThisNode().Parent()); }

static void Ride(Tour& tour, Two& two) {
    auto horse = FindThing(tour, ComponentClass::TakeRideSave);
    auto ride = horse->Get<TakeRideComponent>();
    Node& animal = horse->ThisNode();
    // Kept before anybody rides, as the height the horse has to come back to after the jump.
    const float ground = animal.Position().y;
    StandAt(animal.PointToWorld({two.isFirst ? -1.4f : 1.4f, 0, 0}), animal.Angles().y + 40);
    two.Expect("both are offered the horse", [&] { return IsOffered(horse); });
    two.Meet("beside the horse");
    if (two.isFirst)
        TapIcon(tour, horse);
    // Each side asks what it can know: the rider whether the own player is still free, the other
    // one whether the horse is used.
    two.Expect("she rides", [&] { return two.isFirst ? !IsFree() : ride->isUsed(); });
    two.Meet("on the horse");
    two.Expect("nobody else is offered it", [&] { return !IsOffered(horse); }, 2);
    if (two.isFirst) { // jumps twice on the spot
        Watcher::Dispatch(MessageTypes::jumphandle);
        two.Live(2);
        // The first jump has two seconds to end; the second is cut short after a quarter of one,
        // so she gets off in mid-air.
        Watcher::Dispatch(MessageTypes::jumphandle);
        two.Live(0.25);
        Watcher::Dispatch(MessageTypes::getoffCar);
    }
    two.Expect("she is off", [&] { return two.isFirst ? IsFree() : !ride->isUsed(); });
    two.Live(3);
    tour.Snap("left");
    two.Say(Format("the horse stands at {0}", ToText(animal.Position())));
    // The three seconds before were its time to land; this looks once and doesn't wait.
    two.Expect("it stands on its feet", std::abs(animal.Position().y - ground) < 0.05f);
    two.Expect("who waited is offered it", IsOffered(horse));
    two.Meet("left");
    if (!two.isFirst)
        TapIcon(tour, horse);
    two.Expect("he rides", [&] { return two.isFirst ? ride->isUsed() : !IsFree(); });
    two.Meet("his turn");
    if (!two.isFirst)
        Watcher::Dispatch(MessageTypes::getoffCar);
    two.Meet("all off");
}

static void Picnic(Tour& tour, Two& two) {
    auto rug = FindThing(tour, ComponentClass::DoublePersonActionSave);
    auto isOffered = [&](int place) {
        auto icon = Node::FindInWorld(Format("{0}_double_{1}", rug->guid, place));
        return icon && engine::Touch::CanReach(icon);
    };
    StandAt(rug->ThisNode().PointToWorld({two.isFirst ? -0.8f : 0.8f, 0, 1.4f}),
            rug->ThisNode().Angles().y + 180);
    two.Expect("both are offered the first place", [&] { return isOffered(0); });
    two.Meet("at the rug");
    if (!two.isFirst)
        tour.Tap(rug->guid + "_double_0");
    // His avatar on either screen: the other one's on hers, the own player's on his.
    auto theo = [&]() -> Ref<RoleBase> {
        return two.isFirst ? Ref<RoleBase>(two.Other()) : OwnPlayer();
    };
    two.Expect("he sits", [&] { return IsSeated(theo()); });
    if (two.isFirst &&
        two.Expect("she is offered the other place", [&] { return isOffered(1); }, 3))
        tour.Tap(rug->guid + "_double_1");
    two.Expect("both sit", [&] { return IsSeated(two.Other()) && IsSeated(OwnPlayer()); });
    two.Live(2);
    tour.Snap("picnic");
    two.Meet("picnic");
    if (!two.isFirst)
        OwnPlayer()->Get<PlayerSet>()->EndAction();
    two.Live(3);
    tour.Snap("alone-again");
    if (!two.isFirst)
        two.Expect("he is offered his place again", isOffered(2));
    two.Meet("over");
}

void TourHorse(Tour& tour) {
    Two two(tour, "playground");
    Ride(tour, two);
    Picnic(tour, two);
}
