// ViewLights: the lights that matter in one picture, as the shaders of light.glsl take them. Things
// on different layers may have different suns; lamps are found by where they stand in the picture.
// Part of the drawing.
#pragma once

#include "engine/draw/DrawView.h"
#include "engine/gfx/ValueTable.h"

#include <vector>

namespace engine {

class DrawNumbers;
class LampShadows;
class Light;

class ViewLights {
public:
    void Begin(const DrawView& view, const std::vector<Light*>& lights);

    // The sun whose shadows are drawn; none when there is none.
    const Light* ShadowSun() const { return shadowSun_; }
    bool HasLamps() const { return !lamps_.empty(); }

    // Layers with the same lights have the same set.
    int SetOf(int layer) const { return setOfLayer_[layer]; }
    int SunCount(int set) const { return int(sets_[set].suns.size()); }
    void Describe(int set, ValueTable& values) const;

    const std::vector<const Light*>& Lamps() const { return lamps_; }

    // What all sets share. The lamps stand in the numbers, so before those are sent.
    void Write(DrawNumbers& numbers, const LampShadows& shadows);
    void Share(ValueTable& values);

private:
    struct Set {
        std::vector<const Light*> suns; // the one with shadows first
        unsigned lamps = 0;             // a bit for each
        bool operator==(const Set&) const = default;
    };
    Vector3 WayTo(const Light& sun) const;
    Vector4 Missing(const Set& set, const Light& fill) const;
    std::vector<std::uint8_t> Grid() const;

    DrawView view_;
    const Light* shadowSun_ = nullptr;
    std::vector<const Light*> suns_, lamps_;
    std::vector<Set> sets_;
    int setOfLayer_[32] = {};
    Ref<Texture> grid_;
    int lampsAt_ = 0, squaresAt_ = 0;
};

} // namespace engine
