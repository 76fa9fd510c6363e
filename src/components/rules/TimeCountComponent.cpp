/*
 * Hides a thing for a while or for good, either in rounds by itself or after a touch or a tap on
 * its icon. OnInit picks the way from triggertype; all three start the clock in begun_ through
 * ActiveComponent, and PerFrame works out from it whether the thing is away. A round_ above 0
 * means rounds, 0 a single run.
 */
#include "components/rules/TimeCountComponent.h"

#include "components/framework/ShowParts.h"
#include "components/icons/ScreenUIIconSet.h"
#include "config/account/MainAccountData.h"

#include <algorithm>
#include <cmath>

DESCRIBE(TimeCountComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(TimeCountComponentData, ComponentData,
         FIELDS(delay, disappeartime, appeartime, triggertype))
}

static const Text Always = "0", Touch = "1", Icon = "2"; // of triggertype

void TimeCountComponent::OnInit() {
    auto settings = mdata<ObjComponentConfig::TimeCountComponentData>();
    auto seconds = [](const Text& text) { return std::max(engine::ToFloat(text), 0.f); };
    delay_ = seconds(settings->delay);
    hidden_ = seconds(settings->disappeartime);
    if (settings->triggertype == Always) {
        float shown = seconds(settings->appeartime);
        // Hidden for 2 and shown for 3 gives rounds of 5 seconds; if either is 0, it runs once.
        round_ = hidden_ > 0 && shown > 0 ? hidden_ + shown : 0;
        // Has to come first, as KeepServerTime shifts the begun_ that is set here.
        ActiveComponent();
        KeepServerTime();
    } else if (settings->triggertype == Touch) {
        TakeColliders();
    } else if (settings->triggertype == Icon) {
        screenUIIconSet = ScreenUIIconSet::Init(guid, "lyb_bt", ThisNode().Position(),
                                                {this, [this](bool) { ActiveComponent(); }});
    }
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

// A second touch doesn't begin the delay anew.
void TimeCountComponent::ActiveComponent() {
    if (!begun_)
        begun_ = Clock::SinceStart();
}

// What comes and goes by itself does so for everybody at once, whenever they came.
void TimeCountComponent::KeepServerTime() {
    auto account = MainAccountData::Instance();
    // With a delay of 1, rounds of 5 and a server time of 13, fmod gives 2, so begun_ moves back
    // by 3 and PerFrame starts 2 seconds into a round.
    if (account && round_ > 0)
        *begun_ -= delay_ + std::fmod(account->ExactServerTime() - delay_, round_);
}

void TimeCountComponent::PerFrame() {
    if (!begun_)
        return;
    double time = Clock::SinceStart() - *begun_ - delay_;
    if (round_ > 0 && time > 0)
        time = std::fmod(time, round_);
    bool isAway = time >= 0 && (hidden_ <= 0 || time < hidden_); // no time: it stays away
    // ShowParts is called on a change only, not in each frame.
    if (std::exchange(isAway_, isAway) != isAway)
        ShowParts(ThisNode(), !isAway);
    if (round_ <= 0 && time > 0 && !isAway)
        begun_.reset(); // until the next touch
}
