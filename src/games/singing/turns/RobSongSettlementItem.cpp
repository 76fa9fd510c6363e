/*
 * Fills one row of the results in two steps. Enter first writes what the game's record and
 * PlayerNames offer, then asks LRSController for the profile, whose answer replaces name and
 * picture and brings up the follow button. userId_ holds whom the row is for now, so that a late
 * answer can be told from a current one.
 */
#include "games/singing/turns/RobSongSettlementItem.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/framework/PlayerNames.h"
#include "games/singing/turns/RobSongRanking.h"
#include "games/werewolf/LRSController.h"
#include "social/friends/FollowButton.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(RobSongSettlementItem, Behaviour,
         FIELDS(Person, Place, textName, robcount, relaysong, rateIcon, AttentionStation))

void RobSongSettlementItem::Enter(const Protos::GUser& user, int place) {
    const float average = RobSongRanking::Average(user);
    userId_ = user.UserId;
    PlayerNames::ShowHead(*Person, userId_);
    Place->SetText(ToText(place));
    textName->SetText(PlayerNames::NameOf(userId_));
    ShowTranslated(robcount, "抢到{0}次", {ToText(user.GrabNumSuccess)});
    relaysong->SetText(ToText(int(average)) + "%");
    rateIcon->SetText(RobSongRanking::Grade(average));
    // Hidden until the profile tells whether this user is followed already. For the user's own row
    // it stays hidden, as the method returns before asking.
    AttentionStation->ThisNode().SetActive(false);
    if (userId_ == OwnId())
        return;
    auto told = [this, of = userId_](const LRSController::Profile& profile) {
        // The row may have been entered again since. If it asked for A and now shows B, of is
        // still A while userId_ is B, and the answer is dropped.
        if (of != userId_)
            return;
        textName->SetText(
            engine::PeersText(profile->nickname)); // they may have left before the user came
        PictureLoader::ShowHead(Person->Find("Head")->Get<engine::Picture>(), profile->avatar);
        AttentionStation->ThisNode().SetActive(true);
        AttentionStation->Show(of, profile->follow, MakingFriendProxy::Room);
    };
    LRSController::GetInstance()->GetUserInfo(userId_, {this, told});
}
