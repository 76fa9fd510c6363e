/*
 * Shows the user's team and passes taps on to PlayMateManager, which is asked for the team each
 * time. One event redraws who is in it, another where it goes; both handlers read the team afresh
 * and do nothing while there is none. Each member's place is a component of its own, which
 * EnterItem fills and ExitItem frees, and which decides by its user id what a tap opens.
 */
#include "hub/team/UIPlayMate.h"

#include "chat/messages/JsonChatDataList.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/DataController.h"
#include "engine/controls/Button.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "hub/team/PlayMateIconController.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMatePopPublic.h"
#include "hub/team/PlayMateType.h"
#include "proto/team.pb.h"
#include "social/ShareManager.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"
#include "util/CustomUtils.h"

DESCRIBE(UIPlayMate, Behaviour,
         FIELDS(friendnode, scenenameplane, Door, scenename0, scenename1, ReadyCount, sceneBtn,
                GroupBtn, PlayNowBtn),
         METHODS(Hide, Leave, ChangeScene, Recruit, Share, OpenGroup, PlayNow))
DESCRIBE(UIPlayMate_Center_FriendItem, Behaviour,
         FIELDS(Icon, Nick, Normal, HuangGuan, Prepare, NoPrepare), METHODS(OnTap))

static Ref<PlayMateManager> Teams() { return PlayMateManager::GetInstance(); }

void UIPlayMate::Created() {
    scenename0->SetText("");
    Watcher::On(PlayMateType::PM_UpdateTeamData_User,
                {this, &UIPlayMate::PM_UpdateTeamData_UserFun});
    Watcher::On(PlayMateType::PM_UpdateTeamData_Scene,
                {this, &UIPlayMate::PM_UpdateTeamData_SceneFun});
    GroupBtn->ThisNode().SetActive(!DataController::CustomArg->ulmora_channel_link.empty());
    // Both handlers run once by hand, because a team that exists already may send no event after
    // the page is created.
    PM_UpdateTeamData_UserFun();
    PM_UpdateTeamData_SceneFun();
}

// -- Where to ------------------------------------------------------------------------------------------------

// The new name comes from below.
void UIPlayMate::PM_UpdateTeamData_SceneFun() {
    auto team = Teams()->GetTeamInfo();
    if (!team)
        return;
    // On this page the team's Nickname is the scene's name and TeamExt its picture. The picture is
    // set before the name is compared, so it follows a change of its own.
    PictureLoader::Show(Door, team->TeamExt, DownType::Texture);
    const std::string name = Translated(engine::PeersText(team->Nickname));
    // Without this, an event that brings the same name would slide it in over itself.
    if (scenename1->Text() == name)
        return;
    scenename0->SetText(scenename1->Text());
    scenename1->SetText(name);
    auto& plane = scenenameplane->Rectangle();
    // A slide that still runs would go on writing the same plane's position.
    engine::KillTweens(scenenameplane);
    // The plane moves up by its own height, which is read at each step: one that is 40 high stands
    // at y = 20 when t is 0.5.
    engine::StartTween(scenenameplane, 1, [&plane](float t) {
        plane.SetAnchoredPosition({0, t * plane.Height()});
    }).SetEase(engine::Ease::OutCubic);
}

void UIPlayMate::ChangeScene() {
    if (Teams()->GetIsMaster())
        SendMessage(GameCustomEvent::OPEN_PlayMateScene_VIEW);
    else
        Toast("You are not the homeowner!", 3);
}

void UIPlayMate::PlayNow() {
    if (!Teams()->GetIsMaster())
        return;
    Teams()->Team2RoomRequest();
    if (Teams()->GetTeamInfo()->Users.size() > 1) {
        // Users includes the user, so more than one means that somebody comes along. The deeds are
        // told once the request is made, not on its answer.
        Deeds::Tell(TaskFunID::PlaySceneWithOther);
        Deeds::Tell(TaskFunID::AchievementPlayWithOther);
    }
}

// -- Who -----------------------------------------------------------------------------------------------------

void UIPlayMate::PM_UpdateTeamData_UserFun() {
    auto team = Teams()->GetTeamInfo();
    if (!team)
        return;
    bool isMaster = Teams()->GetIsMaster();
    PlayNowBtn->ThisNode()
        .GetBelow<engine::Label>(Inactive::Include)
        ->SetText(Translated(isMaster ? "PLAY NOW" : "PREPARING"));
    PlayNowBtn->SetInteractable(isMaster);
    sceneBtn->ThisNode().SetActive(isMaster);
    auto place = [&](int i) { return friendnode->Child(i)->Get<UIPlayMate_Center_FriendItem>(); };
    auto own = MainAccountData::Instance()->userBase;
    // The user's place is filled from the account, not from Users, so it comes first in whatever
    // order the server sends them, and shows as ready.
    place(0)->EnterItem(own->nickname, own->avatar, own->user_id, team->Master, true);
    // Place 0 is taken and the user counts as ready, hence both start at 1. With the user, a ready
    // member and one who isn't, ready ends at 2 and the label reads 2/3.
    int next = 1, ready = 1;
    for (const auto& user : team->Users) {
        if (user.UserId == OwnId())
            continue;
        // Counted before a place is looked for, so that members beyond the last place still count
        // in the label.
        ready += user.Prepare;
        if (next < friendnode->ChildCount())
            place(next++)->EnterItem(user.Nickname, user.Avatar, user.UserId, team->Master,
                                     user.Prepare);
    }
    // An empty Users would give 1/0; the lower bound makes it 1/1.
    ReadyCount->SetText(
        Format(Translated("{0}/{1} 准备好了"), ready, std::max<int>(int(team->Users.size()), 1)));
    // The places left over may still show members who have gone.
    while (next < friendnode->ChildCount())
        place(next++)->ExitItem();
}

void UIPlayMate::Hide() { Watcher::Dispatch(PlayMateType::PM_CLOSE, false); }

void UIPlayMate::Leave() {
    Callback<> leave = [] {
        Teams()->TeamLeaveRequest(OwnId());
        SendMessage(GameCustomEvent::CLOSE_PLAYMATE_VIEW);
    };
    auto team = Teams()->GetTeamInfo();
    // A user who is alone leaves without a question, and so does one without a team. The answer to
    // the question may come much later, so the action goes through WhileInThisTeam.
    if (team && team->Users.size() != 1)
        PlayMatePopPublic::Show("Are you leaving the playmate?", "CONFIRM", "CANCEL",
                                Teams()->WhileInThisTeam(leave));
    else
        leave();
}

void UIPlayMate::Recruit() {
    constexpr double DoubleTap = 1; // s
    const double now = Clock::SinceStart();
    // A refused tap is noted too, so tapping every half second stays refused until a full second
    // passes between two taps. As recruited_ starts at -1, a first tap at time 0 is let through.
    if (!Teams()->GetTeamInfo() || now - std::exchange(recruited_, now) < DoubleTap)
        return;
    auto card = Create<JsonChatDataList>();
    card->sub_type = int(ChatType::yaoQing_Scene);
    card->extend = engine::ToJson(Teams()->Invitation()).Write();
    Watcher::Dispatch(PlayMateType::PM_WolrdChat_Recruit, card);
}
void UIPlayMate::Share() { ShareManager::GetInstance()->ShareUser(""); }
void UIPlayMate::OpenGroup() {
    CustomUtils::OpenUrlAlert(DataController::CustomArg->ulmora_channel_link, "玩家频道");
}

// -- A member's place ----------------------------------------------------------------------------------------

// When somebody leaves, those after them move up.
void UIPlayMate_Center_FriendItem::SetUser(const std::string& userId) {
    // A touch that began here was meant for the former member and mustn't open the menu of whoever
    // moved up. An update with the same id leaves touches alone.
    if (std::exchange(mUserId, userId) != userId)
        engine::Pointers::Forget(ThisNode());
}

void UIPlayMate_Center_FriendItem::EnterItem(const std::string& nick, const std::string& icon,
                                             const std::string& userid, const std::string& master,
                                             bool prepare) {
    SetUser(userid);
    // Kept as it came, since the label gets its text through PeersText; OnTap hands this one to
    // the menu.
    name_ = nick;
    PictureLoader::ShowHead(Icon, icon, userid);
    Nick->SetText(engine::PeersText(nick));
    Normal->SetActive(false);
    HuangGuan->SetActive(userid == master);
    Prepare->SetActive(prepare);
    NoPrepare->SetActive(!prepare);
}

void UIPlayMate_Center_FriendItem::ExitItem() {
    SetUser("");
    name_ = "";
    PictureLoader::ShowHead(Icon, "");
    Nick->SetText(Translated("邀请"));
    Normal->SetActive(true);
    for (const auto& mark : {HuangGuan, Prepare, NoPrepare})
        mark->SetActive(false);
}

void UIPlayMate_Center_FriendItem::OnTap() {
    // ExitItem leaves an empty id, which is what marks a free place.
    if (mUserId.empty())
        return SendMessage(GameCustomEvent::OPEN_PlayMateFriend_VIEW);
    if (mUserId == OwnId())
        return;
    auto member = Create<PlayMateIconData>();
    // Only where the menu stands at first: UIPlayMateIcon sets it anew when the member moves to
    // another place.
    member->mrect = &ThisNode();
    member->mUserId = mUserId;
    member->mUserName = name_;
    SendMessage(GameCustomEvent::OPEN_PlayMateIcon_VIEW, member);
}
