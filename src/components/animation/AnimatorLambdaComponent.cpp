/*
 * Plays the chosen clips of a saved record in turn. InitObject checks the record and hands it on
 * with its trigger; Play gathers the clips that are switched on and known to the animator, and
 * PlayItems runs through them as a routine. With no animator the list is empty.
 */
#include "components/animation/AnimatorLambdaComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Clip.h"
#include "engine/scene/Resting.h"
#include "util/GameTool.h"

DESCRIBE(AnimatorLambdaComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(AnimatorLambdaGetInfo, Record, FIELDS(name, isopen))
DESCRIBE(AnimatorLambdaSaveData, ComponentData,
         FIELDS(playType, triggerType, animatorLambdaGetInfos))
} // namespace ObjComponentConfig

bool AnimatorLambdaComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    // A record without box or icon, or with data of another type, makes no component.
    return saved.box && saved.icon && settings &&
           PAEditorComponentExtension::InitObject<AnimatorLambdaComponent>(
               ComponentClass::AnimatorLambdaSave, saved,
               {.type = TriggerType(settings->triggerType), .goesOff = true});
}

void AnimatorLambdaComponent::Play() {
    GetAnimator = ThisNode().GetBelow<engine::Animator>();
    std::vector<std::string> clips;
    for (const auto& entry : data->animatorLambdaGetInfos)
        if (entry && entry->isopen && GetAnimator && GetAnimator->HasState(entry->name))
            clips.push_back(entry->name);
    constexpr int InOrder = 0;
    // With four clips, i takes 1 and 2; the last place has nothing left to swap with.
    if (data->playType != InOrder)
        for (std::size_t i = 1; i + 1 < clips.size(); ++i) // the first one stays the first
            std::swap(clips[i], clips[std::size_t(GameTool::Random(int(i), int(clips.size())))]);
    // An earlier run is stopped first, or two routines would drive the same animator.
    StopRoutine(plays_);
    plays_ = StartRoutine(engine::Resting(PlayItems(std::move(clips))));
}

Routine AnimatorLambdaComponent::PlayItems(std::vector<std::string> clips) {
    for (const std::string& name : clips) {
        GetAnimator->Play(name);
        // After a frame, Now can tell of the clip just started, whose length is the wait.
        co_await engine::NextFrame();
        auto now = GetAnimator->Now();
        co_await engine::Seconds(now.clip ? now.clip->Length() : 0);
    }
    if (TriggerType(data->triggerType) == TriggerType::Click)
        EnterClickTriggerExit(); // the next tap plays them again
}
