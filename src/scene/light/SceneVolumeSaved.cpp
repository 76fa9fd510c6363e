// The light that was saved with a scene.
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "scene/light/LightRenderDataList.h"
#include "scene/light/SceneVolume.h"

using namespace AnimatorEditor;
using engine::Environment, engine::Setting, engine::UseEffect;

void SceneVolume::RenderSplit(const std::string& lightRenderData) {
    auto json = Json::Parse(lightRenderData);
    auto saved = json ? engine::FromJson<LightRenderDataList>(*json) : nullptr;
    if (!saved)
        return Log::Warning("the light that was saved with the scene can't be read");
    *LightingRenderSet::lightRenderDataList = saved;
    lightid.clear(); // the same row of the table may follow
    SetSunDirct(_light, saved->lightDirect);
    SetEnvironment(saved->envirDataSave);
    SetVolume(saved->volumeData);
    SetPersonData(saved->lightPersonDataSet);
}

// -- Lights ------------------------------------------------------------------------------------------------------

static int MaskOf(const std::string& layers) {
    int mask = layers.empty() ? -1 : 0;
    for (const std::string& part : engine::Split(layers, ","))
        if (auto layer = engine::ParseNumber(part); layer && *layer >= 0 && *layer < 32)
            mask |= int(1u << unsigned(*layer));
    return mask & ~(1 << engine::Layers::Number("player"));
}

void SceneVolume::SetSunDirct(const Ref<engine::Light>& light,
                              const Shared<LightDirect>& saved) const {
    if (!saved)
        return;
    light->ThisNode().SetAngles(saved->rotation);
    light->SetEnabled(saved->LightActive);
    light->colour = saved->color;
    light->intensity = saved->Intensity;
    light->shadows = engine::LightShadows(std::clamp(saved->ShadowType, 0, 2));
    if (light->shadows != engine::LightShadows::None) {
        light->shadowStrength = saved->Strength;
        light->shadowNear = saved->NearPlane;
    }
    if (light == _light) // the lamps for people light nothing else
        light->layers = MaskOf(saved->cullMask);
}

void SceneVolume::SetPersonData(const Shared<LightPersonDataSet>& saved) const {
    const Ref<engine::Light> lamps[] = {_playerlight, _playerlight_1, _playerlight_2};
    for (std::size_t i = 0; saved && i < std::min(saved->presonData.size(), std::size(lamps)); ++i)
        SetSunDirct(lamps[i], saved->presonData[i]);
}

// -- Surroundings ------------------------------------------------------------------------------------------------

void SceneVolume::SetEnvironment(const Shared<EnvirDataSave>& saved) {
    if (!saved)
        return;
    auto& around = Environment::Now();
    const std::string name = saved->skyMatUrl;
    skytint = saved->EnvirLightSource == 1 ? std::optional(saved->skyColor) : std::nullopt;
    if (name.empty() || name == "None") {
        skyname.clear();
        sky = nullptr;
    } else {
        SetSky(name);
    }
    if (sky || skyname.empty())
        ShowSky(); // one that is still on its way takes the place of the last one
    around.shadowColour = saved->ShadowsColor;
    switch (saved->EnvirLightSource) {
    case 0:
        around.ambient = engine::AmbientSource::Sky;
        around.ambientIntensity = saved->InstensityMultipl;
        break;
    case 1:
        around.ambient = engine::AmbientSource::Colours;
        around.above = saved->skyColor;
        around.aside = saved->equatorColor;
        around.below = saved->groundColor;
        break;
    default:
        around.ambient = engine::AmbientSource::Flat;
        around.flat = saved->Ambient;
        break;
    }
    around.reflections = saved->EnviorReflectSource == 1 ? engine::ReflectionSource::Picture
                                                         : engine::ReflectionSource::Sky;
    int size = saved->ResolutionDrop;
    around.reflectionSize = size >= 1 && size <= 7 ? 16 << size : 16;
    around.reflectionIntensity = saved->ReflectIntensityMul;
    around.fog.on = saved->FogToggle;
    if (around.fog.on)
        around.fog = {.on = true,
                      .colour = saved->FogColor,
                      .mode = saved->FogMode == 1 ? engine::FogMode::Exponential
                                                  : engine::FogMode::Linear,
                      .start = saved->FogStart,
                      .end = saved->FogEnd,
                      .density = saved->FogDensity};
    around.Refresh();
}

// -- What is done to the picture ---------------------------------------------------------------------------------

static void Set(Setting<float>& setting, const Shared<SliderScatter>& saved) {
    setting = {saved ? saved->Value : setting.value, saved && saved->Active};
}
static void Set(Setting<int>& setting, const Shared<SliderScatter>& saved) {
    setting = {saved ? int(std::clamp(saved->Value, -1e6f, 1e6f)) : setting.value,
               saved && saved->Active};
}
static void Set(Setting<float>& setting, const Shared<InputThreshold>& saved) {
    setting = {saved ? saved->InputValue : setting.value, saved && saved->Active};
}
static void Set(Setting<Colour>& setting, const Shared<ColorTint>& saved) {
    setting = {saved ? saved->colorValue : setting.value, saved && saved->Active};
}
static void Set(Setting<bool>& setting, const Shared<ToggleHQF>& saved) {
    setting = {saved && saved->ToggleStatus, saved && saved->Active};
}
static void Set(Setting<Vector2>& setting, const Shared<V3ToInput>& saved) {
    setting = {saved ? Vector2(saved->v3.x, saved->v3.y) : setting.value, saved && saved->Active};
}
template <class T> // with a colour and `Active`
static void Set(Setting<Vector4>& setting, const Shared<T>& saved) {
    Colour c = saved ? saved->colorValue : Colour::Clear;
    setting = {saved ? Vector4{c.r, c.g, c.b, c.a} : setting.value, saved && saved->Active};
}
template <class E> // a choice of three
static void Set(Setting<E>& setting, int choice, bool overrides) {
    if (choice >= 0 && choice < 3)
        setting = {E(choice), overrides};
}

void SceneVolume::SetVolume(const Shared<VolumeDataSave>& saved) {
    if (!saved || !_volume)
        return;
    _volume->weight = saved->weight;
    _volume->priority = saved->priority;
    auto& effects = _volume->effects;
    if (const auto& from = saved->bloomDataSave) {
        auto& bloom = UseEffect(effects.bloom);
        bloom.active = from->Active;
        Set(bloom.threshold, from->Threshold);
        Set(bloom.intensity, from->Intensity);
        Set(bloom.scatter, from->Scatter);
        Set(bloom.tint, from->colorTint);
        Set(bloom.clamp, from->Clamp);
        Set(bloom.highQuality, from->hightQualityFillter);
        Set(bloom.skippedSteps, from->SkipIterations);
        bloom.dirt.overrides = from->DirtTexture && from->DirtTexture->Active;
        Set(bloom.dirtIntensity, from->DirtInstensity);
    }
    if (const auto& from = saved->ChannelMixerSave) {
        auto& mixer = UseEffect(effects.channelMixer);
        mixer.active = from->Active;
        auto set = [](const auto& out, auto& red, auto& green, auto& blue) {
            Set(red, out->red);
            Set(green, out->green);
            Set(blue, out->blue);
        };
        if (from->Red && from->Red->Active)
            set(from->Red, mixer.redFromRed, mixer.redFromGreen, mixer.redFromBlue);
        else if (from->Green && from->Green->Active)
            set(from->Green, mixer.greenFromRed, mixer.greenFromGreen, mixer.greenFromBlue);
        else if (from->Blue)
            set(from->Blue, mixer.blueFromRed, mixer.blueFromGreen, mixer.blueFromBlue);
    }
    if (const auto& from = saved->ColorAdsDataSave) {
        auto& colours = UseEffect(effects.colourAdjustments);
        colours.active = from->Active;
        Set(colours.exposure, from->PostExposure);
        Set(colours.contrast, from->Contrast);
        Set(colours.filter, from->ColorFilter);
        Set(colours.hueShift, from->HueShift);
        Set(colours.saturation, from->Saturation);
    }
    if (const auto& from = saved->SplitToningDataSave) {
        auto& toning = UseEffect(effects.splitToning);
        toning.active = from->Active;
        Set(toning.shadows, from->Shadows);
        Set(toning.highlights, from->Highlight);
        Set(toning.balance, from->Balance);
    }
    if (const auto& from = saved->tonemappingDataSave) {
        auto& curve = UseEffect(effects.tonemapping);
        curve.active = from->Active;
        if (from->Mode)
            Set(curve.mode, from->Mode->Inttger, from->Mode->Active);
    }
    if (const auto& from = saved->vignetteDataSave) {
        auto& vignette = UseEffect(effects.vignette);
        vignette.active = from->Active;
        Set(vignette.colour, from->Color);
        Set(vignette.centre, from->Center);
        Set(vignette.intensity, from->Instensity);
        Set(vignette.smoothness, from->Smoothness);
        Set(vignette.rounded, from->Rounded);
    }
    if (const auto& from = saved->whiteBalanceDataSave) {
        auto& white = UseEffect(effects.whiteBalance);
        white.active = from->Active;
        Set(white.temperature, from->Tempreature);
        Set(white.tint, from->Tine);
    }
    if (const auto& from = saved->liftGammaGainDataSave) {
        auto& lift = UseEffect(effects.liftGammaGain);
        lift.active = from->Active;
        Set(lift.lift, from->Lift);
        Set(lift.gamma, from->Gamma);
        Set(lift.gain, from->Gain);
    }
    if (const auto& from = saved->chromaticAberrationDataSave) {
        auto& edges = UseEffect(effects.chromaticAberration);
        edges.active = from->Active;
        Set(edges.intensity, from->Intensity);
    }
    if (const auto& from = saved->colorLookupDataSave) {
        auto& lookup = UseEffect(effects.colourLookup);
        lookup.active = from->Active;
        Set(lookup.contribution, from->Contribution);
    }
    if (const auto& from = saved->shadowsMidtonesHighlightsDataSave) {
        auto& tones = UseEffect(effects.shadowsMidtonesHighlights);
        tones.active = from->Active;
        Set(tones.shadows, from->shadows);
        Set(tones.midtones, from->midtones);
        Set(tones.highlights, from->hightlights);
        Set(tones.shadowsStart, from->shadowsStartLimits);
        Set(tones.shadowsEnd, from->shadowsEndLimits);
        Set(tones.highlightsStart, from->hightlightsStartLimits);
        Set(tones.highlightsEnd, from->hightlightsEndLimits);
    }
    if (const auto& from = saved->motionBlurSaveData) {
        auto& blur = UseEffect(effects.motionBlur);
        blur.active = from->Active;
        if (from->quality)
            Set(blur.quality, from->quality->index, from->quality->Active);
        Set(blur.intensity, from->intensity);
        Set(blur.clamp, from->clamp);
    }
}
