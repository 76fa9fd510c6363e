/*
 * Setting up hangs a marker under the placed object, turns its collider into a trigger and starts
 * its particles in a loop; clearing takes the marker away again.
 */
#include "home/placed/EffectObject.h"

#include "assets/bundles/ResourcesMgr.h"
#include "engine/draw/Particles.h"
#include "scene/ColliderMain.h"
#include "util/UtilTool.h"

DESCRIBE(EffectObject, BuildObject)

void EffectObject::OnInit() {
    BuildObject::OnInit();
    GetEffectModel();
}

void EffectObject::GetEffectModel() {
    Destroy(effectmodel); // a new thing is set up twice: again once it is placed
    effectmodel = brask::assetmanager::ResourcesMgr::LoadAndInst("Effect/xx", &ThisNode());
    ColliderMain::SetGobj(this);
    UtilTool::SetColliderEnabled(this, true);
    UtilTool::SetColliderTrigger(this, true);
    PlayEffeft(&ThisNode());
}

void EffectObject::PlayEffeft(const Ref<Node>& node) {
    auto model = node->Find("Model");
    if (!model)
        return;
    // Only the direct children of "Model" are looked at; particles deeper down keep their own
    // settings.
    for (const auto& part : model->Children())
        if (auto particles = part->Get<engine::Particles>()) {
            particles->loops = true;
            particles->Play();
        }
}

void EffectObject::OnClear() {
    BuildObject::OnClear();
    if (effectmodel)
        Destroy(effectmodel);
}
