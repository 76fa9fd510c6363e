// The light that a row of the lighting table gives.
#include "assets/download/Fetch.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/LightingRow.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "scene/light/LightRenderDataList.h"
#include "scene/light/SceneVolume.h"

#include <algorithm>
#include <variant>

using engine::Environment, engine::Light, engine::Setting, engine::UseEffect;

// -- Cells of the table: "1" switches something on --------------------------------------------------------------

static bool IsOn(const Text& cell) { return engine::ToInt(cell) == 1; }
static float Number(const Text& cell) { return engine::ToFloat(cell); }
// Missing parts are 0, but a missing fourth is 1, so a colour without alpha is opaque: "0.5,0.2"
// gives (0.5, 0.2, 0, 1).
static Vector4 Four(const Text& cell) {
    auto parts = engine::Split(cell, ",");
    auto part = [&](std::size_t i) { return i < parts.size() ? engine::ToFloat(parts[i]) : 0; };
    return {part(0), part(1), part(2), parts.size() > 3 ? part(3) : 1};
}
static Colour ColourOf(const Text& cell) {
    Vector4 four = Four(cell);
    return {four.x, four.y, four.z, four.w};
}
// A cell that can't be read gives the zero vector.
static Vector3 Three(const Text& cell) { return Vector3::Parse(cell).value_or(Vector3()); }

void SceneVolume::SetLightInfo(const std::string& id) {
    lightid = id;
    auto row = CfgManager::Instance().GetLightSetting(id);
    // An unknown row leaves the light as it is, though its id is already noted.
    if (!row)
        return;
    SetLights(*row);
    SetSurroundings(*row);
    SetEffects(*row);
    // The row does away with a tint set by hand. The sky is shown again here because LoadSky()
    // returns early if the row has the same one.
    if (std::exchange(skytint, std::nullopt) && sky)
        ShowSky();
    LoadSky(row->skybox_material_model);
    // Ambient light and fog have changed even if the sky stays or is still on its way; ShowSky()
    // refreshes again when it arrives.
    Environment::Now().Refresh();
}

// Changes the sky alone, or applies the first table row that has this sky, with its light. The sky
// alone is changed where the row is in force already, or where saved lamps or an untouched bundle
// scene must keep their light.
void SceneVolume::SetSky(const std::string& name) {
    // Held here because CreateVolume() may run Make(), which clears the stored one when it builds
    // a new node.
    const auto saved = *AnimatorEditor::LightingRenderSet::lightRenderDataList;
    if (saved && !Shows(*saved))
        return LoadSky(name);
    // The record is laid over the row further down and kept for saving, so it has to name the new
    // sky instead of the old one.
    if (saved && saved->envirDataSave && saved->envirDataSave->skyMatUrl.IsSet() && !name.empty())
        saved->envirDataSave->skyMatUrl = Text(name);
    const auto& rows = CfgManager::Instance().dicLightSetting;
    const auto* now = rows.Get(lightid);
    const bool isLit = now && (*now)->skybox_material_model == name;
    if (isLit || (saved && saved->lightDirect))
        return LoadSky(name);
    if (isOverBundle && now && name == "None") { // with its own lamps again
        // Must come while the node still exists. CreateOverBundle() destroys it, after which
        // SetDefSkyBox() no longer puts the surroundings back and the row's would remain.
        SetDefSkyBox();
        return CreateOverBundle(saved ? engine::ToJson(saved).Write() : "");
    }
    auto isIts = [&](const auto& row) { return row.second->skybox_material_model == name; };
    if (auto row = std::ranges::find_if(rows, isIts); row != rows.end()) {
        CreateVolume(engine::ToInt(row->first));
        if (saved) { // lies over it
            SetEnvironment(saved->envirDataSave);
            SetVolume(saved->volumeData);
        }
    }
    // Has the last word after the row and the saved surroundings. It does nothing if the sky is
    // already the chosen one, and it is all that happens for a sky that no row has.
    LoadSky(name);
}

// -- Lights and surroundings -----------------------------------------------------------------------------------------

static void SetLight(const Ref<Light>& light, const Text& use, const Text& angles,
                     const Text& colour, const Text& intensity) {
    light->SetEnabled(IsOn(use));
    // A light that is out keeps its former angles, colour and intensity.
    if (!IsOn(use))
        return;
    light->ThisNode().SetAngles(Three(angles));
    light->colour = ColourOf(colour);
    light->intensity = Number(intensity);
}

void SceneVolume::SetLights(const Row& row) {
    SetLight(_light, row.light_use, row.light_rotation, row.color, row.intensity);
    // Only the sun's row has a position; the lamps for people stay where the template put them.
    _light->ThisNode().SetPosition(Three(row.light_position));
    _light->shadowStrength = Number(row.strength);
    // People have lamps of their own, unless the row wants the sun on them.
    int player = engine::Layers::Number("player");
    // Whole entries are compared, so layer 3 isn't found in a mask of "13".
    bool lightsPeople = List(engine::Split(row.culling_mask, ",")).Contains(ToText(player));
    // One bit for each layer: -1 has them all. If people were on layer 3, 1 << 3 would be 8, and
    // ~8 would have every bit but that one.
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
    // The table counts from 1, the saved EnviorReflectSource from 0: "2" here is the picture,
    // which is 1 there. Other values leave the source as it is.
    if (row.reflections_source_type == "1")
        around.reflections = engine::ReflectionSource::Sky;
    if (row.reflections_source_type == "2") {
        around.reflections = engine::ReflectionSource::Picture;
        // Comes later; until then glossy things mirror the picture that was set before, if any.
        SetCubemap(row.cubemap_ab);
    }
    // Here too the numbers are one above the saved ones: 2 is the three colours, which
    // EnvirLightSource calls 1. The intensity is read only for the sky, and an unknown number
    // changes nothing.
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
    // A row knows only linear fog, so its mode is set each time fog is on, in case an exponential
    // one was left. Without fog the other values stay untouched.
    around.fog.on = IsOn(row.fog_open);
    if (around.fog.on) {
        around.fog.colour = ColourOf(row.fog_color);
        around.fog.mode = engine::FogMode::Linear;
        around.fog.start = Number(row.fog_start);
        around.fog.end = Number(row.fog_end);
    }
}

// -- What is done to the picture ---------------------------------------------------------------------------------------

static void Read(const std::string& cell, float& value) { value = engine::ToFloat(cell); }
// Which of these is called follows from the type of the setting, in the std::visit() of
// SetEffects().
static void Read(const std::string& cell, bool& value) { value = IsOn(cell); }
static void Read(const std::string& cell, Colour& value) { value = ColourOf(cell); }
static void Read(const std::string& cell, Vector4& value) { value = Four(cell); }
static void Read(const std::string& cell, engine::ToneCurve& value) {
    // The table counts the curves from 1: "1" gives 0 and "3" gives 2. What lies outside is drawn
    // to the nearest end, so "0" gives 0 and "7" gives 2.
    value = engine::ToneCurve(std::clamp(engine::ToInt(cell) - 1, 0, 2));
}

void SceneVolume::SetEffects(const Row& row) {
    // As JSON the row can be asked for a column by its name, which lets the lists below pair names
    // with settings.
    const Json cells = engine::ToJson(row);
    auto cell = [&](const std::string& name) {
        // A name below that fits no column stops here with an error, instead of passing for a
        // setting that is switched off.
        if (!cells.Has(name))
            throw Error("the lighting table has no column " + name);
        return cells[name].AsText();
    };
    auto& effects = _volume->effects;
    auto& curve = UseEffect(effects.tonemapping);
    auto& colours = UseEffect(effects.colourAdjustments);
    auto& white = UseEffect(effects.whiteBalance);
    auto& vignette = UseEffect(effects.vignette);
    auto& mixer = UseEffect(effects.channelMixer);
    auto& toning = UseEffect(effects.splitToning);
    auto& lift = UseEffect(effects.liftGammaGain);
    auto& lookup = UseEffect(effects.colourLookup);

    const std::pair<const char*, engine::Effect*> used[] = {
        {"tonemapping_use", &curve},    {"color_adjustments_use", &colours},
        {"white_balance_use", &white},  {"vignette_use", &vignette},
        {"channel_mixer_use", &mixer},  {"split_toning_use", &toning},
        {"lift_gamma_gain_use", &lift}, {"color_lookup_use", &lookup},
    };
    // This switches a whole effect. The settings of one that is off are still filled in below.
    for (auto [name, effect] : used)
        effect->active = IsOn(cell(name));

    // Each has a column of its name, and one with "_use" behind it that says whether it counts.
    const std::pair<const char*, std::variant<Setting<float>*, Setting<bool>*, Setting<Colour>*,
                                              Setting<Vector4>*, Setting<engine::ToneCurve>*>>
        settings[] = {
            {"tonemapping_mode", &curve.mode},
            {"ca_post_exposure", &colours.exposure},
            {"ca_contrast", &colours.contrast},
            {"ca_color_filter", &colours.filter},
            {"ca_hue_shift", &colours.hueShift},
            {"ca_saturation", &colours.saturation},
            {"wb_temperature", &white.temperature},
            {"wb_tint", &white.tint},
            {"v_color", &vignette.colour},
            {"v_intensity", &vignette.intensity},
            {"v_smoothness", &vignette.smoothness},
            {"v_rounded_use", &vignette.rounded},
            {"channel_mixer_red_r", &mixer.redFromRed},
            {"channel_mixer_red_g", &mixer.redFromGreen},
            {"channel_mixer_red_b", &mixer.redFromBlue},
            {"channel_mixer_green_r", &mixer.greenFromRed},
            {"channel_mixer_green_g", &mixer.greenFromGreen},
            {"channel_mixer_green_b", &mixer.greenFromBlue},
            {"channel_mixer_blue_r", &mixer.blueFromRed},
            {"channel_mixer_blue_g", &mixer.blueFromGreen},
            {"channel_mixer_blue_b", &mixer.blueFromBlue},
            {"st_shadows", &toning.shadows},
            {"st_highlights", &toning.highlights},
            {"st_balance", &toning.balance},
            {"lift", &lift.lift},
            {"gamma", &lift.gamma},
            {"gain", &lift.gain},
            {"contribution", &lookup.contribution},
        };
    // For "ca_contrast" the column "ca_contrast_use" is read first, and the value only if that is
    // "1"; otherwise the old value stays but doesn't override. "v_rounded_use" is itself the
    // value's column, so its switch is "v_rounded_use_use".
    for (const auto& [name, setting] : settings)
        std::visit(
            [&](auto* to) {
                // Each alternative is a pointer to another type of setting, so this body is
                // compiled once for each, and Read() fits the type.
                to->overrides = IsOn(cell(std::string(name) + "_use"));
                if (to->overrides)
                    Read(cell(name), to->value);
            },
            setting);

    // Emptied at once, so that the last row's colours don't stay while the new picture loads, or
    // if there is none.
    lookup.picture = {};
    // Noted even when empty: a picture that was asked for by an earlier row then no longer fits
    // the name and is dropped.
    lookupname =
        lookup.active && IsOn(row.lookup_texture_use) ? std::string(row.lookup_texture_name) : "";
    if (lookupname.empty())
        return;
    auto came = [this, name = lookupname](const Ref<engine::Texture>& picture) {
        // The volume may have been destroyed with its place before the picture came.
        if (picture && name == lookupname && _volume)
            _volume->effects.colourLookup->picture.Set(picture);
    };
    FetchTexture(lookupname, DownType::Material, {this, came});
}
