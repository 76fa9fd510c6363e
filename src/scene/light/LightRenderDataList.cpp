/*
 * Names the fields of the saved light records. LightRenderDataList stands at the top and holds the
 * others; SceneVolume reads it from JSON and writes it back. IsFogLinear() is worked out from
 * FogMode, so it is not among the fields.
 */
#include "scene/light/LightRenderDataList.h"

namespace AnimatorEditor {

DESCRIBE(LightDirect, Record,
         FIELDS(LightActive, LightType, rotation, color, mode, Intensity, IndirectMut, ShadowType,
                Strength, NearPlane, RenderMode, dropData, cullMask))
DESCRIBE(EnvirDataSave, Record,
         FIELDS(skyMatUrl, LightID, ShadowsColor, EnvirLightSource, InstensityMultipl, skyColor,
                equatorColor, groundColor, Ambient, EnviorReflectSource, ResolutionDrop, cubMap,
                CompressDrop, ReflectIntensityMul, Bounces, FogToggle, FogColor, FogMode, FogStart,
                FogEnd, FogDensity, HaloStrength, FlareFadeSpeed, FlareStrength, SpotCookie))
DESCRIBE(LightPersonDataSet, Record, FIELDS(presonData))
DESCRIBE(LightRenderDataList, Record,
         FIELDS(lightDirect, envirDataSave, volumeData, lightPersonDataSet, isOfPlace))

} // namespace AnimatorEditor
