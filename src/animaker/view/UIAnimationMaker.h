// UIAnimationMaker: the page on which people make a show. Avatars on a stage above; below them what happens when:
// ready-made moves or poses by hand, faces, the camera and music.
//
// The page is divided among panels, each a behaviour of its own; here is what holds them together, and what the
// stage (AnimationControl) calls.
// Not in use yet: ChangeAniClipByCustomForAni, SaveBtnFun.
#pragma once

#include "animaker/view/AniKeyInfo.h"
#include "animaker/view/KeyAudioClip.h"
#include "animaker/view/MakerModes.h"
#include "ui/mvc/BaseView.h"

class AniManager;
class AniMusic;
class AniPicMgr;
class AnimationControl;
class CustomScenesData;
class MakerCast;
class MakerClipLibrary;
class MakerClips;
class MakerMusic;
class MakerPlay;
class MakerPoses;
class MakerScenes;
class MakerTimeline;

class UIAnimationMaker final : public brask::uikit::BaseView {
    DESCRIBED(UIAnimationMaker)
    UIAnimationMaker()
        : BaseView({.mPrefabPath = "AniMaker/UIAniMakerForm", .mCovers = Covers::Pages}) {}

    // -- Set up by UIAnMakerControl ------------------------------------------------------------------------
    void SetAnimationControl(const Ref<AnimationControl>& stage);
    void InitStart();                     // once the stage knows the page
    Ref<Node> MovePic() const;            // the pad that drags the chosen bones
    Ref<Node> BonePicView() const;        // what the bones' marks stand in
    Ref<Node> GetFingerTouchView() const; // two fingers here stretch time
    Ref<Node> LookArea() const;           // and here they turn the camera, and zoom

    const Ref<AnimationControl>& Stage() const { return animationControl; }
    Ref<AniManager> Avatar() const; // whose keys are edited; none at first
    bool HasAvatar() const;         // else the user is told why not
    // Something of it is chosen, its face is open, or a move is looked for: who comes now doesn't take its place.
    bool IsAvatarInUse() const;
    void PutDown(); // closes all of that, and chooses nothing

    // -- Time --------------------------------------------------------------------------------------------------
    int NowTime() const { return nowTime; } // where the user was last, also while the show plays
    void SetNowTime(int tick);              // what is added next goes there
    void SetText(int tick);                 // the stage stands there now
    void KeyMove(int tick);                 // goes there, with the stage
    // The end of the longest avatar, or of the camera; of the music where nobody moves. 0: there is nothing to save.
    int MaxPlayNum() const;
    int MaxKeyNum() const; // the last thing that anybody does

    // -- Keys --------------------------------------------------------------------------------------------------
    EUIAnimationMakerStyple Style() const { return eUIAnimationMakerStyple; }
    EUIAniKeyChoose KeyChoose() const { return eUIAniKeyChoose; }
    void ReadData(); // the rows follow the stage's keys
    void RefeshKey();
    const AniKeyInfoMgr& Keys() const { return infoMgr; }
    const HasChooseAniBtn* Chosen() const { return hasChooseAniBtn ? &*hasChooseAniBtn : nullptr; }
    // A tap on a key of one of the rows, or on an empty place there.
    void ChooseKeyChange(int tick, EAniBodyPart part, bool hasKey);
    void ForgetChosenKeys();                                                // and music
    void ClipChosen();                                                      // or none is chosen now
    void ReadAndChangeAniKeyInFo(int tick, EAniBodyPart part, bool hasKey); // in the rows alone
    void ChangeEUIAnimationMakerStyple(EUIAnimationMakerStyple style);
    void ChooseKeys(EUIAniKeyChoose keys); // of the avatar or of the camera

    // -- Bones and camera --------------------------------------------------------------------------------------
    EIKPickOnButtonStyple GetEIKPickOnButtonStyple() const;
    void SetEIKPickOnButtonStyple(EIKPickOnButtonStyple style);
    void SetEIKPickOnButtonNone();
    void RotateX(float degrees); // the chosen bones
    void RotateY(float degrees);
    void CameraRotateX(float angle);
    void CameraRotateY(float angle);
    void CameraRotateZ(float angle);

    // -- Clips of the avatar that is edited ----------------------------------------------------------------------
    void SetAniPicMgr(const Shared<AniPicMgr>& clips); // none without an avatar
    void ShowAniClip();
    // What was keyed by hand becomes the last clip (change = false), or is taken out of it again.
    void ChangeAniClipByCustomForAni(const Ref<AniManager>& avatar, bool change);

    // -- The cast ----------------------------------------------------------------------------------------------------
    void PlayerListRefesh();
    void ChooseCharViewAppear(bool appears); // the choice of a look

    // -- The place ---------------------------------------------------------------------------------------------------
    void EnterScene(const std::string& roomId);
    void EnterScene_Second(const Shared<CustomScenesData>& scene);
    const std::string& SceneDataN() const; // the room's id; "" on the bare stage

    // -- Music -------------------------------------------------------------------------------------------------------
    const std::string& NowShowMusic() const;         // the song's id, or ""
    void SetNowShowMusic(const std::string& songId); // a saved show's; loads it
    const List<Shared<KeyAudioClip>>& KeyAudioClips() const;
    void SetKeyAudioClips(
        const List<Shared<KeyAudioClip>>& pieces); // a saved show's; loads their sounds
    void InsertMusic(const Shared<KeyAudioClip>& piece, int tick);
    void MusicPlay(int tick); // song and pieces from there on
    void StopIEMusic();
    void MusicPlayStop();
    // Song and pieces mixed, for a film: 48,000 frames of two samples a second, from that frame of the show on.
    std::vector<float> ReadMusic(long frame, int frames);

    // -- Playing and saving ------------------------------------------------------------------------------------------
    void PlayOrStopFun(bool isPlay);
    void ProgressViewChange(float part);
    void SaveBtnFun(); // without a film
    void SaveProgressText(float part);
    void MFrameObjActive(bool panels, bool progress); // what shows while a film is taken
    void MayCallOff(bool may);                        // the user may end it then
    void SaveFailed(const std::string& why);          // back to editing, with a message
    void SetReturnBtnFun(const Callback<>& back);     // what the back button does next, once
    void CloseFun();                                  // closes the maker; whoever calls leads on

    void OnActive() override;

    // -- Its parts, for each other -----------------------------------------------------------------------------------
    const Ref<MakerTimeline>& Timeline() const { return timeline; }
    const Ref<MakerClips>& Clips() const { return clips; }
    const Ref<MakerMusic>& Music() const { return music; }
    void ShowEditor(bool shows); // the rows and the tools
    void ShowTop(bool shows);
    void OpenClipLibrary();
    void OpenMusicList();
    void SceneDressFun(); // the list of places
    void CloseLists();

private:
    void ReturnFun_N();
    void ReturnFun();
    void SaveAll();
    void CopyBtnFun();
    void PauseBtnFun();
    void DelectBtnFun();
    void StartKBtnFun() { KeyMove(0); }
    void EndKBtnFun();
    void InputTextKeyFun(const std::string& text);
    void OnTap(const char* path, void (UIAnimationMaker::*action)());
    Ref<Node> Part(std::string_view path) const { return mFrameObj->Find(path); }
    void ShowAgain(); // what was changed

    Ref<AnimationControl> animationControl;
    EUIAnimationMakerStyple eUIAnimationMakerStyple = EUIAnimationMakerStyple::Senior;
    EUIAniKeyChoose eUIAniKeyChoose = EUIAniKeyChoose::Body;
    int nowTime = 0;
    Callback<> backAct;
    AniKeyInfoMgr infoMgr;
    std::optional<HasChooseAniBtn> hasChooseAniBtn;
    std::optional<ClassAniBtn> classAniBtn;

    Ref<MakerTimeline> timeline;
    Ref<MakerClips> clips;
    Ref<MakerMusic> music;
    Ref<MakerPoses> poses;
    Ref<MakerCast> cast;
    Ref<MakerScenes> scenes;
    Ref<MakerPlay> play;
    Ref<MakerClipLibrary> library;
    Ref<AniMusic> musicList;
};
