/*
 * Holds one touch on the screen and shifts it sideways by how far the runner is from the next
 * platform. Down must come before Steer, which only moves the touch.
 */
#include "tour/games/HoppingFinger.h"

#include "engine/gfx/Graphics.h"
#include "engine/input/Touch.h"
#include "games/runner/RunBallGround.h"
#include "games/runner/RunBallMgr.h"
#include "games/runner/RunPlayer.h"

using engine::Graphics, engine::Touch;

void HoppingFinger::Down() {
    if (std::exchange(isDown_, true))
        return;
    place_ = {float(Graphics::Width()) * 0.5f, float(Graphics::Height()) * 0.6f};
    Touch::Down(place_);
}
void HoppingFinger::Up() {
    isDown_ = false;
    Touch::Up();
}

void HoppingFinger::Steer(float aside) {
    auto game = GMEditor::RunBallMgr::Instance();
    const auto& entries = game->Level()->musicTLDatas;
    // Ends at the first entry whose time is still to come, or at the last one.
    int next = 1;
    while (next + 1 < int(entries.size()) && entries[next]->frontTime <= game->SongTime())
        ++next;
    const float there = game->Ground(next)->ThisNode().LocalPosition().x + aside;
    // On a short side of 1080 pixels, one unit of distance moves the finger 390 pixels a second,
    // or 6.5 in a frame of 1/60 s.
    const float pixels =
        390 * Clock::FrameTime() * float(std::min(Graphics::Width(), Graphics::Height())) / 1080;
    place_.x += (there - game->GetRunPlayer()->ThisNode().LocalPosition().x) * pixels;
    Touch::Move(place_);
}
