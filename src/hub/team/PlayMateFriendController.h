// PlayMateFriendController: the page on which the members of a team choose whom to invite.
#pragma once

#include "hub/team/PlayMateChoice.h"
#include "social/friends/UserInfoData.h"
#include "ui/lists/ListPages.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

enum class PlayMateFriendOrigin { Friends = 1, Recommended };

class PlayMateFriendDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(PlayMateFriendDataModel)
    using Pages = ListPages<FriendList>;

    Pages& PagesOf(PlayMateFriendOrigin origin) { return mPlayMateFriendSourceDic[int(origin)]; }
    void ClearPlayMateFriendData() { mPlayMateFriendSourceDic.clear(); }

    // Nobody is asked again before these seconds are over, also when the page was closed meanwhile.
    static constexpr float InviteRest = 10;
    bool InviteUser(const std::string& userId) const; // whether they may be asked
    void SetInviteUser(const std::string& userId);    // they have just been asked
    void ForgetInvite(const std::string& userId) { mInviteUserDic.erase(userId); }

private:
    std::map<int, Pages> mPlayMateFriendSourceDic;
    Map<std::string, double> mInviteUserDic;
};

class PlayMateFriendProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(PlayMateFriendProxy)

    static void AskFriends(int page, const Callback<Json>& done, const Callback<Json>& failed);
    static void AskRecommended(const Callback<Json>& done, const Callback<Json>& failed);
};

class PlayMateFriendView final : public brask::uikit::BaseView {
    DESCRIBED(PlayMateFriendView)
    PlayMateFriendView()
        : BaseView({.mPrefabPath = "PlayMateFriend/UIPlayMateFriend",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};

class PlayMateFriendController final : public PlayMateChoice {
    DESCRIBED(PlayMateFriendController)

    static Ref<PlayMateFriendController> GetInstance() { return instance; }
    Ref<PlayMateFriendDataModel> mDataModel() const;

    void Init() override;
    // The next page of a list, unless all are there. `done` hears that it came, or false.
    void RefreshNextPage(PlayMateFriendOrigin origin, const Callback<bool>& done);
    // Into the user's team.
    static void InviteFun(const std::string& userid, const std::string& username);

private:
    void Forget() override { mDataModel()->ClearPlayMateFriendData(); }

    static inline Ref<PlayMateFriendController> instance;
};
