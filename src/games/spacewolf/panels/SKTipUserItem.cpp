/*
 * Fills one cell with a head picture, a seat number and a name. Both forms of SetInfo switch the
 * cell on and then go through SetSit and SetName, which hide the number or the name if there is
 * none. The name label may be missing, so the code that touches it checks first.
 */
#include "games/spacewolf/panels/SKTipUserItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "games/framework/PlayerNames.h"
#include "games/spacewolf/SKUser.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(SKTipUserItem, Behaviour, FIELDS(icon, Number, sit, _name))

void SKTipUserItem::SetInfo(const Shared<SKUser>& user) {
    SetActive(true);
    PictureLoader::ShowHead(icon, PlayerNames::AvatarOf(user->UserId));
    SetSit(user->Sit);
    std::string name = PlayerNames::NameOf(user->UserId);
    SetName(user->isself ? name + " (" + Translated("你") + ")" : name);
}

void SKTipUserItem::SetInfo(const std::string& url, int seat, const std::string& name) {
    SetActive(true);
    PictureLoader::ShowHead(icon, url);
    SetSit(seat);
    SetName(name);
}

void SKTipUserItem::SetSit(int seat) {
    // Seat -1 means no seat: Number is switched off until a later call brings another value.
    Number->SetActive(seat != -1);
    sit->SetText(ToText(seat));
}

void SKTipUserItem::SetName(const std::string& name) {
    if (!_name)
        return;
    _name->ThisNode().SetActive(!name.empty());
    _name->SetText(name);
}

void SKTipUserItem::SetColor(bool isred) {
    if (_name)
        _name->SetColour(engine::Theme::Current().colours[isred ? "accent" : "on_night"]);
}

void SKTipUserItem::SetPosition(float x, float y) { Rect().SetAnchoredPosition({x, y}); }

void SKTipUserItem::SetActive(bool on) {
    // Leaves the node alone if it is already in the wanted state.
    if (ThisNode().IsSwitchedOn() != on)
        ThisNode().SetActive(on);
}
