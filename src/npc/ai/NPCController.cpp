/*
 * Sets a figure up to be driven by a behaviour tree and plays single clips on it. Init fills the
 * tree's variables and starts it; PlayReserved then swaps a clip into the Animator that Init
 * found, and does nothing without one.
 */
#include "npc/ai/NPCController.h"

#include "engine/animation/Animator.h"
#include "engine/behaviour/BehaviourTree.h"
#include "player/AnimatorEditorEvent.h"
#include "player/PlayerController.h"
#include "util/ConstantUtils.h"

DESCRIBE(NPCController, Behaviour)

void NPCController::Init(const std::string& name, const Ref<engine::TreeFile>& tree,
                         const Shared<NPCCustomData>& data, bool canMove, bool autoMove) {
    Ani = ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    npcData = data;
    CanMove = canMove;
    AutoMove = autoMove;
    MainTree = ThisNode().GetOrAdd<engine::BehaviourTree>();
    MainTree->name = name;
    MainTree->file = tree;
    MainTree->restartWhenComplete = true;
    // Variables are set before Start, so that the first tasks find them. Without an avatar
    // "TargetPlayer" stays unset.
    if (auto player = OwnPlayer())
        MainTree->Set("TargetPlayer", Ref<Node>(&player->ThisNode()));
    MainTree->Set("Controller", Ref<NPCController>(this));
    MainTree->Start();
}

void NPCController::PlayReserved(const Shared<engine::Clip>& clip, bool addEndEvent) {
    if (!Ani || !clip)
        return;
    auto own = Create<engine::Clip>(*clip); // all figures have the same one
    // A looping clip gets no end event, even if one is asked for.
    if (addEndEvent && clip->loop == engine::ClipLoop::Once) {
        Ani->ThisNode().GetOrAdd<AnimatorEditorEvent>()->isPlayer = false;
        auto end = Create<engine::ClipEvent>();
        end->at = clip->Length();
        end->call = "ActionCom";
        end->value = Ref<NPCController>(this);
        // Replaces the events that came with the copy. The event names this controller, so it must
        // not get into the shared clip.
        own->events = {end};
    }
    CurClipName = clip->name;
    ConstantUtils::AnimatorOvrrideClip(Ani, own);
}
