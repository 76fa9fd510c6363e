/*
 * Moves an avatar's bones and face to where saved clips have them at a given tick. Created()
 * gathers the bones by name with their poses at rest, and SetData() works out which of them the
 * clips use; both must come before KeyMove(). KeyMove() turns the caller's time into one that
 * counts from the avatar's own beginning, and KeyMoveAll() applies it. The two players at the end
 * go straight to KeyMoveAll().
 */
#include "media/shows/AniCtr.h"

#include "avatar/body/CustomRoleController.h"

#include <cmath>

DESCRIBE(AniCtr, Behaviour, FIELDS(moulddata))
DESCRIBE(Reduvavu_Ani, AniCtr, FIELDS(nowTime))
DESCRIBE(PTKController, Behaviour, FIELDS(aniCtrs))

// -- Bones -------------------------------------------------------------------------------------------------------

void AniCtr::Created() {
    boneDic["Root"] = &ThisNode();
    rest_["Root"] = {ThisNode().LocalPosition(), ThisNode().LocalRotation()};
    auto role = ThisNode().GetBelow<VantaClient::CustomRoleController>(Inactive::Include);
    // Clothes have skeletons of their own.
    if (auto hips = role ? role->GetBonePos("Bip_01") : ThisNode().FindDeep("Bip_01"))
        AddBone(hips);
    face_.SetAvatar(&ThisNode());
}

void AniCtr::AddBone(const Ref<Node>& bone) {
    const std::string& name = bone->Name();
    if (AniPicMgrTool::EAniBodyPartByName(name) != EAniBodyPart::None) {
        boneDic[name] = bone;
        rest_[name] = {bone->LocalPosition(), bone->LocalRotation()};
    }
    if (name == "Head") { // below the head only its top counts: the rest is the face's
        if (auto top = bone->Find("Bip001 HeadNub"))
            AddBone(top);
        return;
    }
    for (Node* child : bone->Children())
        AddBone(child);
}

// -- What it does ------------------------------------------------------------------------------------------------

void AniCtr::SetData(const AniClips& clips, const FaceKeys& face) {
    aniPicMgr = Create<AniPicMgr>(clips);
    if (face.empty() && !faces.empty())
        face_.SetFace({});
    faces = face;
    maxkey = aniPicMgr->GetAllTime();
    // A last face key at tick 120 makes the length at least 121, so that this key still lies
    // within it.
    if (!faces.empty())
        maxkey = std::max(maxkey, faces.LastTime() + 1);
    // Makes the next KeyMove() choose a beginning anew for the new clips.
    begin_ = -1;
    InitAniTimePoints();
}

void AniCtr::TakeOver(const AniCtr& other) {
    SetData(other.aniPicMgr->MItemDataList(), other.faces);
}

// Bones that have nothing to do any more go back to where they were.
void AniCtr::InitAniTimePoints() {
    // The old list is kept until the new one stands, since comparing the two shows which bones
    // lost their keys.
    const auto before = std::exchange(aniTimePoints, {});
    for (const auto& [name, bone] : boneDic) {
        AniTimePoint point{.bone = bone,
                           .moves = AniPicMgrTool::EAniBodyPartByName(name) == EAniBodyPart::All,
                           .rest = rest_[name]};
        bool hasKeys = false;
        for (const auto& clip : aniPicMgr->MItemDataList()) {
            const AniKeys* keys = clip->data.Get(name);
            hasKeys = hasKeys || (keys && !keys->empty());
            // A clip without this bone goes in too, with null keys.
            point.datas.push_back({keys, clip->startTime, clip->endTime});
        }
        if (hasKeys)
            aniTimePoints.push_back(point);
    }
    for (const AniTimePoint& old : before)
        if (old.bone && std::ranges::find(aniTimePoints, old.bone, &AniTimePoint::bone) ==
                            aniTimePoints.end()) {
            old.bone->SetLocalRotation(old.rest.ro);
            if (old.moves)
                old.bone->SetLocalPosition(old.rest.pos);
        }
}

// After its end an avatar stands still until the time begins anew; music that sets it back a little doesn't wake it. An
// avatar that first hears of a time behind its end begins then.
void AniCtr::KeyMove(int time) {
    if (maxkey == 0)
        return;
    // With maxkey 100, an avatar that first hears of tick 250 gets begin_ 200 and shows its tick
    // 50. Later ticks count on from 200, so 320 gives 120, past its end. Only a time below 200
    // chooses again: 150 gives 100. The check for maxkey 0 above also guards this division.
    if (begin_ < 0 || time < begin_)
        begin_ = time / maxkey * maxkey;
    KeyMoveAll(time - begin_);
    // KeyMoveAll() has just stored the shifted time; this puts back the one the caller gave.
    LastTime = time;
}

void AniCtr::KeyMoveAll(int time) {
    LastTime = time;
    for (const AniTimePoint& point : aniTimePoints) {
        auto pose = point.bone ? AniPicMgrTool::GetAniRo_N(point.datas, time) : std::nullopt;
        if (!pose)
            continue;
        point.bone->SetLocalRotation(pose->ro);
        if (point.moves)
            point.bone->SetLocalPosition(pose->pos);
    }
    if (!faces.empty())
        face_.SetFace(faces.GetFaceDate(time));
}

std::optional<AniRoPos> AniCtr::AniRoFun(int time, const std::string& bone) const {
    return aniPicMgr->GetBoneRo(bone, time);
}

// -- Others that play --------------------------------------------------------------------------------------------

void Reduvavu_Ani::KeyMove() {
    constexpr float Rate = 60;
    nowTime += Clock::FrameTime();
    // Half a second gives tick 30.
    KeyMoveAll(int(std::nearbyint(nowTime * Rate)));
}

void PTKController::KeyMove(int time) {
    for (const auto& avatar : aniCtrs)
        avatar->KeyMoveAll(time);
}
