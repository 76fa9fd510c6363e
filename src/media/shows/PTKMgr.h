// PTKMgr: shows a saved show with avatars that can be posed as in the maker: each has an AniManager. Whoever places it in
// a scene says where its avatars stand and where the marks of their bones go, and calls EnterFun.
#pragma once

#include "animaker/stage/AniManager.h"
#include "media/shows/PTKView.h"
#include "player/HeldCamera.h"

class PTKMgr final : public PTKView {
    DESCRIBED(PTKMgr)

    static constexpr int maxPlayerNum = 5;

    Ref<Node> imagePic, picPic, movePic; // see AniManager::SetAniManager
    int nowKey = 0;                      // the time that shows
    std::string nowShow_id;              // the open show, if it is the user's own
    Ref<AniManager> ManagerOf(AniCharacter place) const;

    // `clone` is whom the new avatar copies, if anybody. It takes the first free place, or without createNew the place
    // `aC`.
    bool createNew = false;
    AniCharacter aC = AniCharacter::P1;
    void AddPlayer(AniCharacter clone, const Callback<bool>& done, const std::string& look);
    void DelectPlayer(AniCharacter place) { RemovePlayer(place); }

    void PlayerCameraFollow();
    void PlayerCameraFieldView(float degrees);
    void PlayerCameraActive(bool active) { camera_.HoldIf(!active); }
    void PlayerCameraDisHeight(float height);

protected:
    bool LoadStr(const Json& show, const Clips& clips) override;
    void LoadSceneFromStr(const std::string&) override {}
    void ExtraChangePlayer(const Ref<AniCtr>& avatar) override;
    void LoadFinishFun() override;
    void LateFrame() override; // the marks stay on the bones

private:
    HeldCamera camera_;
};
