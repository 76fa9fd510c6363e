/*
 * Shows people by their heads: one item is told who they are, the other gets only a seat and looks
 * its user up in the running game.
 */
#include "games/whoisspy/views/UIWISHeadItem.h"

#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/whoisspy/WISGame.h"

DESCRIBE(UIWISHeadItem, Behaviour, FIELDS(MeImg, Sit))
DESCRIBE(UIVoteItem, Behaviour, FIELDS(isSelf, id))

void UIWISHeadItem::Show(std::uint32_t sit, const std::string& userId) {
    Sit->SetText(ToText(sit));
    MeImg->SetActive(PlayerNames::IsOwn(userId));
    PlayerNames::ShowHead(ThisNode(), userId);
}

void UIVoteItem::Refresh(bool own, std::uint32_t sit) {
    isSelf->SetActive(own);
    if (id) // heads on a seat are too small for a number
        id->SetText(ToText(sit));
    auto game = WhoIsSpy::WISGame::Running();
    // With no game, or nobody found on the seat, the head is asked for with an empty id.
    auto user = game && game->GameInfo() ? game->GameInfo()->GetUser(sit) : nullptr;
    PlayerNames::ShowHead(ThisNode(), user ? user->UserId : "");
}
