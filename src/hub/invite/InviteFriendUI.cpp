/*
 * Lists people page by page without those already in the room, and lets the user invite them. Ask
 * requests a page, Take adds it to pages_, and ShowAbsent derives from that absent_, which the
 * list counts and draws. Arrivals and departures run ShowAbsent again without a request. Who was
 * asked is kept in InviteFriendControl, not in the row, because a row can change to another
 * person.
 */
#include "hub/invite/InviteFriendUI.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "hub/invite/InviteFriendControl.h"
#include "hub/invite/InviteFriendProxy.h"
#include "platform/PalluPlatformSDK.h"
#include "player/others/Ai.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "social/ShareManager.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(InviteFriendUI, GrowingList, FIELDS(fans, Previous, Next), METHODS(ShowPrevious, ShowNext))
DESCRIBE(InviteFriendItem, Behaviour, FIELDS(m_icon_raw, m_name_text, m_click_but, Online, Invited),
         METHODS(Invite))

// -- The people ----------------------------------------------------------------------------------------------------

void InviteFriendUI::Created() {
    GrowingList::Created();
    Watcher::On(MessageTypes::AiCreatSure, {this, &InviteFriendUI::OnStands});
    Watcher::On(MessageTypes::RoomLeave, {this, &InviteFriendUI::OnLeft});
    Watcher::On(MakingFriendProxy::NewFan, {this, &InviteFriendUI::OnFan});
}

// Somebody has come, perhaps because they were asked. If they leave, they may be asked again.
void InviteFriendUI::OnStands(const Ref<Ai>& ai) {
    std::erase(InviteFriendControl::GetInstance()->invited, ai->AiUserId);
    ShowAbsent();
}
void InviteFriendUI::OnLeft(const std::string&) { ShowAbsent(); }
void InviteFriendUI::OnFan(const std::string&) {
    // A new fan changes nothing in the list of those the user follows.
    if (!fans)
        return;
    pages_.Grow();
    AskAnew();
    Refresh();
}

static bool IsHere(const Shared<UserInfoData>& person) {
    return std::ranges::any_of(RoomSync::GetInstance()->ListRoomUserInfo, [&](const auto& user) {
        return user->UserInfo->UserId == person->user_id;
    });
}

void InviteFriendUI::ShowAbsent() {
    // Starts again from all loaded rows instead of trimming absent_, so that somebody who leaves
    // the room returns to their old place. With A, B, C loaded and B in the room it holds A, C;
    // once B has left it holds A, B, C. The old list is kept for the comparison, which spares a
    // Refresh when nothing has changed.
    const auto before = std::exchange(absent_, pages_.rows);
    std::erase_if(absent_, &IsHere);
    if (absent_ != before)
        Refresh();
}

template <class R>
Callback<List<Shared<R>>, int> InviteFriendUI::Take(const Callback<bool>& done) {
    // Fans and followed people become UserInfoData here, so one pages_ serves both. ShowAbsent
    // runs before done, so that Count() already includes the new people when the list hears that
    // the page is in.
    return {this, [this, done](const List<Shared<R>>& people, int total) {
                pages_.Add(List<Shared<UserInfoData>>(people.begin(), people.end()), total,
                           &UserInfoData::user_id);
                ShowAbsent();
                done(true);
            }};
}

void InviteFriendUI::Ask(const Callback<bool>& done) {
    constexpr int pageSize = 20;
    const std::string me = OwnId();
    // A failure leaves pages_ as it was, so the next Ask requests the same page again.
    auto failed = [done](const Json&) { done(false); };
    if (fans)
        InviteFriendProxy::GetFanList(pages_.page + 1, pageSize, Take<FanData>(done), me, failed);
    else
        InviteFriendProxy::GetFriendList(pages_.page + 1, pageSize, 0, Take<FollowData>(done), me,
                                         failed);
}

void InviteFriendUI::ShowRow(const Ref<engine::ListRow>& row, int index) {
    const auto& person = absent_[std::size_t(index)];
    row->SetThing(person->user_id); // rows move up when somebody comes into the room
    row->Get<InviteFriendItem>()->SetItemData(person);
}

// Shows the buttons towards where there is more to see.
void InviteFriendUI::PerFrame() {
    GrowingList::PerFrame();
    auto scroll = ThisNode().GetBelow<engine::ListView>()->Scroll();
    // An offset within 1 of an end counts as the end. With a room of 300, Previous shows above 1
    // and Next below 299.
    Previous->SetActive(scroll->Offset().x > 1);
    Next->SetActive(scroll->Offset().x < scroll->Room().x - 1);
}

void InviteFriendUI::Scroll(int direction) {
    auto scroll = ThisNode().GetBelow<engine::ListView>()->Scroll();
    // One step is the visible width. With a width of 600, a room of 1000 and an offset of 500, the
    // next step aims at 1100 and stops at 1000. The max keeps the upper bound from dropping below
    // 0, since std::clamp is undefined when its bounds are reversed.
    float step = scroll->ThisNode().Rectangle().Width() * float(direction);
    float x = std::clamp(scroll->Offset().x + step, 0.0f, std::max(scroll->Room().x, 0.0f));
    scroll->SetOffset({x, 0});
}

// -- One of them ---------------------------------------------------------------------------------------------------

void InviteFriendItem::SetItemData(const Shared<UserInfoData>& person) {
    person_ = person;
    PictureLoader::ShowHead(m_icon_raw, person->avatar);
    m_name_text->SetText(engine::PeersText(person->nickname));
    Online->SetActive(person->is_online == 1);
    ShowState();
}

void InviteFriendItem::ShowState() {
    // Invite's answer goes to inactive items as well, and some may not have been given a person
    // yet.
    if (!person_)
        return;
    bool isInvited = InviteFriendControl::GetInstance()->invited.Contains(person_->user_id);
    m_click_but->ThisNode().SetActive(!isInvited);
    Invited->SetActive(isInvited);
}

void InviteFriendItem::Invite() {
    if (!person_)
        return;
    PalluPlatformSDK::GetInstance()->TaEvent("inscene_send_invite");
    auto room = RoomSync::GetInstance();
    const std::string instance = room->sceneId;
    // An empty sceneId rules out both ways, the invitation and the link.
    if (instance.empty())
        return Toast("该房间类型无法邀请");
    // Sharing a link doesn't put the person on the invited list, so the button stays and can be
    // used again.
    if (person_->is_online != 1)
        return ShareManager::GetInstance()->ShareRoom(room->curroomid);
    // The answer is for this person's id: the row may show somebody else by then.
    auto page = InviteFriendControl::GetInstance();
    auto invited = [page, id = person_->user_id] {
        // Must come before the loop: ShowState looks the id up in this list. Each item then
        // decides by its own person, whichever row the tap came from.
        page->invited.push_back(id);
        Toast("操作成功");
        for (const auto& item : Node::FindBehaviours<InviteFriendItem>(Inactive::Include))
            item->ShowState();
    };
    auto refused = [](const Json& reply) { SayWhy(reply, "邀请没有送到，请稍后再试"); };
    InviteFriendProxy::SetFriendInvite(person_->user_id, instance, room->curroomid, {page, invited},
                                       refused);
}
