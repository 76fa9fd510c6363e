// DayAndNightDataObj: how a place looks in the morning, at noon, at dusk and by night. What isn't enabled stays as the
// scene has it.
#pragma once

// The order counts: DayAndNightLightManager uses the number of a part as an index into its arrays
// of four, and steps from one to the next by adding 1, with morning after night.
ENUM(DayAndNightType, morning, noon, dusk, night)

class DayAndNightDataObj final : public Record {
    // PHASES declares a setting once for each part of the day, so PHASES(float, MoonSize) makes
    // four floats, from morningMoonSize to nightMoonSize, which start at 0.
    DESCRIBED(DayAndNightDataObj)

#define PHASES(Kind_, Name_)                                                                       \
    Kind_ morning##Name_{}, noon##Name_{}, dusk##Name_{}, night##Name_ {}
    bool enableLightColor = false, enableLightIntensity = false;
    PHASES(Colour, LightColor);
    PHASES(float, LightIntensity);

    bool enableSkyColor = false, enableHorizonColor = false;
    bool enableHorizonFadeBegin = false, enableHorizonFadeEnd = false;
    PHASES(Colour, SkyColor);
    PHASES(Colour, HorizonColor);
    PHASES(float, HorizonFadeBegin);
    PHASES(float, HorizonFadeEnd);

    // The switch of a star layer covers three settings at once: its colour, its density and the
    // size of its stars.
    bool enableStarFadeBegin = false, enableStarFadeEnd = false;
    bool enableStarLayer1 = false, enableStarLayer2 = false, enableStarLayer3 = false;
    PHASES(float, StarFadeBegin);
    PHASES(float, StarFadeEnd);
    PHASES(Colour, StarLayer1Color);
    PHASES(float, StarLayer1StarDensity);
    PHASES(float, StarLayer1StarSize);
    PHASES(Colour, StarLayer2Color);
    PHASES(float, StarLayer2StarDensity);
    PHASES(float, StarLayer2StarSize);
    PHASES(Colour, StarLayer3Color);
    PHASES(float, StarLayer3StarDensity);
    PHASES(float, StarLayer3StarSize);

    bool enableMoonColor = false, enableMoonVerticalPosition = false;
    bool enableMoonHorizontalPosition = false, enableMoonSize = false;
    bool enableMoonEdgeFeathering = false, enableMoonHDRBloomBoost = false;
    PHASES(Colour, MoonColor);
    PHASES(float, MoonVerticalPosition); // both from 0 to 1
    PHASES(float, MoonHorizontalPosition);
    PHASES(float, MoonSize);
    PHASES(float, MoonEdgeFeathering);
    PHASES(float, MoonHDRBloomBoost);

    // More than the other switches do: it also turns the fog of the scene on or off when the
    // manager starts.
    bool enableFog = false;
    PHASES(Colour, FogColor);
    PHASES(float, FogStartDistance);
    PHASES(float, FogEndDistance);
#undef PHASES

    float fadeTime = 5; // kept only
};
