/*
 * Fills the panel with who is out and which side they were on, then runs a countdown whose end
 * hides it again.
 */
#include "games/whoisspy/views/UIWISVoteResultPanel.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/whoisspy/WISGame.h"
#include "games/whoisspy/views/UIWISHeadItem.h"
#include "games/whoisspy/views/WISNames.h"

DESCRIBE(UIWISVoteResultPanel, UIWISPanel, FIELDS(HeadItem, OutMsg, CountDown, Spy, Normal))

void UIWISVoteResultPanel::Show(const Shared<WISUserData>& user) {
    HeadItem->Show(user->Sit, user->UserId);
    OutMsg->SetText(Translated("{0}出局", {WISNames::Of(user->UserId, user->Sit)}));
    Spy->SetActive(user->IsSpy());
    Normal->SetActive(!user->IsSpy());
    // At least 1, so a rule of 0 still gives the result a moment on the screen.
    const int left = std::max(WhoIsSpy::WISGame::Ruler->WaitAfterVoteResult, 1);
    Appear();
    step_.CountDown(left, {this, &UIWISVoteResultPanel::ShowSeconds},
                    {this, &UIWISVoteResultPanel::Hide});
}

// A step that brings 0 still reads 1.
void UIWISVoteResultPanel::ShowSeconds(int left) { CountDown->SetText(ToText(std::max(left, 1))); }
