/*
 * Leads the user into the friends' plaza and out of it, and makes the plaza's requests. Entering a
 * room of its kind turns the screen and then sends the message that opens the view; messages about
 * loading, personal pages and follows reach the open view through the bindings made in Init. The
 * proxy's calls are static and report through callbacks. StateOf joins the two sides, turning the
 * ids that the server sends into an entry of the config table.
 */
#include "social/plaza/ZLDynamicController.h"

#include "config/tables/CfgManager.h"
#include "config/tables/rows/ActionRows.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "hub/HomeController.h"
#include "net/http/UntilThere.h"
#include "room/RoomKind.h"
#include "scene/LoadController.h"
#include "social/feed/FeedCall.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/plaza/ZLDynamicView.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"

DESCRIBE(ZLDynamicDataModel, brask::uikit::BaseModel)
DESCRIBE(ZLDynamicProxy, brask::uikit::BaseProxy)
DESCRIBE(ZLDynamicController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using SharedCall::Ask, SharedCall::Read;

// Looks up the kind first and then the id within it. The table holds ids as text, so the number is
// converted: a state_id of 7 matches the entry "7". No state, an unknown kind and an unknown id
// all give null, which callers have to expect.
Shared<CFG_Vantor_State_Sys> ZLDynamicDataModel::StateOf(const FruendList& person) {
    if (!person.state)
        return nullptr;
    const auto* kind = CfgManager::Instance().dic_Vantor_State_Sys.Get(person.state->state_type_id);
    if (kind)
        for (const auto& state : *kind)
            if (state->state_id == ToText(person.state->state_id))
                return state;
    return nullptr;
}

// -- Requests ------------------------------------------------------------------------------------------------------

void ZLDynamicProxy::GetFriendList(const Callback<Shared<FriendClassListInfo>>& act,
                                   const Callback<Json>& refused, Asking how) {
    // Page 1 is asked for on its own, because its full answer carries the user's state and look
    // besides the friends. If there are more pages, ReadAll fetches the rows, and they replace the
    // list in that first answer.
    const Pages::List friends{
        "circle/friendList/", {{"order_type", 1}, {"page", 1}}, "friend.list"};
    // The first page also tells how the user stands.
    auto readOn = [=](const Shared<FriendClassListInfo>& first) {
        // Only exactly 1 ends here; 0 goes on to ReadAll too.
        if (first->pageMax == 1)
            return act(first);
        auto take = [=](const Json& rows) {
            first->list = SharedCall::Rows<FruendList>(rows);
            act(first);
        };
        // The last callback passes on the first answer as it is, so `act` still gets the friends
        // of page 1.
        Pages::ReadAll(friends, Callback<Json>(take), how, [=] { act(first); });
    };
    Ask(friends.path, friends.form, Read("friend", Callback<Shared<FriendClassListInfo>>(readOn)),
        refused, how);
}

void ZLDynamicProxy::GetUserCommentList(UntilThere& board, const std::string& uid,
                                        const Callback<List<Shared<CommentList>>>& act) {
    // Only page 1 of the board is asked for. The request runs through the caller's UntilThere, not
    // through Ask as the others here do.
    board.Ask(
        {"user/userCommentList/", {{"uid", uid}, {"page", 1}}, "comment_list.list"},
        Callback<Json>([act](const Json& rows) { act(SharedCall::Rows<CommentList>(rows)); }));
}

void ZLDynamicProxy::AddLeaveMessage(const std::string& uid, const std::string& text,
                                     const Callback<>& success, const Callback<>& refused) {
    Ask(
        PROTOCOLS::userComment, {{"uid", uid}, {"comment", text}}, [=](const Json&) { success(); },
        FeedCall::Undone(refused));
}

void ZLDynamicProxy::PostMyselfState(int state_id, const std::string& state_content,
                                     const Callback<>& success, const Callback<>& refused) {
    // The message is shown here, so `refused` only has to undo what the caller set, as
    // SelfActionSet does with its busy button.
    auto failed = [=](const Json&) {
        Toast("保存错误");
        refused();
    };
    Ask(
        "user/userStateSet", {{"state_id", state_id}, {"state_content", state_content}},
        [=](const Json&) { success(); }, failed);
}

void ZLDynamicProxy::UsetPoke(const std::string& uid) {
    // Nobody waits for a poke: both answers are ignored.
    Ask(PROTOCOLS::userPoke, {{"uid", uid}}, &SharedCall::Ignore, &SharedCall::Ignore,
        Asking::Quiet);
}

// -- In and out ----------------------------------------------------------------------------------------------------

void ZLDynamicController::Register() {
    // The instance is looked up when somebody enters, not now, so Register may run before Init,
    // but Init must have run before the first visit.
    auto enter = [](const Shared<RoomData>&, bool) { instance->Enter(); };
    RoomKind::Add(MSceneType::ZL, {.enter = enter});
}

void ZLDynamicController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::ZLDynamicView, {this, &ZLDynamicController::OnOpen});
    // Closes when something else leads to a room, such as somebody's invitation.
    BindMsg(GameCustomEvent::OPEN_LOAD_VIEW, {this, [this](const Any&) { Close(); }});
    // People's pages stand upright.
    BindMsg(GameCustomEvent::OPEN_FriendsHomePage_VIEW,
            {this, [this](const Any&) { Turn(false); }});
    // The counterpart of the binding above: the screen goes wide again. Turn does nothing while
    // the plaza is closed, so personal pages opened from elsewhere keep their orientation.
    Watcher::On(CustomUtils::OtherPersonCenter, {this, [this] { Turn(true); }});
    // The follow watchers live as long as the controller, which outlasts the view, hence the check
    // for an open view in both.
    Watcher::On(MessageTypes::friendFollow,
                {this, [this](const std::string& whom, const int& follow) {
                     if (zLDynamicView)
                         zLDynamicView->OnFollowed(whom, follow);
                 }});
    Watcher::On(MakingFriendProxy::NewFan, {this, [this](const std::string&) {
                                                if (zLDynamicView)
                                                    zLDynamicView->OnFan();
                                            }});
}

void ZLDynamicController::Enter() {
    // Handed to the turn as its callback, so the pages change after it and not before.
    auto open = [this] {
        // The order matters: the hub's pages close, the plaza opens, and the loading page goes
        // last, so that it covers the change.
        for (auto page : {GameCustomEvent::CLOSE_HOME_VIEW, GameCustomEvent::CLOSE_MAIN_VIEW})
            SendMessage(page, true);
        // This arrives at OnOpen, through the binding made in Init.
        SendMessage(GameCustomEvent::ZLDynamicView);
        LoadController::GetInstance()->PreLoadOk(false); // closes the door's loading page
    };
    LandScapeChange::ScreenOrientation(true, Visit::Then({this, open}));
}

void ZLDynamicController::OnOpen() { UIManager::Open(zLDynamicView, EnumUIView::ZLDynamicView); }

void ZLDynamicController::Turn(bool isWide) {
    if (zLDynamicView)
        LandScapeChange::ScreenOrientation(isWide);
}

void ZLDynamicController::Close() { UIManager::Close(zLDynamicView); }
// Close by itself also serves when another room is loading; only this way out goes on to the hub.
void ZLDynamicController::Leave() {
    Close();
    HomeController::GetInstance()->BackHomeFromLoading();
}
