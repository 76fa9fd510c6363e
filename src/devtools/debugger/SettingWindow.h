// SettingWindow: how fast the game runs, and how many lines of the log the debugger keeps.
#pragma once

#include "devtools/debugger/IDebugWindow.h"

namespace engine {
class Label;
class Slider;
} // namespace engine

namespace brask {

class SettingWindow final : public BaseDebugWindow {
    DESCRIBED(SettingWindow)

    void DrawWindow() override;
    void SetTimeScale(float scale);

private:
    Ref<engine::Slider> mTimeScale, mMaxDisplayLines;
    Ref<engine::Label> mTimeScaleText, mMaxDisplayLinesText;
};

} // namespace brask
