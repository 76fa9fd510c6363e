/*
 * Turns the screen and holds the player behind the load mask meanwhile. ScreenOrientation notes
 * the wanted shape, raises the mask, asks the device to turn and leaves the rest to a timer, whose
 * UpdateTime compares the device with isLandscape. Complete then runs the stored callback, which
 * calls the caller's action, tells everybody and takes the mask away. There is one callback and
 * one timer, so a new turn replaces the one that is waiting.
 */
#include "ui/mvc/LandScapeChange.h"

#include "engine/device/Device.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Frame.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

using brask::TimeManager;
using brask::uikit::Emvc;
using brask::uikit::UIManager;
using engine::Device;
using engine::Orientation;

PerWorld<bool> LandScapeChange::isLandscape;
PerWorld<Callback<>> LandScapeChange::callabck;
PerWorld<Shared<brask::InGameTimer>> LandScapeChange::readygameTimer;

// Of the first second, so much is left when the client stops waiting for a screen that doesn't turn.
constexpr float LeftWhenGivingUp = 0.4f;

void LandScapeChange::ScreenOrientation(bool isHorizontal, const Callback<>& action) {
    if (isHorizontal == *isLandscape) {
        Log::Info("LandScapeChangedef:" + ToText(isHorizontal));
        action();
        return;
    }
    *isLandscape = isHorizontal;
    Log::Info("LandScapeChangeHorizontal:" + ToText(isHorizontal));
    auto bus = Emvc::Inst()->EventBus();
    bus->Broadcast(GameCustomEvent::OPEN_LOADMASK_VIEW);
    engine::Pointers::ReleaseAll(); // a resting finger would drag right across the turned screen
    Device::SetOrientation(isHorizontal ? Orientation::LandscapeLeft : Orientation::Portrait);
    UIManager::Inst()->SetRootCanvasScaler(isHorizontal);
    // Runs after this function has returned, so [=] copies the action and the bus.
    UpdateLandScapeChange([=] {
        // The mask goes even if the action fails.
        engine::Guarded("after a turn of the screen", [&] { action(); });
        // Guarded apart from the action, so that a failure in either one still lets the mask go.
        engine::Guarded("after a turn of the screen",
                        [&] { bus->Broadcast(GameCustomEvent::LandScapeChange, isHorizontal); });
        bus->Broadcast(GameCustomEvent::CLOASE_LOADMASK_VIEW);
    });
}

void LandScapeChange::UpdateLandScapeChange(const Callback<>& action) {
    *callabck = action;
    StartGameDoajiShi(&UpdateTime);
}

void LandScapeChange::StartGameDoajiShi(const Callback<float>& update) {
    // Stops the timer of an earlier turn, or two would run and the older one could no longer be
    // reached.
    CloseReadyTime();
    // False: in game time one long frame doesn't end the wait.
    *readygameTimer = TimeManager::Instance()->CreateTimer(1, false);
    (*readygameTimer)
        ->SetWrapMode(TIMER_WRAP_MODE::Loop)
        ->SetUpdateCallbackInterval(0)
        ->RegisterUpdateCallback(update)
        ->Start();
}

void LandScapeChange::UpdateTime(float t) {
    Orientation now = Device::GetOrientation();
    bool isWide = now == Orientation::LandscapeLeft || now == Orientation::LandscapeRight;
    if (isWide == *isLandscape) {
        Log::Info("LandScapeChange:" + EnumName(now));
        Complete();
    } else if (t <= LeftWhenGivingUp) {
        Log::Warning("LandScapeChange:重新设置");
        Complete();
    }
}

void LandScapeChange::Complete() {
    // Before the callback: if that asks for another turn, closing afterwards would stop the new
    // timer.
    CloseReadyTime();
    std::exchange(*callabck, {})(); // it may ask for the next turn
}

void LandScapeChange::CloseReadyTime() {
    // Emptied first, so a second call finds nothing to stop.
    if (auto timer = std::exchange(*readygameTimer, nullptr)) {
        timer->Stop();
        timer->Clear();
    }
}

void LandScapeChange::setScreenOrientation(bool orientation) {
    if (auto called = Device::Call("setScreenOrientation", orientation); !called)
        Log::Warning(called.error());
}

bool LandScapeChange::getScreenOrientation() {
    auto answer = Device::Call("getScreenOrientation");
    if (!answer)
        Log::Warning(answer.error());
    // A failed call gives false too, the same as an answer of false.
    return answer && answer->AsBool();
}
