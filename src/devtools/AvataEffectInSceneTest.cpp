/*
 * Switches a running scene between its own light and a studio built from a template. ShowRecordBtn
 * shows or hides the toggle, and the toggle drives SwitchLight. The lists remember the scene's
 * volumes, its lights and their layers until the toggle is hidden.
 */
#include "devtools/AvataEffectInSceneTest.h"

#include "config/GameDefine.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "engine/templates/Template.h"

DESCRIBE(AvataEffectInSceneTest, Behaviour, FIELDS(toggle))

void AvataEffectInSceneTest::FirstRun() {
    Watcher::On(ShowRecordBtn, {this, &AvataEffectInSceneTest::ShowAndReset});
    toggle->changed.Add({this, &AvataEffectInSceneTest::SwitchLight});
}

void AvataEffectInSceneTest::ShowAndReset(bool isShown) {
    toggle->ThisNode().SetActive(isShown);
    toggle->SetOn(false);
    if (isShown)
        return;
    sceneVolume.clear();
    scenelights.clear();
    scenelightslayer.clear();
    DestroyNow(cusl);
}

void AvataEffectInSceneTest::SwitchLight(bool isStudio) {
    // Recorded only while both lists are empty: a second look would take layers that are already
    // masked for the original ones. It also comes before the studio is built, whose lights must
    // not be among them.
    if (scenelights.empty() && sceneVolume.empty()) {
        for (const auto& volume : Node::FindBehaviours<engine::Volume>())
            sceneVolume.push_back(volume);
        for (const auto& light : Node::FindBehaviours<engine::Light>()) {
            scenelights.push_back(light);
            scenelightslayer.push_back(light->layers);
        }
    }
    int avatars = engine::Layers::Mask({GameDefine::Layers::Player});
    for (const auto& volume : sceneVolume)
        if (volume)
            volume->SetEnabled(!isStudio);
    // Both lists go by the same index. With layers 0b111 and an avatar mask of 0b100, a light gets
    // 0b011 in the studio and 0b111 again after it.
    for (std::size_t i = 0; i < scenelights.size(); ++i)
        if (scenelights[i])
            scenelights[i]->layers =
                isStudio ? scenelightslayer[i] & ~avatars : scenelightslayer[i];
    // Built at the first switch to the studio, then only shown and hidden.
    if (!cusl && isStudio)
        if ((cusl = engine::BuildTemplate("Preview/CustomRoleScenePrefab"))) {
            if (auto background = cusl->Find("bj"))
                background->SetActive(false);
            for (const auto& light : cusl->GetAllBelow<engine::Light>())
                light->layers = avatars;
        }
    if (cusl)
        cusl->SetActive(isStudio);
}
