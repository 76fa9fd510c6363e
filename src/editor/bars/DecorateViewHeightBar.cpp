/*
 * Listeners keep one flag for each button, and PerFrame turns the flags into
 * MoveDecorateViewHeight messages, so the camera is moved by whoever hears them. Jump and Back
 * only change the place and width of the bar.
 */
#include "editor/bars/DecorateViewHeightBar.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/HoldButton.h"

DESCRIBE(DecorateViewHeightBar, Behaviour, FIELDS(up, down), METHODS(Jump, Back))

void DecorateViewHeightBar::Created() {
    auto hear = [this](const Ref<HoldButton>& button, bool& isHeld) {
        button->held.Add({this, [this, &isHeld](bool now) {
                              isHeld = now;
                              // A press or release of either button starts the speed from zero
                              // again, also for the other one if it is still held.
                              curtime = 0;
                          }});
    };
    hear(up, pointup);
    hear(down, pointdown);
}

static void Place(Node& bar, float x, float width) {
    auto& area = bar.Rectangle();
    area.SetAnchoredPosition({x, area.AnchoredPosition().y});
    area.SetWidth(width);
}
void DecorateViewHeightBar::Jump() { Place(ThisNode(), -220, 440); }
void DecorateViewHeightBar::Back() { Place(ThisNode(), -120, 240); }

void DecorateViewHeightBar::PerFrame() {
    constexpr float speedup = 0.15f, usualFrames = 60; // in a second
    if (!pointup && !pointdown)
        return;
    curtime += Clock::FrameTime() * speedup;
    // At 60 frames a second the last two factors cancel out: after one second held, a frame moves
    // by 0.15.
    float way = curtime * Clock::FrameTime() * usualFrames;
    if (pointup)
        Watcher::Dispatch(MoxEventType::MoveDecorateViewHeight, Vector3::Up * way);
    if (pointdown)
        Watcher::Dispatch(MoxEventType::MoveDecorateViewHeight, Vector3::Down * way);
}
