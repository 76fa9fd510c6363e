/*
 * Drives a form from creation to closing. ShowForm registers its events, remembers the screen's
 * direction and the match values of the three UI roots, and shows it; CloseForm undoes this, so it
 * relies on ShowForm having run before. OpenForm and HideForm only switch events and visibility
 * and leave the remembered values alone.
 */
#include "core/module/MoxForm.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/world/Visit.h"
#include "engine/layout/Layout.h"
#include "engine/ui/CanvasScaler.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(MoxForm, Behaviour)

using MultipleLanguage::MultipleLanguageManager;

// The node and its CanvasScaler must exist, as both are used unchecked. They are looked up anew on
// each call.
static engine::CanvasScaler& RootScaler(const char* path) {
    return *Node::FindInWorld(path)->Get<engine::CanvasScaler>();
}
constexpr const char* RootPath = "UGUI/UGUIRoot";
constexpr const char* PopPath = "UGUI/UILayerPop";
constexpr const char* SystemPath = "UGUI/UILayerSys";

void MoxForm::Created() {
    OnAwake();
    OnGetUIChild();
    AddListenerBtns();
    // Comes after the hooks, so a value they set is lost. A form that wants CloseForm to turn the
    // screen back sets it later.
    autorientation = false;
    MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(&ThisNode());
}

void MoxForm::ShowForm(const Any&) {
    // OnRegEvent runs before the state is read, so a screen change made there would be remembered
    // as the earlier state.
    RegEvent();
    lastisLandscape = *LandScapeChange::isLandscape;
    lastHeight1 = RootScaler(RootPath).MatchWidthOrHeight();
    lastHeight2 = RootScaler(PopPath).MatchWidthOrHeight();
    lastHeight3 = RootScaler(SystemPath).MatchWidthOrHeight();
    // Kept as a function and asked in CloseForm, since the place may change while the form is
    // open.
    isSamePlace_ = Visit::Still();
    SetVisible(true);
}

void MoxForm::OpenForm() {
    RegEvent();
    SetVisible(true);
}

void MoxForm::HideForm() {
    DisRegEvent();
    SetVisible(false);
}

void MoxForm::CloseForm() {
    DisRegEvent();
    if (isSamePlace_()) {
        // The screen is turned back only for forms that ask for it; the match values are put back
        // either way.
        if (autorientation)
            LandScapeChange::ScreenOrientation(lastisLandscape, {});
        SetWidthOrHeight(lastHeight1, lastHeight2, lastHeight3);
    } else { // another place is below, which has turned the screen itself
        const float usual = *LandScapeChange::isLandscape ? 1 : 0;
        SetWidthOrHeight(usual, usual, usual);
    }
    SetVisible(false);
}

void MoxForm::SetVisible(bool show) {
    visible = show;
    ThisNode().SetActive(show);
}

void MoxForm::RegEvent() {
    // The flag is set before the hook runs, so showing a form twice registers once, even if the
    // hook itself calls RegEvent.
    if (std::exchange(reg, true))
        return;
    OnRegEvent();
}

void MoxForm::DisRegEvent() {
    // Closing a form that is already hidden finds the flag down and skips the hook.
    if (std::exchange(reg, false))
        OnDisRegEvent();
}

void MoxForm::SetScreenLandscapeLeft() {
    SetScreenLand();
    SetWidthOrHeight(0, 0, 0);
}

// Turns the screen but leaves the three match values as they are; SetScreenLandscapeLeft sets
// those too.
void MoxForm::SetScreenLand() {
    LandScapeChange::ScreenOrientation(true, {});
    isLandscape = true;
}

void MoxForm::SetScreenPortrait() {
    LandScapeChange::ScreenOrientation(false, {});
    SetWidthOrHeight(1, 1, 1);
    isLandscape = false;
}

void MoxForm::SetWidthOrHeight(float size1, float size2, float size3) {
    RootScaler(RootPath).SetMatchWidthOrHeight(size1);
    RootScaler(PopPath).SetMatchWidthOrHeight(size2);
    RootScaler(SystemPath).SetMatchWidthOrHeight(size3);
}

void MoxForm::DelayRefreshLayout(const Ref<Node>& rect) {
    // The Ref is captured by copy because the caller's may be gone when the action runs, and it is
    // tested because the node may be gone too.
    StartRoutine(DelayFrame(1, [rect] {
        if (rect)
            engine::RebuildLayout(*rect);
    }));
}

// Both parameters are taken by value, so the coroutine owns them across its waits. With frame 1 it
// waits once and then acts; with 0 or less it acts without waiting.
Routine MoxForm::DelayFrame(int frame, Callback<> action) {
    for (int passed = 0; passed < frame; ++passed)
        co_await NextFrame();
    action();
}
