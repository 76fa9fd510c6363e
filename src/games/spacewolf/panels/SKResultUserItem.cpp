/*
 * Shows one user's result in a row and lets them be followed. SetData comes first and fills in
 * what the game knows; SetFollow adds gender and the follow button once the answer is there, and
 * may be called again. After a click the button waits for either a refusal or the friendFollow
 * message.
 */
#include "games/spacewolf/panels/SKResultUserItem.h"

#include "config/account/Gender.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/spacewolf/panels/SKResultCtr.h"
#include "social/friends/MakingFriendProxy.h"

DESCRIBE(SKResultUserItem, Behaviour,
         FIELDS(Face, xuanzhong, good, bad, nan, nv, mvp, index, _name, jishanum, renwunum, votenum,
                addfriend),
         METHODS(Click))

void SKResultUserItem::Created() {
    Watcher::On(MessageTypes::friendFollow, {this, &SKResultUserItem::OnFollowed});
}

void SKResultUserItem::ShowGender(Node& man, Node& woman, const SKUser& user,
                                  const Shared<SKfollowuserdata>& data) {
    // The user's own gender comes from their account and needs no answer; for others, missing data
    // hides both signs. Known and not Man shows the woman's sign.
    const bool isKnown = user.isself || data;
    const bool isMan =
        user.isself ? MainAccountData::Instance()->userBase->gender == ToText(int(Gender::Man))
                    : data && data->gender == Gender::Man;
    man.SetActive(isKnown && isMan);
    woman.SetActive(isKnown && !isMan);
}

static void ShowCount(const Ref<engine::Label>& label, bool shows, const char* what,
                      unsigned count) {
    label->ThisNode().SetActive(shows);
    label->SetText(Format("{0}: {1}", Translated(what), count));
}

void SKResultUserItem::SetData(const Shared<SKUser>& user, int place) {
    // Set before SetFollow below, which reads it.
    user_ = user;
    PlayerNames::ShowHead(*Face, user->UserId);
    index->SetText(ToText(user->Sit));
    _name->SetText(PlayerNames::NameOf(user->UserId));
    xuanzhong->SetActive(user->isself);
    mvp->SetActive(place == 0);
    const bool isWolf = user->Identity == eSKIdentity::Bader;
    good->SetActive(!isWolf);
    bad->SetActive(isWolf);
    ShowCount(jishanum, isWolf, "击杀人数", user->KillCount);
    ShowCount(renwunum, !isWolf, "任务完成数量", user->taskCount);
    ShowCount(votenum, !isWolf, "投中次数", user->VoteCount);
    // Clears what a former user may have left: the follow button is hidden until data comes.
    SetFollow(nullptr);
}

void SKResultUserItem::SetFollow(const Shared<SKfollowuserdata>& data) {
    ShowGender(*nan, *nv, *user_, data);
    // Shown for somebody else whose state is known and who isn't followed yet.
    addfriend->ThisNode().SetActive(data && !user_->isself &&
                                    !MakingFriendProxy::IsFollowed(data->follow));
}

void SKResultUserItem::Click() {
    // Blocks a second request while one is under way.
    addfriend->SetInteractable(false);
    SKResultCtr::Instance()->Follow(user_->UserId,
                                    {this, [this] { addfriend->SetInteractable(true); }});
}

void SKResultUserItem::OnFollowed(const std::string& userid, const int& follow) {
    // Each row hears of every follow, wherever it was made, and picks out its own user. Before
    // SetData there is none.
    if (!user_ || user_->UserId != userid)
        return;
    addfriend->SetInteractable(true);
    addfriend->ThisNode().SetActive(!MakingFriendProxy::IsFollowed(follow));
}
