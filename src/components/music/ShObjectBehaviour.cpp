/*
 * Passes the drive of one band to the materials of a thing, on top of the growing and turning it
 * inherits. FirstRun sets the fixed colours once, and PerFrame then changes only the intensities.
 */
#include "components/music/ShObjectBehaviour.h"

#include "components/music/AudioController.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"

DESCRIBE(ShObjectBehaviour, MusicMover,
         FIELDS(myObject, color, enableGlow, colorStart, colorEnd, glowColor, glowIntensity))

void ShObjectBehaviour::FirstRun() {
    // Goes first, as Move needs the startScale and Drive the audioController it sets.
    MusicMover::FirstRun();
    if (!myObject)
        myObject = Get<engine::Renderer>();
    if (myObject)
        materials_ = myObject->OwnMaterials();
    for (const auto& material : materials_) {
        material->SetColour("originalColor", colorStart);
        material->SetColour("objectiveColor", colorEnd);
        material->SetColour("glowColor", glowColor);
    }
}

void ShObjectBehaviour::PerFrame() {
    if (!audioController)
        return;
    const float drive = Drive();
    Move(drive);
    for (const auto& material : materials_) {
        // With `color` off its intensity is left alone, while the glow is written as 0.
        if (color)
            material->SetFloat("colorIntensity", drive);
        material->SetFloat("glowIntensity", enableGlow ? glowIntensity * drive : 0);
    }
}
