/*
 * Fills the tabs and the action buttons of the pet's card and turns taps on them into messages.
 * Show keeps the data that it was given and the handlers send it along, so a cell can be filled
 * again for something else.
 */
#include "inventory/pets/PetCells.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "inventory/pets/PetModel.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(PetActionTypeCell, Behaviour, FIELDS(mIcon, mName))
DESCRIBE(PetActionCell, Behaviour, FIELDS(mIcon, mName, mSelect, mSelectIcon, mSelectName))

void PetActionTypeCell::Show(const Shared<PetActionTypeUIData>& tab, bool on) {
    tab_ = tab;
    mIcon->SetIcon(tab->icon);
    ShowTranslated(mName, tab->name);
    auto toggle = Get<engine::Toggle>();
    // Silently, as filling the cell is no choice of the user's and must send nothing.
    toggle->SetOnSilently(on);
    // A cell that is shown twice would otherwise have its handler twice.
    toggle->changed.Remove({this, &PetActionTypeCell::OnChanged});
    toggle->changed.Add({this, &PetActionTypeCell::OnChanged});
}
void PetActionTypeCell::OnChanged(bool on) {
    // A change of tabs turns one off and another on; only the latter sends.
    if (on)
        SendMessage(GameCustomEvent::SWITCH_PET_ACTIONTYPE, tab_);
}

void PetActionCell::Show(const Shared<PetActionData>& action) {
    action_ = action;
    for (const auto& icon : {mIcon, mSelectIcon})
        icon->SetIcon(action->icon);
    for (const auto& name : {mName, mSelectName})
        ShowTranslated(name, action->name);
    auto now = PetModel::Instance()->curAction;
    // With no action going on, none is marked.
    mSelect->SetActive(now && now->id == action->id);
    auto button = Get<engine::Button>();
    button->clicked.Remove({this, &PetActionCell::OnTap});
    button->clicked.Add({this, &PetActionCell::OnTap});
}
void PetActionCell::OnTap() { SendMessage(GameCustomEvent::PET_ACTION_DOING_START, action_); }
