/*
 * Turns the strength of the music into movement, light or glow. The base's Enter calls Begin the
 * first time, decides whether this is a beat and passes beats to OnBeat; Exit calls End, which
 * takes the effect away. Light intensity and glow follow every Enter, while movement and light
 * colour change only on beats.
 */
#include "components/music/AudioBinders.h"

#include "engine/draw/Light.h"
#include "engine/gfx/Material.h"

DESCRIBE(AudioBinderBase, Behaviour)
DESCRIBE(ControlAudioBinder, Record, FIELDS(isOpen))

void AudioBinderBase::Enter(float fren, float timer) {
    constexpr float Strong = 0.5f, Change = 0.1f;
    // Begin comes before any effect, so what it notes is the untouched state that End goes back
    // to.
    if (!std::exchange(isOn_, true))
        Begin();
    // 0.3 after 0.25 is no beat, 0.3 after 0.1 is one, and 0.6 always is.
    bool isBeat = fren > Strong || std::abs(fren - oldfren) > Change;
    // Kept also when there is no beat, so a slow rise in small steps doesn't count until it passes
    // Strong.
    oldfren = fren;
    if (!isBeat)
        return;
    m_oldFren = -m_oldFren;
    OnBeat(fren, timer);
}
// Without an Enter before it this does nothing; End would otherwise write back values that Begin
// never noted.
void AudioBinderBase::Exit() {
    if (std::exchange(isOn_, false))
        End();
}

// -- Moves -----------------------------------------------------------------------------------------------------------

DESCRIBE(TransformAudioBinder::PositionData, ControlAudioBinder, FIELDS(jumpSpeed))
DESCRIBE(TransformAudioBinder::RotationData, ControlAudioBinder, FIELDS(Angle))
DESCRIBE(TransformAudioBinder::ScaleData, ControlAudioBinder, FIELDS(minScale, maxScale))
DESCRIBE(TransformAudioBinder, AudioBinderBase,
         FIELDS(positionData, rotationData, scaleData, count, MaxFrencet))

void TransformAudioBinder::Begin() {
    m_initPosition = ThisNode().LocalPosition();
    m_initScale = ThisNode().LocalScale();
    m_initRotate = ThisNode().LocalAngles();
}

// A strong one moves there and to the other side.
void TransformAudioBinder::OnBeat(float fren, float timer) {
    // Moves of the beat before would pull at the same node.
    engine::KillTweens(this);
    // At least one move, as the time is divided by this number. With count 2 and half a second, a
    // strong beat makes two moves of 0.25 seconds each, the second with the strength negated.
    int moves = fren > MaxFrencet ? std::max(count, 1) : 1;
    float one = timer / float(moves);
    for (int i = 0; i < moves; ++i)
        engine::CallLater(this, one * float(i),
                          {this, [=, this] { Move(i % 2 ? -fren : fren, one); }});
}

void TransformAudioBinder::Move(float fren, float timer) {
    Node& node = ThisNode();
    // Starts from where the node is now, not from its first place, so a beat that cuts another
    // short doesn't make it jump.
    Vector3 place = node.LocalPosition(), angles = node.LocalAngles();
    // A move to the other side has negative strength and counts as 0 here, so it grows by minScale
    // only. With the defaults, strength 0.8 gives size 1.8.
    float size = 1 + std::lerp(scaleData->minScale, scaleData->maxScale, std::max(fren, 0.f)),
          way = fren * m_oldFren;
    engine::StartTween(this, timer, [=, this, &node](float t) {
        if (positionData->isOpen)
            node.SetLocalPosition(
                engine::Mix(place, m_initPosition + positionData->jumpSpeed * way, t));
        if (rotationData->isOpen)
            node.SetLocalRotation(Quaternion::Slerp(
                Quaternion::FromAngles(angles),
                Quaternion::FromAngles(m_initRotate + rotationData->Angle * way), t));
        // The factor is 0 at the start, 1 at half time and 0 at the end, so each full move ends at
        // the first size.
        if (scaleData->isOpen) // there and back
            node.SetLocalScale(m_initScale * std::lerp(1.f, size, 1 - std::abs(2 * t - 1)));
    });
}

void TransformAudioBinder::End() {
    // First of all, or a tween still running would write over the values put back below.
    engine::KillTweens(this);
    ThisNode().SetLocalPosition(m_initPosition);
    ThisNode().SetLocalScale(m_initScale);
    ThisNode().SetLocalAngles(m_initRotate);
}

// -- Light -----------------------------------------------------------------------------------------------------------

DESCRIBE(LightAudioBinder::LightColorData, ControlAudioBinder, FIELDS(LowColor, HeightColor))
DESCRIBE(LightAudioBinder::LightIntensityData, ControlAudioBinder,
         FIELDS(MaxIntensity, MinIntensity))
DESCRIBE(LightAudioBinder, AudioBinderBase, FIELDS(lightColorData, lightIntensityData))

void LightAudioBinder::Begin() {
    GetLight = Get<engine::Light>();
    // Without a light the other methods do nothing either.
    if (!GetLight)
        return;
    oriLightColor = GetLight->colour;
    oriIntensity = GetLight->intensity;
}
void LightAudioBinder::OnBeat(float fren, float) {
    if (GetLight && lightColorData->isOpen)
        GetLight->colour =
            Colour::Lerp(lightColorData->LowColor, lightColorData->HeightColor, fren);
}
void LightAudioBinder::Enter(float fren, float timer) {
    // The base goes first: its Begin finds the light and notes the intensity before it is changed
    // here.
    AudioBinderBase::Enter(fren, timer);
    if (GetLight && lightIntensityData->isOpen)
        GetLight->intensity =
            std::lerp(lightIntensityData->MinIntensity, lightIntensityData->MaxIntensity,
                      std::clamp(fren, 0.f, 1.f));
}
void LightAudioBinder::End() {
    if (!GetLight)
        return;
    GetLight->colour = oriLightColor;
    GetLight->intensity = oriIntensity;
}

// -- Glow ------------------------------------------------------------------------------------------------------------

DESCRIBE(ShaderAudioBinder::ShaderEmissionColorData, ControlAudioBinder,
         FIELDS(matId, LowColor, HeightColor))
DESCRIBE(ShaderAudioBinder, AudioBinderBase, FIELDS(shaderEmiColorData))

void ShaderAudioBinder::Enter(float fren, float timer) {
    AudioBinderBase::Enter(fren, timer);
    const auto& data = *shaderEmiColorData;
    // The material is optional, and End checks for it too.
    if (!data.isOpen || !data.matId)
        return;
    data.matId->SetKeyword("_EMISSION", true);
    data.matId->SetColour("_EmissionColor", Colour::Lerp(data.LowColor, data.HeightColor, fren));
}
void ShaderAudioBinder::End() {
    if (shaderEmiColorData->matId)
        shaderEmiColorData->matId->SetKeyword("_EMISSION", false);
}
