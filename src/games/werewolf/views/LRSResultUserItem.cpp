/*
 * Fills one cell of the result page from a user's record: head, seat and name, then the fate from
 * Killed and the role looked up in LRSRole.
 */
#include "games/werewolf/views/LRSResultUserItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "games/framework/PlayerNames.h"
#include "games/werewolf/LRSUser.h"
#include "games/werewolf/views/LRSRole.h"

DESCRIBE(LRSResultUserItem, Behaviour, FIELDS(Head, identitytip, sit, _name, deadresult))

static const char* FateOf(int killed) {
    switch (LRSKilled(killed)) {
    case LRSKilled::ByWolves: return "狼杀";
    case LRSKilled::ByWitch: return "女巫毒杀";
    case LRSKilled::ByHunter: return "猎杀";
    case LRSKilled::ByVote: return "放逐";
    // Whatever is none of the four ways to go out counts as alive.
    default: return "存活";
    }
}

void LRSResultUserItem::SetData(const LRSUser& user) {
    constexpr float Pale = 0.45f;
    PlayerNames::ShowHead(ThisNode(), user.userid);
    // Whoever has left the table keeps a cell, but with a pale head.
    Head->GetOrAdd<engine::CanvasGroup>()->SetAlpha(user.IsAtTable() ? 1 : Pale);
    sit->SetText(ToText(user.sit));
    _name->SetText(user.isself ? Translated("你") : PlayerNames::NameOf(user.userid));
    // Other cells keep the template's colour.
    if (user.isself)
        _name->SetColour(engine::Theme::Current().colours["second_text"]);
    ShowTranslated(deadresult, FateOf(user.Killed));

    const LRSRole& role = LRSRole::Of(user.identity);
    // Without a known role the whole tip is hidden.
    identitytip->SetActive(role.IsKnown());
    role.ShowPicture(*identitytip);
}
