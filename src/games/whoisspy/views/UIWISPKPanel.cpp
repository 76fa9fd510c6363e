/*
 * Shows the heads of those in a tie for three seconds, then shrinks away. Clear runs before the
 * heads are filled in, and again from Gone once the panel is off.
 */
#include "games/whoisspy/views/UIWISPKPanel.h"

#include "games/whoisspy/WISRoomInfo.h"
#include "games/whoisspy/views/UIWISHeadItem.h"

DESCRIBE(UIWISPKPanel, UIWISPanel, FIELDS(HeadPanel, HeadItem))

void UIWISPKPanel::Show(const std::vector<Shared<WISUserData>>& users) {
    constexpr float Seconds = 3;
    Clear(); // the tie before may still show
    for (const auto& user : users) {
        auto head = HeadItem->ThisNode().Copy(HeadPanel);
        head->SetActive(true);
        head->Get<UIWISHeadItem>()->Show(user->Sit, user->UserId);
    }
    Appear();
    step_.Start(Seconds, {this, &UIWISPKPanel::Hide});
}

void UIWISPKPanel::Clear() {
    step_.Close();
    while (HeadPanel->ChildCount() > 0)
        DestroyNow(HeadPanel->Child(0));
}
