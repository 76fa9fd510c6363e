#include "scene/light/SceneVolume.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/LightingRow.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "engine/templates/Template.h"
#include "scene/light/LightRenderDataList.h"

DESCRIBE(SceneVolume, Singleton<SceneVolume>)

using engine::Environment, engine::Light, engine::Setting, engine::UseEffect;

// -- Cells of the table: "1" switches something on --------------------------------------------------------------

static bool IsOn(const Text& cell) { return engine::ToInt(cell) == 1; }
static float Number(const Text& cell) { return engine::ToFloat(cell); }
static Vector4 Four(const Text& cell) {
    auto parts = engine::Split(cell, ",");
    auto part = [&](std::size_t i) { return i < parts.size() ? engine::ToFloat(parts[i]) : 0; };
    return {part(0), part(1), part(2), parts.size() > 3 ? part(3) : 1};
}
static Colour ColourOf(const Text& cell) {
    Vector4 four = Four(cell);
    return {four.x, four.y, four.z, four.w};
}
static Vector3 Three(const Text& cell) { return Vector3::Parse(cell).value_or(Vector3()); }

// -- The volume ----------------------------------------------------------------------------------------------------

// It belongs to the scene that is shown, and is made again for the next one.
void SceneVolume::Make() {
    if (_sceneVolumeNode && !isLeft)
        return _sceneVolumeNode->SetActive(true);
    SetDefSkyBox(); // where the last place was left without it
    if (_sceneVolumeNode)
        Destroy(_sceneVolumeNode);
    isLeft = false;
    before = Environment::Now();
    lightid.clear();
    skyname = cubename = "None";
    sky = nullptr;
    skytint = std::nullopt;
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
    SetLightInfo(ToText(id));
}

void SceneVolume::CreateVolume(const std::string& lightRenderData) {
    Make();
    RenderSplit(lightRenderData);
}

void SceneVolume::HideVolume() {
    isLeft = true;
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

void SceneVolume::SetLightInfo(const std::string& id) {
    if (id == lightid)
        return;
    lightid = id;
    auto row = CfgManager::Instance().GetLightSetting(id);
    if (!row)
        return;
    SetLights(*row);
    SetSurroundings(*row);
    SetEffects(*row);
    if (std::exchange(skytint, std::nullopt) && sky)
        ShowSky();
    SetSky(row->skybox_material_model);
    Environment::Now().Refresh();
}

// -- Lights and surroundings -----------------------------------------------------------------------------------------

static void SetLight(const Ref<Light>& light, const Text& use, const Text& angles,
                     const Text& colour, const Text& intensity) {
    light->SetEnabled(IsOn(use));
    if (!IsOn(use))
        return;
    light->ThisNode().SetAngles(Three(angles));
    light->colour = ColourOf(colour);
    light->intensity = Number(intensity);
}

void SceneVolume::SetLights(const Row& row) {
    SetLight(_light, row.light_use, row.light_rotation, row.color, row.intensity);
    _light->ThisNode().SetPosition(Three(row.light_position));
    _light->shadowStrength = Number(row.strength);
    // People have lamps of their own, unless the row wants the sun on them.
    int player = engine::Layers::Number("player");
    bool lightsPeople = List(engine::Split(row.culling_mask, ",")).Contains(ToText(player));
    _light->layers = lightsPeople ? -1 : ~(1 << player);
    SetLight(_playerlight, row.people_light_use, row.people_light_rotation, row.people_light_color,
             row.people_intensity);
    SetLight(_playerlight_1, row.people_light_use_1, row.people_light_rotation_1,
             row.people_light_color_1, row.people_intensity_1);
    SetLight(_playerlight_2, row.people_light_use_2, row.people_light_rotation_2,
             row.people_light_color_2, row.people_intensity_2);
}

void SceneVolume::SetSurroundings(const Row& row) {
    auto& around = Environment::Now();
    around.reflectionIntensity = Number(row.reflections_intensity_multiplier);
    if (std::string(row.reflections_source_type) == "1")
        around.reflections = engine::ReflectionSource::Sky;
    if (std::string(row.reflections_source_type) == "2") {
        around.reflections = engine::ReflectionSource::Picture;
        SetCubemap(row.cubemap_ab);
    }
    switch (engine::ToInt(row.environment_lighting_resource_type)) {
    case 1:
        around.ambient = engine::AmbientSource::Sky;
        around.ambientIntensity = Number(row.intesity_multiplier);
        break;
    case 2:
        around.ambient = engine::AmbientSource::Colours;
        around.above = ColourOf(row.source_sky_color);
        around.aside = ColourOf(row.source_equator_color);
        around.below = ColourOf(row.source_ground_color);
        break;
    case 3:
        around.ambient = engine::AmbientSource::Flat;
        around.flat = ColourOf(row.ambient_color);
        break;
    default: break;
    }
    around.fog.on = IsOn(row.fog_open);
    if (around.fog.on) {
        around.fog.colour = ColourOf(row.fog_color);
        around.fog.mode = engine::FogMode::Linear;
        around.fog.start = Number(row.fog_start);
        around.fog.end = Number(row.fog_end);
    }
}

// -- What is done to the picture ---------------------------------------------------------------------------------------

template <class T>
static void Set(Setting<T>& setting, const Text& use, const T& value) {
    setting.overrides = IsOn(use);
    if (setting.overrides)
        setting.value = value;
}

void SceneVolume::SetEffects(const Row& row) {
    auto& effects = _volume->effects;

    auto& curve = UseEffect(effects.tonemapping);
    curve.active = IsOn(row.tonemapping_use);
    Set(curve.mode, row.tonemapping_mode_use,
        engine::ToneCurve(std::clamp(engine::ToInt(row.tonemapping_mode) - 1, 0, 2)));

    auto& colours = UseEffect(effects.colourAdjustments);
    colours.active = IsOn(row.color_adjustments_use);
    Set(colours.exposure, row.ca_post_exposure_use, Number(row.ca_post_exposure));
    Set(colours.contrast, row.ca_contrast_use, Number(row.ca_contrast));
    Set(colours.filter, row.ca_color_filter_use, ColourOf(row.ca_color_filter));
    Set(colours.hueShift, row.ca_hue_shift_use, Number(row.ca_hue_shift));
    Set(colours.saturation, row.ca_saturation_use, Number(row.ca_saturation));

    auto& white = UseEffect(effects.whiteBalance);
    white.active = IsOn(row.white_balance_use);
    Set(white.temperature, row.wb_temperature_use, Number(row.wb_temperature));
    Set(white.tint, row.wb_tint_use, Number(row.wb_tint));

    auto& vignette = UseEffect(effects.vignette);
    vignette.active = IsOn(row.vignette_use);
    Set(vignette.colour, row.v_color_use, ColourOf(row.v_color));
    Set(vignette.intensity, row.v_intensity_use, Number(row.v_intensity));
    Set(vignette.smoothness, row.v_smoothness_use, Number(row.v_smoothness));
    Set(vignette.rounded, row.v_rounded_use_use, IsOn(row.v_rounded_use));

    auto& mixer = UseEffect(effects.channelMixer);
    mixer.active = IsOn(row.channel_mixer_use);
    Set(mixer.redFromRed, row.channel_mixer_red_r_use, Number(row.channel_mixer_red_r));
    Set(mixer.redFromGreen, row.channel_mixer_red_g_use, Number(row.channel_mixer_red_g));
    Set(mixer.redFromBlue, row.channel_mixer_red_b_use, Number(row.channel_mixer_red_b));
    Set(mixer.greenFromRed, row.channel_mixer_green_r_use, Number(row.channel_mixer_green_r));
    Set(mixer.greenFromGreen, row.channel_mixer_green_g_use, Number(row.channel_mixer_green_g));
    Set(mixer.greenFromBlue, row.channel_mixer_green_b_use, Number(row.channel_mixer_green_b));
    Set(mixer.blueFromRed, row.channel_mixer_blue_r_use, Number(row.channel_mixer_blue_r));
    Set(mixer.blueFromGreen, row.channel_mixer_blue_g_use, Number(row.channel_mixer_blue_g));
    Set(mixer.blueFromBlue, row.channel_mixer_blue_b_use, Number(row.channel_mixer_blue_b));

    auto& toning = UseEffect(effects.splitToning);
    toning.active = IsOn(row.split_toning_use);
    Set(toning.shadows, row.st_shadows_use, ColourOf(row.st_shadows));
    Set(toning.highlights, row.st_highlights_use, ColourOf(row.st_highlights));
    Set(toning.balance, row.st_balance_use, Number(row.st_balance));

    auto& lift = UseEffect(effects.liftGammaGain);
    lift.active = IsOn(row.lift_gamma_gain_use);
    Set(lift.lift, row.lift_use, Four(row.lift));
    Set(lift.gamma, row.gamma_use, Four(row.gamma));
    Set(lift.gain, row.gain_use, Four(row.gain));

    auto& lookup = UseEffect(effects.colourLookup);
    lookup.active = IsOn(row.color_lookup_use);
    lookup.picture = {};
    Set(lookup.contribution, row.contribution_use, Number(row.contribution));
    if (lookup.active && IsOn(row.lookup_texture_use)) {
        std::string name = row.lookup_texture_name;
        DownLoadController::GetInstance()->Download(
            name,
            {this,
             [this, name, id = lightid](bool isThere) {
                 if (isThere && id == lightid && _volume)
                     _volume->effects.colourLookup->picture.Set(
                         ResourceManager::GetInstance()->LoadTextureByBundle(name));
             }},
            DownType::Material, true);
    }
}

// -- Sky -----------------------------------------------------------------------------------------------------------------

void SceneVolume::SetSky(const std::string& name) {
    if (name == skyname || name.empty())
        return;
    if (name == "None")
        return TakeSkyAway();
    skyname = name;
    DownLoadController::GetInstance()->Download(
        name,
        {this,
         [=, this](bool isThere) {
             auto loaded =
                 isThere ? ResourceManager::GetInstance()->LoadMaterialByBundle(name) : nullptr;
             if (!loaded || name != skyname)
                 return;
             sky = loaded;
             ShowSky();
         }},
        DownType::Material, true);
}

void SceneVolume::ShowSky() {
    auto& around = Environment::Now();
    around.sky = sky;
    if (sky && skytint) {
        around.sky = sky->Copy();
        around.sky->SetColour("_Tint", *skytint);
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
    DownLoadController::GetInstance()->Download(
        name,
        {this,
         [=, this](bool isThere) {
             if (isThere && name == cubename)
                 Environment::Now().reflectedPicture =
                     ResourceManager::GetInstance()->LoadTextureByBundle(name);
         }},
        DownType::Material, true);
}

// By a row of the table; the rest of the row stays.
void SceneVolume::TakeSkyAway() {
    auto& around = Environment::Now();
    around.sky = before.sky;
    around.reflectionIntensity = before.reflectionIntensity;
    around.ambientIntensity = before.ambientIntensity;
    around.fog.on = false;
    around.Refresh();
    sky = nullptr;
    skyname = "None";
    lightid.clear();
}

void SceneVolume::SetDefSkyBox() {
    if (!_sceneVolumeNode) // another scene has come, with its own
        return;
    Environment::Now() = before;
    Environment::Now().Refresh();
    sky = nullptr;
    skyname = cubename = "None";
    lightid.clear();
}
