/*
 * Lets size, angle, colours and light follow one band while the room's music plays. PerFrame first
 * has ResetSet notice a beginning or an end, then drives the thing through Move and Colours; at
 * the end size, colours and light go back, but not the angle. ParticleBehaviour works on its own
 * and turns the level into a rate of particles.
 */
#include "components/music/UnshObjectBehaviour.h"

#include "components/music/AudioController.h"
#include "components/music/AudioPatCommonMono.h"
#include "engine/draw/Light.h"
#include "engine/draw/Particles.h"
#include "engine/gfx/Material.h"

DESCRIBE(UnshObjectBehaviour, MusicMover,
         FIELDS(changeColor, changeEmission, useLight, colorStart, colorEnd, emissionStart,
                emissionEnd, lightColor, lightIntensity))
DESCRIBE(ParticleBehaviour, Behaviour, FIELDS(bandFrequency, threshold, particlesToEmit, enable))

void UnshObjectBehaviour::FirstRun() {
    MusicMover::FirstRun();
    myObject = Get<engine::Renderer>();
    objectsLight = Get<engine::Light>();
    if (objectsLight) {
        objectsLight->SetEnabled(useLight);
        objectsLight->colour = lightColor;
    }
    // IsOk is still false, so this sets the starting colours without touching the light's
    // intensity.
    Colours(0);
}

void UnshObjectBehaviour::ResetSet(bool state) {
    // Stores the new state and compares the old one, so the rest runs only when the music begins
    // or ends.
    if (std::exchange(IsOk, state) == state)
        return;
    if (state) {
        // Must be read before Colours overwrites it later in the same frame.
        quietIntensity = objectsLight ? objectsLight->intensity : 0;
        return;
    }
    ThisNode().SetLocalScale(startScale);
    Colours(0);
    if (objectsLight)
        objectsLight->intensity = quietIntensity;
}

void UnshObjectBehaviour::PerFrame() {
    // Comes before the check below, because it is what updates IsOk.
    ResetSet(AudioPatCommonMono::GetInstance()->IsPlaying());
    if (!IsOk || !audioController)
        return;
    float drive = Drive();
    Move(drive);
    Colours(drive);
}

void UnshObjectBehaviour::Colours(float drive) {
    if (IsOk && useLight && objectsLight)
        objectsLight->intensity = lightIntensity * drive;
    if (!myObject || !(changeColor || changeEmission))
        return;
    auto material = myObject->OwnMaterial();
    if (material && changeColor)
        material->SetColour("_BaseColor", Colour::Lerp(colorStart, colorEnd, drive));
    if (material && changeEmission)
        material->SetColour("_EmissionColor", Colour::Lerp(emissionStart, emissionEnd, drive));
}

void ParticleBehaviour::FirstRun() {
    particles = Get<engine::Particles>();
    if (!audioController)
        audioController = AudioPatCommonMono::GetInstance()->Levels();
}
void ParticleBehaviour::PerFrame() {
    if (!particles || !audioController)
        return;
    float level = audioController->Level(bandFrequency);
    // The rate alone starts and stops the particles. Asking for a level above 0 keeps a threshold
    // of 0 from throwing them in silence.
    particles->emits = true;
    particles->rate = enable && level > 0 && level >= threshold ? particlesToEmit : 0;
}
