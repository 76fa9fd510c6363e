/*
 * Builds the debugger's page from a template and switches between its windows by tabs. Created
 * sets mInstance, through which the static calls reach the page, and ties each tab to the window
 * of the same index. SelectTab changes mCurrentSelectWindow, and LateFrame draws that window alone
 * while the page is active. Show selects the first tab, so there is a window to draw once the page
 * is open.
 */
#include "devtools/debugger/ezDebugger.h"

#include "devtools/debugger/LoggerWindow.h"
#include "engine/controls/Toggle.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/UGUIDargEvent.h"

namespace brask {

DESCRIBE(ezDebugger, Behaviour)

using engine::Toggle;

// Sizes count in units of which 720 make the width of a phone.
constexpr float Unit = 1.5f;
constexpr Vector2 DefaultSize{640, 900};
// Taken off the whole width and height, not off each side: {75, 15} after Unit.
constexpr Vector2 MaxMargin{50, 10};

void ezDebugger::Install(const Ref<Node>& bindTarget) {
    if (!bindTarget)
        throw Error("Install Debugger Failed! bindTarget is null.");
    // Once Created has set mInstance, further calls add nothing, whatever node they name.
    if (!mInstance)
        bindTarget->Add<ezDebugger>();
}

void ezDebugger::Created() {
    mInstance = this;
    page_ = engine::BuildTemplate("UI/Debug/ezDebugger",
                                  uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System));
    window_ = page_->Find("Window");
    window_->Find("Title")->Get<engine::Label>()->SetText(
        Format("<b>ezDebugger </b>{0}", mVersionInfo));
    window_->Get<UGUIDargEvent>()->onDrag = {this, &ezDebugger::OnDrag};

    for (const char* name : {"Logger", "Console", "Setting"}) {
        // The order must match that of the tabs, as SelectTab uses one index for both.
        // loggerWindow relies on "Logger" being first.
        mListDebugWindows.push_back(window_->Find(name)->Get<BaseDebugWindow>());
        mListDebugWindows.back()->Init();
    }
    loggerWindow = mListDebugWindows[0].As<LoggerWindow>();
    mListWindowNames = window_->Find("Tabs")->GetAllBelow<Toggle>(Inactive::Include);
    for (int i = 0; i < int(mListWindowNames.size()); ++i)
        mListWindowNames[std::size_t(i)]->changed.Add({this, [this, i](bool on) {
                                                           if (on)
                                                               SelectTab(i);
                                                       }});
}

void ezDebugger::Destroyed() {
    for (const Ref<BaseDebugWindow>& window : mListDebugWindows)
        if (window)
            window->Exit();
    Destroy(page_);
}

void ezDebugger::Show() {
    if (!mInstance)
        return;
    mInstance->page_->SetActive(true);
    mInstance->page_->SetLastSibling();
    // SelectTab is called outright as well, in case the tab was on already and tells of no change.
    mInstance->mListWindowNames[0]->SetOn(true);
    mInstance->SelectTab(0);
    mInstance->Resize();
}

void ezDebugger::Close() {
    if (mInstance)
        mInstance->page_->SetActive(false);
}

void ezDebugger::Release() {
    if (mInstance)
        for (const Ref<BaseDebugWindow>& window : mInstance->mListDebugWindows)
            window->Exit();
}

void ezDebugger::SaveLog() {
    if (mInstance)
        mInstance->loggerWindow->SaveLog();
}

void ezDebugger::SetWindowSize(bool max) {
    if (!mInstance)
        return;
    mInstance->isMax_ = max;
    mInstance->Resize();
}

// Also puts it back into the middle.
void ezDebugger::Resize() {
    screen_ = page_->Rectangle().Size();
    // A page of 1080 by 1920 leaves at most {1005, 1905}, so the default {960, 1350} fits. On a
    // page 900 wide only 825 are left, and the width is cut to that.
    Vector2 most = screen_ - MaxMargin * Unit, size = isMax_ ? most : DefaultSize * Unit;
    auto& rectangle = window_->Rectangle();
    rectangle.SetSize({std::min(size.x, most.x), std::min(size.y, most.y)});
    rectangle.SetAnchoredPosition({});
}

void ezDebugger::LateFrame() {
    if (!page_ || !page_->IsActive())
        return;
    if (page_->Rectangle().Size() != screen_) // it was turned
        Resize();
    mCurrentSelectWindow->DrawWindow();
}

void ezDebugger::SelectTab(int index) {
    // With three windows, the tab of index 3 closes the page. The first tab is turned on again so
    // that the closing one doesn't stay chosen.
    if (index >= int(mListDebugWindows.size())) { // the others have no windows
        Close();
        mListWindowNames[0]->SetOn(true);
        return;
    }
    // Hidden before the next is shown, so that selecting the same window again leaves it visible.
    if (mCurrentSelectWindow)
        mCurrentSelectWindow->ThisNode().SetActive(false);
    mCurrentSelectWindow = mListDebugWindows[std::size_t(index)];
    mCurrentSelectWindow->Show();
}

void ezDebugger::OnDrag(const engine::PointerEvent& event) {
    auto& rectangle = window_->Rectangle();
    // The movement is measured in the page's units, so the window keeps up with the pointer at any
    // scale of the canvas.
    rectangle.SetAnchoredPosition(rectangle.AnchoredPosition() + event.DeltaIn(*page_));
}

} // namespace brask
