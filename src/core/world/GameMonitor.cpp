#include "core/world/GameMonitor.h"

#include "engine/AssetUse.h"

namespace brask::opt {

DESCRIBE(GameMonitor, Object)

Ref<GameMonitor> GameMonitor::Instance() {
    if (!_Instance)
        _Instance = Create<GameMonitor>();
    return _Instance;
}

void GameMonitor::Update() {
    double now = Clock::SinceStart();
    if (timeStartLostFocus <= 0 || now <= timeMemoryCollectDesign)
        return;
    ExcuteClear();
    timeMemoryCollectDesign = now + fLostGameFocusTimeDelta;
}

void GameMonitor::OnApplicationFocus(bool state) {
    double now = Clock::SinceStart();
    if (state) {
        timeStartFocus = now;
        timeStartLostFocus = 0;
        timeMemoryCollectDesign = 0;
    } else {
        timeStartLostFocus = now;
        timeMemoryCollectDesign = now + fLostGameFocusTimeDelta;
    }
}

void GameMonitor::OnApplicationPause(bool state) {
    if (state)
        ExcuteClear();
}

void GameMonitor::ExcuteClear() {
    double now = Clock::SinceStart();
    if (now - timeMemoryCollectRecord <= memoryCollectTimeDelta)
        return;
    ExcutLuaAndResClear();
    timeMemoryCollectRecord = now;
}

void GameMonitor::ExcutLuaAndResClear() { engine::LetGoOfUnusedAssets(); }

} // namespace brask::opt
