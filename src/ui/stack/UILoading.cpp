/*
 * Counts who is waiting in mIndexer and switches the parts of the busy sign by it. Show picks the
 * parts according to whether the loading view is open, and the last Hide switches them all off.
 * The percentage from the event and the one from ShowProgress are separate, each with its own
 * label.
 */
#include "ui/stack/UILoading.h"

#include "engine/ui/Label.h"
#include "scene/LoadController.h"

DESCRIBE(UILoading, brask::MonoSingleton<UILoading>,
         FIELDS(UIRoot, ColliderMask, rotate, netmask, provalue, loadingProgress))

void UILoading::Show(bool isshowprogress) {
    ++mIndexer;
    if (*LoadController::isshowloadui) {
        netmask->SetActive(true);
    } else {
        ColliderMask->SetActive(true);
        rotate->SetActive(true);
        isrotate = true;
    }
    // The listener is registered once for all overlapping Shows; a later Show without progress
    // leaves the percentage alone.
    if (isprogress)
        return;
    isprogress = isshowprogress;
    if (isprogress)
        LoadWatcher::On(UILoadingProgress, {this, &UILoading::SetProgressValue});
    else
        provalue->SetText("");
    Log::Info("ShowLoading------------------");
}

void UILoading::Hide(bool ishideprogress) {
    // This drops the percentage even while others keep the sign up.
    if (ishideprogress)
        DropProgress();
    if (--mIndexer > 0)
        return;
    // One Hide too many leaves -1, as InitOnAwake's does; from 0 the next Show counts properly.
    mIndexer = 0;
    isrotate = false;
    UIRoot->SetActive(false);
    netmask->SetActive(false);
    ColliderMask->SetActive(false);
    DropProgress();
    Log::Info("HideLoading------------------");
}

void UILoading::DropProgress() {
    // isprogress is true only while the listener is registered, so Off runs once for each On.
    if (std::exchange(isprogress, false))
        LoadWatcher::Off(UILoadingProgress, {this, &UILoading::SetProgressValue});
    provalue->SetText("");
}

void UILoading::SetProgressValue(int percent) { provalue->SetText(ToText(percent) + "%"); }

void UILoading::ShowProgress(float val) {
    val = std::clamp(val, 0.0f, 1.0f);
    // After 0.5, a value of 0.4 is ignored, and a first value of 0 doesn't show the label either.
    if (!(val > curPro)) // nothing of nothing is no number
        return;
    curPro = val;
    loadingProgress->ThisNode().SetActive(true);
    loadingProgress->SetText(engine::ToFixed(val * 100, 2) + "%");
}

void UILoading::HideProgress() {
    // Without this the next run would be ignored until it passed the highest value of the last
    // one.
    curPro = 0;
    loadingProgress->ThisNode().SetActive(false);
    loadingProgress->SetText("");
}

void UILoading::ShowOnceNoMask() { UIRoot->SetActive(true); }
void UILoading::HideOnceNoMask() { UIRoot->SetActive(false); }

void UILoading::PerFrame() {
    if (isrotate)
        rotate->Turn({0, 0, -1});
}
