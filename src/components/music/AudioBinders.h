// AudioBinders: things that move, shine or glow with each beat, as whoever plays the music tells them:
//
//   binder->Enter(0.8f, 0.5f); // a strong beat, half a second long
//   binder->Exit();            // all as it was
#pragma once

#include "engine/scene/Tween.h"

namespace engine {
class Light;
class Material;
} // namespace engine

class AudioBinderBase : public Behaviour {
public:
    DESCRIBED(AudioBinderBase)

    virtual void Enter(float fren, float timer); // how strong, 0 to 1; for how long
    void Exit();

protected:
    // How it is just then is how it will be again: things are placed, and lamps set, after they are made.
    virtual void Begin() {}
    virtual void End() {}
    virtual void OnBeat(float, float) {} // one that is strong, or unlike the one before
    float m_oldFren = 1;                 // 1 or -1, in turn

private:
    float oldfren = 0;
    bool isOn_ = false;
};

class ControlAudioBinder : public Record { // a part of what it does
    DESCRIBED(ControlAudioBinder)
    bool isOpen = false;
};

class TransformAudioBinder final : public AudioBinderBase {
    DESCRIBED(TransformAudioBinder)

    class PositionData final : public ControlAudioBinder {
        DESCRIBED(PositionData)
        Vector3 jumpSpeed; // how far at the strongest
    };
    class RotationData final : public ControlAudioBinder {
        DESCRIBED(RotationData)
        Vector3 Angle;
    };
    class ScaleData final : public ControlAudioBinder {
        DESCRIBED(ScaleData)
        float minScale = 0, maxScale = 1; // how much larger
    };

protected:
    void Begin() override;
    void End() override;
    void OnBeat(float fren, float timer) override;

private:
    void Move(float fren, float timer);

    Shared<PositionData> positionData = Create<PositionData>();
    Shared<RotationData> rotationData = Create<RotationData>();
    Shared<ScaleData> scaleData = Create<ScaleData>();
    int count = 2; // moves of a strong beat
    float MaxFrencet = 0.51f;
    Vector3 m_initPosition, m_initScale, m_initRotate;
};

class LightAudioBinder final : public AudioBinderBase {
    DESCRIBED(LightAudioBinder)

    class LightColorData final : public ControlAudioBinder {
        DESCRIBED(LightColorData)
        Colour LowColor, HeightColor;
    };
    class LightIntensityData final : public ControlAudioBinder {
        DESCRIBED(LightIntensityData)
        float MaxIntensity = 0, MinIntensity = 0;
    };

    void Enter(float fren, float timer) override;

protected:
    void Begin() override;
    void End() override;
    void OnBeat(float fren, float timer) override;

private:
    Shared<LightColorData> lightColorData = Create<LightColorData>();
    Shared<LightIntensityData> lightIntensityData = Create<LightIntensityData>();
    Colour oriLightColor;
    float oriIntensity = 0;
    Ref<engine::Light> GetLight;
};

class ShaderAudioBinder final : public AudioBinderBase {
    DESCRIBED(ShaderAudioBinder)

    class ShaderEmissionColorData final : public ControlAudioBinder {
        DESCRIBED(ShaderEmissionColorData)
        Ref<engine::Material> matId;
        Colour LowColor, HeightColor;
    };

    void Enter(float fren, float timer) override;

protected:
    void End() override;

private:
    Shared<ShaderEmissionColorData> shaderEmiColorData = Create<ShaderEmissionColorData>();
};
