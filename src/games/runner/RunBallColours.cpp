/*
 * Fades a colour lookup in and out over the whole picture: Show and Hide set the direction, and
 * PerFrame moves the strength that way, so a change of mind midway turns round from where it is.
 */
#include "games/runner/RunBallColours.h"

#include "assets/download/Fetch.h"
#include "engine/draw/Volume.h"
#include "media/RecordManager.h"

DESCRIBE(RunBallColours, Behaviour)

void RunBallColours::Created() {
    auto volume = ThisNode().Add<engine::Volume>();
    volume->priority = 100; // over the room's own
    colorLookup = volume->effects.colourLookup = Create<engine::ColourLookup>();
    colorLookup->contribution.Set(0);
}

void RunBallColours::Show(const std::string& lookup) {
    isShown_ = true;
    auto came = [this](const Ref<engine::Texture>& picture) {
        if (picture)
            RecordManager::SetFilter(*colorLookup, picture);
    };
    FetchTexture(lookup, DownType::Lut, {this, came});
}

void RunBallColours::PerFrame() {
    constexpr float Seconds = 100 / 60.f, Steps = 16; // each costs the picture some time
    const float step = Clock::FrameTime() / Seconds;
    part_ = std::clamp(part_ + (isShown_ ? step : -step), 0.f, 1.f);
    // A part_ of 0.4 makes 6.4 steps, rounded to 6, so 0.375 is set.
    colorLookup->contribution.Set(std::round(part_ * Steps) / Steps);
}
