// AniManager: one avatar of a show that is being made: its clips, what was keyed by hand after them, its faces, and
// the marks on its bones by which it is posed. It stands on the avatar's top node.
// Not in use yet: Data_O, CopyFaceData, CameraFollow.
#pragma once

#include "animaker/stage/AniPicMgr.h"
#include "animaker/stage/AniPicMgrTool.h"
#include "animaker/stage/FaceShapesData.h"
#include "animaker/view/MakerModes.h"

class AniRoByTime;
class AnimationControl;

struct BonePicTarget {
    Ref<Node> bone;
    Ref<Node> pic; // its mark on the screen
    Ref<AniRoByTime> keys;

    explicit operator bool() const { return bool(bone); }
    bool operator==(const BonePicTarget& other) const { return bone == other.bone; }
    void SetChosen(bool chosen) const;
};

class AniManager final : public Behaviour {
    DESCRIBED(AniManager)

    // -- Set-up --------------------------------------------------------------------------------------------
    // `picObj` is copied for each mark, into `picPic`; `boneMovePic` is the pad that drags bones.
    void SetAniManager(const Ref<Node>& picObj, const Ref<Node>& picPic,
                       const Ref<Node>& boneMovePic, const AniClips& uIAniClips = {});
    void SetFun();                          // keys alone, without marks
    Ref<AnimationControl> animationControl; // whose time it shows; none in a viewer
    int nowtime = 0;                        // that one's time
    std::string mouldData;                  // how it looks

    // -- What it does --------------------------------------------------------------------------------------
    Shared<AniPicMgr> aniPicMgr = Create<AniPicMgr>();
    AniClipData basedata;     // keyed by hand; counts from the end of the last clip
    FaceKeys faceShapesDatas; // on the avatar's whole timeline
    bool IsNew() const; // all it does is stand as it did at first, and a move may take that away

    // The clip that plays at a time, or what was keyed by hand, and the time in there.
    struct Segment {
        AniClipData& data;
        int time;
        bool byHand;
    };
    Segment SegmentAt(int time);
    void SetPoses(int time, const Map<std::string, AniRoPos>& poses,
                  bool all);               // see AddAniRoPos
    void LoadClips(const AniClips& saved); // of a show: the last one holds what was keyed by hand
    AniClips SaveClips() const;            // and back, as they were before the show played
    const FaceKeys& SaveFaces() const { return aniPicMgrClone ? facesClone_ : faceShapesDatas; }
    struct Doings { // the same and its faces, for somebody else
        AniClips clips;
        AniClipData basedata;
        FaceKeys faces;
    };
    Doings Copy() const; // as they were before the show played
    void Take(const Doings& doings);
    int GetAllTime() const; // when its clips, keys by hand and faces are all over

    void BonePlay(); // it is as it is at the stage's time
    std::optional<AniRoPos> RoChange(int time, const std::string& bone) const;
    // A move becomes a clip at that time.
    Shared<UIAniClipInfo> Data(const AniDates& dates, const std::string& url);
    void Data_O(const AniDates& dates, const std::string& url) { Data(dates, url); }
    void GetData(
        const AniDates& dates); // into the bones' own keys, whatever they say of hasPos and hasRo
    void PlayAni();             // from the start

    // -- While the show plays ------------------------------------------------------------------------------
    void PlayViewFun(bool begins); // false: it ends, and the clips stay as long as they are now
    void PlayViewNotSaveFun();     // it ends, with the clips as they were
    void ChangeBiLI(float factor); // all clips take that much longer than they did
    void CloneAllAniPicMgr(bool wraps) { ChangeAniClipByCustom(!wraps); }
    void ChangeAniClipByCustom(bool change); // false: keys by hand become a clip; true: and back

    // -- Faces ---------------------------------------------------------------------------------------------
    void SetFaceData(EAniBlenderShapes shape, int time, float value, bool save);
    FaceShapesData GetFaceDate(int time) const { return faceShapesDatas.GetFaceDate(time); }
    void SetFaceByTime(int time) { face_.SetFace(GetFaceDate(time)); }
    void DelectFaceData(int time) { faceShapesDatas.Remove(time); }
    void CopyFaceData(int time, int copytime);

    // -- Posing: AniManagerPosing.cpp ----------------------------------------------------------------------
    static constexpr float dis = 0.02f; // how far a drag may pull a bone beyond its reach
    EIKPickOnButtonStyple eIKPickOnButtonStyple = EIKPickOnButtonStyple::None;
    std::vector<BonePicTarget> bonePicTarget;                     // all, the avatar itself first
    std::vector<BonePicTarget> chooseImage;                       // chosen ones: one chain
    EAniBodyPart EAniBodyPartByName(std::string_view bone) const; // also of the avatar itself
    const std::string& NowAniName() const { return nowAniName; }
    const Ref<Node>& BoneMovePic() const { return boneMovePic; }
    bool IsOf(const std::string& bone, const std::vector<EAniBodyPart>& parts) const;
    const BonePicTarget* TopOfChosen() const;        // the others hang on it
    Ref<AniRoByTime> KeysOf(const Node& bone) const; // none for the tips of fingers and toes

    void RoBoneX(float degrees) { RoBone({degrees, 0, 0}); } // the chosen chain
    void RoBoneY(float degrees) { RoBone({0, degrees, 0}); }
    void RoXAdd() { RoAvatar(10); }
    void RoXReDuce() { RoAvatar(-10); }
    // Whatever moved, and the body parts that were chosen.
    void SaveKeyByName(const std::string& bone);
    void MoveBone(bool moves);
    void SetChoose(const BonePicTarget& target); // is being dragged
    void SetCameraMove(bool moves);
    void CameraFollow();
    void Appear(); // the marks
    void DisAppear();
    void FollowBones(); // the marks go where the bones are

    void Destroyed() override;

private:
    void AddBone(const Ref<Node>& bone);
    void AddBones(const Ref<Node>& bone); // and all below it
    Shared<UIAniClipInfo> AniPicMgrAdd(const std::string& url);
    int Now() const;
    const AniClips& OwnClips() const; // at their own speed, also while another one is tried
    bool IsLastByHand() const;
    void RoBone(Vector3 degrees);
    void RoAvatar(float degrees);
    void ForgetChosen();

    std::string nowAniName; // the avatar's node
    Ref<Node> picObj, picParent, boneMovePic;
    Shared<AniPicMgr> aniPicMgrClone; // as it was before the show played
    FaceKeys facesClone_;
    bool wrapped_ = false; // playing made the keys by hand a clip
    FaceOfShow face_;
    std::vector<Ref<AniRoByTime>> bones_; // one for each bone that can be keyed
};
