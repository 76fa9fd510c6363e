/*
 * Fills one cell with a user's head, seat and name, with "你" for the user's own.
 */
#include "games/werewolf/views/LRSKilluserinfo.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/werewolf/LRSDataCtr.h"

DESCRIBE(LRSKilluserinfo, Behaviour, FIELDS(sit, _name))

void LRSKilluserinfo::SetInfo(const std::string& userid) {
    // Found by its name, so the template must keep a node called Face.
    PlayerNames::ShowHead(*ThisNode().Find("Face"), userid);
    sit->SetText(ToText(LRSDataCtr::Instance()->SeatOf(userid)));
    _name->SetText(PlayerNames::IsOwn(userid) ? Translated("你") : PlayerNames::NameOf(userid));
}
