// UnshObjectBehaviour: a thing that pulses, turns, shines and changes its colour with one band of the music.
// ParticleBehaviour throws particles with it.
#pragma once

#include "components/music/MusicMover.h"

namespace engine {
class Light;
class Particles;
class Renderer;
} // namespace engine

class UnshObjectBehaviour final : public MusicMover {
    DESCRIBED(UnshObjectBehaviour)

protected:
    void FirstRun() override;
    void PerFrame() override;

private:
    void ResetSet(bool state); // the music begins, or ends
    void Colours(float drive);

    bool changeColor = false, changeEmission = false, useLight = false;
    Colour colorStart, colorEnd, emissionStart, emissionEnd, lightColor;
    float lightIntensity = 0;

    bool IsOk = false;
    float quietIntensity = 0; // of the light, without music
    Ref<engine::Renderer> myObject;
    Ref<engine::Light> objectsLight;
};

class ParticleBehaviour final : public Behaviour {
    DESCRIBED(ParticleBehaviour)

    Ref<AudioController> audioController;

protected:
    void FirstRun() override;
    void PerFrame() override;

private:
    int bandFrequency = 0;
    float threshold = 0, particlesToEmit = 0; // a second
    bool enable = false;
    Ref<engine::Particles> particles;
};
