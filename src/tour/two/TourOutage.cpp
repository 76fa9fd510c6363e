// The server falls over while two are in a room, and is back after a second, five, and half a minute. It has forgotten who
// was there. Three seconds after both are back, each sees the other as before: on the bench, with the lantern or a gun.
#include "account/link/ReconnectController.h"
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "components/seats/SingPersonActionComponent.h"
#include "engine/web/WebRequest.h"
#include "games/shooter/FPSControllerComponent.h"
#include "games/shooter/FpsAi.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "room/RoomSync.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"

// Posts to a path beside the API, made by replacing "/api/" in its URL, and returns when the
// request is over. The delay is in seconds.
static void EndServerFor(int seconds) {
    engine::WebRequest::Make("POST", engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/server"),
                             "delay=" + ToText(seconds), "application/x-www-form-urlencoded")
        ->SendAndWait();
}

// Being connected again isn't enough: this client must be in the room, and the other one must be
// there and done loading. Other() is tested before it is used, as it may be null.
static bool IsBack(const Two& two) {
    return !ReconnectController::GetInstance()->InReconnect() &&
           RoomSync::GetInstance()->IsInRoom() && two.Other() && !two.Other()->InLoading();
}

// What is held is a copy below the role's node: for a thing named "Lamp" it looks for
// "Lamp(Clone)". A copy that is switched off doesn't count, and nobody holds nothing.
static bool Holds(const Ref<RoleBase>& who, const Ref<SceneElement>& thing) {
    auto copy = who ? who->ThisNode().FindDeep(thing->ThisNode().Name() + "(Clone)") : nullptr;
    return copy && copy->IsActive();
}

// Whoever sits has the seat somewhere above in the node tree, so this climbs from parent to parent
// until it finds the seat or runs out.
static bool SitsOn(const Ref<RoleBase>& who, const Ref<SceneElement>& thing) {
    for (Ref<Node> above = who ? who->ThisNode().Parent() : nullptr; above; above = above->Parent())
        if (above == &thing->ThisNode())
            return true;
    return false;
}

void TourOutage(Tour& tour) {
    Two two(tour, "playground");
    auto lantern = FindThing(tour, ComponentClass::HoldObjectSave, 0),
         bench = FindThing(tour, ComponentClass::SingPersonActionSave, 0),
         gun = FindThing(tour, ComponentClass::FPSControllerSave, 0);
    two.isFirst ? StandAt({0, 0, 0}, 90) : StandAt({1.8f, 0, -1}, 270);
    for (int seconds : {1, 5, 30}) {
        // The round of 5 seconds is the one with the gun; those of 1 and 30 have the bench and the
        // lantern.
        bool hasGun = seconds == 5;
        // Also keeps the meetings of one round apart from those of the next.
        const std::string when = Format("{0} s: ", seconds);
        if (!two.isFirst && hasGun) {
            bench->Get<SingPersonActionComponent>()->Use(false);
            lantern->Get<HoldObjectComponent>()->Stop();
            two.Live(1);
            gun->Get<FPSControllerComponent>()->Play();
        } else if (!two.isFirst) {
            // Just the round of 30 seconds follows one with a gun to put away.
            if (seconds > 5)
                gun->Get<FPSControllerComponent>()->Stop();
            two.Live(1);
            lantern->Get<HoldObjectComponent>()->Play();
            bench->Get<SingPersonActionComponent>()->Use(true);
        }
        // Compares with != hasGun, so that without the gun Theo must sit and hold the lantern, and
        // with it he must do neither.
        auto isAsBefore = [&](const std::string& time) {
            if (!two.isFirst)
                return;
            // Asked anew at each check, because the role from before the outage may have been
            // replaced.
            auto theo = [&] { return Ref<RoleBase>(two.Other()); };
            two.Expect(
                when + "Theo sits " + time, [&] { return SitsOn(theo(), bench) != hasGun; }, 4);
            two.Expect(
                when + "Theo has the lantern " + time,
                [&] { return Holds(theo(), lantern) != hasGun; }, 1);
            two.Expect(
                when + "Theo has a gun " + time,
                [&] { return bool(theo()->Get<FpsController::FpsAi>()) == hasGun; }, 5);
        };
        two.Live(3);
        isAsBefore("before");
        // The server may go down only when both have got this far, with the first one's checks
        // done.
        two.Meet(when + "before");
        if (two.isFirst)
            EndServerFor(seconds);
        // One second longer than the outage: 2, 6 and 31 seconds.
        two.Live(seconds + 1);
        tour.Picture(Format("after-{0}-seconds", seconds));
        two.Expect(when + "is back", [&] { return IsBack(two); }, 45);
        two.Meet(when + "both are back");
        two.Live(3);
        // Exactly one: a role left over from before the outage would make it two, a lost one none.
        two.Expect(
            when + "sees one other", [&] { return AiController::GetInstance()->All().size() == 1; },
            1);
        isAsBefore("afterwards");
        tour.Picture(Format("back-after-{0}-seconds", seconds));
        // Holds the second client back from changing seat or hands for the next round while the
        // first is still checking.
        two.Meet(when + "the end");
    }
}
