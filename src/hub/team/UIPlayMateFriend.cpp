/*
 * Fills a growing list with people to invite and keeps their buttons up to date. One class serves
 * both lists: the recommended flag picks the origin, and with it the pages in the controller's
 * model, from which the overrides answer GrowingList. Invitations are noted in that model by user
 * id, and the rows read them back from there.
 */
#include "hub/team/UIPlayMateFriend.h"

#include "engine/controls/ListRow.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/team/PlayMateFriendController.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UIPlayMateFriendList, GrowingList, FIELDS(recommended))
DESCRIBE(UIPlayMateFriendListItem, Behaviour, FIELDS(Icon, Nick, InviteBtn, Inviteing, Dot),
         METHODS(Invite))

// -- The people ----------------------------------------------------------------------------------------------

static PlayMateFriendOrigin Origin(bool recommended) {
    return recommended ? PlayMateFriendOrigin::Recommended : PlayMateFriendOrigin::Friends;
}
static PlayMateFriendDataModel::Pages& PagesOf(bool recommended) {
    return PlayMateFriendController::GetInstance()->mDataModel()->PagesOf(Origin(recommended));
}

void UIPlayMateFriendList::Created() {
    // This override takes the place of the base's Created, which runs only if called here.
    GrowingList::Created();
    Watcher::On(MakingFriendProxy::NewFan, {this, &UIPlayMateFriendList::OnFan});
}

// A new fan may be somebody whom the user follows: a friend now, who can be invited.
void UIPlayMateFriendList::OnFan(const std::string&) {
    // A fan can only change who is a friend, so the recommended list stays as it is.
    if (recommended)
        return;
    PagesOf(recommended).Grow();
    AskAnew();
    Refresh();
}

int UIPlayMateFriendList::Count() const { return int(PagesOf(recommended).rows.size()); }
bool UIPlayMateFriendList::IsComplete() const { return PagesOf(recommended).isComplete; }
void UIPlayMateFriendList::Ask(const Callback<bool>& done) {
    PlayMateFriendController::GetInstance()->RefreshNextPage(Origin(recommended), done);
}
void UIPlayMateFriendList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    // The index has to be below Count(), as the access isn't checked.
    const auto& person = PagesOf(recommended).rows[std::size_t(index)];
    const int is_online = recommended ? 0 : person->online; // only friends see that
    row->Get<UIPlayMateFriendListItem>()->SetData(person, is_online);
}

// -- One of them ---------------------------------------------------------------------------------------------

void UIPlayMateFriendListItem::SetData(const Shared<FriendList>& person, int is_online) {
    person_ = person;
    PictureLoader::ShowHead(Icon, person->avatar, person->user_id);
    Nick->SetText(engine::PeersText(person->nickname));
    Dot->SetActive(is_online == 1);
    // Called at once, so that a row that goes to another person doesn't show the former one's
    // button until the next call.
    PerFrame();
}

// The button comes back when they may be asked again.
void UIPlayMateFriendListItem::PerFrame() {
    // A row has no person until the first SetData.
    if (person_)
        SetInvite(
            PlayMateFriendController::GetInstance()->mDataModel()->InviteUser(person_->user_id));
}
void UIPlayMateFriendListItem::SetInvite(bool may) {
    InviteBtn->SetActive(may);
    Inviteing->SetActive(!may);
}

void UIPlayMateFriendListItem::Invite() {
    // Noted before the request goes out: the next PerFrame reads it back and shows Inviteing in
    // place of the button, without waiting for an answer.
    PlayMateFriendController::GetInstance()->mDataModel()->SetInviteUser(person_->user_id);
    PlayMateFriendController::InviteFun(person_->user_id, person_->nickname);
}
