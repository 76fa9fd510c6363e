// Both keep a thumb on the stick while the other one taps: a picnic for two, a hug, things in the hand, a gun, the exit.
// Juno goes, asks for two rooms at once, and comes again: she must see Milo as he sits there, with what he holds.
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "engine/draw/Renderer.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "interaction/DoubleInteraction.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "room/RoomSync.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"

using engine::Touch;

namespace {

constexpr int Left = 2; // the other one taps

// One finger on the stick, kept apart from other touches by its number. Down comes first, since
// Tremble moves around the middle and the way that Down has stored; Up ends it, and a new Down may
// follow.
class Thumb {
public:
    explicit Thumb(Two& two) : two_(two) {}
    void Down(Vector2 way) {
        way_ = way;
        // Measured at each press, as the stick may be elsewhere on the screen by then.
        middle_ = engine::Canvas::ToPixel(*Node::FindInWorld("sensing"), {});
        Touch::Down(middle_, Left);
        Touch::Move(middle_ + way, Left);
        two_.Live(0.1);
    }
    // Keeps the finger in motion for the whole time: the lambda returns false, so Live does not
    // end early. With a way of {0, 60} it goes to {1, 60}, {2, 60}, {0, 60} and round again, which
    // hardly changes the direction.
    void Tremble(double seconds) {
        int step = 0;
        two_.Live(seconds, [&] {
            Touch::Move(middle_ + way_ + Vector2(float(++step % 3), 0), Left);
            return false;
        });
    }
    void Up() { Touch::Up(Left); }

private:
    Two& two_;
    Vector2 middle_, way_;
};

bool IsFree() { return PlayerController::GetInstance()->IsContorl; }
// A figure that hangs below another node counts as seated; one that walks freely has no parent.
bool Sits(const Ref<RoleBase>& who) { return who && bool(who->ThisNode().Parent()); }

} // namespace

void TourThumbs(Tour& tour) {
    Two two(tour, "playground");
    Thumb thumb(two);
    // Asked for at each use and not kept, because Juno leaves the room and comes again during this
    // walk.
    auto own = [] { return OwnPlayer(); };
    // Lets three seconds pass, then puts both sides on record: each phone writes down its own
    // figure and how it sees the other. The meeting at the end keeps either from starting the next
    // step early. The other one has to be in the room.
    auto compare = [&](const std::string& step) {
        two.Live(3);
        tour.Picture(step);
        two.Say(Format("{0}: own {1} at {2} free {3}; other {4} at {5}", step, own()->curClipname,
                       ToText(own()->ThisNode().Position()), ToText(IsFree()),
                       two.Other()->curClipname, ToText(two.Other()->ThisNode().Position())));
        two.Meet(step);
    };

    auto rug = FindThing(tour, ComponentClass::DoublePersonActionSave);
    Node& place = rug->ThisNode();
    StandAt(place.PointToWorld({two.isFirst ? -0.8f : 0.8f, 0, 1.6f}), place.Angles().y + 180);
    two.Live(1);
    two.Meet("at the rug");
    thumb.Down({0, 60});
    // Milo takes the first place, and Juno waits until the second is offered and can be reached by
    // a finger. This order settles who sits where.
    if (!two.isFirst)
        tour.Tap(rug->guid + "_double_0");
    else if (two.Expect("she is offered the other place", [&] {
                 auto icon = Node::FindInWorld(rug->guid + "_double_1");
                 return icon && Touch::CanReach(icon);
             }))
        tour.Tap(rug->guid + "_double_1");
    thumb.Tremble(2);
    // Comes after two seconds of a trembling thumb, so a stick that pulls somebody off the rug
    // would show here.
    two.Expect("both sit", [&] { return Sits(own()) && Sits(two.Other()); }, 1);
    compare("picnic");
    thumb.Up();
    compare("thumbs up");
    if (two.isFirst) { // gets up by walking
        thumb.Down({0, 100});
        two.Live(0.5);
        thumb.Up();
    }
    compare("she has got up");
    // Milo gets up by ending the action, with no stick involved, so both ways of rising are
    // walked.
    if (!two.isFirst)
        own()->Get<PlayerSet>()->EndAction();
    compare("he has got up");

    // They stand 1.2 apart and face each other: 90 looks along x, 270 back against it.
    two.isFirst ? StandAt({0, 0, 0}, 90) : StandAt({1.2f, 0, 0}, 270);
    two.Live(1);
    two.Meet("to hug");
    thumb.Down({0, -50});
    two.Live(0.3);
    // She asks and he agrees. Without a question on his screen there is no button to tap, and he
    // goes on.
    if (two.isFirst)
        DoubleInteraction::GetInstance()->SendAction(DoubleAction::Hug1, two.Other());
    else if (two.Expect("is asked", [] { return bool(Node::FindInWorld("btn_agree")); }))
        tour.Tap("btn_agree");
    thumb.Tremble(2);
    tour.Picture("hug");
    // The thumb is still down here, so control has to come back although the stick was held
    // through the hug.
    two.Expect("free again", &IsFree);
    thumb.Up();
    compare("hugged");

    StandAt({two.isFirst ? -7.8f : -6.4f, 0, 6.4f}, 180);
    two.Live(1);
    two.Meet("at the lantern");
    thumb.Down({0, 10});
    // Different indices, so that they do not reach for the same thing. Juno needs hers again
    // later, when it takes the place of the gun.
    auto thing = FindThing(tour, ComponentClass::HoldObjectSave, two.isFirst ? 1 : 0);
    TapIcon(tour, thing);
    thumb.Tremble(1);
    thumb.Up();
    compare("holds");

    StandAt({two.isFirst ? -1.2f : 0, 0, -5.8f}, 180);
    two.Live(1);
    two.Meet("at the gun");
    auto gun = FindThing(tour, ComponentClass::FPSControllerSave);
    if (two.isFirst) {
        thumb.Down({0, 20});
        TapIcon(tour, gun);
        thumb.Tremble(2);
        thumb.Up();
    }
    compare("has a gun");
    if (two.isFirst) {
        // What she took at the lantern must have given way to the gun. The short limit is enough,
        // as three seconds have passed in the comparison before.
        two.Expect(
            "nothing else is in her hands",
            [&] { return own()->Get<PlayerSet>()->RetHoldString().empty(); }, 0.1);
        // Takes the first thing up again with the gun still there; that she is free again tells
        // that the gun has gone.
        thing->Get<HoldObjectComponent>()->Play();
        two.Expect("the gun is away", &IsFree, 2);
    }
    compare("a balloon instead");

    // He sits down before she leaves and stays there, so on her return she has to learn of it from
    // the room and not by watching.
    if (!two.isFirst) {
        StandAt(place.PointToWorld({0.8f, 0, 1.6f}), place.Angles().y + 180);
        two.Live(1);
        thumb.Down({0, 10});
        tour.Tap(rug->guid + "_double_0");
        thumb.Tremble(1);
        two.Expect("he sits", [&] { return Sits(own()); }, 1);
    }
    two.Meet("he sits");
    if (two.isFirst) {
        thumb.Down({0, 30});
        tour.Tap("backBtn");
        tour.Arrive("UIBack");
        thumb.Tremble(0.5);
        tour.Picture("exit");
        tour.Tap("btn_Exit");
        thumb.Tremble(0.5);
        thumb.Up();
        tour.Arrive("UIHome11");
        two.Live(1);
        // Two requests 0.2 seconds apart, the second while the first is likely still under way.
        // The room she ends in has to be that of the second.
        SetOut("playground");
        two.Live(0.2);
        SetOut("quiet-water");
        two.Expect(
            "the later way leads there",
            [] { return std::string(RoomSync::GetInstance()->curroomid) == "quiet-water"; }, 30);
        tour.Arrive("UIRefreshScene");
        two.Live(3);
        tour.Picture("two ways");
        LeaveRoom(tour);
        EnterRoom(tour, "playground");
    }
    two.Meet("she is back");
    // A figure that is still loading is not enough: what follows reads its clip and place.
    two.Expect("both again", [&] { return two.Other() && !two.Other()->InLoading(); }, 60);
    if (two.isFirst)
        StandAt({4, 0, -4}, 0);
    compare("who comes later");
    if (two.isFirst)
        two.Expect("he sits there", [&] { return Sits(two.Other()); }, 0.1);
    // Milo's thumb has been down since he sat, all through her absence. Juno lifted hers before
    // she reached the hub.
    thumb.Up();
}
