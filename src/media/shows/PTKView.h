// PTKView: shows a saved show with living avatars. It asks for the show, brings everybody into their places and gives
// them what they do; the stage, the camera, the music and the time are its subclasses' business.
//
// A show comes in these steps: EnterFun, LoadStr, then for each avatar CreatePlayer and ContinueLoading, and at last
// LoadFinishFun. Each can be overridden.
#pragma once

#include "animaker/stage/ShowTexts.h"
#include "animaker/view/MakerModes.h"
#include "avatar/body/CustomRoleCreater.h"
#include "core/util/Latest.h"
#include "media/shows/AniCtr.h"

class PTKView : public Behaviour {
    DESCRIBED(PTKView)

    Callback<> outAction, backAction; // for subclasses to call
    Ref<Node> objPar;                 // its children are the places, that of P1 first
    std::string album, otheruid;      // the show, and whose it is
    List<Ref<AniCtr>> aniCtrs;        // in the order in which they came
    int keyMoveTime = 0;

    // Of the show that is open.
    std::string song, room;   // ids; "" is none
    Map<int, AniClips> poses; // by their places, from 0
    AniKeys cameraKeys;
    ShowTexts::Extras extras;

    virtual void LoadFun(const Callback<>& out, const Callback<>& in, const Callback<>& back,
                         const std::string& album_id, const std::string& userid);
    virtual void EnterFun(const std::string& album, const std::string& otherUid);
    Ref<AniCtr> InPlace(AniCharacter place) const; // none: nobody is there

    // Replaces whoever stands there. `done` hears whether they came, unless another show opens first.
    virtual void CreatePlayer(const std::string& look, AniCharacter place,
                              const Callback<bool>& done);
    void CreatePlayer_Now(AniCharacter place, const Callback<bool>& done); // the user as they are
    void RemovePlayer(AniCharacter place);
    void ClearPlayers(); // also those on the way

protected:
    // The server's texts; those that it left out are "[]". False: who performs or what they do is damaged, and nothing was
    // taken over.
    using Clips = Result<Map<int, AniClips>>; // of the text "show_json", which may be long
    virtual bool LoadStr(const Json& show, const Clips& clips);
    virtual void OnLost(const std::string& why); // the show can't be had
    virtual void LoadSceneFromStr(const std::string& sceneId);
    virtual void LoadMusicFromStr(const std::string&) {}
    virtual void ExtraChangePlayer(const Ref<AniCtr>&) {} // each new avatar, in its place
    virtual void ContinueLoading();                       // one more came, or can't be had
    virtual void LoadFinishFun() {}                       // all know what they do
    void Destroyed() override;

    VantaClient::RoleBuild build{.showload = true}; // how the avatars are made
    int loadMouldingNum = 0;                        // avatars that are still to come

private:
    void OnShow(const Json& show);
    std::string Sign(AniCharacter place) const;
    void Bring(const std::string& look, AniCharacter place, const Callback<bool>& done);

    Latest show_{this};
};
