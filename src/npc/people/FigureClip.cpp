/*
 * Plays a clip on an animator below the node: by crossfade if the animator has a state of that
 * name, else by fetching the clip and putting it in when it comes.
 */
#include "npc/people/FigureClip.h"

#include "engine/animation/Animator.h"
#include "player/others/AiController.h"
#include "util/ConstantUtils.h"

DESCRIBE(FigureClip, Behaviour)

void FigureClip::Play(const std::string& name) {
    if (!mRoleAiAni) {
        mRoleAiAni = ThisNode().GetBelow<engine::Animator>();
        // A new figure plays nothing yet, so even the same name has to count as new.
        mCurAni.clear();
    }
    if (!mRoleAiAni || name.empty() || name == mCurAni)
        return;
    mCurAni = name;
    if (mRoleAiAni->HasState(name))
        mRoleAiAni->CrossFade(name, 0.2f);
    else
        AiController::GetInstance()->AiPlayAni(name, {this, &FigureClip::OnClip});
}

void FigureClip::OnClip(const Shared<engine::Clip>& clip) {
    // While the clip was fetched, another one may have been asked for; the late one is dropped.
    if (!mRoleAiAni || clip->name != mCurAni)
        return;
    auto own = Create<engine::Clip>(*clip); // all figures have the same one
    own->loop = engine::ClipLoop::Loop;
    ConstantUtils::AnimatorOvrrideClip(mRoleAiAni, own);
}
