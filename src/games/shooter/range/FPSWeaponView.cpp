/*
 * Lets the user pick a gun from a list and sends the choice as an event when the form closes.
 * OpenForm makes one cell for each configured gun; a cell whose toggle goes on passes its gun to
 * Show, which keeps it in usedata and has its numbers drawn. HideForm sends usedata on and empties
 * it. Cancel empties it first, so its listeners get null.
 */
#include "games/shooter/range/FPSWeaponView.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/module/HEventMain.h"
#include "engine/controls/Progress.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/Label.h"
#include "games/shooter/range/GameConfig.h"
#include "player/guns/FPSGameWeapon.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(FPSWeaponItem, Behaviour, FIELDS(Name, Thing, toggle), METHODS(OnSelected))
DESCRIBE(FPSWeaponInfor, Behaviour,
         FIELDS(nametext, desctext, atkslider, atkspeedslider, bulletnumslider, shakeslider,
                weightslider))

// -- One of them -----------------------------------------------------------------------------------------------------

void FPSWeaponItem::Init(const Shared<FPSGame::FPSWeaponData>& gun) {
    weapondata = gun;
    Name->SetText(Translated(gun->name));
    PictureLoader::Show(Thing, gun->icon, DownType::Texture);
}
void FPSWeaponItem::Select() { toggle->SetOn(true); }
void FPSWeaponItem::OnSelected() {
    // A cell that is being switched off must not replace the choice.
    if (toggle->IsOn())
        ThisNode().GetAbove<FPSGame::FPSWeaponView>()->Show(weapondata);
}

void FPSWeaponInfor::ShowInfor(const FPSGame::FPSWeaponData& gun) {
    // The value that fills a bar: an attack of 250 sets its bar to 0.25.
    constexpr float Most = 1000;
    nametext->SetText(Translated(gun.name));
    desctext->SetText(Translated(gun.desc));
    atkslider->SetValue(gun.attack / Most);
    atkspeedslider->SetValue(gun.atkspeed / Most);
    bulletnumslider->SetValue(gun.bulletnum / Most);
    shakeslider->SetValue(gun.shakesize / Most);
    weightslider->SetValue(gun.weight / Most);
}

// -- All of them -----------------------------------------------------------------------------------------------------

namespace FPSGame {

DESCRIBE(FPSWeaponView, MoxForm, FIELDS(item, infor), METHODS(Cancel, HideForm))

void FPSWeaponView::OpenForm() {
    MoxForm::OpenForm();
    auto list = item->Parent();
    // The template is the list's first child. A count of 1 means that no cells have been made yet;
    // a form that opens again keeps its cells.
    if (list->ChildCount() == 1)
        for (const auto& gun : *GameConfig::triweapondatas) {
            // Counted before the copy joins the list, so the first copy is gun1.
            auto cell = item->CopyAs("gun" + ToText(list->ChildCount()), list);
            cell->SetActive(true);
            cell->Get<FPSWeaponItem>()->Init(gun);
        }
    // HideForm has emptied usedata, so a toggle that is still on reports its gun again. Otherwise
    // the first cell, child 1, is switched on.
    auto chosen = list->Get<engine::ToggleGroup>()->Chosen();
    if (chosen)
        chosen->ThisNode().Get<FPSWeaponItem>()->OnSelected();
    else if (list->ChildCount() > 1)
        list->Child(1)->Get<FPSWeaponItem>()->Select();
}

void FPSWeaponView::Show(const Shared<FPSWeaponData>& gun) {
    usedata = gun;
    infor->ShowInfor(*gun);
}

void FPSWeaponView::HideForm() {
    // Read before the base hides the form: hiding a closed form sends nothing.
    bool wasOpen = Visible();
    MoxForm::HideForm();
    if (wasOpen)
        Mox_HL::HEventMain::Send(Mox_HL::EventType::GetStartWeapon, std::exchange(usedata, {}));
}
void FPSWeaponView::Cancel() {
    usedata = nullptr;
    HideForm();
}

} // namespace FPSGame
