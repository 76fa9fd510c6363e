// AnimationControl: the stage on which a show is made. Up to five avatars stand on it; it moves them to a time, lets the
// show run, and opens it. It stands in the template scene/AniMaker, and beside it ShowCamera, LookChoice and ShowSaving;
// the page that goes with it is UIAnimationMaker.
//
// Times are ticks of 1/60 s.
#pragma once

#include "animaker/stage/AniManager.h"
#include "animaker/view/KeyAudioClip.h"
#include "core/util/Latest.h"

class ShowCamera;
class ShowSaving;
class UIAnimationMaker;

class AnimationControl final : public Behaviour {
    DESCRIBED(AnimationControl)

    static constexpr int maxPlayerNum = 5;

    // -- Set-up ------------------------------------------------------------------------------------------------
    Ref<UIAnimationMaker> uIAnimationMaker;
    Ref<ShowCamera> camera;
    void Init(const Ref<Node>& movePic,     // the pad that drags bones
              const Ref<Node>& picPar);     // what the bones' marks stand in
    void SetParPos(const Ref<Node>& place); // the avatars stand there, in a room
    void EnterScene();                      // another place is there
    void ShowBareStage();                   // that place can't be had
    void OutScene();                        // the maker closes
    void DestroyExtraLight();
    void Show(bool shows); // and the place around it
    Vector3 Place() const; // of its middle

    // -- Time ----------------------------------------------------------------------------------------------------
    int MaxKey() const { return maxKey; } // where playing ends
    void SetMaxKey(int key) { maxKey = key; }
    int GetNowKey() const { return nowKey; } // what shows; runs on while the show plays
    void KeyMove(int key); // everybody is as they are then; UIAnimationMaker's takes the rows along
    void OnlyKeyMove();    // as they are now, after a change
    void LeftKey();
    void RightKey();

    // -- Playing ---------------------------------------------------------------------------------------------------
    EIKPickOnButtonStyple eIKPickOnButtonStyple = EIKPickOnButtonStyple::None;
    void SetEIKPickOnButtonStyple(EIKPickOnButtonStyple mode);
    void PlayKey_New(bool play, bool fromStart);
    void AllCharacterCopyAniMgr(bool begins); // AniManager::PlayViewFun of everybody
    void AllCharacterReleaseAniMgr();         // their clips are as they were before
    void AllCharacterSpeed(float percent);    // 200: everything but the music takes twice as long
    bool IsPreview() const { return preview_.has_value(); }

    // -- The cast: AnimationCast.cpp ---------------------------------------------------------------------------------
    List<Ref<AniManager>> aniManagerList; // in the order in which they came
    Ref<AniManager> aniManager;           // whose keys are edited; none at first
    Ref<Node> Middle() const;             // their node, or that of the stage
    Ref<AniManager> InPlace(AniCharacter place) const;
    AniCharacter PlaceOf(const AniManager& avatar) const;
    std::vector<AniCharacter> GetHasCharacter() const; // the last place first
    AniCharacter FreePlace() const;                    // that nobody has, or is on the way to
    bool IsSomebodyComing() const { return !coming.empty(); }
    void ChangeAniManger(AniCharacter place);
    void ChangeAniManger(const Ref<AniManager>& avatar);
    void ChangePlayer(); // the first of them

    // Somebody with that saved look, for whom LookChoice has been open. Who is new takes the first free place and does
    // what the avatar in `place` does now, if there is one. `action` hears whether they came.
    void CreatePlayer(AniCharacter place, const Callback<bool>& action,
                      const std::string& mould_id);
    void CreateFirstPlayer(); // the user, on an empty stage
    // `keeps`: nobody else becomes aniManager.
    void DelectPlayer(int index, bool keeps);

    // -- Bones -----------------------------------------------------------------------------------------------------------
    bool isBoneMoving = false;
    BonePicTarget chooseBonePicTarget; // is dragged, and goes where the finger is
    void MoveBoneChange(bool show, bool destroy);
    void InitCameraToAniMgr();
    static void PicMoveFun(const Ref<Node>& pic,
                           Vector3 place); // a mark lies over that point of the scene

    // -- Keys: AnimationKeys.cpp -------------------------------------------------------------------------------------------
    using Parts = std::vector<EAniBodyPart>;
    using Poses = Map<std::string, AniRoPos>; // by the bones' names
    void SaveBodyKFun(EAniBodyPart part);     // the rows show a key at the current time
    void FaceChange(EAniBlenderShapes shape, float value); // from 0 to 1
    void RemoveAll_N(int time, const Parts& parts);
    void RemoveAll_N(int time);
    Poses GetKeyDicRoPos(int time, const Parts& parts) const; // as they are then
    Poses GetKeyDicRoPosAll(int time) const;                  // those that have a key then
    void SetKeyDicRoPos_N(int time, const Poses& poses,
                          bool all); // `all`: other bones lose their keys

    // -- Shows: AnimationShows.cpp ----------------------------------------------------------------------------------------------
    std::string nowShow_id; // what saving replaces; "": it makes a new one
    void EnterFun(const std::string& showId, const std::string& otherUserId); // from the server
    void EnterFun_Change(const std::string& music, const std::string& scene,
                         const std::string& mould, const std::string& show,
                         const std::string& camera,
                         const std::string& extend = "[]"); // from the studio
    // All of it as texts, with its id; UnsavedShow keeps it while the phone sleeps.
    Json Unsaved() const;
    void OpenUnsaved(const Json& texts);
    bool IsWhole() const;    // everybody of the show that was opened has come
    void SaveKey();          // films it, and leads on to posting it; see ShowSaving
    void StartScreenShoot(); // saves it with a picture alone

    // The texts of a saved show; see ShowTexts.
    std::string GetSaveKey_NN() const;       // "show_json"
    Map<int, AniClips> GetSaveClips() const; // of which that is made, by the avatars' places
    std::string GetCameraKeyDic() const;
    std::string GetMoudleData() const;
    std::string GetSaveMusicFun() const;
    std::string GetSaveScene() const;
    std::string GetExtend() const;

    // Moves and music from the library, with the spinner.
    void ReadClipByURL(const std::string& address, const std::string& icon);
    void ReadClioByURLCustom(const std::string& address); // what somebody saved
    void LoadMusicByURL(const std::string& name);

    // -- Not in use yet: AnimationUnused.cpp -----------------------------------------------------------------------------
    void SetNowKey(int key) { nowKey = key; }
    void LeftTenKey();
    void RightTenKey();
    void PlayKey();                           // from the start, or stops
    Routine IEInput(Callback<> action);       // once the next frame was drawn
    Routine IESaveVideo();                    // the film ends with this frame
    void Create();                            // the user's first saved look
    void SetPlayerPos(const Ref<Node>& node); // into the last free place
    void MoveBone();                          // dragging begins or ends
    void FcusOnFun();
    void RoXAdd();
    void RoXReduce();
    static void PicMoveFunNotLerp(const Ref<Node>& pic, Vector3 place) { PicMoveFun(pic, place); }
    void ReadClip(const std::string& clip); // of the table of clips
    bool TiaoShi = false; // those come from files beside the client's own, to try them out
    std::string FirstAniMgrToStr() const; // what aniManager does, as a move for others
    int GetAniBaseTime() const;           // ticks that were keyed by hand

    // Keys as the bones themselves have them, which a move has only while it is read: see AniRoByTime.
    using Places = Map<std::string, Vector3>;
    using Turns = Map<std::string, Quaternion>;
    void RemoveAll(int time, const Parts& parts); // and the face's
    Places GetKeyDicPos(int time, const Parts& parts) const;
    Turns GetKeyDicRo(int time, const Parts& parts) const;
    void SetAllKeyDicPos(int time, const Places& places, bool all);
    void SetAllKeyDicRo(int time, const Turns& turns, bool all);
    struct RoPos {
        std::string name; // the bone's
        std::map<int, Quaternion> ro;
        std::map<int, Vector3> pos;
    };
    std::vector<RoPos> GetDicAniDates(int index) const;      // of one of aniManagerList
    Map<std::string, std::vector<RoPos>> GetSaveKey() const; // "P0" is the first of them; "Camer"
    Map<std::string, AniClips> GetSaveKey_N() const;         // "P0" stands in the first place
    std::optional<RoPos> GetCameraKey_N() const;

    // To the server in the setting "upload_host". The second form fetches the files first.
    void UploadMultipleFiles(const std::string& bytes, const std::string& path,
                             const std::string& kind, const std::string& type);
    void UploadMultipleFiles(const std::vector<std::string>& addresses, const std::string& path);

protected:
    void Created() override;
    void PerFrame() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    friend class ShowSaving;
    struct SavedShow; // as read

    void SetMode(EIKPickOnButtonStyple mode);
    void Start(int from);
    void Run();
    void StopRunning();
    void ForgetChosen();

    // Somebody on the way. It is all settled when they are asked for, whatever the user does until they come.
    struct Newcomer final : Record {
        // Whoever stands there goes, and they go on with what that one does.
        AniCharacter into = AniCharacter::None;
        std::optional<AniManager::Doings> does; // where nobody stands; none: they just stand, too
        bool isInShow = false;                  // that is being opened
        AniClips saved;                         // what they do there
        FaceKeys faces;
    };
    Shared<Newcomer> Expect(AniCharacter into, const Ref<AniManager>& like = {});
    // The JSON of a SaveData. "": it can't be had.
    void Bring(const Shared<Newcomer>& newcomer, const std::string& look,
               const Callback<bool>& done);
    Ref<Node> PlaceOf(AniCharacter place) const;
    void Stand(const Ref<Node>& avatar, const Newcomer& newcomer, const std::string& look);
    void StopComing(AniCharacter place);
    void StopComing();
    void Empty();
    void SetAniPicMgr();

    static void ReadShow(const std::function<std::string(const char*)>& text,
                         const Callback<Result<SavedShow>>& then);
    void Open(const SavedShow& show, bool isStored);
    void ShowScene(const std::string& room);
    void ShowCast();
    void ReadMove(const std::string& address, const std::string& icon, int ticks);
    void AddMove(const Ref<AniManager>& avatar, int time, const Result<std::string>& text,
                 int ticks, const std::string& address, const std::string& icon);
    Routine IEUpload(std::vector<std::string> addresses, std::string path);

    struct Playing {
        AniKeys cameraKeys; // as they were before
        float factor = 1;   // everything takes that much longer
    };
    std::optional<Playing> preview_; // while another speed can be tried

    int nowKey = 0, maxKey = 0;
    int from_ = 0;       // where playing began
    double ran_ = 0;     // ticks since then, with parts of one
    long startedIn_ = 0; // that frame still shows where it began

    Ref<ShowSaving> saving_;
    Latest show_{this};
    bool isIncomplete_ = false;    // an unsaved one, or somebody in it, isn't there
    bool isKeyedThere_ = false;    // the camera's keys are made for the place that comes next
    List<Shared<Newcomer>> coming; // one for a place

    Ref<Node> movePic, picPic;
    Ref<Node> mark_; // of a bone

    // From the template.
    Ref<Node> objParent, gridObj;
};
