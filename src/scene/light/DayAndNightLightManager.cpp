/*
 * Fades light, sky and fog through the four parts of a day, each lasting fadeTime seconds.
 * FirstRun finds what there is to change, makes a channel for each enabled setting and works out
 * from the server's clock where in the day it is. From then on PerFrame adds up time and Apply
 * moves each channel from its value at the start of the part towards the one in the data. Begin
 * has to read those start values after the part before was applied in full.
 */
#include "scene/light/DayAndNightLightManager.h"

#include "config/account/MainAccountData.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/MeshRenderer.h"

#include <cmath>
#include <ctime>

DESCRIBE(DayAndNightLightManager, Behaviour, FIELDS(DayAndNightDataObj, fadeTime))

using engine::Environment, engine::Material, engine::Clock;

// Frames left out between two that change something, so that every sixteenth does the work.
constexpr int Skipped = 15;

DayAndNightType DayAndNightLightManager::PhaseAt(int minute) {
    using enum DayAndNightType;
    // Minutes from 0 to 1439, in four parts of 360: 240 is night, 360 already morning, 725 noon.
    return minute < 360 ? night : minute < 720 ? morning : minute < 1080 ? noon : dusk;
}

// -- What changes --------------------------------------------------------------------------------------------------

void DayAndNightLightManager::FindTargets() {
    light = ThisNode().GetBelow<engine::Light>();
    auto isSky = [](const Ref<Material>& material) {
        return material && material->GetShader() && material->GetShader()->Name() == "sky";
    };
    // A dome, if there is one, decides alone: when its material isn't a "sky", the sky of the
    // environment isn't tried. Only the copy made below goes into ownSky, so only that is
    // destroyed at the end.
    if (auto dome = ThisNode().GetBelow<engine::MeshRenderer>()) {
        auto material = dome->GetMaterial();
        moonMaterial = isSky(material) ? material : nullptr;
    } else if (auto& sky = Environment::Now().sky; isSky(sky)) {
        ownSky = sky = sky->Copy(); // other scenes have the same one
        moonMaterial = sky;
    }
}

// Pointers to the four members of a setting, in the order of DayAndNightType, as Apply picks one
// by the number of the part.
#define PHASES(Name_)                                                                              \
    std::array {                                                                                   \
        &Data::morning##Name_, &Data::noon##Name_, &Data::dusk##Name_, &Data::night##Name_         \
    }

// A channel joins a switch, the four members with its values, and a way to read and to write the
// real thing. Begin and Apply need to know nothing else about it.
void DayAndNightLightManager::FindChannels() {
    if (light) {
        colours.push_back({&Data::enableLightColor, PHASES(LightColor),
                           [this] { return light->colour; },
                           [this](const Colour& c) { light->colour = c; }});
        numbers.push_back({&Data::enableLightIntensity, PHASES(LightIntensity),
                           [this] { return light->intensity; },
                           [this](float value) { light->intensity = value; }});
    }
    if (moonMaterial) {
        const std::tuple<bool Data::*, std::array<Colour Data::*, 4>, const char*> tints[] = {
            {&Data::enableSkyColor, PHASES(SkyColor), "_GradientSkyColor"},
            {&Data::enableHorizonColor, PHASES(HorizonColor), "_GradientHorizonColor"},
            {&Data::enableStarLayer1, PHASES(StarLayer1Color), "_StarLayer1Color"},
            {&Data::enableStarLayer2, PHASES(StarLayer2Color), "_StarLayer2Color"},
            {&Data::enableStarLayer3, PHASES(StarLayer3Color), "_StarLayer3Color"},
            {&Data::enableMoonColor, PHASES(MoonColor), "_MoonColor"}};
        // The name is captured as a pointer to a literal, which outlives this table; a reference
        // to the entry would not.
        for (const auto& [enabled, p, name] : tints)
            colours.push_back(
                {enabled, p, [this, name] { return moonMaterial->GetColour(name); },
                 [this, name](const Colour& c) { moonMaterial->SetColour(name, c); }});
        const std::tuple<bool Data::*, std::array<float Data::*, 4>, const char*> values[] = {
            {&Data::enableHorizonFadeBegin, PHASES(HorizonFadeBegin), "_GradientFadeBegin"},
            {&Data::enableHorizonFadeEnd, PHASES(HorizonFadeEnd), "_GradientFadeEnd"},
            {&Data::enableStarFadeBegin, PHASES(StarFadeBegin), "_StarFadeBegin"},
            {&Data::enableStarFadeEnd, PHASES(StarFadeEnd), "_StarFadeEnd"},
            {&Data::enableStarLayer1, PHASES(StarLayer1StarDensity), "_StarLayer1Density"},
            {&Data::enableStarLayer1, PHASES(StarLayer1StarSize), "_StarLayer1MaxRadius"},
            {&Data::enableStarLayer2, PHASES(StarLayer2StarDensity), "_StarLayer2Density"},
            {&Data::enableStarLayer2, PHASES(StarLayer2StarSize), "_StarLayer2MaxRadius"},
            {&Data::enableStarLayer3, PHASES(StarLayer3StarDensity), "_StarLayer3Density"},
            {&Data::enableStarLayer3, PHASES(StarLayer3StarSize), "_StarLayer3MaxRadius"},
            {&Data::enableMoonVerticalPosition, PHASES(MoonVerticalPosition), "_MoonHeight"},
            {&Data::enableMoonHorizontalPosition, PHASES(MoonHorizontalPosition), "_MoonAngle"},
            {&Data::enableMoonSize, PHASES(MoonSize), "_MoonRadius"},
            {&Data::enableMoonEdgeFeathering, PHASES(MoonEdgeFeathering), "_MoonEdgeFade"},
            {&Data::enableMoonHDRBloomBoost, PHASES(MoonHDRBloomBoost), "_MoonHDRBoost"}};
        for (const auto& [enabled, p, name] : values)
            numbers.push_back({enabled, p, [this, name] { return moonMaterial->GetFloat(name); },
                               [this, name](float value) { moonMaterial->SetFloat(name, value); }});
    }
    // Held by reference, so these channels go on writing to the environment that was there at the
    // start.
    auto& fog = Environment::Now().fog;
    colours.push_back({&Data::enableFog, PHASES(FogColor), [&fog] { return fog.colour; },
                       [&fog](const Colour& c) { fog.colour = c; }});
    numbers.push_back({&Data::enableFog, PHASES(FogStartDistance), [&fog] { return fog.start; },
                       [&fog](float value) { fog.start = value; }});
    numbers.push_back({&Data::enableFog, PHASES(FogEndDistance), [&fog] { return fog.end; },
                       [&fog](float value) { fog.end = value; }});
    // Channels that are off are removed for good here, so a switch changed later has no effect,
    // and what it governs is never written.
    auto isOff = [this](const auto& channel) { return !((*DayAndNightDataObj).*channel.enabled); };
    std::erase_if(colours, isOff);
    std::erase_if(numbers, isOff);
}

// -- The day ----------------------------------------------------------------------------------------------------------

void DayAndNightLightManager::FirstRun() {
    if (!DayAndNightDataObj)
        return;
    FindTargets();
    if (!light && !moonMaterial)
        return;
    FindChannels();
    isvalid = true;
    Environment::Now().fog.on = DayAndNightDataObj->enableFog;
    // It is divided by below, and would keep the loop in PerFrame from ending if it were 0.
    fadeTime = std::max(fadeTime, 0.1f);
    // All who are here see the same sky, whenever they came.
    const auto& account = MainAccountData::Instance();
    // In double, as a float can't tell single seconds apart in a number as large as a Unix time.
    const double now = account ? account->ExactServerTime() : double(std::time(nullptr));
    // A whole day is 4 * fadeTime seconds. With a fadeTime of 60 and a time of 1000, 1000 / 240
    // leaves 0.167 of a day, which is minute 240, at night.
    const double minute = std::fmod(now / (4.0 * fadeTime), 1) * 1440;
    Begin(PhaseAt(int(minute)));
    // Puts the scene fully into the present part, so that Next reads exactly that look as the
    // start of the fade to the following one.
    Apply(1);
    Next();
    // Comes after Next, which sets it to 0. Minute 240 is two thirds of the night, so with a
    // fadeTime of 60 the fade to morning goes on from second 40.
    CurTime = float(std::fmod(minute, 360) / 360) * fadeTime; // the rest of this part of the day
}

void DayAndNightLightManager::Destroyed() { Destroy(ownSky); }

void DayAndNightLightManager::Begin(DayAndNightType phase) {
    curDayAndNightType = phase;
    CurTime = 0;
    // Starts from what is there now, not from the data.
    for (auto& channel : colours)
        channel.start = channel.get();
    for (auto& channel : numbers)
        channel.start = channel.get();
}

// Night is 3, so (3 + 1) % 4 leads back to morning.
void DayAndNightLightManager::Next() { Begin(DayAndNightType((int(curDayAndNightType) + 1) % 4)); }

void DayAndNightLightManager::PerFrame() {
    if (!isvalid)
        return;
    CurTime += std::max(Clock::FrameTime(), Clock::RealFrameTime()); // also while the phone slept
    // The time was added before this, so the frames left out still count.
    if (++curframe <= Skipped)
        return;
    curframe = 0;
    // Whole days change nothing: with a fadeTime of 60, 500 seconds become 20. It also keeps the
    // loop below to three rounds at most.
    CurTime = std::fmod(CurTime, 4 * fadeTime);
    if (CurTime < fadeTime)
        return Apply(CurTime / fadeTime);
    while (CurTime >= fadeTime) {
        // Saved first, since Next clears CurTime. 130 seconds at a fadeTime of 60 finish two parts
        // and leave 10 for the third, which show at the next turn.
        const float rest = CurTime - fadeTime;
        Apply(1);
        Next();
        CurTime = rest;
        Log::Info("切换:" + EnumName(curDayAndNightType));
    }
}

void DayAndNightLightManager::Apply(float part) {
    const auto& data = *DayAndNightDataObj;
    int phase = int(curDayAndNightType);
    for (const auto& channel : colours)
        channel.set(Colour::Lerp(channel.start, data.*channel.phases[phase], part));
    for (const auto& channel : numbers)
        channel.set(std::lerp(channel.start, data.*channel.phases[phase], part));
    // After the numbers, as it reads the height and angle just written to the material.
    if (moonMaterial)
        PlaceMoon();
    // Refreshes only when the part passes a twentieth: 0.52 and 0.54 both give 10, 0.56 gives 11.
    if (int look = int(part * 20); std::exchange(looks, look) != look)
        Environment::Now().Refresh(); // which takes a moment
}

// Turns height and angle into a point on a sphere of radius 1. A height of 0.75 becomes 0.5 and
// leaves a circle of radius 0.866; an angle of 0.25 is a quarter turn, so the moon is at about (0,
// 0.5, 0.866).
void DayAndNightLightManager::PlaceMoon() const {
    float height = std::clamp(moonMaterial->GetFloat("_MoonHeight"), 0.f, 1.f) * 2 - 1;
    float angle = moonMaterial->GetFloat("_MoonAngle") * 2 * engine::Pi;
    float wide = std::sqrt(std::max(1 - height * height, 0.f));
    moonMaterial->SetVector("_MoonComputedPositionData",
                            {wide * std::cos(angle), height, wide * std::sin(angle), 0});
}
