/*
 * Shows the results of a finished game and closes them again. Enter ranks the users, gives each a
 * row of the template and, for the user's own entry, lets ShowOwn fill a separate block from the
 * same figures. A countdown then leads to Exit, which the template can also call earlier. Enter,
 * Exit and Destroyed share isSettleEnd: it is true while the page is open, and so tells whether
 * StateTransform(false) still has to be undone.
 */
#include "games/singing/turns/RobSongSettlement.h"

#include "components/icons/MousePointInterMouseUI.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/singing/turns/RobSongRanking.h"
#include "games/singing/turns/RobSongSettlementItem.h"
#include "hub/HomeController.h"

DESCRIBE(RobSongSettlement, Behaviour,
         FIELDS(Own, Rows, Face, settleName, pjImage, mcText, qdcsText, jccglText, secondSettle),
         METHODS(Exit, Leave))

using AnimatorEditor::MousePointInterMouseUI;

void RobSongSettlement::Enter(const std::vector<Protos::GUser>& users) {
    constexpr int patience = 15;
    isSettleEnd = true;
    ThisNode().SetActive(true);
    MousePointInterMouseUI::StateTransform(false);
    Own->SetActive(false); // who only watched has no place
    const auto sorted = RobSongRanking::Sorted(users);
    // The template sets the number of rows. With 3 users and 8 rows, rows 0 to 2 get places 1 to 3
    // and the other five are hidden, which also clears away what an earlier game left there.
    for (int i = 0; i < Rows->ChildCount(); ++i) {
        const bool isUsed = i < int(sorted.size());
        Rows->Child(i)->SetActive(isUsed);
        if (!isUsed)
            continue;
        const Protos::GUser& user = sorted[std::size_t(i)];
        Rows->Child(i)->Get<RobSongSettlementItem>()->Enter(user, i + 1);
        if (user.UserId == OwnId())
            ShowOwn(user, i + 1);
    }
    auto show = [this](int left) { ShowTranslated(secondSettle, "继续 ({0})", {ToText(left)}); };
    time_.CountDown(patience, {this, show}, {this, &RobSongSettlement::Exit});
}

void RobSongSettlement::ShowOwn(const Protos::GUser& user, int place) {
    const float average = RobSongRanking::Average(user);
    Own->SetActive(true);
    PlayerNames::ShowHead(*Face, user.UserId);
    settleName->SetText(PlayerNames::NameOf(user.UserId));
    pjImage->SetText(RobSongRanking::Grade(average));
    mcText->SetText(ToText(place));
    qdcsText->SetText(ToText(user.GrabNumSuccess));
    // The cast drops the fraction, so 87.9 reads 87%, while the grade above is taken from the full
    // average.
    jccglText->SetText(ToText(int(average)) + "%");
}

void RobSongSettlement::Exit() {
    time_.Close();
    // The countdown and the template can both end up here. The exchange lets just the first call
    // after an Enter hide the page and give the pointer back.
    if (!std::exchange(isSettleEnd, false))
        return;
    ThisNode().SetActive(false);
    MousePointInterMouseUI::StateTransform(true);
}
void RobSongSettlement::Leave() { HomeController::GetInstance()->BackHome(); }

void RobSongSettlement::Destroyed() {
    // Covers a page that is destroyed while still open, when Exit hasn't run; after Exit the flag
    // is false and nothing is done twice.
    if (isSettleEnd)
        MousePointInterMouseUI::StateTransform(true);
}
