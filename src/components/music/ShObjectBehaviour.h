// ShObjectBehaviour: a thing that grows, turns, changes its colour and glows with one band of the music. Its
// materials need the shader `music` for the last two.
#pragma once

#include "components/music/MusicMover.h"

namespace engine {
class Material;
class Renderer;
} // namespace engine

class ShObjectBehaviour final : public MusicMover {
    DESCRIBED(ShObjectBehaviour)

protected:
    void FirstRun() override;
    void PerFrame() override;

private:
    Ref<engine::Renderer> myObject; // its own, unless set
    bool color = false, enableGlow = false;
    Colour colorStart, colorEnd, glowColor;
    float glowIntensity = 0;

    std::vector<Ref<engine::Material>> materials_;
};
