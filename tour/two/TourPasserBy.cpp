// Somebody who lives on a square walks round it by the clock. She turns to Juno and greets, and stands for Milo too; he
// leaves, comes back, and finds her there. When Juno has gone away, both see her walk on at the same place.
#include "avatar/body/CustomRoleController.h"
#include "config/account/MainAccountData.h"
#include "npc/ai/NPCRoleAiStateController.h"
#include "npc/ai/NPCRoleAiStateManager.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

static Ref<NPCRoleAiStateController> Ines() {
    return NPCRoleAiStateManager::GetInstance()->Find("ines");
}
static Vector3 PlaceOfJuno(const Two& two) {
    return two.isFirst ? Place() : two.Other()->ThisNode().Position();
}
static float FromJuno(const Two& two) { return (Ines()->Place() - PlaceOfJuno(two)).Length(); }

static Vector3 Beside(float ahead, float aside) {
    const Node& person = *Ines()->Person();
    return person.Position() + person.Forward() * ahead + person.Right() * aside;
}

static void ExpectGreeting(Two& two, const std::string& when) {
    two.Expect(
        "she stands before Juno " + when,
        [&] {
            std::string juno = two.isFirst ? OwnId() : two.Other() ? two.Other()->AiUserId : "";
            return Ines() && Ines()->LookAtPlayerId() == juno && FromJuno(two) < 2.6f;
        },
        20);
    if (!two.isFirst) // from the entrance she may be too far away to have a body
        StandAt(Beside(0.8f, 3.2f), Ines()->Person()->Angles().y - 90);
    two.Expect(
        "she can be seen " + when,
        [] { return bool(Ines()->Person()->GetBelow<VantaClient::CustomRoleController>()); }, 30);
}

void TourPasserBy(Tour& tour) {
    Two two(tour, "harbour-square");
    if (two.isFirst)
        StandAt(Beside(1.7f, 0), Ines()->Person()->Angles().y + 215);
    ExpectGreeting(two, "at first");
    two.Live(2);
    tour.Snap("greets");
    two.Meet("greeted");

    if (!two.isFirst) {
        LeaveRoom(tour);
        EnterRoom(tour, "harbour-square");
        two.Expect("Juno is there", [&] { return two.Other() && !two.Other()->InLoading(); }, 60);
        ExpectGreeting(two, "still");
        two.Live(2);
        tour.Snap("still-there");
    }
    two.Meet("came back");

    if (two.isFirst)
        StandAt(Beside(0, -4), 0);
    two.Expect("she is free", [] { return Ines()->LookAtPlayerId() == "0"; });
    two.Live(6);
    if (two.isFirst) // beside her, and as near as she doesn't mind
        StandAt(Beside(0, 4), Ines()->Person()->Angles().y - 90);
    else
        StandAt(Beside(0, -4), Ines()->Person()->Angles().y + 90);
    two.Live(0.5);
    two.Meet("walks on");
    two.Expect("both see her at the same place", [&] { return FromJuno(two) < 5; }, 1);
    tour.Snap("walks-on");
    two.Meet("the end");
}
