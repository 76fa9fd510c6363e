/*
 * Keeps one volume node with its lights for the place that is shown, and in "before" the
 * surroundings the scene had without it. The ways to create a volume go through Make(), which goes
 * on with the node or, once the place was left, puts the old surroundings back and builds a new
 * one. A table row or saved data then fills it. Skies and reflected pictures arrive late, and
 * count only if their name is still the one last asked for.
 */
#include "scene/light/SceneVolume.h"

#include "assets/download/Fetch.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"
#include "scene/light/LightRenderDataList.h"

DESCRIBE(SceneVolume, Singleton<SceneVolume>)

using engine::Environment, engine::Light;

// -- The volume ----------------------------------------------------------------------------------------------------

// It belongs to the scene that is shown, and is made again for the next one.
void SceneVolume::Make() {
    // While the place isn't left, further calls change the same node and keep what was set.
    if (_sceneVolumeNode && !isLeft)
        return _sceneVolumeNode->SetActive(true);
    // It needs the old node and the old "before", so it comes ahead of replacing either. Otherwise
    // the last place's sky would be taken for the new scene's own.
    SetDefSkyBox(); // the last place may have left its own sky
    if (_sceneVolumeNode)
        Destroy(_sceneVolumeNode);
    isLeft = false;
    before = Environment::Now();
    isOverBundle = false;
    lightid.clear();
    lookupname.clear();
    skyname = cubename = "None";
    sky = nullptr;
    *AnimatorEditor::LightingRenderSet::lightRenderDataList = nullptr;
    _sceneVolumeNode = engine::BuildTemplate("scene/SceneVolume");
    _volume = _sceneVolumeNode->GetBelow<engine::Volume>(Inactive::Include);
    auto light = [this](const char* name) { return _sceneVolumeNode->Find(name)->Get<Light>(); };
    _light = light("sceneLight");
    _playerlight = light("playerLight");
    _playerlight_1 = light("playerLight1");
    _playerlight_2 = light("playerLight2");
}

void SceneVolume::CreateVolume(int id) {
    if (id == 0)
        return HideVolume();
    Make();
    // The row brings a sun, which would shine on top of those from the bundle.
    LightBundle(false);
    SetLightInfo(ToText(id));
}

void SceneVolume::CreateVolume(const std::string& lightRenderData) {
    Make();
    RenderSplit(lightRenderData);
}

void SceneVolume::CreateVolume(int id, const std::string& lightRenderData) {
    auto saved = Json::Parse(lightRenderData);
    // Without saved lamps those of the table's row stay.
    if (!saved || (*saved)["lightDirect"].IsNull())
        CreateVolume(id);
    // Laid over the row if one was made above. A text with a sky but no "lightDirect" gets the
    // row's lamps and its own sky; an empty text leaves the row alone.
    if (!lightRenderData.empty())
        CreateVolume(lightRenderData);
}

void SceneVolume::LightBundle(bool on) const {
    for (const auto& lamp : bundlelamps)
        if (lamp)
            lamp->SetEnabled(on);
}

// The directional lights of a scene that has come as a bundle.
static std::vector<Ref<Light>> SunsOfScene() {
    std::vector<Ref<Light>> suns;
    for (const auto& top : engine::Scene::Current().TopNodes())
        for (const auto& light : top->GetAllBelow<Light>())
            if (light->kind == engine::LightKind::Directional && !light->fills &&
                light->IsRunning())
                suns.push_back(light);
    return suns;
}

void SceneVolume::CreateOverBundle(const std::string& lightRenderData) {
    // Also switches the bundle's lamps on again, if a row had put them out, so that SunsOfScene()
    // finds them running.
    HideVolume();
    // It would bring back the light of the last place.
    Destroy(std::exchange(_sceneVolumeNode, nullptr));
    bundlelamps = SunsOfScene();
    Make();
    // Make() resets this, and Shows() reads it just below, so it is set between the two.
    isOverBundle = true;
    auto json = Json::Parse(lightRenderData);
    auto saved = json ? engine::FromJson<AnimatorEditor::LightRenderDataList>(*json) : nullptr;
    if (saved && Shows(*saved))
        RenderSplit(lightRenderData);
    *AnimatorEditor::LightingRenderSet::lightRenderDataList = saved; // kept for the next save
    // The bundle's lamps light the place, so these go out even if the saved data has just lit
    // them.
    for (const auto& lamp : {_light, _playerlight, _playerlight_1, _playerlight_2})
        lamp->SetEnabled(false);
}

bool SceneVolume::Shows(const AnimatorEditor::LightRenderDataList& saved) const {
    return !isOverBundle || saved.isOfPlace;
}

void SceneVolume::HideVolume() {
    // The next Make() starts anew because of this, unless ShowVolume() comes first.
    isLeft = true;
    LightBundle(true);
    if (_sceneVolumeNode)
        _sceneVolumeNode->SetActive(false);
}
void SceneVolume::ShowVolume() {
    isLeft = false;
    if (_sceneVolumeNode)
        _sceneVolumeNode->SetActive(true);
}
void SceneVolume::CloseVolume(bool active) {
    if (_volume)
        _volume->SetEnabled(active);
}

// -- Sky -----------------------------------------------------------------------------------------------------------------

void SceneVolume::LoadSky(const std::string& name) {
    // Another scene may have changed the sky since.
    bool isOther = name != "None" && Environment::Now().sky != sky;
    // The current sky is asked for again only if something else has replaced it or it failed to
    // come. "None" never counts as replaced, so choosing it twice does nothing.
    if (name.empty() || (name == skyname && !isOther && name != lostsky))
        return;
    if (name == "None")
        return TakeSkyAway();
    // Set before the answer comes: if A is chosen and then B, A arrives while the name is B and is
    // dropped.
    skyname = name;
    lostsky.clear();
    auto came = [=, this](const Ref<engine::Material>& loaded) {
        if (name != skyname)
            return;
        if (!loaded) {
            // The old sky stays in view; without this note, choosing the same name again would be
            // taken for no change.
            lostsky = name;
            return;
        }
        sky = loaded;
        ShowSky();
    };
    FetchMaterial(name, {this, came});
}

void SceneVolume::ShowSky() {
    auto& around = Environment::Now();
    around.sky = sky;
    // The old copy goes only after the surroundings point to another sky. The tint is put on a
    // copy, as the loaded material is used by others too.
    Destroy(std::exchange(tinted, nullptr));
    if (sky && skytint) {
        around.sky = tinted = sky->Copy();
        tinted->SetColour("_Tint", *skytint);
    }
    around.Refresh();
}

void SceneVolume::SetCubemap(const std::string& name) {
    if (name == cubename)
        return;
    cubename = name;
    if (name == "None") {
        Environment::Now().reflectedPicture = nullptr;
        return;
    }
    auto came = [=, this](const Ref<engine::Texture>& picture) {
        if (name != cubename)
            return;
        // If it failed, the name is cleared, so that the same picture can be asked for again.
        if (picture)
            Environment::Now().reflectedPicture = picture;
        else
            cubename.clear();
    };
    FetchTexture(name, DownType::Material, {this, came});
}

// By a row of the table; the rest of the row stays.
void SceneVolume::TakeSkyAway() {
    auto& around = Environment::Now();
    around.sky = before.sky;
    around.reflectionIntensity = before.reflectionIntensity;
    around.ambientIntensity = before.ambientIntensity;
    around.fog.on = false;
    around.Refresh();
    Destroy(std::exchange(tinted, nullptr));
    sky = nullptr;
    skyname = "None";
    // Otherwise SetSky() would find the row still in force and load its sky alone, without the
    // light and fog that were taken back here.
    lightid.clear();
}

void SceneVolume::SetDefSkyBox() {
    Destroy(std::exchange(tinted, nullptr));
    skytint = std::nullopt;
    if (!_sceneVolumeNode) // the new scene has a sky of its own
        return;
    // Puts back everything around, also the source and colours of the ambient light, which
    // TakeSkyAway() leaves.
    Environment::Now() = before;
    Environment::Now().Refresh();
    sky = nullptr;
    skyname = cubename = "None";
    lightid.clear();
}
