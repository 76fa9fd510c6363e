// ezDebugger: a window over the game, with the log, a console and a few settings. It runs where
// somebody installed it or a template has it, and is closed at first.
//
//   brask::ezDebugger::Install(node);
//   brask::ezDebugger::Show();
#pragma once

#include "devtools/debugger/IDebugWindow.h"

namespace engine {
class Toggle;
struct PointerEvent;
} // namespace engine

namespace brask {

class LoggerWindow;

class ezDebugger final : public Behaviour {
    DESCRIBED(ezDebugger)
    static constexpr const char* mVersionInfo = "V1.1.11";
    static inline int Max_LOGLINES = 1000; // that the log viewer keeps

    static void Install(const Ref<Node>& bindTarget); // the first time only
    // These do nothing while there is no debugger.
    static void Show(); // on the first tab, in the middle of the screen
    static void Close();
    static void Release(); // ends the windows
    static void SetWindowSize(bool max);
    static void SaveLog();

    void Created() override;
    void Destroyed() override;
    void LateFrame() override;

private:
    void Resize();
    void SelectTab(int index);
    void OnDrag(const engine::PointerEvent& event);

    static inline Ref<ezDebugger> mInstance;

    bool isMax_ = false;
    Vector2 screen_; // for which the window was sized
    Ref<Node> page_, window_;
    std::vector<Ref<engine::Toggle>> mListWindowNames; // the tabs
    std::vector<Ref<BaseDebugWindow>> mListDebugWindows;
    Ref<BaseDebugWindow> mCurrentSelectWindow;
    Ref<LoggerWindow> loggerWindow;
};

} // namespace brask
