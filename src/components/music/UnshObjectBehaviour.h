// UnshObjectBehaviour: a thing that pulses, turns, shines and changes its colour with one band of the music.
// ParticleBehaviour throws particles with it.
#pragma once

class AudioController;
namespace engine {
class Light;
class Particles;
class Renderer;
} // namespace engine

class UnshObjectBehaviour final : public Behaviour {
    DESCRIBED(UnshObjectBehaviour)

    void ResetSet(bool state); // the music begins, or ends
    Ref<AudioController> audioController;

protected:
    void Created() override;
    void PerFrame() override;

private:
    void Colours(float drive);

    int bandFrequency = 0;
    float threshold = 0; // from here on it moves
    bool X = false, Y = false, Z = false;
    float scaleMultiplier = 0;
    bool rotate = false, RotateX = false, RotateY = false, RotateZ = false;
    float speedMultiplier = 0; // degrees in a sixtieth of a second
    bool changeColor = false, changeEmission = false, useLight = false;
    Colour colorStart, colorEnd, emissionStart, emissionEnd, lightColor;
    float lightIntensity = 0;

    bool IsOk = false;
    Vector3 startScale;
    Ref<engine::Renderer> myObject;
    Ref<engine::Light> objectsLight;
};

class ParticleBehaviour final : public Behaviour {
    DESCRIBED(ParticleBehaviour)

    Ref<AudioController> audioController;

protected:
    void Created() override;
    void PerFrame() override;

private:
    int bandFrequency = 0;
    float threshold = 0, particlesToEmit = 0; // a second
    bool enable = false;
    Ref<engine::Particles> particles;
};
