/*
 * Taps on the marks of bones build up a choice in the shared AniManager, kept as one unbroken
 * chain of parents and children. PickOn decides from the neighbours already chosen whether a tap
 * adds the bone, drops it or does nothing. Choose and Cancel change the list first and only then
 * update pad and camera, which read it.
 */
#include "animaker/stage/AniPickOnImage.h"

#include "animaker/stage/AniBoneMoveChange.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/UIAnimationMaker.h"

DESCRIBE(AniPickOnImage, AniBtn)

void AniPickOnImage::Created() { PointerUp = {this, &AniPickOnImage::PickOn}; }

void AniPickOnImage::PickOn() {
    if (!bonePicture || bonePicture->eIKPickOnButtonStyple > EIKPickOnButtonStyple::Choose)
        return;
    const auto& chosen = bonePicture->chooseImage;
    const Ref<Node>& bone = bonePicTarget.bone;
    bool hasParent = false, hasChild = false;
    for (const auto& other : chosen) {
        hasParent |= other.bone == bone->Parent();
        hasChild |= other.bone->Parent() == bone;
    }
    if (std::ranges::find(chosen, bonePicTarget) != chosen.end()) {
        // With shoulder, elbow and hand chosen, a tap on the elbow does nothing, while one on the
        // hand drops it. A bone chosen alone can go too.
        if (!hasParent || !hasChild) // one in the middle stays, or the chain would fall apart
            Cancel();
        return;
    }
    // This bone touches none of the chosen ones, so it cannot lengthen their chain.
    if (!chosen.empty() && !hasParent && !hasChild)
        bonePicture->MoveBone(false);
    Choose();
}

void AniPickOnImage::Choose() {
    bonePicture->chooseImage.push_back(bonePicTarget);
    bonePicTarget.SetChosen(true);
    ChangeCameraBoneFun();
    // Only None turns into Move; a style that was already picked stays.
    if (auto view = View(); view && view->GetEIKPickOnButtonStyple() == EIKPickOnButtonStyple::None)
        view->SetEIKPickOnButtonStyple(EIKPickOnButtonStyple::Move);
}

void AniPickOnImage::Cancel() {
    std::erase(bonePicture->chooseImage, bonePicTarget);
    bonePicTarget.SetChosen(false);
    ChangeCameraBoneFun();
    if (auto view = View(); view && bonePicture->chooseImage.empty())
        view->SetEIKPickOnButtonStyple(EIKPickOnButtonStyple::None);
}

Ref<UIAnimationMaker> AniPickOnImage::View() const {
    const auto& stage = bonePicture->animationControl;
    return stage ? stage->uIAnimationMaker : nullptr;
}

void AniPickOnImage::ChangeCameraBoneFun() {
    if (const auto& pad = bonePicture->BoneMovePic())
        pad->GetOrAdd<AniBoneMoveChange>()->Init(bonePicture);
    const BonePicTarget* top = bonePicture->TopOfChosen();
    if (const auto& stage = bonePicture->animationControl)
        stage->camera->ChangeCameaTarget(top ? top->bone : nullptr);
}
