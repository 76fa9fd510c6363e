/*
 * Draws one seat from a user id, where an empty id means a free seat. SetInfo switches between the
 * two looks and remembers the id, by which RobSongMono finds people.
 */
#include "games/singing/turns/RobHeadMonoUI.h"

#include "chat/heads/VoiceUISet.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"

DESCRIBE(RobHeadMonoUI, Behaviour, FIELDS(Ima1, Ima2, offLine, Rank, Place), METHODS(Tap))

void RobHeadMonoUI::SetInfo(const std::string& userid, const Sitter& sitter) {
    // The ready image goes by user id, so the former user's must be switched off before userID is
    // overwritten.
    if (!userID.empty() && userID != userid)
        VoiceUISet::SetReadyImage(userID, false, sitter.isMidwayJoin, sitter.isGameStart);
    userID = userid;
    Ima1->SetActive(!userid.empty());
    Ima2->SetActive(userid.empty());
    offLine->SetActive(sitter.isOffLine);
    // Clears the place too, or the next user would inherit it.
    if (userid.empty())
        return SetRanking(0);
    PlayerNames::ShowHead(*Ima1, userid);
    VoiceUISet::SetReadyImage(userid, true, sitter.isMidwayJoin, sitter.isGameStart);
}

void RobHeadMonoUI::SetRanking(int place) {
    Rank->SetActive(place > 0);
    Place->SetText(ToText(place));
}
