// DayAndNightLightManager: a day that goes round: morning, noon, dusk and night fade into one another. It stands on
// the sky of a scene, above its sun:
//
//   /Sky: {DayAndNightLightManager: {fadeTime: 60, DayAndNightDataObj: {enableLightColor: true, ...}}}
#pragma once

#include "scene/light/DayAndNightDataObj.h"

#include <array>
#include <functional>

namespace engine {
class Light;
class Material;
} // namespace engine

class DayAndNightLightManager final : public Behaviour {
    DESCRIBED(DayAndNightLightManager)

    static DayAndNightType PhaseAt(int minute); // of a day of 1440
    DayAndNightType Phase() const { return curDayAndNightType; }

protected:
    void FirstRun() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    using Data = ::DayAndNightDataObj;
    template <class T>
    struct Channel { // one thing that changes
        bool Data::* enabled;
        std::array<T Data::*, 4> phases;
        std::function<T()> get;
        std::function<void(const T&)> set;
        T start{};
    };
    void FindChannels();
    void FindTargets();
    void Begin(DayAndNightType phase);
    void Next();
    void Apply(float part);
    void PlaceMoon() const;

    Shared<Data> DayAndNightDataObj;
    float fadeTime = 360; // seconds for each

    Ref<engine::Light> light;
    Ref<engine::Material> moonMaterial; // the sky
    Ref<engine::Material> ownSky;       // if it is a copy for this place
    std::vector<Channel<Colour>> colours;
    std::vector<Channel<float>> numbers;
    DayAndNightType curDayAndNightType = DayAndNightType::morning;
    float CurTime = 0;
    bool isvalid = false;
    int curframe = 15; // it looks again in one frame of 16
    int looks = 0;     // at the light from the sky, in this part of the day
};
