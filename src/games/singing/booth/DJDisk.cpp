/*
 * Turns a progress from 0 to 1 into the angles of the record, and a finger's drag back into such a
 * progress. OnDrag only notes the direction; PerFrame then moves the progress at a fixed rate, and
 * End seeks the music there when the finger lifts or the component is disabled.
 */
#include "games/singing/booth/DJDisk.h"

#include "chat/voice/PersonalChatVoice.h"
#include "engine/controls/TimeRing.h"
#include "games/singing/BoothSongs.h"
#include "games/singing/booth/DJSound.h"

DESCRIBE(DJDisk, Behaviour, FIELDS(Ring, PrograssRect, RotationAlbum))

void DJDisk::UpdataPrograss(float progress) {
    constexpr float turns = 10; // of the record, in a song
    currentPrograss = std::clamp(progress, 0.f, 1.f);
    Ring->SetValue(currentPrograss);
    PrograssRect->SetLocalAngles({0, 0, -360 * currentPrograss});
    RotationAlbum->SetLocalAngles({0, 0, -360 * turns * currentPrograss});
}

void DJDisk::OnBeginDrag(const engine::PointerEvent& event) {
    if (finger_ || !BoothSongs::Get()->Playing())
        return;
    finger_ = event.pointer;
    last_ = event.PositionIn(ThisNode());
    PersonalChatVoice::Instance()->MusicPuase({});
}

void DJDisk::OnDrag(const engine::PointerEvent& event) {
    if (finger_ != event.pointer)
        return;
    const Vector2 now = event.PositionIn(ThisNode()), before = std::exchange(last_, now);
    // The cross product of the two positions: from (0, 1) to (1, 0) it is 0 * 0 - 1 * 1 = -1, a
    // turn to the right.
    const float turn = before.x * now.y - before.y * now.x; // below 0 with the clock
    if (turn == 0)
        return;
    hasMoved_ = true;
    // isForward_ is empty when a drag begins, so the first turn starts a sound whichever way it
    // goes; after that only a change of direction does.
    if (isForward_ != (turn < 0)) {
        isForward_ = turn < 0;
        DJSound::Scratch(*isForward_);
    }
}

void DJDisk::PerFrame() {
    constexpr float speed = 0.5f; // songs a second
    const float passed = float(Clock::FrameTime());
    resetTimeFloat = std::max(0.f, resetTimeFloat - passed);
    // Taking the flag back each frame makes the record stop under a finger that rests.
    if (!std::exchange(hasMoved_, false))
        return;
    UpdataPrograss(currentPrograss + (*isForward_ ? speed : -speed) * passed);
    turned(currentPrograss);
}

void DJDisk::OnEndDrag(const engine::PointerEvent& event) {
    if (finger_ == event.pointer)
        End();
}
void DJDisk::Disabled() { End(); }

void DJDisk::End() {
    // OnEndDrag and Disabled both come here; without a finger on the record there is nothing to
    // seek or resume.
    if (!std::exchange(finger_, {}))
        return;
    hasMoved_ = false;
    isForward_.reset();
    DJSound::Rest();
    auto song = BoothSongs::Get()->Playing();
    if (!song)
        return;
    resetTimeFloat = 0.2f;
    auto voice = PersonalChatVoice::Instance();
    voice->MediaPosition(std::uint64_t(currentPrograss * float(song->duration)), {});
    voice->MusicResume({});
    released();
}
