/*
 * Fetches one clip by name and plays it on the user's avatar as often as asked, then ends the
 * node. The fetch answers through a callback, which starts PlayClip, or fails if no clip came.
 */
#include "npc/timeline/nodes/PlayerAnimActionNode.h"

#include "components/CLoadComponent.h"
#include "engine/scene/Clip.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"

DESCRIBE(PlayerAnimActionNodeData, NodeData, FIELDS(animName, times))
DESCRIBE(PlayerAnimActionNode, ActionNodeBase)

void PlayerAnimActionNode::OnStart(const Any&) {
    const std::string name = About<PlayerAnimActionNodeData>().animName;
    Log::Info("播放动作 " + name);
    auto came = Now([this, name](const Shared<engine::Clip>& clip) {
        clip ? void(StartRoutine(PlayClip(clip))) : Fail("no clip " + name);
    });
    AniController::GetInstance()->GetAinRes(name, came);
}

Routine PlayerAnimActionNode::PlayClip(Shared<engine::Clip> clip) {
    // The clip's length is waited out even when it isn't played, so 3 times 2 s take 6 s either
    // way. With times at 0 the node ends at once.
    for (int i = 0; i < About<PlayerAnimActionNodeData>().times; ++i) {
        if (!CLoadComponent::GetInstance()->HasAvatar()) // not while riding, as they would stand up
            PlayerController::GetInstance()->PlayerReserved(clip);
        co_await Seconds(clip->Length());
    }
    End();
}
