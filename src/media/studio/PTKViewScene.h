// PTKViewScene: the studio, in which a saved show is performed again. The user takes the place of its first avatar, may
// choose another place, another move and a song, and sings to it. A take of that becomes a show of their own: StudioTake.
//
// Times are ticks of 1/60 s. The show begins anew behind its end.
#pragma once

#include "media/shows/PTKView.h"
#include "net/http/SharedCall.h"
#include "player/HeldCamera.h"
#include "room/Whereabouts.h"
#include "ui/stack/HiddenPages.h"

namespace engine {
class Camera;
class Slider;
} // namespace engine
class PlayerCamera;
class StudioPlaces;
class StudioSong;
class StudioTake;
class UIPTKView;

ENUM(PTKTyple, None, Playing, Recording)

class PTKViewScene final : public PTKView, public Whereabouts {
    DESCRIBED(PTKViewScene)

    void Init(const Ref<UIPTKView>& view);
    void CloseView();                            // the studio closes, and its stage is gone at once
    void Ask(const Callback<>& agreed) override; // asks if a take would be lost
    void Leave(const Callback<>& left) override;
    static Ref<PTKViewScene> Open(); // none: nobody performs

    // -- Time --------------------------------------------------------------------------------------------------
    void PlayFun();
    void PauseFun(); // stops, and goes back to the start
    void BackFun();  // stops playing, or leaves
    void KeyMove(int tick);
    int TickAfter(int from, int ticks) const { return (from + ticks) % (MaxTime + 1); }
    int LastTick() const { return MaxTime; }
    PTKTyple State() const { return pTKTyple; }

    // -- The panel ---------------------------------------------------------------------------------------------
    void TuiJianSceneFun(const bool& isOn); // places for everybody
    void MySceneFun(const bool& isOn);
    void AniChangeViewFun(const bool& isOn); // moves
    void CameraScrollValueChange(const float& zoom);
    void IEEnterToAni(); // on to the animation maker, with the show as it is now

    // -- For its parts -----------------------------------------------------------------------------------------
    void ShowPanels(PTKTyple state); // shows the panels that go with `state`
    void Arrive(const Ref<Node>& birthPoint);
    void ShowBareStage();
    void GiveAll(const AniClips& clips); // everybody does that
    void GiveOwn();                      // everybody does what the show says
    const Ref<StudioSong>& Song() const { return song_; }
    Ref<engine::Camera> MainCamera() const { return mainCamera; }
    // The show as it is now: what everybody does, by their places from 0; what the first one does; and its other texts,
    // see ShowTexts.
    Map<int, AniClips> Poses() const;
    AniClips FirstClips() const;
    SharedCall::Form Texts() const;

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;

    void CreatePlayer(const std::string& look, AniCharacter place,
                      const Callback<bool>& done) override;
    void OnLost(const std::string& why) override;
    void LoadSceneFromStr(const std::string& roomId) override;
    void LoadMusicFromStr(const std::string& songId) override;
    void LoadFinishFun() override;

private:
    struct Doing {
        AniClips clips;
        FaceKeys faces;
    };
    void GetMaxTime(bool withCamera);
    Ref<AniCtr> First() const; // of those who perform, by their places
    void CreatePic();          // the list of who performs
    void AddPlayer(AniCharacter place);
    void ShowPlayer(AniCharacter place);
    void OpenCurtain(); // once everybody and the place are there
    void EnterToHouse(const std::string& showAlbum);
    void LeaveStage();
    void GoBack(); // to where the user came from

    Ref<UIPTKView> uIPTKView;
    Ref<engine::Camera> mainCamera;
    Ref<PlayerCamera> rig_;
    HeldCamera camera_;
    Ref<Node> ptkScene;
    HiddenPages pages_;
    bool hasDestroyRes = false;

    PTKTyple pTKTyple = PTKTyple::None;
    int MaxTime = 0;
    double ran_ = 0;                                   // ticks since it plays, with parts of one
    Map<AniCharacter, Doing> initAction;               // what the show says
    std::string saveData;                              // how its first avatar looked
    bool isfirst = false;                              // whether the first avatar was asked for
    bool hasPlace_ = false;                            // somewhere else than the bare stage
    bool isPlaceComing_ = false, isCastThere_ = false; // the show's place; its avatars
    Vector3 DisPos; // where the avatars stood in the show's own place

    // From the template.
    Ref<Node> top, Zoom, middle, Bottom, Play, Pause, AniChangeView, PlayerItem, PlayerAddItem;
    Ref<StudioPlaces> Places;
    Ref<StudioSong> song_;
    Ref<StudioTake> take_;
    Ref<engine::Slider> Camerabar;
};
