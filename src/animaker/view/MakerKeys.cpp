// UIAnimationMaker's keys: which there are, which are chosen, and what is done with them.
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/MakerClips.h"
#include "animaker/view/MakerMusic.h"
#include "animaker/view/MakerTimeline.h"
#include "animaker/view/UIAnimationMaker.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"

// -- The rows ------------------------------------------------------------------------------------------------------

// The rows of the face and of the camera look at their keys themselves.
void UIAnimationMaker::ReadData() {
    // Emptied before the check, so that outside Senior no old keys remain in the table.
    infoMgr.RemoveInfos();
    auto avatar = Avatar();
    if (!avatar || eUIAnimationMakerStyple != EUIAnimationMakerStyple::Senior)
        return;
    // Turns a key's time in its clip into a tick of the show and skips what was trimmed away. For
    // a clip cut to 10..40 that begins at tick 100, the key at 25 lands on 115 and the one at 5 is
    // dropped. Both ends count.
    auto read = [&](const AniClipData& data, int begin, int end, int startTime) {
        for (const auto& [bone, keys] : data) {
            const EAniBodyPart part = avatar->EAniBodyPartByName(bone);
            for (const AniKey& key : keys)
                if (part != EAniBodyPart::None && key.time >= begin && key.time <= end)
                    infoMgr.Set(startTime + key.time - begin, part, true);
        }
    };
    int startTime = 0;
    for (const auto& clip : avatar->aniPicMgr->MItemDataList()) {
        read(clip->data, clip->startTime, clip->endTime, startTime);
        startTime += clip->Span();
    }
    // The keys set by hand come after the last clip and aren't trimmed: with 180 ticks of clips, a
    // key at 30 lands on 210.
    read(avatar->basedata, 0, std::numeric_limits<int>::max(), startTime);
}

// Renews the length of the show, then the timeline. It doesn't read the keys again; ShowAgain does
// that first.
void UIAnimationMaker::RefeshKey() {
    animationControl->SetMaxKey(MaxPlayNum());
    timeline->RefeshKey();
}

void UIAnimationMaker::ReadAndChangeAniKeyInFo(int tick, EAniBodyPart part, bool hasKey) {
    if (part != EAniBodyPart::Camera && part != EAniBodyPart::Face)
        infoMgr.Set(tick, part, hasKey);
}

void UIAnimationMaker::ShowAgain() {
    ReadData();
    clips->ShowAniClip();
    RefeshKey();
}

// -- Choosing ------------------------------------------------------------------------------------------------------

void UIAnimationMaker::ForgetChosenKeys() {
    // The chosen clip is left alone, because ChooseAniClipFun calls this itself.
    hasChooseAniBtn.reset();
    music->Forget();
    // Fired although nothing has moved: the rows that listen to it place themselves anew.
    timeline->moved();
}

// A key at the chosen tick is added to the choice or taken out, and a key elsewhere starts a new
// one. With keys chosen at 40, an empty place at 40 changes nothing, while an empty place at 60
// drops the choice.
void UIAnimationMaker::ChooseKeyChange(int tick, EAniBodyPart part, bool hasKey) {
    music->Forget();
    // Must come before the new key is chosen, since dropping the clip runs ForgetChosenKeys and
    // would take that key along.
    if (hasKey && clips->Chosen())
        clips->ChooseAniClipFun(nullptr);
    const bool isSameTime = hasChooseAniBtn && hasChooseAniBtn->time == tick;
    if (!hasKey) {
        if (!isSameTime)
            hasChooseAniBtn.reset();
    } else if (isSameTime) {
        hasChooseAniBtn->Toggle(part);
        // No choice means everything at the marker to CopyBtnFun and DelectBtnFun; an empty one
        // would mean nothing at all.
        if (hasChooseAniBtn->eAniBodyParts.empty())
            hasChooseAniBtn.reset();
    } else {
        hasChooseAniBtn = HasChooseAniBtn{.time = tick, .eAniBodyParts = {part}};
    }
    timeline->moved();
}

// ShowAniClip calls this at each redraw, so the label also follows a change of speed: level 3
// reads 150%.
void UIAnimationMaker::ClipChosen() {
    const auto& clip = clips->Chosen();
    auto speed = Part("Panels/Editor/Film/Bar/Edit");
    for (const char* part : {"Slower", "Faster", "Speed"})
        speed->Find(part)->SetActive(bool(clip));
    if (clip)
        speed->Find("Speed")->Get<engine::Label>()->SetText(ToText(clip->baseBiLi * 50) + "%");
}

// -- Copying, pasting, deleting ----------------------------------------------------------------------------------------

// Whatever is chosen; else all that there is at the current time. The last copy counts.
void UIAnimationMaker::CopyBtnFun() {
    // Music is asked first, then the clips, then the keys. Whichever takes the copy clears the
    // other two, so that one kind is left to paste.
    if (music->CopyAudioClip()) {
        clips->ForgetCopy();
        classAniBtn.reset();
        return;
    }
    if (clips->Copy()) {
        music->ForgetCopy();
        classAniBtn.reset();
        return;
    }
    const auto& stage = animationControl;
    const auto& chosen = hasChooseAniBtn;
    const int time = chosen ? chosen->time : nowTime;
    const bool isCamera = eUIAniKeyChoose == EUIAniKeyChoose::Camera;
    auto has = [&](EAniBodyPart part) { return chosen ? chosen->Has(part) : false; };
    ClassAniBtn copy;
    // Remembers that no parts were picked, which SetKeyDicRoPos_N is told when pasting.
    copy.all = !chosen;
    // Without a choice the mode decides: in camera mode the camera's key alone is copied,
    // otherwise face and body without the camera.
    if (chosen ? has(EAniBodyPart::Camera) : isCamera)
        if (const AniRoPos* pose = stage->camera->cameraKeys.GetAniRoPos(time))
            copy.camera = *pose;
    if (auto avatar = Avatar(); avatar && (chosen || !isCamera)) {
        if (!chosen || has(EAniBodyPart::Face))
            if (const FaceShapesData* face = avatar->faceShapesDatas.Get(time))
                copy.face = *face;
        if (eUIAnimationMakerStyple == EUIAnimationMakerStyple::Senior)
            copy.dicRoPos = chosen ? stage->GetKeyDicRoPos(time, chosen->eAniBodyParts)
                                   : stage->GetKeyDicRoPosAll(time);
    }
    // Nothing lies at that tick, so the earlier copy stays, whichever kind it is.
    if (!copy.camera && !copy.face && copy.dicRoPos.empty())
        return;
    classAniBtn = std::move(copy);
    clips->ForgetCopy();
    music->ForgetCopy();
}

void UIAnimationMaker::PauseBtnFun() {
    // The order ends at the first that pastes. Music and clips refuse when their source is gone,
    // and the copied keys have their turn then.
    if (music->PauseAudioClip() || clips->Paste() || !classAniBtn)
        return;
    if (classAniBtn->camera)
        animationControl->camera->SetCameraPosRo(*classAniBtn->camera);
    if (auto avatar = Avatar()) {
        if (classAniBtn->face) {
            // The time is changed in a second copy, so that the stored one stays as it was taken
            // and can be pasted again.
            FaceShapesData face = *classAniBtn->face;
            face.time = nowTime;
            avatar->faceShapesDatas.Set(face);
        }
        if (!classAniBtn->dicRoPos.empty() &&
            eUIAnimationMakerStyple == EUIAnimationMakerStyple::Senior)
            animationControl->SetKeyDicRoPos_N(nowTime, classAniBtn->dicRoPos, classAniBtn->all);
    }
    // The table of keys is read again before the marker is set anew at the same tick.
    ShowAgain();
    KeyMove(nowTime);
}

void UIAnimationMaker::DelectBtnFun() {
    if (music->DelectAudioClip() || clips->DelectAniClip())
        return;
    const bool isCamera = eUIAniKeyChoose == EUIAniKeyChoose::Camera;
    // The choice is emptied before its keys vanish, and the local copy says what to remove. With
    // the face chosen at tick 40 and the marker at 90, the face key at 40 goes and the camera's
    // stays.
    const auto chosen = std::exchange(hasChooseAniBtn, {});
    const int time = chosen ? chosen->time : nowTime;
    if (chosen ? chosen->Has(EAniBodyPart::Camera) : isCamera)
        animationControl->camera->RemoveCameraKey(time);
    if (auto avatar = Avatar(); avatar && (chosen || !isCamera)) {
        if (!chosen || chosen->Has(EAniBodyPart::Face))
            avatar->DelectFaceData(time);
        if (eUIAnimationMakerStyple == EUIAnimationMakerStyple::Senior)
            chosen ? animationControl->RemoveAll_N(time, chosen->eAniBodyParts)
                   : animationControl->RemoveAll_N(time);
    }
    ShowAgain();
    KeyMove(nowTime);
}
