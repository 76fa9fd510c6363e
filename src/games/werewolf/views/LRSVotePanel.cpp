/*
 * Draws the vote as one cell for each occupied seat, with a clock and a vote button. ShowTime
 * opens the panel, Enabled builds the cells, and each change of PlayerChoice redraws them through
 * ShowChoice; Disabled undoes both cells and subscriptions. After LetGo the panel stays closed and
 * its time goes to LRSTopView until Hide resets it.
 */
#include "games/werewolf/views/LRSVotePanel.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Progress.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "games/framework/PlayerNames.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSUser.h"
#include "games/werewolf/views/LRSTopView.h"
#include "games/werewolf/views/LRSUserItem.h"
#include "games/werewolf/views/LRSuserplane.h"

DESCRIBE(LRSVotePanel, Behaviour, FIELDS(People, Cell, Title, Left, VoteText, Bar, Vote),
         METHODS(Sure))

using engine::Label, engine::Theme;

void LRSVotePanel::ShowTime(const std::string& what, int seconds) {
    // Checked before anything else, or the next second would open the panel again.
    if (isLetGo_)
        return ThisNode().GetAbove<LRSTopView>()->ShowStep(this, Translated(what), seconds);
    if (!ThisNode().IsSwitchedOn()) {
        // Taken only on opening, so the bar keeps one full length for the whole vote. If whole_ is
        // 30, 12 seconds left give 0.4.
        whole_ = LRSEventCtr::Instance()->StepLasts(seconds);
        ThisNode().SetActive(true);
    }
    ShowTranslated(Title, what);
    Left->SetText(LRSTopView::Clock(std::max(seconds, 0)));
    Bar->SetValue(float(seconds) / float(whole_));
}
void LRSVotePanel::LetGo() {
    isLetGo_ = true;
    ThisNode().SetActive(false);
}
// Clears the flag so that the next vote opens the panel again, and takes the step back from the
// top, where it stands if LetGo was called.
void LRSVotePanel::Hide() {
    isLetGo_ = false;
    ThisNode().SetActive(false);
    ThisNode().GetAbove<LRSTopView>()->HideStep(this);
}

void LRSVotePanel::Enabled() {
    for (const auto& seat : ThisNode().GetAbove<LRSuserplane>()->Seats()) {
        // Free seats get no cell, and the list isn't rebuilt while the panel is open.
        if (!seat->User())
            continue;
        auto cell = Cell->Copy(People);
        cell->SetActive(true);
        // A tap on a cell runs the seat's own Click, so both ways of choosing take the same path.
        cell->Get<engine::Button>()->clicked.Add({seat, &LRSUserItem::Click});
        cells_.emplace_back(cell, seat);
    }
    PlayerChoice::Instance()->changed.Add({this, &LRSVotePanel::ShowChoice});
    Watcher::On(MessageTypes::AiCreatSure, {this, &LRSVotePanel::OnAvatar});
    ShowChoice();
}

void LRSVotePanel::Disabled() {
    // cells_ is emptied before the loop, so nothing finds a cell that is being destroyed; a cell
    // that has already gone is skipped.
    for (const auto& [cell, seat] : std::exchange(cells_, {}))
        if (cell)
            Destroy(cell);
    PlayerChoice::Instance()->changed.Remove({this, &LRSVotePanel::ShowChoice});
    Watcher::Off(MessageTypes::AiCreatSure, {this, &LRSVotePanel::OnAvatar});
}

void LRSVotePanel::Sure() { PlayerChoice::Instance()->Sure(); }

void LRSVotePanel::ShowChoice() {
    for (const auto& [cell, seat] : cells_) {
        // The cell is only hidden, as ShowCell needs a user to read from.
        cell->SetActive(bool(seat->User())); // off when they have left
        if (seat->User())
            ShowCell(*cell, *seat);
    }
    const std::string& chosen = PlayerChoice::Instance()->Chosen();
    // Without a choice there is nobody to vote for, so the button is off and its text names no
    // one.
    Vote->SetInteractable(!chosen.empty());
    if (!chosen.empty())
        ShowTranslated(VoteText, "投给{0}", {PlayerNames::NameOf(chosen)});
    else
        ShowTranslated(VoteText, "投票");
}

void LRSVotePanel::ShowCell(Node& cell, const LRSUserItem& seat) {
    constexpr float Pale = 0.45f;
    const auto& user = seat.User();
    auto choice = PlayerChoice::Instance();
    // May decides whether the cell is bright and can be tapped; being chosen decides its fill,
    // tick and text colours.
    const bool may = choice->May(user->userid), isChosen = choice->Chosen() == user->userid;
    PlayerNames::ShowHead(cell, user->userid);
    cell.GetOrAdd<engine::CanvasGroup>()->SetAlpha(may ? 1 : Pale);
    cell.Get<engine::Button>()->SetInteractable(may);
    cell.Get<engine::Picture>()->SetFill(isChosen ? "card" : "night_raised");
    cell.Find("Tick")->SetActive(isChosen);

    auto name = cell.Find("Texts/Name")->Get<Label>();
    name->SetText(Format("{0}. {1}", user->sit, PlayerNames::NameOf(user->userid)));
    name->SetColour(Theme::Current().colours[isChosen ? "ink" : "on_night"]);
    auto more = cell.Find("Texts/More")->Get<Label>();
    // The first that holds wins: whoever is chosen reads as the choice, even if it is the user or
    // somebody who is out.
    const char* says = isChosen ? "你的选择" : user->isself ? "你" : user->IsOut() ? "出局" : "";
    more->ThisNode().SetActive(*says);
    ShowTranslated(more, says);
    more->SetColour(Theme::Current().colours[isChosen ? "second_text" : "on_night_soft"]);
}
