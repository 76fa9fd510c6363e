// VolumeDataSave: what a saved scene does to the picture: twelve effects, of which any can be missing. A new
// effect has all its controls, off and at zero.
#pragma once

#include "scene/light/LightWidgets.h"

namespace AnimatorEditor {

// Holds the picture settings of a saved scene as a tree of plain records. VolumeDataSave is the
// root and points to one record per effect; each effect derives from DataSaveBase and owns its
// controls. There are two levels of switches: Active here belongs to the whole effect, while the
// controls carry their own flag, which decides whether a single value overrides.
// SceneVolume::SetVolume copies the tree into the live volume, and SceneVolume::AsItIs builds one
// with bloom alone.
class DataSaveBase : public Record {
    DESCRIBED(DataSaveBase)
    bool Active = false; // the whole of it
};

// What goes into one colour.
class ChannelMixerRGBSET final : public Record {
    DESCRIBED(ChannelMixerRGBSET)
    bool Active = false;
    // The shares of red, green and blue that make up this one output colour. Each slider has its
    // own override flag besides the Active above.
    Shared<SliderScatter> red = Create<SliderScatter>(), green = Create<SliderScatter>(),
                          blue = Create<SliderScatter>();
};

// One colour control of lift, gamma or gain. The colour's four components become the Vector4 of
// the live setting.
class CommonLiftGammaGainSet final : public DataSaveBase {
    DESCRIBED(CommonLiftGammaGainSet)
    float sliderValue = 0; // kept only
    // Starts with the colour Clear, and with Active false it doesn't override anything.
    Colour colorValue = Colour::Clear;
};

// The one effect that SceneVolume::AsItIs also fills, through Threshold, Intensity and Scatter. It
// follows those pointers without a test and relies on them being created here.
class BloomDataSave final : public DataSaveBase {
    DESCRIBED(BloomDataSave)
    Shared<InputThreshold> Threshold = Create<InputThreshold>(),
                           Intensity = Create<InputThreshold>();
    Shared<SliderScatter> Scatter = Create<SliderScatter>();
    Shared<ColorTint> colorTint = Create<ColorTint>();
    Shared<InputThreshold> Clamp = Create<InputThreshold>();
    Shared<ToggleHQF> hightQualityFillter = Create<ToggleHQF>();
    // A slider holds a float, so SetVolume clamps it and cuts it to a whole number.
    Shared<SliderScatter> SkipIterations = Create<SliderScatter>();
    // SetVolume reads only its Active flag.
    Shared<PathDirt> DirtTexture = Create<PathDirt>();
    Shared<InputThreshold> DirtInstensity = Create<InputThreshold>();
};

// Exposure is a typed number, the filter a colour, and the remaining three are sliders.
class ColorAdsDataSave final : public DataSaveBase {
    DESCRIBED(ColorAdsDataSave)
    Shared<InputThreshold> PostExposure = Create<InputThreshold>();
    Shared<SliderScatter> Contrast = Create<SliderScatter>();
    Shared<ColorTint> ColorFilter = Create<ColorTint>();
    Shared<SliderScatter> HueShift = Create<SliderScatter>(), Saturation = Create<SliderScatter>();
};

class VignetteDataSave final : public DataSaveBase {
    DESCRIBED(VignetteDataSave)
    Shared<ColorTint> Color = Create<ColorTint>();
    // Three components are stored, but only x and y reach the vignette's centre.
    Shared<V3ToInput> Center = Create<V3ToInput>();
    Shared<SliderScatter> Instensity = Create<SliderScatter>(),
                          Smoothness = Create<SliderScatter>();
    Shared<ToggleHQF> Rounded = Create<ToggleHQF>();
};

// Mode's number is used as an enum value if it is 0, 1 or 2, and is ignored otherwise.
class TonemappingDataSave final : public DataSaveBase {
    DESCRIBED(TonemappingDataSave)
    Shared<DropToLayerMask> Mode = Create<DropToLayerMask>();
};

class WhiteBalanceDataSave final : public DataSaveBase {
    DESCRIBED(WhiteBalanceDataSave)
    Shared<SliderScatter> Tempreature = Create<SliderScatter>(), Tine = Create<SliderScatter>();
};

// Only the first that is active counts.
class ChannelMixerDataSave final : public DataSaveBase {
    // SetVolume tests Red, then Green, and falls back to Blue, so the order matters when several
    // are switched on.
    DESCRIBED(ChannelMixerDataSave)
    Shared<ChannelMixerRGBSET> Red = Create<ChannelMixerRGBSET>(),
                               Green = Create<ChannelMixerRGBSET>(),
                               Blue = Create<ChannelMixerRGBSET>();
};

// Both colours and the balance override separately.
class SplitToningDataSave final : public DataSaveBase {
    DESCRIBED(SplitToningDataSave)
    Shared<ColorTint> Shadows = Create<ColorTint>(), Highlight = Create<ColorTint>();
    Shared<SliderScatter> Balance = Create<SliderScatter>();
};

// All three share one type and differ only in the setting they are copied to.
class LiftGammaGainDataSave final : public DataSaveBase {
    DESCRIBED(LiftGammaGainDataSave)
    Shared<CommonLiftGammaGainSet> Lift = Create<CommonLiftGammaGainSet>(),
                                   Gamma = Create<CommonLiftGammaGainSet>(),
                                   Gain = Create<CommonLiftGammaGainSet>();
};

class ChromaticAberrationDataSave final : public DataSaveBase {
    DESCRIBED(ChromaticAberrationDataSave)
    Shared<SliderScatter> Intensity = Create<SliderScatter>();
};

class ColorLookupDataSave final : public DataSaveBase {
    DESCRIBED(ColorLookupDataSave)
    Shared<SliderScatter> Contribution = Create<SliderScatter>();
};

class ShadowsMidtonesHighlightsDataSave final : public DataSaveBase {
    DESCRIBED(ShadowsMidtonesHighlightsDataSave)
    Shared<SliderAndColorScatter> shadows = Create<SliderAndColorScatter>(),
                                  midtones = Create<SliderAndColorScatter>(),
                                  hightlights = Create<SliderAndColorScatter>();
    // Where the shadows end and the highlights begin, as four separate numbers, so each limit can
    // override without the others.
    Shared<InputThreshold> shadowsStartLimits = Create<InputThreshold>(),
                           shadowsEndLimits = Create<InputThreshold>(),
                           hightlightsStartLimits = Create<InputThreshold>(),
                           hightlightsEndLimits = Create<InputThreshold>();
};

// The quality is taken by its index, of which 0 to 2 are accepted.
class MotionBlurSaveData final : public DataSaveBase {
    DESCRIBED(MotionBlurSaveData)
    Shared<DropOptions> quality = Create<DropOptions>();
    Shared<SliderScatter> intensity = Create<SliderScatter>(), clamp = Create<SliderScatter>();
};

class VolumeDataSave final : public Record {
    // A volume that was saved without a weight gets 0 here, whereas AsItIs writes 1 when there is
    // no volume to read.
    DESCRIBED(VolumeDataSave)
    float weight = 0, priority = 0;
    // The effects start as null, unlike the controls inside them. Null means that nothing was
    // saved, and the live effect then stays as it is, which differs from one saved with Active
    // false.
    Shared<BloomDataSave> bloomDataSave;
    // The member has the same name as its type, so the type must be qualified; inside the class
    // the bare name would mean the member.
    Shared<AnimatorEditor::ColorAdsDataSave> ColorAdsDataSave;
    Shared<VignetteDataSave> vignetteDataSave;
    Shared<TonemappingDataSave> tonemappingDataSave;
    Shared<WhiteBalanceDataSave> whiteBalanceDataSave;
    Shared<ChannelMixerDataSave> ChannelMixerSave;
    Shared<AnimatorEditor::SplitToningDataSave> SplitToningDataSave;
    Shared<LiftGammaGainDataSave> liftGammaGainDataSave;
    Shared<ChromaticAberrationDataSave> chromaticAberrationDataSave;
    Shared<ColorLookupDataSave> colorLookupDataSave;
    Shared<ShadowsMidtonesHighlightsDataSave> shadowsMidtonesHighlightsDataSave;
    Shared<MotionBlurSaveData> motionBlurSaveData;
};

} // namespace AnimatorEditor
