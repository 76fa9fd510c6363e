/*
 * Fills the panel with both words, a copy of the template head for each player on their own side,
 * and the names of the spies, then lets it grow. The heads of the last call go first, so Show can
 * run again.
 */
#include "games/whoisspy/views/UIWISFinishTopView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/whoisspy/WISRoomInfo.h"
#include "games/whoisspy/views/WISNames.h"

DESCRIBE(UIWISFinishTopView, UIWISPanel,
         FIELDS(Title, GoodWord, BadWord, BadNames, GoodHeads, BadHeads, Head))

void UIWISFinishTopView::Show(const std::string& title, const std::vector<Protos::UUser>& users) {
    Title->SetText(title);
    for (const auto& heads : {GoodHeads, BadHeads})
        while (heads->ChildCount() > 0)
            DestroyNow(heads->Child(0));
    std::string words[2], spies;
    for (const auto& user : users) {
        const bool isSpy = WISUserData(user).IsSpy();
        // The bool is the index: 1 for a spy, 0 for anybody else.
        words[isSpy] = user.Word;
        auto head = Head->Copy(isSpy ? BadHeads : GoodHeads);
        head->SetActive(true);
        PlayerNames::ShowHead(*head, user.UserId);
        if (isSpy)
            spies += (spies.empty() ? "" : ", ") + WISNames::Of(user.UserId, user.Sit);
    }
    ShowTranslated(GoodWord, words[false]);
    ShowTranslated(BadWord, words[true]);
    BadNames->SetText(spies);
    Appear(GrowsFast);
}
