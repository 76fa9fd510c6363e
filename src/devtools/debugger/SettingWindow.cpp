/*
 * While this window is drawn, the time scale goes from the clock to its slider, but the line limit
 * goes from its slider to the debugger.
 */
#include "devtools/debugger/SettingWindow.h"

#include "devtools/debugger/ezDebugger.h"
#include "engine/controls/Slider.h"
#include "engine/ui/Label.h"

namespace brask {

DESCRIBE(SettingWindow, BaseDebugWindow,
         FIELDS(mTimeScale, mMaxDisplayLines, mTimeScaleText, mMaxDisplayLinesText),
         METHODS(SetTimeScale))

void SettingWindow::SetTimeScale(float scale) { Clock::SetScale(scale); }

void SettingWindow::DrawWindow() {
    // Silent, so that showing the scale doesn't count as a change by the user.
    mTimeScale->SetValueSilently(Clock::Scale());
    mTimeScaleText->SetText(engine::ToFixed(Clock::Scale(), 2));
    // The fraction is cut off: 999.9 gives 999.
    ezDebugger::Max_LOGLINES = int(mMaxDisplayLines->Value());
    mMaxDisplayLinesText->SetText(ToText(ezDebugger::Max_LOGLINES));
}

} // namespace brask
