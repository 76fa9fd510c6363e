/*
 * Shows one person's head, name, counts and follow button, and lets the user pin a guess on them.
 * A message opens it through ShowUserInfo, which sets rSUser; the other methods work on that user,
 * and ClosePlane clears it. Profiles come back later by callback, so each answer is matched with
 * the user shown at that moment.
 */
#include "games/werewolf/views/LRSuserinfoplane.h"

#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSUser.h"
#include "games/werewolf/LRSmessages.h"
#include "social/friends/MakingFriendProxy.h"
#include "util/ConstantUtils.h"

DESCRIBE(LRSuserinfoplane, Behaviour,
         FIELDS(userinfonode, userinfoplane, counts, guanzhuBtn, no, yes, _name, dianzannum,
                fensinum, guanzhunum, buttons),
         METHODS(ClosePlane, ButtonClick, GuanZhuBtnClick))

void LRSuserinfoplane::Created() {
    Watcher::On(LRSmessages::LRSshowuserinfoplanes, {this, &LRSuserinfoplane::ShowUserInfo});
}

void LRSuserinfoplane::ShowUserInfo(const Shared<LRSUser>& user) {
    userinfonode->SetActive(true);
    // Comes before SetBtnState and SetUserData, which both read it.
    rSUser = user;
    PlayerNames::ShowHead(*userinfoplane->Find("Who"), user->userid);
    _name->SetText(PlayerNames::NameOf(user->userid));
    SetBtnState();
    SetUserData();
}

void LRSuserinfoplane::ClosePlane() {
    userinfonode->SetActive(false);
    // Also makes answers that are still on their way count for nothing.
    rSUser = nullptr;
}

// -- What the user takes them for --------------------------------------------------------------------------------------

void LRSuserinfoplane::SetBtnState() {
    // Guesses count from 1 and buttons from 0: guess 3 marks buttons[2], and 0 marks none.
    const int guess = LRSController::GetInstance()->GetCheckIdentity(rSUser);
    for (int i = 0; i < int(buttons.size()); ++i)
        buttons[i]->Find("Chosen")->SetActive(i + 1 == guess);
}

void LRSuserinfoplane::ButtonClick(int guess) {
    if (!rSUser)
        return;
    auto game = LRSController::GetInstance();
    // With guess 4 pinned, tapping 4 sends 0 and tapping 2 sends 2. The panel closes afterwards,
    // because closing drops rSUser.
    game->BiaoJiClick(rSUser, guess == game->GetCheckIdentity(rSUser) ? 0 : guess);
    ClosePlane();
}

// -- Following ---------------------------------------------------------------------------------------------------------

// Robots have no counts. People's keep their place while they load, so that the guesses below don't move away from the
// finger.
void LRSuserinfoplane::SetUserData() {
    // A copy, which the callback keeps: rSUser may be somebody else when the answer comes.
    const std::string userid = rSUser->userid;
    const bool hasRecord = !userid.contains("uid:");
    counts->SetActive(hasRecord);
    for (const auto& count : {dianzannum, fensinum, guanzhunum})
        count->SetText("–");
    // Hidden until the profile tells whether they are followed already.
    guanzhuBtn->SetActive(false);
    if (hasRecord)
        LRSController::GetInstance()->GetUserInfo(
            userid, {this, [=, this](const Profile& profile) { ShowProfile(userid, profile); }});
}

void LRSuserinfoplane::ShowProfile(const std::string& userid, const Profile& profile) {
    if (!rSUser || rSUser->userid != userid) // it shows somebody else by now
        return;
    counts->SetActive(true);
    ConstantUtils::SetLargeNumber(dianzannum, profile->zan_num);
    ConstantUtils::SetLargeNumber(fensinum, profile->fans_num);
    ConstantUtils::SetLargeNumber(guanzhunum, profile->follow_num);
    const bool isFollowed = MakingFriendProxy::IsFollowed(profile->follow);
    guanzhuBtn->SetActive(true);
    // Exactly one of the two is on, by the state in the profile just received.
    no->SetActive(!isFollowed);
    yes->SetActive(isFollowed);
    // Ends the waiting that GuanZhuBtnClick began; after a first load it changes nothing.
    ShowAsking(false);
}

void LRSuserinfoplane::GuanZhuBtnClick() {
    if (!rSUser)
        return;
    // Both are made busy, since the answer may swap which one is shown.
    ShowAsking(true);
    const std::string userid = rSUser->userid;
    // The first callback brings a new profile and redraws counts and button from it. The second
    // has none and only ends the waiting, if the same user is still shown.
    LRSController::GetInstance()->GetFriendFollow(
        userid, {this, [=, this](const Profile& profile) { ShowProfile(userid, profile); }},
        {this, [=, this] {
             if (rSUser && rSUser->userid == userid)
                 ShowAsking(false);
         }});
}

void LRSuserinfoplane::ShowAsking(bool asks) {
    for (const auto& button : {no, yes})
        button->Get<engine::Button>()->SetBusy(asks);
}
