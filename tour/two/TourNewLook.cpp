// Somebody changes their look in the avatar editor, while the server is away for a moment: nothing is lost, and the other
// one sees the new look in the next room, also after coming back.
#include "avatar/CustomManager.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/UICharacterController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

using VantaClient::ClothType, VantaClient::CombineSkinMesh, VantaClient::CustomRoleController;
using VantaClient::FaceType;

// Runs the same check from two sides. The first player changes hair, eyes and glasses in the
// editor and gets them saved at the second try, while the other waits at Meet. Then both enter the
// room and HasNewLook judges the same person, as the own player on one side and as the other one's
// copy on the other. ChangeLook and HasNewLook belong together: what one sets must pass the limits
// of the other.
constexpr Vector4 Pink{0.9f, 0.3f, 0.5f, 1};
constexpr int EyesPlace = 8; // in the table of faces

// False also stands for nobody there, a body without data, and clothes still awaited, so it can be
// asked again until it turns true. Pink has 0.3 as its y, which passes the limit of 0.35 for hair.
static bool HasNewLook(const Ref<RoleBase>& who) {
    auto role = who ? who->ThisNode().GetBelow<CustomRoleController>(Inactive::Include) : nullptr;
    auto wardrobe = role && role->bodyData ? role->Get<CombineSkinMesh>() : nullptr;
    if (!wardrobe || wardrobe->IsAwaiting())
        return false;
    const auto worn = wardrobe->Wanted();
    const auto* glasses = worn.Get(ClothType::Yanjing);
    const auto* eyes = role->bodyData->faceList.Get(EyesPlace);
    return glasses && glasses->model == "glasses004" && eyes && (*eyes)->blendValue.y > 0.5f &&
           role->bodyData->colorList[int(FaceType::Hair)].y < 0.35f;
}

static void ChangeLook(Tour& tour, Two& two) {
    tour.Tap("huichengBtn");
    two.Live(1);
    tour.Tap("nielianBtn");
    auto manager = CustomManager::Instance();
    two.Expect("she stands in the editor", [=] { return bool(manager->testPlayer); }, 15);
    two.Live(1);
    auto role = manager->testPlayer;
    manager->ChangeColor(role, int(FaceType::Hair), Pink);
    VantaClient::BodyShaping::UpdateBody(*role, VantaClient::ECustomStyple::NieLian, EyesPlace, 0,
                                         1, false);
    manager->ChangeBodyClothing(role, "glasses004", ClothType::Yanjing, "glasses004", {}, {},
                                false);
    two.Live(1);
    UICharacterController::GetInstance()->AddState("");
    tour.Snap("edits");

    // The trouble must begin before the save and end before Again is tapped, or the first try
    // would succeed or the second fail as well.
    MakeTrouble("user/mouldSave", "break=1");
    tour.Tap("saveBtn");
    two.Expect("she reads that nobody answers", Arrives("NoAnswer"), 40);
    tour.Snap("no-answer");
    two.Expect(
        "her look is still there", [] { return UICharacterController::GetInstance()->haveChange; },
        1);
    MakeTrouble("user/mouldSave", "");
    tour.Tap("Again");
    two.Expect("it is saved", [] { return !UICharacterController::GetInstance()->haveChange; }, 20);
    tour.Tap("UGUI/UGUIRoot/UICharacterView/UICharacter/Top/Back");
    two.Live(2);
}

void TourNewLook(Tour& tour) {
    Two two(tour, "playground");
    // Asks for the player at each call, because leaving and entering a room can replace the body.
    auto isSeen = [&] {
        return HasNewLook(two.isFirst ? Ref<RoleBase>(OwnPlayer()) : Ref<RoleBase>(two.Other()));
    };
    LeaveRoom(tour);
    if (two.isFirst)
        ChangeLook(tour, two);
    two.Meet("changed");
    EnterRoom(tour, "playground");
    two.Expect("the new look", isSeen, 30);
    two.Live(3);
    // The same question after three seconds catches a look that appears and is then undone.
    two.Expect("still", isSeen, 1);
    two.isFirst ? StandAt({4, 0, 3}, 90) : StandAt({5.6f, 0, 3}, 270);
    two.Live(1);
    tour.Snap("new-look");
    two.Meet("seen");
    // Only the second one goes out and in; the first is held by the last Meet, so there is
    // somebody to see.
    if (!two.isFirst) {
        LeaveRoom(tour);
        EnterRoom(tour, "playground");
        two.Expect("again", isSeen, 20);
    }
    two.Meet("the end");
}
