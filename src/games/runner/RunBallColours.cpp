#include "games/runner/RunBallColours.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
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
    auto came = [=, this](bool isThere) {
        auto picture = isThere ? ResourceManager::GetInstance()->LoadTextureByBundle(lookup)
                               : Ref<engine::Texture>();
        if (picture)
            RecordManager::SetFilter(*colorLookup, picture);
    };
    DownLoadController::GetInstance()->Download(lookup, Callback<bool>(this, came), DownType::Lut,
                                                true);
}

void RunBallColours::PerFrame() {
    constexpr float Seconds = 100 / 60.f, Steps = 16; // each costs the picture some time
    const float step = Clock::FrameTime() / Seconds;
    part_ = std::clamp(part_ + (isShown_ ? step : -step), 0.f, 1.f);
    colorLookup->contribution.Set(std::round(part_ * Steps) / Steps);
}
