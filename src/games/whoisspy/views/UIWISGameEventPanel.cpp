/*
 * Keeps the story of the game as copies of template rows in one list: single lines, or a block
 * with a row for each seat in the votes. Lines can be added while the panel is hidden; Show and
 * Hide leave the list alone, and only Clear empties it.
 */
#include "games/whoisspy/views/UIWISGameEventPanel.h"

#include "engine/ui/Label.h"
#include "games/whoisspy/WISGame.h"
#include "games/whoisspy/views/UIWISHeadItem.h"
#include "ui/older/AutoScroll.h"

DESCRIBE(UIWISGameEventPanel, Behaviour,
         FIELDS(GameEventList, GameEventTitle, GameEventDesc, GameEventVoteResult, VoteRow,
                SeatCircle, AutoMove))

void UIWISGameEventPanel::Show() {
    ThisNode().SetActive(true);
    AutoMove->canAutoMove = true;
}

void UIWISGameEventPanel::AddEventMsg(bool isTitle, const std::string& text) {
    auto line = (isTitle ? GameEventTitle : GameEventDesc)->Copy(GameEventList);
    line->SetActive(true);
    line->Find("msg")->Get<engine::Label>()->SetText(text);
}

void UIWISGameEventPanel::AddVoteResult(const Map<Seat, std::vector<Seat>>& votes) {
    auto game = WhoIsSpy::WISGame::Running();
    auto self = game ? game->GameInfo()->Self() : nullptr;
    // Seats count from 1, so the 0 of a user who isn't at the table matches no voter, and no head
    // gets the ring.
    auto show = [own = self ? self->Sit : 0](const Ref<Node>& circle, Seat sit) {
        circle->SetActive(true);
        circle->Get<UIVoteItem>()->Refresh(sit == own, sit);
    };
    auto block = GameEventVoteResult->Copy(GameEventList);
    block->SetActive(true);
    for (const auto& [target, voters] : votes) {
        auto row = VoteRow->Copy(block);
        row->SetActive(true);
        show(row->Find("target"), target);
        for (Seat voter : voters)
            show(SeatCircle->ThisNode().Copy(row->Find("voters")), voter);
    }
}

void UIWISGameEventPanel::Clear() {
    while (GameEventList->ChildCount() > 0)
        DestroyNow(GameEventList->Child(0));
}
