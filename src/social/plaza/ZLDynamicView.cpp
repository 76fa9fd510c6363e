/*
 * Shows the user and their friends on the plaza and opens a card for one of them at a time.
 * Answers from the server end up in OnFriends, whether the page became active, a tap met an empty
 * plaza or OnFan asked quietly; it puts the user in front and has the stage place everybody. While
 * open_ is set, OnFriends only marks the list as outdated, and CloseCard loads it again. A refused
 * request leads to LookAgain, which repeats the quiet question later.
 */
#include "social/plaza/ZLDynamicView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/ActionRows.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/plaza/ModellingCard.h"
#include "social/plaza/PersonUserInfoItem.h"
#include "social/plaza/PlazaStage.h"
#include "social/plaza/SelfActionSet.h"
#include "social/plaza/ZLDynamicController.h"
#include "ui/dialogs/SayWhy.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(ZLDynamicView, brask::uikit::BaseView)

void ZLDynamicView::OnTap(const char* button, const Callback<>& tapped) {
    // Expects a node of this name with a Button on it, since both are used at once.
    mFrameObj->FindDeep(button)->Get<engine::Button>()->clicked.Add(tapped);
}

void ZLDynamicView::OnCreate() {
    BaseView::OnCreate();
    stage_ = Create<Node>("QBPersons")->Add<PlazaStage>();
    modellingCard = mFrameObj->FindDeep("ImageCard")->Get<ModellingCard>();
    selfActionSet = mFrameObj->FindDeep("SelfCard")->Get<SelfActionSet>();
    OnTap("backBtn", {ZLDynamicController::GetInstance(), &ZLDynamicController::Leave});
    OnTap("locaktion", {this, &ZLDynamicView::GoToStart});
    OnTap("addFriend", {this, &ZLDynamicView::AddFriend});
    OnTap("newGuide", {this, &ZLDynamicView::AddFriend});
    OnTap("mine", {this, &ZLDynamicView::ShowOwnCard});
    OnTap("Close", {this, &ZLDynamicView::CloseCard});
}

void ZLDynamicView::OnActive() {
    BaseView::OnActive();
    Load();
}

void ZLDynamicView::OnDestroy() {
    // The stage hangs on a node that OnCreate made itself, so it's closed here by hand, before the
    // base takes the page down.
    stage_->Close();
    BaseView::OnDestroy();
}

void ZLDynamicView::AddFriend() { SendMessage(GameCustomEvent::Open_AddFriendView, OwnId()); }

// -- Who is there --------------------------------------------------------------------------------------------------

void ZLDynamicView::Load() {
    // The user hears of this refusal, and from then on the quiet question of OnFan takes over.
    auto refused = [this](const Json& reply) {
        SayFailed(reply, "加载失败");
        LookAgain();
    };
    ZLDynamicProxy::GetFriendList({this, &ZLDynamicView::OnFriends}, {this, refused}, Asking::Busy);
}

bool ZLDynamicView::IsHere(const std::string& userId) const {
    // The user counts as being here too, and places without a person are skipped.
    return std::ranges::any_of(stage_->personUserInfoItems(), [&](const auto& person) {
        return person && person->Person()->user_id == userId;
    });
}

// Somebody whom the user follows back by the button here comes at once.
void ZLDynamicView::OnFollowed(const std::string& whom, int follow) {
    // Loads only if the plaza and the new standing disagree. A new friend who isn't here gives
    // false != true and loads, and so does a lost friend who still stands here; a one-sided follow
    // of somebody who isn't here gives false != false and changes nothing.
    if (IsHere(whom) != MakingFriendProxy::AreFriends(follow))
        Load();
}

// Of new fans only those whom the user follows too come to the plaza.
void ZLDynamicView::OnFan() {
    auto take = [this](const Shared<FriendClassListInfo>& friends) {
        fanAgain_.End();
        // An answer from before the last change still says how the user stood.
        if (selfActionSet->SavedAt() >= WebManager::AskedAt())
            return OnFan();
        // Only somebody missing has the plaza placed again. A friend who left or went offline
        // doesn't, so people aren't moved about for that.
        auto isMissing = [this](const auto& person) { return !IsHere(person->user_id); };
        if (IsEmpty() || std::ranges::any_of(friends->list, isMissing))
            OnFriends(friends);
    };
    ZLDynamicProxy::GetFriendList({this, take}, {this, [this](const Json&) { LookAgain(); }},
                                  Asking::Quiet | Asking::Regular);
}

void ZLDynamicView::LookAgain() { fanAgain_.Later({this, &ZLDynamicView::OnFan}); }

// The user always stands there, so an empty plaza hasn't loaded yet: a tap asks at once.
bool ZLDynamicView::IsEmpty() const { return stage_->personUserInfoItems().empty(); }

void ZLDynamicView::GoToStart() {
    stage_->GoToStart();
    if (IsEmpty())
        Load();
}

// Who never chose how to stand has the first way, or they could never choose.
static Shared<FruendList> Own(const FriendClassListInfo& friends) {
    // The user isn't in the server's list; how they stand comes beside it, in mould and state. The
    // rest is taken from the account.
    const auto& user = *MainAccountData::Instance()->userBase;
    auto own = Create<FruendList>();
    own->user_id = user.user_id;
    own->nickname = user.nickname;
    own->avatar = user.avatar;
    own->online = 1;
    own->mould = friends.mould;
    own->state = friends.state;
    const auto& kinds = CfgManager::Instance().dic_Vantor_State_Sys;
    if (!ZLDynamicDataModel::StateOf(*own) && !kinds.empty()) {
        // Takes the first row of the first kind, which must have one for front() to be valid.
        const auto& first = kinds.begin()->second.front();
        own->state = Create<FriendState>();
        own->state->state_id = engine::ToInt(first->state_id);
        own->state->state_type_id = first->state_type_id;
    }
    return own;
}

void ZLDynamicView::OnFriends(const Shared<FriendClassListInfo>& friends) {
    if (open_) { // the list is renewed when the card closes
        isOutdated_ = true;
        return;
    }
    List<Shared<FruendList>> people = friends->list;
    // Sorted before the user is put in, so that they stay in front, where ShowOwnCard looks for
    // them. Friends with online 1, 0, 1 become 1, 1, 0; with the user that's 1, 1, 1, 0, and the
    // label says 3/4.
    std::ranges::sort(people, std::greater(), &FruendList::online);
    people.insert(people.begin(), Own(*friends));
    auto online = std::ranges::count(people, 1, &FruendList::online);
    mFrameObj->FindDeep("count")->Get<engine::Label>()->SetText(
        Format(Translated("{0}/{1}人在线"), online, people.size()));
    constexpr const char* HadFriends = "qbLx"; // set for good once the user had a friend here
    // The user alone makes a size of 1, so a friend is there from 2 on. The guide stays hidden
    // even if the friends leave later.
    if (people.size() > 1)
        GameTool::SetInt(HadFriends, 1);
    mFrameObj->FindDeep("newGuide")->SetActive(GameTool::GetInt(HadFriends) != 1);
    stage_->Place(people, mFrameObj->FindDeep("PersonsUI"));
}

// -- Cards ---------------------------------------------------------------------------------------------------------

void ZLDynamicView::ShowOwnCard() {
    if (IsEmpty())
        return Load();
    ShowCard(stage_->personUserInfoItems().front());
}

void ZLDynamicView::ShowCard(const Ref<PersonUserInfoItem>& person) {
    if (open_)
        return;
    // From here until CloseCard a second card can't open and new lists are put off.
    open_ = person;
    mFrameObj->FindDeep("Home")->SetActive(false);
    mFrameObj->FindDeep("Card")->SetActive(true);
    bool isOwn = person->Person()->user_id == OwnId();
    selfActionSet->ThisNode().SetActive(isOwn);
    modellingCard->ThisNode().SetActive(!isOwn);
    stage_->LookAt(person);
    if (isOwn)
        selfActionSet->CheckSelfInfo(person);
    else
        modellingCard->ShowUser(person);
}

void ZLDynamicView::CloseCard() {
    // Emptied before the Load below, whose answer OnFriends would otherwise put off again. A
    // second close finds nothing and returns.
    auto person = std::exchange(open_, nullptr);
    if (!person)
        return;
    person->Click = false;
    if (auto state = ZLDynamicDataModel::StateOf(*person->Person()))
        person->ShowState(state->state_pkg_name); // takes back a state that was only tried
    mFrameObj->FindDeep("Card")->SetActive(false);
    mFrameObj->FindDeep("Home")->SetActive(true);
    stage_->LookAround();
    // However many lists were put off meanwhile, one load makes up for them.
    if (std::exchange(isOutdated_, false))
        Load();
}
