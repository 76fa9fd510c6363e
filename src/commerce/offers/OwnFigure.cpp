/*
 * Puts the user's own avatar on a stage and has it play a clip. The stage is framed at once and
 * again when the avatar is reported there; only then is the clip asked for.
 */
#include "commerce/offers/OwnFigure.h"

#include "avatar/body/CustomRoleController.h"
#include "avatar/stage/AvatarStage.h"
#include "engine/animation/Animator.h"
#include "player/actions/AniController.h"
#include "util/ConstantUtils.h"

void OwnFigure::Show(const Ref<AvatarStage>& stage, const std::string& does) {
    // The clip arrives through a callback, so the avatar is looked up at that moment, not when
    // Show runs. Without a clip or an animator nothing is played.
    auto pose = [stage](const Shared<engine::Clip>& clip) {
        auto animator = stage->Avatar() ? stage->Avatar()->Get<engine::Animator>() : nullptr;
        if (clip && animator)
            ConstantUtils::AnimatorOvrrideClip(animator, clip);
    };
    auto see = [=] {
        AvatarStage::View view;
        view.seen = stage->size;
        view.pull = {}; // the usual pull would sink them into the page, or cut them off
        stage->AddRoomForHat(view);
        stage->GlideTo(view);
    };
    stage->ShowColour({}); // the page's own
    stage->ShowOwn({stage, [=](bool isThere) {
                        if (!isThere)
                            return;
                        see();
                        AniController::GetInstance()->GetAinRes(does, {stage, pose});
                    }});
    stage->Scene()->Find("Set")->SetActive(false); // they stand on the page
    see();
}
