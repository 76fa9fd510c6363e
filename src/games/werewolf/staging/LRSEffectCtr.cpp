/*
 * Blurs the view through effects on a volume in the scene, eases them back to clear, and switches
 * the fire's flicker. SetShowVolume leads the blur: closing the eyes sets it in full at once,
 * while opening them runs a tween whose steps go through Wake and whose end switches the effects
 * off. Reset takes the same path as opening the eyes.
 */
#include "games/werewolf/staging/LRSEffectCtr.h"

#include "engine/draw/Volume.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/FireLight.h"

DESCRIBE(LRSEffectCtr, CSingletion<LRSEffectCtr>)

LRSEffectCtr::LRSEffectCtr() {
    Watcher::On(LRSmessages::LRSRESETDATA, {this, &LRSEffectCtr::Reset});
}

// -- The fire --------------------------------------------------------------------------------------------------------

void LRSEffectCtr::SetFireLight() {
    if (auto fire = Node::FindInWorld("effectNode/change_light"))
        fireLight = fire->GetOrAdd<FireLight>();
}

void LRSEffectCtr::Updatelight(bool isopen) {
    if (fireLight)
        isopen ? fireLight->StartUpdate() : fireLight->StopUpdata();
}

// -- Closed eyes -----------------------------------------------------------------------------------------------------

bool LRSEffectCtr::FindVolume() {
    if (!filterVolume)
        if (auto scene = Node::FindInWorld("scenenode"))
            if (auto node = scene->Find("Global Volume"))
                filterVolume = node->Get<engine::Volume>();
    return bool(filterVolume);
}

void LRSEffectCtr::SetShowVolume(bool isshow) {
    // The volume is looked for first, so while there is none isShown_ keeps its value and a later
    // call can still take effect. Asking for the state that already holds changes nothing, so a
    // running tween is not restarted.
    if (!FindVolume() || std::exchange(isShown_, isshow) == isshow)
        return;
    auto& effects = filterVolume->effects;
    // A tween still running would go on clearing the view, and switch the effects off at its end,
    // after they were shown again.
    waking_.Kill();
    if (isshow) {
        SetActive(true);
        Wake(0);
    } else {
        // Wake doesn't ease this one, so it goes at the start; the others stay active until the
        // tween ends.
        if (effects.panini)
            effects.panini->active = false;
        waking_ = engine::StartTween(filterVolume, 1.5f, [this](float part) {
                      Wake(part);
                  }).OnComplete({this, [this] { SetActive(false); }});
    }
}

void LRSEffectCtr::SetActive(bool on) {
    auto& effects = filterVolume->effects;
    std::initializer_list<engine::Effect*> all = {effects.lensDistortion.Get(),
                                                  effects.chromaticAberration.Get(),
                                                  effects.panini.Get(), effects.depthOfField.Get()};
    for (engine::Effect* effect : all)
        if (effect)
            effect->active = on;
}

// From asleep, 0, to awake, 1.
void LRSEffectCtr::Wake(float part) {
    // Half way, at 0.5, the distortion is -0.3345, the aberration 0.5 and the focal length 31.5.
    auto& effects = filterVolume->effects;
    if (effects.lensDistortion)
        effects.lensDistortion->intensity.Set(engine::Mix(-0.669f, 0.f, part));
    if (effects.chromaticAberration)
        effects.chromaticAberration->intensity.Set(1 - part);
    if (effects.depthOfField)
        effects.depthOfField->focalLength.Set(engine::Mix(62.f, 1.f, part));
}

void LRSEffectCtr::Reset(bool isdestory) {
    SetShowVolume(false);
    if (!isdestory)
        return;
    // The tween's steps use filterVolume without a check, so it must end before the reference is
    // dropped.
    waking_.Kill(engine::Tween::End::AtTarget);
    filterVolume = nullptr;
}
