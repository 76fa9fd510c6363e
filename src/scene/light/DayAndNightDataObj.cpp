/*
 * Tells the Record base which settings a day has: first the switches and the fade time, then the
 * values, four to a setting. The names have to match the members that the header declares with its
 * own PHASES.
 */
#include "scene/light/DayAndNightDataObj.h"

// Joins the part of the day to the front of a name: PHASES(MoonSize) lists morningMoonSize,
// noonMoonSize, duskMoonSize and nightMoonSize.
#define PHASES(Name_) FIELDS(morning##Name_, noon##Name_, dusk##Name_, night##Name_)

DESCRIBE(DayAndNightDataObj, Record,
         FIELDS(enableLightColor, enableLightIntensity, enableSkyColor, enableHorizonColor,
                enableHorizonFadeBegin, enableHorizonFadeEnd, enableStarFadeBegin,
                enableStarFadeEnd, enableStarLayer1, enableStarLayer2, enableStarLayer3,
                enableMoonColor, enableMoonVerticalPosition, enableMoonHorizontalPosition,
                enableMoonSize, enableMoonEdgeFeathering, enableMoonHDRBloomBoost, enableFog,
                fadeTime),
         PHASES(LightColor), PHASES(LightIntensity), PHASES(SkyColor), PHASES(HorizonColor),
         PHASES(HorizonFadeBegin), PHASES(HorizonFadeEnd), PHASES(StarFadeBegin),
         PHASES(StarFadeEnd), PHASES(StarLayer1Color), PHASES(StarLayer1StarDensity),
         PHASES(StarLayer1StarSize), PHASES(StarLayer2Color), PHASES(StarLayer2StarDensity),
         PHASES(StarLayer2StarSize), PHASES(StarLayer3Color), PHASES(StarLayer3StarDensity),
         PHASES(StarLayer3StarSize), PHASES(MoonColor), PHASES(MoonVerticalPosition),
         PHASES(MoonHorizontalPosition), PHASES(MoonSize), PHASES(MoonEdgeFeathering),
         PHASES(MoonHDRBloomBoost), PHASES(FogColor), PHASES(FogStartDistance),
         PHASES(FogEndDistance))
