// LRSController: the way into a game of werewolves, its pages, and what a tap on a seat does.
#pragma once

#include "config/account/MainAccountData.h"
#include "games/framework/StepTimer.h"
#include "games/werewolf/LRSTypes.h"
#include "ui/mvc/BaseController.h"

class Begun;
class LRSMatchView;
class LRSResultView;
class LRSUser;
class LRSView;
class RoomData;

class LRSController final : public brask::uikit::BaseController {
    DESCRIBED(LRSController)

    static Ref<LRSController> GetInstance() { return instance; }
    static Ref<LRSView> View() {
        return instance ? instance->lrsView : nullptr;
    } // none while it isn't open

    void Init() override;

    // -- Into the room, and out of it ----------------------------------------------------------------------------------
    void StartMatching(const Any& roomData);
    void CancelMatch();
    void MatchSucceed();
    void ComeIn(const Shared<RoomData>& roomData); // its scene stands
    void ComeOk();                                 // the room's snapshot is here, too
    void ClearSceneInfo();
    bool isin = false;

    // -- Pages -----------------------------------------------------------------------------------------------------------
    void OnOpenView();
    void OnCloseView();
    void OpenResultView();
    void OnCloseLrsResultView();

    // -- The game --------------------------------------------------------------------------------------------------------
    void StartGameDoajiShi(const Begun& since);    // all seats are taken
    void GameStart();                              // the user has a card
    void BtnClick(const Shared<LRSUser>& lRSUser); // on a seat
    void ShowUserInfo(const Shared<LRSUser>& lRSUser);
    void BiaoJiClick(const Shared<LRSUser>& lRSUser, int index); // the user's guess; 0: none
    int GetCheckIdentity(const Shared<LRSUser>& lRSUser) const;

    // -- People's records ------------------------------------------------------------------------------------------------
    using Profile = Shared<MainAccountData::User_Info>;
    void GetUserInfo(const std::string& uid,
                     const Callback<Profile>& action); // at the fire it asks once for each
    void GetFriendFollow(const std::string& uid, const Callback<Profile>& action,
                         const Callback<>& refused = {}); // follows them, or no longer

    Shared<RoomData> roomData;
    Ref<LRSView> lrsView;
    Ref<LRSResultView> resultView;
    Ref<LRSMatchView> matchView;

private:
    bool IsWanted() const;
    void OnFollowed(const std::string& uid, const int& follow);

    static inline Ref<LRSController> instance;
    Map<std::string, Profile> user_infoDic;
    StepTimer gameTimer;
};
