/*
 * Keeps what one avatar does in a show and puts its bones and face into the pose of a moment. Its
 * time line is a row of clips in aniPicMgr, followed by the keys set by hand in basedata, with the
 * faces on a line of their own. SetAniManager must come first: it finds the bones, gives them
 * their keys and marks and makes the clip row. While the show plays, aniPicMgrClone holds the row
 * as it was at the start, so the playing row can be stretched and put back.
 */
#include "animaker/stage/AniManager.h"

#include "animaker/stage/AniPickOnImage.h"
#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowTexts.h"
#include "avatar/body/CustomRoleController.h"

DESCRIBE(AniManager, Behaviour)

// -- Set-up --------------------------------------------------------------------------------------------------------

void AniManager::SetAniManager(const Ref<Node>& mark, const Ref<Node>& marks, const Ref<Node>& pad,
                               const AniClips& clips) {
    picObj = mark;
    picParent = marks;
    boneMovePic = pad;
    SetFun();
    aniPicMgr = Create<AniPicMgr>(clips);
    face_.SetAvatar(&ThisNode());
    // Saves a face at time 0, so there is one from the start. The avatar must be set before,
    // because this also shows the face.
    SetFaceData(EAniBlenderShapes::ZUOYANKAIHE, 0, 0, true);
}

void AniManager::SetFun() {
    nowAniName = ThisNode().Name();
    // The avatar's own node goes in before the hips, and AddBones adds a bone before its children,
    // so bonePicTarget runs from the top down. Dragging a chain relies on that order.
    AddBone(&ThisNode());
    auto role = ThisNode().GetBelow<VantaClient::CustomRoleController>(Inactive::Include);
    // Clothes have skeletons of their own.
    if (auto hips = role ? role->GetBonePos("Bip_01") : ThisNode().FindDeep("Bip_01"))
        AddBones(hips);
}

void AniManager::AddBones(const Ref<Node>& bone) {
    AddBone(bone);
    if (bone->Name() == "Head") { // the other bones below it belong to the face
        if (auto top = bone->Find("Bip001 HeadNub"))
            AddBone(top);
        return;
    }
    for (Node* child : bone->Children())
        AddBones(child);
}

void AniManager::AddBone(const Ref<Node>& bone) {
    // A bone of no known part gets neither keys nor a mark, but AddBones still goes on to its
    // children.
    if (EAniBodyPartByName(bone->Name()) == EAniBodyPart::None)
        return;
    BonePicTarget target{.bone = bone, .pic = {}, .keys = bone->Add<AniRoByTime>()};
    target.keys->aniManager = this;
    target.keys->Init();
    // Where KeysOf already finds keys for the bone, bones_ gets no second entry, so BonePlay
    // doesn't pose it twice.
    if (!KeysOf(*target.keys->Bone()))
        bones_.push_back(target.keys);
    // Without a mark to copy, the avatar has keys and can play but offers nothing to touch.
    if (picObj) {
        target.pic = picObj->CopyAs(bone->Name(), picParent);
        target.pic->SetFirstSibling(); // a hand lies over its fingers
        if (auto part = EAniBodyPartByName(bone->Name());
            part == EAniBodyPart::LefftHand || part == EAniBodyPart::RightHand)
            target.pic->SetLocalScale(Vector3::One * 0.6f);
        target.pic->SetActive(true);
        target.SetChosen(false);
        auto touch = target.pic->Add<AniPickOnImage>();
        touch->bonePicture = this;
        // Set after the mark is made and scaled, so what the touch handler receives already has
        // its picture.
        touch->bonePicTarget = target;
    }
    bonePicTarget.push_back(target);
}

void AniManager::Destroyed() {
    // The marks hang under picParent, not under the avatar, and would outlive it.
    for (const auto& target : bonePicTarget)
        if (target.pic)
            Destroy(target.pic);
}

int AniManager::Now() const { return animationControl ? animationControl->GetNowKey() : nowtime; }

// -- What it does --------------------------------------------------------------------------------------------------

AniManager::Segment AniManager::SegmentAt(int time) {
    // Turns a time of the show into a time among the clip's own keys. If the clip begins at 40 and
    // is cut to start at 5, time 50 is its key time 50 - 40 + 5 = 15.
    if (auto clip = aniPicMgr->FindInfoByTime(time))
        return {clip->data, time - aniPicMgr->GetTimeByUIAniClipInfo(clip) + clip->startTime,
                false};
    // Past the clips the keys by hand count from 0: with clips of 100 in all, time 130 is their
    // time 30.
    return {basedata, time - aniPicMgr->GetAllTime(), true};
}

void AniManager::SetPoses(int time, const Map<std::string, AniRoPos>& poses, bool all) {
    auto segment = SegmentAt(time);
    if (segment.byHand) // a bone may have no keys there yet
        for (const auto& [bone, pose] : poses)
            segment.data.emplace(bone);
    AniPicMgrTool::AddAniRoPos(poses, segment.time, segment.data, all);
}

void AniManager::LoadClips(const AniClips& saved) {
    if (saved.empty())
        return;
    // The counterpart of SaveClips, whose last clip holds the keys by hand. Of three saved clips,
    // the first two make the row and the third gives basedata.
    basedata = saved.back()->data;
    aniPicMgr->SetMItemDataList(AniClips(saved.begin(), saved.end() - 1));
}

bool AniManager::IsNew() const {
    return aniPicMgr->TotalItemCount() == 0 &&
           AniPicMgrTool::GetAllTimeByAniClipData(basedata) == 0;
}

const AniClips& AniManager::OwnClips() const {
    // During play this is the row kept at the start, so a copy or a save doesn't pick up the
    // stretched clips that ChangeBiLI puts into aniPicMgr.
    return (aniPicMgrClone ? aniPicMgrClone : aniPicMgr)->MItemDataList();
}

// Whether the last clip holds what was keyed by hand: nobody trimmed or stretched it, or keyed anything after it.
bool AniManager::IsLastByHand() const {
    const AniClips& clips = OwnClips();
    if (clips.empty() || !basedata.empty())
        return false;
    const UIAniClipInfo& last = *clips.back();
    return last.custom && last.startTime == 0 && last.baseBiLi == 2 && last.endTime == last.allTime;
}

AniClips AniManager::SaveClips() const {
    AniClips clips = OwnClips();
    // A last clip that already is the keys by hand serves as the closing one; another behind it
    // would be taken by LoadClips for the keys instead.
    if (!IsLastByHand())
        clips.push_back(ShowTexts::ByHand(basedata));
    return clips;
}

AniManager::Doings AniManager::Copy() const {
    // The clips are cloned because the list holds shared ones, and later edits would otherwise
    // reach into the copy.
    return {AniPicMgrTool::Clone(OwnClips()), basedata, SaveFaces()};
}

void AniManager::Take(const Doings& doings) {
    aniPicMgr->SetMItemDataList(doings.clips);
    basedata = doings.basedata;
    faceShapesDatas = doings.faces;
}

int AniManager::GetAllTime() const {
    // Clips and keys by hand follow each other, so their lengths add up, while faces run beside
    // them. Clips of 100 and keys of 30 end at 130, but a last face at 150 makes it 150.
    int end = aniPicMgr->GetAllTime() + AniPicMgrTool::GetAllTimeByAniClipData(basedata);
    return std::max(end, faceShapesDatas.LastTime());
}

void AniManager::BonePlay() {
    int now = Now();
    for (const auto& bone : bones_) {
        auto pose = RoChange(now, bone->boneName);
        // A bone without a pose at this time is still called, with null, so RoFun decides what it
        // does then.
        bone->RoFun(pose ? &*pose : nullptr);
    }
    // After all bones are posed, so that the marks follow their new places.
    FollowBones();
}

std::optional<AniRoPos> AniManager::RoChange(int time, const std::string& bone) const {
    return AniPicMgrTool::GetAniRo_N(aniPicMgr->MItemDataList(), basedata, bone, time);
}

// -- Moves from the library ------------------------------------------------------------------------------------------

Shared<UIAniClipInfo> AniManager::Data(const AniDates& dates, const std::string& url) {
    // Uses the bones' own key maps as a workbench: they are emptied, filled from the move,
    // gathered into a clip by AniPicMgrAdd and emptied again. A bone that the move doesn't name is
    // emptied too, or its old keys would get into the clip.
    for (const auto& bone : bones_) {
        bone->DicClear();
        const auto* keys = dates.Get(bone->boneName);
        if (!keys)
            continue;
        for (const AniDate& date : *keys) {
            if (date.hasPos)
                bone->pos[date.time] = date.pos;
            if (date.hasRo)
                bone->dicRo[date.time] = date.ro;
        }
        if (bone->boneName == "Bip_01")
            bone->KeyRefuse();
    }
    const auto clip = AniPicMgrAdd(url);
    // Keys left here would be gathered again by the next AniPicMgrAdd.
    for (const auto& bone : bones_)
        bone->DicClear();
    return clip;
}

// Unlike Data it neither empties the maps first nor makes a clip. The keys stay on the bones,
// where a key already there at the same time is overwritten.
void AniManager::GetData(const AniDates& dates) {
    for (const auto& bone : bones_)
        if (const auto* keys = dates.Get(bone->boneName))
            for (const AniDate& date : *keys) {
                bone->dicRo[date.time] = date.ro;
                bone->pos[date.time] = date.pos;
            }
}

Shared<UIAniClipInfo> AniManager::AniPicMgrAdd(const std::string& url) {
    AniClipData data;
    for (const auto& bone : bones_) {
        if (bone->dicRo.empty() && bone->pos.empty())
            continue;
        std::vector<AniKey> keys;
        // The rotations set the times of the keys, and a place joins the one at its own time. With
        // rotations at 0 and 10 and a place at 0, the key at 10 gets a zero place.
        for (const auto& [time, rotation] : bone->dicRo) {
            auto place = bone->pos.find(time);
            keys.push_back(
                {time, {place == bone->pos.end() ? Vector3() : place->second, rotation}});
        }
        data[bone->boneName] = AniKeys(std::move(keys));
    }
    // Adds an empty entry where the avatar's root has no keys and leaves one that is there alone.
    data.emplace("Root");
    int length = AniPicMgrTool::GetAllTimeByAniClipData(data);
    auto clip = Create<UIAniClipInfo>(length, 1, std::move(data));
    clip->path = url;
    // On the stage the clip goes in at the time shown there; without a stage it goes to the end of
    // the row.
    aniPicMgr->InsertByTime(clip, animationControl ? Now() : aniPicMgr->GetAllTime());
    return clip;
}

// -- While the show plays --------------------------------------------------------------------------------------------

void AniManager::PlayAni() {
    eIKPickOnButtonStyple = EIKPickOnButtonStyple::Play;
    nowtime = 0;
}

void AniManager::PlayViewFun(bool begins) {
    // The clone marks that the show is playing. A second start would keep the stretched row as if
    // it were the user's, and an end without a start has nothing to undo.
    if (begins == bool(aniPicMgrClone))
        return;
    if (begins) {
        // Keys by hand become a clip while the show plays, unless there are none or they are a clip already.
        wrapped_ = !IsNew() && !basedata.empty();
        CloneAllAniPicMgr(true);
        // Kept together with the faces as the measure for ChangeBiLI and for the way back in
        // PlayViewNotSaveFun.
        aniPicMgrClone = aniPicMgr;
        facesClone_ = faceShapesDatas;
    } else {
        aniPicMgrClone = nullptr;
        if (wrapped_)
            CloneAllAniPicMgr(false);
    }
}

void AniManager::PlayViewNotSaveFun() {
    if (aniPicMgrClone) {
        // Must come before PlayViewFun(false), which lets go of the clone. Without it the row and
        // faces would stay as ChangeBiLI last made them.
        aniPicMgr = aniPicMgrClone;
        faceShapesDatas = facesClone_;
    }
    PlayViewFun(false);
}

void AniManager::ChangeBiLI(float factor) {
    if (!aniPicMgrClone)
        return;
    AniClips clips;
    // Works from the kept row, so factors don't pile up: 2 and then 0.5 gives half the first
    // length, not the full one. Outside of play it does nothing.
    for (const auto& clip : aniPicMgrClone->MItemDataList())
        clips.push_back(AniPicMgrTool::Clone(*clip, 2 * factor));
    aniPicMgr = Create<AniPicMgr>(clips);
    faceShapesDatas = facesClone_.Scaled(factor);
}

void AniManager::ChangeAniClipByCustom(bool change) {
    // Turns the last clip back into keys by hand, or the keys into a last clip. The keys must be
    // in one place at a time, since GetAllTime adds both lengths.
    if (change && IsLastByHand()) {
        auto last = aniPicMgr->MItemDataList().back();
        basedata = last->data;
        aniPicMgr->Remove(last);
    } else if (!change && !IsNew() && !basedata.empty()) {
        auto clip = ShowTexts::ByHand(std::exchange(basedata, {}));
        // IsLastByHand looks for this mark, so without it the clip couldn't be turned back.
        clip->custom = true;
        aniPicMgr->Add(clip);
    }
}

// -- Faces -----------------------------------------------------------------------------------------------------------

void AniManager::SetFaceData(EAniBlenderShapes shape, int time, float value, bool save) {
    FaceShapesData face = GetFaceDate(time);
    // Without `save`, a time that has no face of its own just shows the change; one that has a
    // face is updated.
    if (save || faceShapesDatas.Get(time)) {
        face.SetFaceShapes(shape, value);
        faceShapesDatas.Set(face);
    }
    face_.SetFace(face);
}

void AniManager::CopyFaceData(int time, int copytime) {
    const FaceShapesData* source = faceShapesDatas.Get(copytime);
    // Copying from a time without a face clears the face at the goal, so both times end up alike.
    if (!source)
        return DelectFaceData(time);
    // Copied first, because `source` points into the same collection that Set changes.
    FaceShapesData copy = *source;
    copy.time = time;
    faceShapesDatas.Set(copy);
}
