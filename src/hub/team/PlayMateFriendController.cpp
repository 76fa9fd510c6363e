/*
 * Loads the lists of people to invite and sends the invitations. RefreshNextPage asks the proxy
 * for rows and stores them in the data model, which is shared by both lists and also remembers
 * when somebody was asked. A reply may come after the lists were cleared, so it is checked against
 * the model before its rows go in.
 */
#include "hub/team/PlayMateFriendController.h"

#include "chat/messages/JsonChatDataList.h"
#include "config/language/MultipleLanguageManager.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMatePopPublic.h"
#include "net/http/SharedCall.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(PlayMateFriendDataModel, brask::uikit::BaseModel)
DESCRIBE(PlayMateFriendProxy, brask::uikit::BaseProxy)
DESCRIBE(PlayMateFriendView, brask::uikit::BaseView)
DESCRIBE(PlayMateFriendController, PlayMateChoice)

// -- Who was asked ------------------------------------------------------------------------------------------

bool PlayMateFriendDataModel::InviteUser(const std::string& userId) const {
    const double* asked = mInviteUserDic.Get(userId);
    // Asked at second 100, somebody may be asked again after 110: at 105 and at exactly 110 this
    // is still false. Who isn't in the map may be asked at once.
    return !asked || Clock::SinceStart() - *asked > InviteRest;
}
void PlayMateFriendDataModel::SetInviteUser(const std::string& userId) {
    mInviteUserDic[userId] = Clock::SinceStart();
}

// Neither checks nor starts the pause between invitations; that is up to the caller, through
// InviteUser and SetInviteUser.
void PlayMateFriendController::InviteFun(const std::string& userid, const std::string& username) {
    auto teams = PlayMateManager::GetInstance();
    // Without a team Invitation() gives null, and there would be nothing to send.
    if (!teams->GetTeamInfo())
        return;
    if (teams->GetUserIndex(userid) >= 0)
        return PlayMatePopPublic::Show(Translated("{0} is already in the playmate!", {username}),
                                       "CLOSE");
    // A refusal ends the pause, so the same person can be asked again right away.
    auto refused = [userid](const Json& reply) {
        GetInstance()->mDataModel()->ForgetInvite(userid);
        SharedCall::SayRefused(reply);
    };
    SharedCall::Ask(
        PROTOCOLS::message_messagePrivateSend,
        {{"uid", userid},
         {"sub_type", int(ChatType::playmate)},
         {"content", ""},
         {"extend", engine::ToJson(teams->Invitation()).Write()},
         {"source", 1}},
        [](const Json&) { Log::Info("组队邀请成功"); }, refused, Asking::Quiet);
}

// -- The page -----------------------------------------------------------------------------------------------

void PlayMateFriendController::Init() {
    PlayMateChoice::Init();
    // InviteFun is static, and its late refusal finds the model through this.
    instance = this;
    Bind(EnumUIView::PlayMateFriendView, GameCustomEvent::OPEN_PlayMateFriend_VIEW,
         GameCustomEvent::CLOSE_PlayMateFriend_VIEW);
}

Ref<PlayMateFriendDataModel> PlayMateFriendController::mDataModel() const {
    return const_cast<PlayMateFriendController*>(this)
        ->GetModel(EnumGameModel::PlayMateFriendDataModel)
        .As<PlayMateFriendDataModel>();
}

// -- Its lists ----------------------------------------------------------------------------------------------

void PlayMateFriendProxy::AskFriends(int page, const Callback<Json>& done,
                                     const Callback<Json>& failed) {
    constexpr int Rows = 10, OnlineFirst = 20;
    SharedCall::Ask(PROTOCOLS::circle_friendListNew,
                    {{"page", page}, {"pageSize", Rows}, {"order_type", OnlineFirst}}, done, failed,
                    Asking::Quiet);
}
void PlayMateFriendProxy::AskRecommended(const Callback<Json>& done, const Callback<Json>& failed) {
    SharedCall::Ask(PROTOCOLS::userRecommendList, {{"count", 20}, {"source", 1}}, done, failed,
                    Asking::Quiet);
}

void PlayMateFriendController::RefreshNextPage(PlayMateFriendOrigin origin,
                                               const Callback<bool>& done) {
    auto& pages = mDataModel()->PagesOf(origin);
    // Here `done` runs before the method returns; otherwise it waits for the reply.
    if (pages.isComplete)
        return done(true);
    bool isFriends = origin == PlayMateFriendOrigin::Friends;
    // Just the page number is captured: clearing the model destroys what `pages` refers to, so the
    // reply has to look the list up again.
    auto came = [=, this, page = pages.page](const Json& reply) {
        const Json& list = isFriends ? reply["friend"]["list"] : reply["user_list"];
        if (!list.IsArray() && !list.IsNull()) // some servers leave out what is empty
            return done(false);
        // Recommendations come all at once.
        int total = isFriends ? reply["friend"]["total"].AsInt() : 0;
        auto& now = mDataModel()->PagesOf(origin);
        // With page 2 held, page 3 was asked for, and its rows go in only while 2 is still the
        // last. Otherwise they are dropped, and `done` still hears true.
        if (now.page == page) // came already, or the lists were forgotten
            now.Add(SharedCall::Rows<FriendList>(list), total, &FriendList::user_id);
        done(true);
    };
    Callback<Json> failed = [done](const Json&) { done(false); };
    if (isFriends)
        PlayMateFriendProxy::AskFriends(pages.page + 1, {this, came}, failed);
    else
        PlayMateFriendProxy::AskRecommended({this, came}, failed);
}
