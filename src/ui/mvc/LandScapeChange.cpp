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

// A screen that doesn't turn is no longer waited for with so much of the first second left.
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
    engine::Pointers::ReleaseAll(); // whoever rests on the screen would drag right across it
    Device::SetOrientation(isHorizontal ? Orientation::LandscapeLeft : Orientation::Portrait);
    UIManager::Inst()->SetRootCanvasScaler(isHorizontal);
    UpdateLandScapeChange([=] {
        // Whoever fails, the mask must not stay.
        engine::Guarded("after a turn of the screen", [&] { action(); });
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
    CloseReadyTime();
    *readygameTimer = TimeManager::Instance()->CreateTimer(1, false); // a long frame is no patience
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
    CloseReadyTime();
    std::exchange(*callabck, {})(); // it may ask for the next turn
}

void LandScapeChange::CloseReadyTime() {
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
    return answer && answer->AsBool();
}
