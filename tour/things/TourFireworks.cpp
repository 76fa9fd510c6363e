// The tour with the bag open in a room: a firework, thrown while somebody watches who has one too, a rod, a fish that was
// caught, a lantern and a cake.
#include "components/fishing/FishingBinderComponent.h"
#include "engine/input/Touch.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/tools/BagToolCtr.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

// Takes things out of the bag in the playground and watches what each does, with a guest who holds
// a firework beside the user. A use begins with OpenBag, which waits until the first thing is
// listed, and goes on with Take, which taps a thing by its number. What follows is read from the
// avatar, the tool in use or the nodes on the screen. TourFireworks has Mia throw before the user
// comes in and once more while the user is there, then sends her away before the other things are
// tried.
static bool Shows(const char* name) { return bool(Node::FindInWorld(name)); }
// Looks the thing up anew at each call and gives null while there is no bag, so that OpenBag can
// ask repeatedly until the list is filled.
static Ref<Node> Thing(int number) {
    auto bag = Node::FindInWorld("UIBag3");
    return bag ? bag->Find("Box/Things/Things/List/Viewport/Content/item(Clone)/" + ToText(number))
               : nullptr;
}

// The type is the name of the tab's node, such as "23" for the fireworks. Each step waits for what
// the next one taps, as the tabs and the list come later than the page itself.
static void OpenBag(Tour& tour, const char* type) {
    tour.Until([] { return Shows("tran_bg"); }, "there is no way to the bag");
    tour.Tap("tran_bg");
    tour.Arrive("UIBag3");
    tour.Until([=] { return Shows(type); }, "the bag has no tabs");
    tour.Tap(type);
    tour.Until([] { return bool(Thing(1)); }, "the bag shows nothing");
}

static void Take(Tour& tour, int number) { tour.Tap(Thing(number)); }
static void CloseBag(Tour& tour) {
    tour.Tap("UGUI/UILayerPop/UIBagView/UIBag3/Box/Head/Close");
    tour.Wait(0.4);
}

// An avatar that isn't there yet counts as having no ball, so this can be polled while somebody is
// still arriving.
static bool HasBall(const Ref<RoleBase>& avatar) {
    return avatar && avatar->Get<PlayerSet>()->fireworkBall;
}

static void Throw(const Ref<Guest>& guest, bool isThrown) {
    Protos::FireworkSync firework;
    firework.Userid = guest->id;
    firework.Itemid = "2301";
    firework.IsFunOn = true;
    firework.IsTurnToShowFire = isThrown;
    // The show's name goes along only with a throw. MeetMia looks for a node of the same name to
    // tell whether a show is up.
    firework.Speft = isThrown ? "firework_mint" : "";
    guest->SetState("FireworkCompontSyncChange", firework);
}

// Somebody who has thrown one long before the user comes: the ball is in the hand, the show is over.
static Ref<Guest> MeetMia(Tour& tour) {
    auto mia = Invite("Mia", "playground", {-1.6f, 0, 8.4f});
    tour.Until([=] { return mia->isIn; }, "Mia doesn't come");
    // The order matters: Mia must be in the room before her state is set, and it must be set
    // before the user enters, so that the user finds it there instead of seeing it change.
    Throw(mia, true);
    EnterRoom(tour, "playground");
    StandAt({0, 0, 5.6f}, 0);
    tour.Until([=] { return HasBall(AiController::GetInstance()->GetAi(mia->id)); },
               "Mia has no firework");
    tour.Wait(1);
    tour.Snap("mia-has-one");
    // The second waited above gives a show that starts wrongly the time to appear.
    tour.Expect(!Shows("firework_mint"), "an old show goes up again");
    return mia;
}

static void ThrowFirework(Tour& tour) {
    OpenBag(tour, "23");
    tour.Wait(0.8);
    tour.Snap("bag");
    tour.Expect(!Shows("ScreenIcon"), "what the room offers lies over the bag");
    Take(tour, 1);
    tour.Until([] { return HasBall(OwnPlayer()); }, "nobody gets a firework");
    // The counterpart of the check above: the icons hidden under the open bag must be back once
    // the firework is in the hand.
    tour.Expect(Shows("ScreenIcon"), "the room offers nothing any more");
    tour.Wait(0.6);
    tour.Snap("in-the-hand");
    tour.Tap("fireworkThrow");
    // Eight pictures, 0.4 seconds apart, follow the throw for about 3.2 seconds.
    for (const char* moment :
         {"looks", "swings", "flies", "goes-up", "bursts", "rains", "second", "third"}) {
        tour.Wait(0.4);
        tour.Snap(moment);
    }
}

// What was caught at the pond, on a high screen.
static void LookAtFish(Tour& tour) {
    // Runs when the fishing call has answered, and asks for the very fish named in that answer.
    // Nothing here waits for either reply; OpenBag does so below, as it goes on only when the tab
    // lists something.
    auto keep = [](const Json& reply) {
        SharedCall::Ask("bag/bagGet",
                        {{"type", 1}, {"item_id", reply["fishing"]["fish"]["fish_id"].AsText()}},
                        &SharedCall::Ignore, &SharedCall::Ignore);
    };
    SharedCall::Ask("room/roomFishing", {}, Callback<Json>(keep), &SharedCall::Ignore);
    tour.Tap("xuanZhuan");
    tour.Wait(0.5);
    OpenBag(tour, "18");
    tour.Wait(0.8);
    tour.Snap("fish");
    CloseBag(tour);
    tour.Snap("closed");
    // The second tap on this button turns the screen back before the other things are tried.
    tour.Tap("xuanZhuan");
    tour.Wait(0.5);
}

static void UseOthers(Tour& tour) {
    OpenBag(tour, "17");
    Take(tour, 1);
    tour.Until(&FishingBinderComponent::IsFish, "nobody gets a rod");
    tour.Wait(0.6);
    tour.Snap("rod");
    tour.Tap("fishPickUpExitUI");
    // Makes a condition for one tool: Until asks it again and again, while the check after "Unuse"
    // calls it once.
    auto holds = [](const char* tool) {
        return [=] { return BagToolCtr::GetInstance()->GetBagId() == tool; };
    };
    OpenBag(tour, "14");
    Take(tour, 1);
    tour.Until(holds("1401"), "nobody gets a lantern");
    tour.Wait(0.5);
    tour.Drag("Look", {-500, 0});
    tour.Wait(1);
    tour.Snap("lantern");
    OpenBag(tour, "14");
    tour.Wait(0.8);
    tour.Snap("lantern-in-use");
    // The lantern is still in use here. There is one id for the tool in use, so the cake has to
    // take the lantern's place.
    Take(tour, 2);
    tour.Until(holds("1402"), "nobody eats the cake");
    tour.Wait(0.6);
    tour.Snap("small");
    tour.Tap("Unuse");
    tour.Wait(0.2);
    tour.Expect(holds("")(), "the spell stays");
    // This opens the bag at a tab without the button that OpenBag taps, so only the wait for the
    // first thing is needed.
    SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW, UIBagCtr::Opening{"28"}); // as guides do
    tour.Until([] { return bool(Thing(1)); }, "there is no loudspeaker");
    tour.Wait(0.5);
    Take(tour, 1);
    tour.Wait(0.6);
    tour.Snap("loudspeaker");
}

void TourFireworks(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = MeetMia(tour);
    ThrowFirework(tour);
    // The same state as before the user came, but now it arrives while the user watches.
    Throw(mia, true);
    tour.Wait(1);
    tour.Snap("mia-throws");
    tour.Wait(1.8);
    tour.Snap("mia-watches");
    tour.Tap("fireworkQuit");
    tour.Wait(0.3);
    tour.Expect(IsFree() && !HasBall(OwnPlayer()), "the firework stays in the hand");
    tour.Snap("free");
    mia->Leave();
    LookAtFish(tour);
    UseOthers(tour);
    LeaveRoom(tour);
}
