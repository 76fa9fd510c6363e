/*
 * Lists the fields of each saved picture type for the engine's description system, so the types
 * can be handled by name. Every entry gives the type, its base and its own fields, and the bases
 * mirror those in the header. The names are the members' own, odd spellings included, so a member
 * that is renamed or added there needs the same change here.
 */
#include "scene/light/VolumeDataSave.h"

namespace AnimatorEditor {

// Active is listed once here, and the effects refer to it through their base. ChannelMixerRGBSET
// derives from Record directly and so has to list its own.
DESCRIBE(DataSaveBase, Record, FIELDS(Active))
DESCRIBE(ChannelMixerRGBSET, Record, FIELDS(Active, red, green, blue))
DESCRIBE(CommonLiftGammaGainSet, DataSaveBase, FIELDS(sliderValue, colorValue))
DESCRIBE(BloomDataSave, DataSaveBase,
         FIELDS(Threshold, Intensity, Scatter, colorTint, Clamp, hightQualityFillter,
                SkipIterations, DirtTexture, DirtInstensity))
DESCRIBE(ColorAdsDataSave, DataSaveBase,
         FIELDS(PostExposure, Contrast, ColorFilter, HueShift, Saturation))
DESCRIBE(VignetteDataSave, DataSaveBase, FIELDS(Color, Center, Instensity, Smoothness, Rounded))
DESCRIBE(TonemappingDataSave, DataSaveBase, FIELDS(Mode))
DESCRIBE(WhiteBalanceDataSave, DataSaveBase, FIELDS(Tempreature, Tine))
DESCRIBE(ChannelMixerDataSave, DataSaveBase, FIELDS(Red, Green, Blue))
DESCRIBE(SplitToningDataSave, DataSaveBase, FIELDS(Shadows, Highlight, Balance))
DESCRIBE(LiftGammaGainDataSave, DataSaveBase, FIELDS(Lift, Gamma, Gain))
DESCRIBE(ChromaticAberrationDataSave, DataSaveBase, FIELDS(Intensity))
DESCRIBE(ColorLookupDataSave, DataSaveBase, FIELDS(Contribution))
DESCRIBE(ShadowsMidtonesHighlightsDataSave, DataSaveBase,
         FIELDS(shadows, midtones, hightlights, shadowsStartLimits, shadowsEndLimits,
                hightlightsStartLimits, hightlightsEndLimits))
DESCRIBE(MotionBlurSaveData, DataSaveBase, FIELDS(quality, intensity, clamp))
DESCRIBE(VolumeDataSave, Record,
         FIELDS(weight, priority, bloomDataSave, ColorAdsDataSave, vignetteDataSave,
                tonemappingDataSave, whiteBalanceDataSave, ChannelMixerSave, SplitToningDataSave,
                liftGammaGainDataSave, chromaticAberrationDataSave, colorLookupDataSave,
                shadowsMidtonesHighlightsDataSave, motionBlurSaveData))

} // namespace AnimatorEditor
