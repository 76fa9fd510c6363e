/*
 * Shows one seat: its number, set once by Init, and the user in it, whom SetInfo keeps so that
 * ShowHead can draw them again later.
 */
#include "games/spacewolf/panels/SKReadyItem.h"

#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"

DESCRIBE(SKReadyItem, Behaviour, FIELDS(Face, readygougou, index, _name))

void SKReadyItem::Init(int sit) {
    index->SetText(ToText(sit));
    SetInfo(nullptr);
}

void SKReadyItem::SetInfo(const Shared<SKUser>& user) {
    user_ = user;
    readygougou->SetActive(bool(user));
    ShowHead();
}

void SKReadyItem::ShowHead() {
    // A free seat has no user, so head and name are emptied through the same path.
    const std::string userid = user_ ? user_->UserId : "";
    PlayerNames::ShowHead(*Face, userid);
    _name->SetText(user_ ? PlayerNames::NameOf(userid) : "");
}
