#include "components/rules/TimeCountComponent.h"

#include "components/icons/ScreenUIIconSet.h"

DESCRIBE(TimeCountComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(TimeCountComponentData, ComponentData,
         FIELDS(delay, disappeartime, appeartime, triggertype))
}

static const Text Always = "0", Touch = "1", Icon = "2"; // of triggertype

void TimeCountComponent::OnInit() {
    auto settings = mdata<ObjComponentConfig::TimeCountComponentData>();
    if (settings->triggertype == Always)
        ActiveComponent();
    else if (settings->triggertype == Touch)
        TakeColliders();
    else if (settings->triggertype == Icon)
        screenUIIconSet = ScreenUIIconSet::Init(guid, "lyb_bt", ThisNode().Position(),
                                                {this, [this](bool) { ActiveComponent(); }});
}
void TimeCountComponent::OnClear() {
    if (screenUIIconSet)
        screenUIIconSet->Group_Hide();
}

void TimeCountComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    if (screenUIIconSet)
        screenUIIconSet->Group_Show();
    else if (mdata<ObjComponentConfig::TimeCountComponentData>()->triggertype == Touch)
        ActiveComponent();
}
void TimeCountComponent::OutTriggerGObj(const Ref<Node>&, const Ref<Collider>&) { OnClear(); }

// A second touch doesn't put it off.
void TimeCountComponent::ActiveComponent() {
    if (next_ == Next::Nothing)
        Wait(Next::Vanish, mdata<ObjComponentConfig::TimeCountComponentData>()->delay);
}

void TimeCountComponent::Wait(Next next, const Text& seconds) {
    next_ = next;
    left_ +=
        std::max(engine::ToFloat(seconds), 0.f); // what the last frame was too long counts here
}

void TimeCountComponent::PerFrame() {
    if (next_ == Next::Nothing)
        return;
    left_ -= Clock::FrameTime();
    auto settings = mdata<ObjComponentConfig::TimeCountComponentData>();
    bool isForEver = settings->triggertype == Always;
    if (left_ > 0)
        return;
    if (next_ == Next::Vanish) {
        SetModelActive(false);
        Wait(Next::Return, settings->disappeartime);
        if (engine::ToFloat(settings->disappeartime) <= 0)
            next_ = Next::Nothing; // it stays away
    } else {
        SetModelActive(true);
        left_ = isForEver ? left_ : 0;
        Wait(isForEver ? Next::Vanish : Next::Nothing,
             isForEver ? settings->appeartime : Text("0"));
        if (engine::ToFloat(settings->appeartime) <= 0)
            next_ = Next::Nothing; // and this time it stays
    }
}

void TimeCountComponent::SetModelActive(bool show) {
    for (Node* part : std::vector(ThisNode().Children()))
        part->SetActive(show);
}
