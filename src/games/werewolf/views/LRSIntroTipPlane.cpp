/*
 * Switches a panel between all the role cards and one card in detail. A message opens or closes it
 * as a whole.
 */
#include "games/werewolf/views/LRSIntroTipPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSRole.h"

DESCRIBE(LRSIntroTipPlane, Behaviour, FIELDS(p, cards, detail, picture, title, skill, goal),
         METHODS(ShowRole, ClosePlane, SetActive))

void LRSIntroTipPlane::Created() {
    Watcher::On(LRSmessages::LRSgametip, {this, &LRSIntroTipPlane::SetActive});
}

void LRSIntroTipPlane::SetActive(bool show) {
    p->SetActive(show);
    // Opening starts from all cards, even if it was closed on a single one.
    detail->SetActive(false);
    cards->SetActive(true);
}

void LRSIntroTipPlane::ShowRole(int identity) {
    const LRSRole& role = LRSRole::Of(eLRSIdentity(identity));
    cards->SetActive(false);
    detail->SetActive(true);
    ShowTranslated(title, role.name);
    ShowTranslated(skill, role.skill);
    ShowTranslated(goal, role.goal);
    role.ShowPicture(*picture);
}

// With a card in detail this passes true and returns to all cards; from there it passes false and
// closes.
void LRSIntroTipPlane::ClosePlane() { SetActive(detail->IsSwitchedOn()); }
