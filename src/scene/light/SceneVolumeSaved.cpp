// The light that was saved with a scene.
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "scene/light/LightRenderDataList.h"
#include "scene/light/SceneVolume.h"

using namespace AnimatorEditor;
using engine::Environment, engine::Setting, engine::UseEffect;

// Applies light settings given as JSON text to the running scene, and can read part of them back
// out of it. RenderSplit parses the text, stores the result in LightingRenderSet's shared slot,
// then hands each section to its own setter; text that can't be read only logs a warning and
// changes nothing. Each setter returns at once on a null section, so that part of the scene keeps
// its state. SetSunDirct serves both the main light and the lamps for people, while SetVolume
// passes each effect through Take and the Set overloads. AsItIs goes the other way for the
// surroundings and the bloom.
void SceneVolume::RenderSplit(const std::string& lightRenderData) {
    auto json = Json::Parse(lightRenderData);
    auto saved = json ? engine::FromJson<LightRenderDataList>(*json) : nullptr;
    if (!saved)
        return Log::Warning("the light that was saved with the scene can't be read");
    *LightingRenderSet::lightRenderDataList = saved;
    SetSunDirct(_light, saved->lightDirect);
    SetEnvironment(saved->envirDataSave);
    SetVolume(saved->volumeData);
    SetPersonData(saved->lightPersonDataSet);
}

// -- Lights ------------------------------------------------------------------------------------------------------

static int MaskOf(const std::string& layers) {
    // An empty string means every layer (-1 has all bits set), otherwise layers are added one by
    // one: "0,5" gives 1 | 32 = 33. Parts that aren't numbers from 0 to 31 are skipped, so a list
    // with nothing usable ends as 0, no layer at all.
    int mask = layers.empty() ? -1 : 0;
    for (const std::string& part : engine::Split(layers, ","))
        if (auto layer = engine::ParseInteger(part); layer && *layer >= 0 && *layer < 32)
            mask |= int(1u << unsigned(*layer));
    // The player's layer is taken out last, so it stays out even when the list names it or is
    // empty.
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
    // Clamped before the cast, so a saved 5 becomes 2 and never reaches the enum as a value
    // outside 0 to 2.
    light->shadows = engine::LightShadows(std::clamp(saved->ShadowType, 0, 2));
    // Without shadows the strength and near plane aren't written, so the light keeps the ones it
    // had.
    if (light->shadows != engine::LightShadows::None) {
        light->shadowStrength = saved->Strength;
        light->shadowNear = saved->NearPlane;
    }
    if (light == _light) // the other lamps always light only people
        light->layers = MaskOf(saved->cullMask);
}

void SceneVolume::SetPersonData(const Shared<LightPersonDataSet>& saved) const {
    const Ref<engine::Light> lamps[] = {_playerlight, _playerlight_1, _playerlight_2};
    // Stops at the shorter of the two lists: with five saved lamps the last two are ignored, with
    // two saved the third lamp stays as it is. A null `saved` ends the loop before its size is
    // read, and a null entry is skipped by SetSunDirct.
    for (std::size_t i = 0; saved && i < std::min(saved->presonData.size(), std::size(lamps)); ++i)
        SetSunDirct(lamps[i], saved->presonData[i]);
}

// -- Surroundings ------------------------------------------------------------------------------------------------

void SceneVolume::SetEnvironment(const Shared<EnvirDataSave>& saved) {
    if (!saved)
        return;
    auto& around = Environment::Now();
    // An unset name leaves the sky alone, whereas a name that is set but empty or "None" takes the
    // sky away.
    if (saved->skyMatUrl.IsSet()) {
        const std::string name = saved->skyMatUrl;
        // Only source 1 carries a tint; any other clears the earlier one. It is set before LoadSky
        // or ShowSky is called.
        skytint = saved->EnvirLightSource == 1 ? std::optional(saved->skyColor) : std::nullopt;
        if (name.empty() || name == "None") {
            skyname.clear();
            sky = nullptr;
        } else {
            LoadSky(name);
        }
        // After the sky was taken away, `sky` is null but the name is empty too, so ShowSky still
        // runs. A null `sky` with a name skips the call.
        if (sky || skyname.empty())
            ShowSky(); // until a new sky has loaded, the last one stays
    }
    around.shadowColour = saved->ShadowsColor;
    // Only the fields of the chosen source are written; those of the others keep their values.
    // Every number except 0 and 1 counts as one flat colour.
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
    // Steps 1 to 7 double the size from 32 up to 2048, for example 16 << 3 = 128. The range check
    // keeps the shift within bounds, and anything else, 0 included, gives 16.
    around.reflectionSize = size >= 1 && size <= 7 ? 16 << size : 16;
    around.reflectionIntensity = saved->ReflectIntensityMul;
    around.fog.on = saved->FogToggle;
    // The fog is replaced as a whole, which is why `on` is given again. When it is off, the block
    // is skipped and the old colour, mode and distances remain.
    if (around.fog.on)
        around.fog = {.on = true,
                      .colour = saved->FogColor,
                      .mode = saved->IsFogLinear() ? engine::FogMode::Linear
                                                   : engine::FogMode::Exponential,
                      .start = saved->FogStart,
                      .end = saved->FogEnd,
                      .density = saved->FogDensity};
    // Comes last, after all fields of the surroundings have been written.
    around.Refresh();
}

// Builds a fresh list and changes nothing in the scene. The sky's name, the main light and the
// lamps aren't filled in here. The numbers chosen for the ambient source are the ones that
// SetEnvironment's switch reads.
Shared<LightRenderDataList> SceneVolume::AsItIs() const {
    const auto& around = Environment::Now();
    auto saved = Create<EnvirDataSave>();
    saved->ShadowsColor = around.shadowColour;
    saved->EnvirLightSource = around.ambient == engine::AmbientSource::Sky       ? 0
                              : around.ambient == engine::AmbientSource::Colours ? 1
                                                                                 : 2;
    saved->InstensityMultipl = around.ambientIntensity;
    saved->skyColor = around.above;
    saved->equatorColor = around.aside;
    saved->groundColor = around.below;
    saved->Ambient = around.flat;
    // True becomes 1, the number that SetEnvironment takes for a picture.
    saved->EnviorReflectSource = around.reflections == engine::ReflectionSource::Picture;
    // Undoes the doubling of SetEnvironment by counting halvings: 128, 64 and 32 each add one,
    // which makes 3, and 16 << 3 is 128 again. Sizes below 32 add nothing.
    for (int size = around.reflectionSize; size >= 32; size /= 2)
        ++saved->ResolutionDrop;
    saved->ReflectIntensityMul = around.reflectionIntensity;
    saved->FogToggle = around.fog.on;
    // The fog's values are written even while it is off, although SetEnvironment takes them over
    // only when it is on.
    saved->FogColor = around.fog.colour;
    saved->FogMode = around.fog.mode == engine::FogMode::Exponential ? 1 : 2;
    saved->FogStart = around.fog.start;
    saved->FogEnd = around.fog.end;
    saved->FogDensity = around.fog.density;

    auto picture = Create<VolumeDataSave>();
    // Without a volume the weight is 1 and the priority 0.
    picture->weight = _volume ? _volume->weight : 1;
    picture->priority = _volume ? _volume->priority : 0;
    // Bloom is the only effect created here. The other eleven pointers stay null, and Take leaves
    // such effects untouched when the list is applied.
    picture->bloomDataSave = Create<BloomDataSave>();
    const auto own = _volume ? _volume->effects.bloom : nullptr;
    // A copy, so a volume without bloom can be read like any other, with the values of a new
    // Bloom. Active is then false, because `own` is null.
    const engine::Bloom bloom = own ? *own : engine::Bloom();
    auto& to = *picture->bloomDataSave;
    to.Active = own && own->active;
    to.Threshold->Active = bloom.threshold.overrides;
    to.Threshold->InputValue = bloom.threshold.value;
    to.Intensity->Active = bloom.intensity.overrides;
    to.Intensity->InputValue = bloom.intensity.value;
    to.Scatter->Active = bloom.scatter.overrides;
    to.Scatter->Value = bloom.scatter.value;

    auto list = Create<LightRenderDataList>();
    list->envirDataSave = saved;
    list->volumeData = picture;
    return list;
}

// -- What is done to the picture ---------------------------------------------------------------------------------

static void Set(Setting<float>& setting, const Shared<SliderScatter>& saved) {
    // The rule for most overloads: a missing control keeps the setting's value but stops it from
    // overriding. A value of 0.7 with nothing saved becomes {0.7, false}.
    setting = {saved ? saved->Value : setting.value, saved && saved->Active};
}
static void Set(Setting<int>& setting, const Shared<SliderScatter>& saved) {
    // Clamped first, because converting a float that doesn't fit into an int is undefined. The
    // fraction is cut off: 2.9 gives 2, and 5e9 gives 1000000.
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
    // Unlike the other overloads, a missing toggle sets the value to false instead of keeping it.
    setting = {saved && saved->ToggleStatus, saved && saved->Active};
}
static void Set(Setting<Vector2>& setting, const Shared<V3ToInput>& saved) {
    // The saved vector has three parts, of which only x and y are used.
    setting = {saved ? Vector2(saved->v3.x, saved->v3.y) : setting.value, saved && saved->Active};
}
template <class T> // with a colour and `Active`
static void Set(Setting<Vector4>& setting, const Shared<T>& saved) {
    // Clear only fills `c` while nothing is saved; the next line then keeps the old value.
    // Otherwise alpha ends up as the fourth component.
    Colour c = saved ? saved->colorValue : Colour::Clear;
    setting = {saved ? Vector4{c.r, c.g, c.b, c.a} : setting.value, saved && saved->Active};
}
template <class E> // a choice of three
static void Set(Setting<E>& setting, int choice, bool overrides) {
    // A choice outside 0 to 2 leaves both the value and the override flag as they were, so a saved
    // 3 has no effect.
    if (choice >= 0 && choice < 3)
        setting = {E(choice), overrides};
}

// What was saved of an effect; `settings` takes it over. None: the effect stays as it is.
template <class E, class S, class F>
static void Take(Shared<E>& effect, const Shared<S>& saved, const F& settings) {
    if (!saved)
        return;
    E& to = UseEffect(effect);
    // The flag doesn't gate the settings: an effect that was saved as inactive still takes over
    // its values.
    to.active = saved->Active;
    settings(to, *saved);
}

void SceneVolume::SetVolume(const Shared<VolumeDataSave>& saved) {
    if (!saved || !_volume)
        return;
    _volume->weight = saved->weight;
    _volume->priority = saved->priority;
    auto& effects = _volume->effects;
    // Which Set runs depends on the type of the setting and of the saved control, so changing
    // either type can select another conversion.
    Take(effects.bloom, saved->bloomDataSave, [](auto& to, const auto& from) {
        Set(to.threshold, from.Threshold);
        Set(to.intensity, from.Intensity);
        Set(to.scatter, from.Scatter);
        Set(to.tint, from.colorTint);
        Set(to.clamp, from.Clamp);
        Set(to.highQuality, from.hightQualityFillter);
        Set(to.skippedSteps, from.SkipIterations);
        // Only the override flag is taken over. The texture itself and the saved path aren't
        // touched here.
        to.dirt.overrides = from.DirtTexture && from.DirtTexture->Active;
        Set(to.dirtIntensity, from.DirtInstensity);
    });
    Take(effects.channelMixer, saved->ChannelMixerSave, [](auto& to, const auto& from) {
        // Writes one output colour: the three sliders say how much red, green and blue go into it.
        auto set = [](const auto& out, auto& red, auto& green, auto& blue) {
            Set(red, out->red);
            Set(green, out->green);
            Set(blue, out->blue);
        };
        // At most one output colour is written, and the others keep their settings. With Red off
        // and Green and Blue both on, only Green is taken. Blue comes last and is used whenever
        // neither of the first two is active, whatever its own flag says.
        if (from.Red && from.Red->Active)
            set(from.Red, to.redFromRed, to.redFromGreen, to.redFromBlue);
        else if (from.Green && from.Green->Active)
            set(from.Green, to.greenFromRed, to.greenFromGreen, to.greenFromBlue);
        else if (from.Blue)
            set(from.Blue, to.blueFromRed, to.blueFromGreen, to.blueFromBlue);
    });
    Take(effects.colourAdjustments, saved->ColorAdsDataSave, [](auto& to, const auto& from) {
        Set(to.exposure, from.PostExposure);
        Set(to.contrast, from.Contrast);
        Set(to.filter, from.ColorFilter);
        Set(to.hueShift, from.HueShift);
        Set(to.saturation, from.Saturation);
    });
    Take(effects.splitToning, saved->SplitToningDataSave, [](auto& to, const auto& from) {
        Set(to.shadows, from.Shadows);
        Set(to.highlights, from.Highlight);
        Set(to.balance, from.Balance);
    });
    Take(effects.tonemapping, saved->tonemappingDataSave, [](auto& to, const auto& from) {
        // Goes to the overload for choices, so a mode outside 0 to 2 changes nothing.
        if (from.Mode)
            Set(to.mode, from.Mode->Inttger, from.Mode->Active);
    });
    Take(effects.vignette, saved->vignetteDataSave, [](auto& to, const auto& from) {
        Set(to.colour, from.Color);
        Set(to.centre, from.Center);
        Set(to.intensity, from.Instensity);
        Set(to.smoothness, from.Smoothness);
        Set(to.rounded, from.Rounded);
    });
    Take(effects.whiteBalance, saved->whiteBalanceDataSave, [](auto& to, const auto& from) {
        Set(to.temperature, from.Tempreature);
        Set(to.tint, from.Tine);
    });
    Take(effects.liftGammaGain, saved->liftGammaGainDataSave, [](auto& to, const auto& from) {
        Set(to.lift, from.Lift);
        Set(to.gamma, from.Gamma);
        Set(to.gain, from.Gain);
    });
    Take(effects.chromaticAberration, saved->chromaticAberrationDataSave,
         [](auto& to, const auto& from) { Set(to.intensity, from.Intensity); });
    Take(effects.colourLookup, saved->colorLookupDataSave,
         [](auto& to, const auto& from) { Set(to.contribution, from.Contribution); });
    Take(effects.shadowsMidtonesHighlights, saved->shadowsMidtonesHighlightsDataSave,
         [](auto& to, const auto& from) {
             // The three colours use the Vector4 overload, while the four limits are plain numbers
             // with an override flag each.
             Set(to.shadows, from.shadows);
             Set(to.midtones, from.midtones);
             Set(to.highlights, from.hightlights);
             Set(to.shadowsStart, from.shadowsStartLimits);
             Set(to.shadowsEnd, from.shadowsEndLimits);
             Set(to.highlightsStart, from.hightlightsStartLimits);
             Set(to.highlightsEnd, from.hightlightsEndLimits);
         });
    Take(effects.motionBlur, saved->motionBlurSaveData, [](auto& to, const auto& from) {
        // The quality is checked here because the overload for choices takes a plain number and
        // can't see a missing control.
        if (from.quality)
            Set(to.quality, from.quality->index, from.quality->Active);
        Set(to.intensity, from.intensity);
        Set(to.clamp, from.clamp);
    });
}
