// SceneVolume: the light of whatever place is shown: the sun, lamps for people, sky, fog, and what is done to
// the picture. It comes from a row of the lighting table, or from what was saved of a scene. Once it was hidden,
// the next place begins anew, with nothing left of the last one's.
//
//   SceneVolume::GetInstance()->CreateVolume(scene->scene_light);
#pragma once

#include "core/Singleton.h"
#include "engine/draw/Effects.h"
#include "engine/draw/Environment.h"

struct CFG_Vantor_Lighting_Setting;
namespace AnimatorEditor {
class EnvirDataSave;
class LightDirect;
class LightPersonDataSet;
class LightRenderDataList;
class VolumeDataSave;
} // namespace AnimatorEditor
namespace engine {
class Light;
class Material;
class Volume;
} // namespace engine

class SceneVolume final : public Singleton<SceneVolume> {
    DESCRIBED(SceneVolume)

    void CreateVolume(int id);                             // 0: none
    void CreateVolume(const std::string& lightRenderData); // JSON of a LightRenderDataList
    // What was saved of a scene; without lamps of its own, it lies over the row's light.
    void CreateVolume(int id, const std::string& lightRenderData);
    // The same over a scene that came as a bundle and keeps its own lamps, if it was set there.
    void CreateOverBundle(const std::string& lightRenderData);
    bool Shows(const AnimatorEditor::LightRenderDataList& saved) const;
    void HideVolume(); // with its lights; the place is left
    void ShowVolume();
    void CloseVolume(bool active); // what is done to the picture alone
    void SetDefSkyBox();           // the sky, fog and light from around of before

    // With the light of the table's row that has it, on which lies what was set by hand. Lamps that were saved with the
    // scene stay. "None" is the sky of before.
    void SetSky(const std::string& name);
    const std::string& Sky() const { return skyname; }
    void SetCubemap(const std::string& name); // what glossy things mirror

    // -- Parts of what was saved --------------------------------------------------------------------------------
    void RenderSplit(const std::string& lightRenderData);
    void SetSunDirct(const Ref<engine::Light>& light,
                     const Shared<AnimatorEditor::LightDirect>& saved) const;
    void SetEnvironment(const Shared<AnimatorEditor::EnvirDataSave>& saved);
    void SetVolume(const Shared<AnimatorEditor::VolumeDataSave>& saved);
    void SetPersonData(const Shared<AnimatorEditor::LightPersonDataSet>& saved) const;
    // To go on from, when nothing was saved yet: without lamps and the sky, which stay what they are.
    Shared<AnimatorEditor::LightRenderDataList> AsItIs() const;

private:
    using Row = CFG_Vantor_Lighting_Setting;
    void Make();
    void LightBundle(bool on) const;
    void LoadSky(const std::string& name); // brought by the content server
    void TakeSkyAway();
    void ShowSky();
    void SetLightInfo(const std::string& id);
    void SetLights(const Row& row);
    void SetSurroundings(const Row& row);
    void SetEffects(const Row& row);

    Ref<Node> _sceneVolumeNode;
    Ref<engine::Volume> _volume;
    Ref<engine::Light> _light, _playerlight, _playerlight_1, _playerlight_2;
    std::string lightid, skyname = "None", cubename = "None";
    std::string lookupname;       // the picture in which colours are looked up; "" for none
    std::string lostsky;          // didn't come, and is asked for again when it is chosen again
    Ref<engine::Material> sky;    // as it was loaded; others use it too
    Ref<engine::Material> tinted; // its copy in another colour
    std::optional<Colour> skytint;
    bool isOverBundle = false;
    std::vector<Ref<engine::Light>> bundlelamps; // which give way to a row's
    bool isLeft = false;
    engine::Environment before; // how the scene was, without any of this
};
