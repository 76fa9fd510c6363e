/*
 * Draws the user's own card from a few flags and the user's data. Messages and taps only change
 * the state and call Refresh, which works out the whole card anew, so their order does not matter
 * to the drawing.
 */
#include "games/werewolf/views/LRSMyCard.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SpriteAtlas.h"
#include "games/framework/PlayerNames.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSUser.h"
#include "games/werewolf/views/LRSRole.h"
#include "util/ConstantUtils.h"

DESCRIBE(LRSMyCard, Behaviour, FIELDS(plate, face, back, picture, title, more), METHODS(Turn))

void LRSMyCard::Created() {
    Hearing hears(this);
    hears(LRSmessages::LRSsetIdentity, &LRSMyCard::SetIdentity);
    hears(LRSmessages::LRSyuyanjiaresult, &LRSMyCard::SetYuYanJiaResult);
    hears(LRSmessages::LRSShowmovehandle, &LRSMyCard::ShowMoveHandle);
}

void LRSMyCard::SetIdentity(const LRSmessages::User& user) {
    if (user->isself)
        Refresh();
}
void LRSMyCard::SetYuYanJiaResult(bool isgood, int sit) {
    // The message names a seat, so the user is looked up by it. If no one sits there, known_ keeps
    // the last finding.
    for (const auto& [id, user] : LRSDataCtr::Instance()->userDic)
        if (user->sit == sit)
            known_ = Translated(isgood ? "{0}是好人" : "{0}是狼人", {PlayerNames::NameOf(id)});
    Refresh();
}
void LRSMyCard::ShowMoveHandle(bool walks) {
    isWalking_ = walks;
    // Once set it stays set. Before that, having no user yet does not mean watching.
    hasBegun_ |= !walks; // the game, with its page
    Refresh();
}
void LRSMyCard::Turn() {
    isOpen_ = !isOpen_;
    Refresh();
}

// "Cure X1  Poison X0", as on the buttons.
static std::string PotionsOf(const LRSUser& witch) {
    auto left = [](const char* potion, int state) {
        // Only state 1 counts as a potion left.
        return Translated(potion) + (state == 1 ? " X1" : " X0");
    };
    return left("解药", witch.Revival) + "   " + left("毒药", witch.Poison);
}

void LRSMyCard::ShowWatching() {
    face->SetActive(false);
    back->SetActive(true);
    ShowTranslated(title, "这一局你旁观");
    ShowTranslated(more, "下一局再坐下");
}

void LRSMyCard::Refresh() {
    auto user = LRSDataCtr::Instance()->selfUser;
    const bool isWatching = !user && hasBegun_;
    const LRSRole& role = LRSRole::Of(user ? user->identity : eLRSIdentity::Observer);
    plate->SetActive((role.IsKnown() || isWatching) && !isWalking_);
    if (isWatching)
        return ShowWatching();
    // Below here user is used without a test, so Observer, the role taken when there is no user,
    // must not count as known.
    if (!role.IsKnown())
        return;
    face->SetActive(isOpen_);
    back->SetActive(!isOpen_);
    // Without the atlas the picture stays as it was.
    if (auto pictures = ConstantUtils::LoadSpriteAtlas("UISpriteAtlas/lrs"))
        picture->SetSprite(pictures->GetSprite(role.picture));
    ShowTranslated(title, isOpen_ ? role.name : "你的身份");
    // On an open card a seer's finding comes before the potions, and these before the role's
    // skill. A closed card gives none of them away.
    if (isOpen_ && !known_.empty())
        more->SetText(known_);
    else if (isOpen_ && user->identity == eLRSIdentity::Witch_nvwu)
        more->SetText(PotionsOf(*user));
    else
        ShowTranslated(more, isOpen_ ? role.skill : "点一下翻开");
}
