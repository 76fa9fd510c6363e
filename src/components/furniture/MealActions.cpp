/*
 * Lets people eat or drink what stands on a table: during the use the thing there is hidden and a
 * copy hangs in the right hand. Drinking takes the copy as the use begins, eating waits for an
 * event of the clip, and OnEnd destroys the copy and shows the original again.
 */
#include "components/furniture/MealActions.h"

#include "components/animation/UniversityActionData.h"
#include "components/framework/SceneElement.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/AnimatorEditorEvent.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "util/ConstantUtils.h"

DESCRIBE(MealAction, InteractionFurnitureBase, FIELDS(Game))
DESCRIBE(DrinkAction, MealAction)
DESCRIBE(EatAction, MealAction)

void MealAction::AnimatorEnter() {
    Node& thing = ThisNode().GetAbove<SceneElement>()->ThisNode();
    // Set before the seat is used, and in place of the movepoint that MakeSeat wrote, so that the
    // end position is where the user stands now.
    action->endLocalPosition =
        thing.PointToLocal(PlayerController::GetInstance()->GetRolePosition());
    InteractionFurnitureBase::AnimatorEnter();
}

// Puts a copy into the hand, which goes with the avatar when its owner leaves the room.
void MealAction::Take(PlayerSet& avatar, Vector3 angles) {
    auto hand = avatar.HandRightRoot();
    // A further bite finds held_ set and makes no second copy.
    if (!hand || !Game || held_)
        return;
    if (avatar.Get<Player>()) {
        avatar.ClearHold();
        if (!BagToolCtr::GetInstance()->GetBagId().empty())
            BagToolCtr::GetInstance()->CleatList();
    }
    held_ = ConstantUtils::CopyMeshGameobject(Game);
    Game->SetActive(false);
    held_->SetParent(hand);
    held_->SetLocalPosition({0, 0.07f, 0.04f});
    held_->SetLocalAngles(angles);
}
void MealAction::OnEnd() {
    // Empties held_ too, or the next use could take nothing.
    Destroy(std::exchange(held_, nullptr));
    if (Game)
        Game->SetActive(true);
}

void EatAction::OnBegin(PlayerSet& avatar) {
    if (auto clips = avatar.ThisNode().GetBelow<AnimatorEditorEvent>())
        clips->EatEvent = {this, [this, who = Ref<PlayerSet>(&avatar)] {
                               if (IsUsedBy(who)) // they may have got up before the first bite
                                   Take(*who, {180, 0, 0});
                           }};
}
