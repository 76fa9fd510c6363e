// GameMonitor: frees memory while the client is in the background. GameWorld feeds it once its
// switch is on.
#pragma once

namespace brask::opt {

class GameMonitor final : public Object {
    DESCRIBED(GameMonitor)

    static Ref<GameMonitor> Instance();

    void Update();
    void OnApplicationFocus(bool state);
    void OnApplicationPause(bool state);
    void ExcuteClear(); // at most every two seconds
    void ExcutLuaAndResClear();

private:
    static inline Ref<GameMonitor> _Instance;

    // Seconds of real time since the start.
    double fLostGameFocusTimeDelta = 20;
    double timeMemoryCollectDesign = 0;
    double timeMemoryCollectRecord = 0;
    double memoryCollectTimeDelta = 2;
    double timeStartFocus = 0;
    double timeStartLostFocus = 0; // 0 while the client has the focus
};

} // namespace brask::opt
