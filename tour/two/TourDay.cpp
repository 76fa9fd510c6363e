// Juno and Milo live through a day: they find each other, write, post something, visit each other's homes, hug in a room,
// fish, drive a car and have a picnic. Each loses the link in the middle of something. All the while both see the same.
#include "avatar/body/CombineSkinMesh.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "room/RoomSync.h"
#include "tour/MakeTrouble.h"
#include "tour/TapPerson.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/two/NewFriends.h"
#include "ui/mvc/GameCustomEvent.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

#include <map>

using engine::Touch;
using namespace NewFriends;

// -- Homes -------------------------------------------------------------------------------------------------------------

static bool IsIn(const std::string& room) {
    return std::string(RoomSync::GetInstance()->curroomid) == room;
}

static void VisitHomes(Tour& tour, Two& two) {
    // Each gives the own id and gets the other's, so both can name both homes.
    const std::string me = OwnId(), other = two.Exchange("whose home", me);
    for (bool isJunos : {false, true}) {
        // Both clients arrive at the same name. In the first round isJunos is false: for Juno that
        // differs from isFirst and she takes the other's id, for Milo it is equal and he takes his
        // own. The second round is the other way about.
        const std::string home = "home-" + (isJunos == two.isFirst ? me : other);
        const bool isHost = isJunos == two.isFirst;
        if (!isHost) {
            OpenPage(tour, two);
            tour.Tap(Person + "Known/More/Home/Visit");
            two.Expect("is in the other one's home", [&] { return IsIn(home); }, 40);
        }
        // The guest has to be inside before the host looks, because the host follows the place
        // shown on the guest's page.
        two.Meet(home + " visited");
        if (isHost) { // and comes to see them
            OpenPage(tour, two);
            two.Live(0.5);
            tour.Picture("where-the-guest-is");
            tour.Tap(Person + "Who/Texts/Place");
            two.Live(0.5);
            // The question whether to go there may not come up, so it is answered only if it can
            // be tapped.
            if (CanTap("UGUI/UILayerPop/hintbillboard/GB/Sure"))
                tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
        }
        two.Expect("both are there", [&] { return IsIn(home) && two.Other(); }, 40);
        two.Live(2);
        tour.Picture("home");
        two.Meet(home + " seen");
        // Both leave before they meet again, so the next round starts with neither of them in a
        // room.
        LeaveRoom(tour);
        two.Live(1);
        two.Meet(home + " left");
    }
}

// -- In a room ---------------------------------------------------------------------------------------------------------

static Ref<RoleBase> Who(const Two& two, bool isJuno) {
    // The same person seen from either side: the own player in one client, the other one in the
    // other. It is null while the other one isn't there.
    return isJuno == two.isFirst ? Ref<RoleBase>(OwnPlayer()) : Ref<RoleBase>(two.Other());
}

// Puts into words what this client shows of a person: clip, clothes, rod, fish and seat. The words
// are compared between the clients, so they must not depend on whose client it is.
static std::string Look(const Two& two, bool isJuno) {
    auto who = Who(two, isJuno);
    if (!who)
        return "nobody";
    std::string look = std::string(who->curClipname) + " ";
    // Looks below hidden nodes too, so clothes are found even while the body isn't shown.
    if (auto wardrobe = who->ThisNode().GetBelow<VantaClient::CombineSkinMesh>(Inactive::Include)) {
        // Sorted by slot, since the same clothes may lie in another order in the other client's
        // dictionary and the texts would then differ.
        std::map<int, std::string> worn;
        for (const auto& [slot, garment] : wardrobe->EquipClothDic)
            if (garment)
                worn[int(slot)] = garment->Name();
        for (const auto& [slot, name] : worn)
            look += name + " ";
    }
    auto set = who->Get<PlayerSet>();
    if (set && set->fishGame)
        look += "has a rod ";
    if (set && set->FishModel)
        look += "and a fish: " + set->FishModel->Name() + " ";
    const std::string id = isJuno == two.isFirst ? OwnId() : two.Other()->AiUserId;
    // Someone who sits hangs below the seat in the scene, while someone who stands has no parent.
    if (auto seat = who->ThisNode().Parent())
        look += "sits on " + seat->Name() + " ";
    // Asks each vehicle for this person's seat by user id, and the seat's number goes into the
    // text too, so sitting in the wrong place shows up as a difference.
    for (const auto& vehicle : Node::FindBehaviours<Vehicle::VehicleBase>())
        if (auto seat = vehicle->GetRoleIKPoint(id))
            look += Format("sits at {0} in {1} ", seat->mSeatIndex, vehicle->ThisNode().Name());
    return look;
}

static void AwaitOther(Two& two, const std::string& when) {
    two.Expect(
        "both are there " + when,
        [&] {
            return RoomSync::GetInstance()->IsInRoom() && two.Other() && !two.Other()->InLoading();
        },
        40);
    // Seeing the other one isn't enough to go on: the other client has to have come as far, or it
    // would be compared while still loading.
    two.Meet("both " + when);
}

static void CompareRoom(Tour& tour, Two& two, const std::string& when) {
    // Juno comes first in both clients, whoever asks, so equal rooms give equal texts.
    Compare(two, "what both look like " + when,
            [&] { return "Juno: " + Look(two, true) + "Milo: " + Look(two, false); });
    // Each sends the place where its own player stands, so this is where the other one is by their
    // own account. Below it is held against where this client shows them.
    const Vector3 place =
        *Vector3::Parse(two.Exchange("place " + when, ToText(OwnPlayer()->ThisNode().Position())));
    auto far = [&] { return (two.Other()->ThisNode().Position() - place).Length(); };
    // A message about the last steps may still be on its way, so the distance has three seconds to
    // shrink below 0.3 m. If it doesn't, both places are written down.
    if (!two.Expect("sees the other one where they are " + when, [&] { return far() < 0.3f; }, 3))
        two.Say(Format("{0}, not {1}", two.Other()->ThisNode().Position(), place));
    // Makes a picture name of the step: "after the hug" becomes "after-the-hug".
    tour.Picture(engine::Replace(when, " ", "-"));
}

static void Hug(Tour& tour, Two& two) {
    // They stand 1.2 m apart and face each other, 90 degrees against 270.
    two.isFirst ? StandAt({-4, 0, 4}, 90) : StandAt({-2.8f, 0, 4}, 270);
    two.Live(1);
    two.Meet("side by side");
    if (two.isFirst) {
        TapPerson(tour, two.Other()->AiUserId);
        two.Live(1);
        tour.Picture("card");
        tour.Tap("Hug");
    } else if (two.Expect("is asked", [] { return CanTap("btn_agree"); })) {
        tour.Tap("btn_agree");
    }
    // Checked in both clients, each for its own player: both must be in a clip of the hug, not
    // just the one who asked.
    two.Expect("a hug", [] {
        return OwnPlayer()->curClipname.contains("Hug1") &&
               OwnPlayer()->curClipname.starts_with("invert");
    });
    two.Live(0.5);
    tour.Picture("hug");
    // The comparison has to wait until the player can be steered again, or it would catch the clip
    // at a different moment in each client.
    two.Expect("is free again", [] { return PlayerController::GetInstance()->IsContorl; });
    two.Live(1);
    CompareRoom(tour, two, "after the hug");
}

// Juno does the fishing and Milo stands by. The room is compared with the rod, with the fish and
// without either, so each change has to reach him as well.
static void Fish(Tour& tour, Two& two) {
    auto rods = FindThing(tour, ComponentClass::FishingSave);
    if (two.isFirst) {
        StandAt({8.2f, 0, 2.1f}, 75);
        two.Expect("is offered a rod", [&] { return IsOffered(rods); });
        TapIcon(tour, rods);
        two.Live(1);
        StandAt({11.7f, 0.52f, 1}, 90);
    } else {
        StandAt({9.4f, 0, 3.2f}, 150);
    }
    two.Live(1);
    CompareRoom(tour, two, "with a rod");
    if (two.isFirst) {
        tour.Tap("fishThrowPoleUI");
        two.Expect("something bites", [] { return bool(Node::FindInWorld("biteHint")); }, 40);
        tour.Tap("fishCollectPoleUI");
        two.Expect("a fish", [] { return bool(Node::FindInWorld("m_propFishing_canvas")); });
        two.Live(0.7);
    }
    // Keeps Milo from comparing before the fish is caught, which may take 40 seconds.
    two.Meet("a fish");
    CompareRoom(tour, two, "with a fish");
    if (two.isFirst) {
        // The fish is put away first and the rod after it. The last comparison expects neither on
        // her.
        tour.Tap("m_sure_button");
        two.Live(0.5);
        tour.Tap("fishPickUpExitUI");
    }
    two.Live(1.5);
    CompareRoom(tour, two, "without the rod");
}

// Runs twice in a day, so when becomes part of the meeting's name and of the comparison's, and the
// second round can't be taken for the first.
static void Drive(Tour& tour, Two& two, const std::string& when) {
    auto manager = Vehicle::VehicleManager::GetInstance();
    if (!two.isFirst) {
        StandAt({0, 0, -3}, 180);
        two.Live(0.5);
        SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW,
                    std::vector<Any>{Json::Object({{"bagType", "10"}}).Write()});
        const std::string car = "UGUI/UILayerPop/UIBagView/UIBag3/Box/Things/Things/List/Viewport/"
                                "Content/item(Clone)/1";
        two.Expect("the bag shows vehicles", [&] { return CanTap(car); });
        tour.Tap(car);
        two.Expect("sits in it", [=] { return manager->PlayerIsEnterVehicle(); });
    }
    two.Meet("a car " + when);
    // The car is found by its owner's id. Milo takes his own and Juno his as she sees it, so both
    // look for the same name.
    const std::string milo = two.isFirst ? two.Other()->AiUserId : OwnId();
    auto car = [&] { return manager->Find("Vheicle_" + milo); };
    two.Expect("the car is there", [&] { return bool(car()); });
    if (two.isFirst && car()) {
        // A point in the car's own space, 1.4 m to its side, so it is right wherever the car was
        // put down.
        StandAt(car()->ThisNode().PointToWorld({1.4f, 0, 0.26f}), 270);
        two.Expect("a seat is offered", [] { return CanTap("rideBtn"); });
        tour.Tap("rideBtn");
    }
    two.Expect("both sit", [&] { return car() && car()->GetRoleSeatNum() == 2; });
    two.Live(1);
    CompareRoom(tour, two, "in the car " + when);
}

// Both on the rug, also for who comes later and for who was gone for a moment.
static void Picnic(Tour& tour, Two& two) {
    auto rug = FindThing(tour, ComponentClass::DoublePersonActionSave);
    // The rug's two places are told apart by the number at the end: 0 is Juno's, 1 is Milo's.
    const std::string place = Format("{0}_double_{1}", rug->guid, two.isFirst ? 0 : 1);
    auto sit = [&] {
        // Each comes from their own side, 0.8 m left or right of the middle, and is turned by the
        // rug's angle plus a half turn, however the rug lies.
        StandAt(rug->ThisNode().PointToWorld({two.isFirst ? -0.8f : 0.8f, 0, 1.4f}),
                rug->ThisNode().Angles().y + 180);
        two.Expect("is offered a place", [&] { return CanTap(place); });
        tour.Tap(place);
        two.Expect("sits", [] { return bool(OwnPlayer()->ThisNode().Parent()); });
    };
    if (two.isFirst)
        sit();
    // They sit down one after the other: Milo starts when she has her place.
    two.Meet("she sits");
    if (!two.isFirst)
        sit();
    two.Live(2);
    CompareRoom(tour, two, "at the picnic");
    if (!two.isFirst) {
        LeaveRoom(tour);
        EnterRoom(tour, "playground");
    }
    AwaitOther(two, "back");
    CompareRoom(tour, two, "when he is back");
    if (two.isFirst)
        BreakLink();
    // Time for the break to take effect and for the link to come back. Asked at once, the check
    // below might be content with how things stood before.
    two.Live(6);
    AwaitOther(two, "linked again");
    CompareRoom(tour, two, "after her link");
}

// The order matters: they meet before they visit each other, and both are back from the homes
// before they enter the playground. The steps in the room begin and end with a comparison or a
// meeting, so a difference is noticed near where it arose.
void TourDay(Tour& tour) {
    Two two(tour);
    Meet(tour, two);
    VisitHomes(tour, two);
    EnterRoom(tour, "playground");
    AwaitOther(two, "in the room");
    Hug(tour, two);
    Fish(tour, two);
    Drive(tour, two, "at first");
    if (!two.isFirst)
        BreakLink(); // and with it his car
    two.Live(6);
    AwaitOther(two, "after the car");
    CompareRoom(tour, two, "without the car");
    Drive(tour, two, "again");
    // Tapped in both clients, since both sit in the car after the second drive and have to be on
    // their feet for the picnic.
    Touch::Tap("getoffBtn");
    two.Live(1);
    Picnic(tour, two);
    LeaveRoom(tour);
    two.Live(1);
    two.Meet("at home");
    CompareAll(tour, two);
}
