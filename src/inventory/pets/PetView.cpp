/*
 * Shows the pet's card and fills it from PetModel. OnCreate finds the nodes once and wires the
 * controls; each time the view becomes active, the tabs and values are filled again. The view
 * changes nothing about the pet itself: a drag goes to PetManager, and the close button sends an
 * event that PetManager hears.
 */
#include "inventory/pets/PetView.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/editor/FingleScale.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Progress.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inventory/pets/PetCells.h"
#include "inventory/pets/PetInterBtn.h"
#include "inventory/pets/PetManager.h"
#include "inventory/pets/PetModel.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(PetView, brask::uikit::BaseView)

void PetView::OnCreate() {
    BaseView::OnCreate();
    mPointer = mFrameObj->Find("Point");
    mBottom = mFrameObj->Find("bottom");
    mActionTypeContent = mBottom->Find("Card/ActionTypeList");
    mActionTypeCell = mActionTypeContent->Find("ActionTypeCell");
    mActionContent = mBottom->Find("Card/ActionList/Cells");
    mActionCell = mActionContent->Find("ActionCell");
    mPetInterBtn = mFrameObj->GetBelow<PetInterBtn>(Inactive::Include);
    // This cell is only the pattern; the copies made from it are switched on one by one.
    mActionTypeCell->SetActive(false);
    auto drag = mPointer->Get<VantaClient::FingleScale>();
    drag->rotateAction = [](float x) { PetManager::GetInstance()->RotateMaster(x); };
    // The area takes part in turning only, so moving and scaling get functions that do nothing.
    drag->moveAction = [](Vector2) {};
    drag->scaleAction = [](float) {};
    mBottom->Find("Button")->Get<engine::Button>()->clicked.Add(
        {this, [] { ::SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, false); }});
    // The pointer area starts hidden, whatever state the prefab was saved in.
    ShowPointer(false);
}

void PetView::OnActive() {
    BaseView::OnActive();
    ShowActionTypeList();
    RefreshPetAttribute();
}

// The first child is the one to copy.
void PetView::ShowActionTypeList() {
    VantaClient::ResourceUtility::ClearChildren(mActionTypeContent, 1);
    for (const auto& tab : PetModel::Instance()->PetActionTypes) {
        auto cell = mActionTypeCell->CopyAs(EnumName(tab->type), mActionTypeContent);
        cell->SetActive(true);
        // curSelectType lives in the model and not in the view, so a card opened again marks the
        // tab chosen last.
        cell->Get<PetActionTypeCell>()->Show(tab, tab->type == PetModel::Instance()->curSelectType);
    }
}

void PetView::ShowActionList(EnumPetActionType type) {
    // Cleared before the look-up, or a type without actions would still show those of the tab
    // before.
    VantaClient::ResourceUtility::ClearChildren(mActionContent, 1);
    const auto* actions = PetModel::Instance()->PetActionDic.Get(type);
    // Get gives null for a type that has no entry, and then the Nothing node takes the place of
    // the cells.
    mActionContent->Parent()->Find("Nothing")->SetActive(!actions);
    if (!actions)
        return;
    for (const auto& action : *actions) {
        auto cell = mActionCell->CopyAs(Format("Action{0}", action->id), mActionContent);
        cell->SetActive(true);
        cell->Get<PetActionCell>()->Show(action);
    }
}

void PetView::RefreshPetAttribute() {
    auto pet = PetModel::Instance()->curPetData;
    // Alpha hides the rows but leaves them in the layout, so the card keeps its shape until the
    // data is there.
    for (const char* row : {"About", "intimacy", "full"}) // they may tell of the last one
        mBottom->Find("Card")->Find(row)->GetOrAdd<engine::CanvasGroup>()->SetAlpha(pet ? 1 : 0);
    if (!pet)
        return;
    auto show = [&](const char* name, int value) {
        auto row = mBottom->Find("Card")->Find(name);
        row->Find("Text")->Get<engine::Label>()->SetText(Format("{0}%", value));
        // A value of 75 reads "75%" and fills the bar to 0.75; without the cast, whole-number
        // division would give 0 for everything below 100.
        row->Find("Bar")->Get<engine::Progress>()->SetValue(float(value) / 100);
    };
    show("intimacy", pet->intimacy);
    show("full", pet->full);
    auto about = mBottom->Find("Card/About");
    about->Find("Name")->Get<engine::Label>()->SetText(pet->pets_name);
    // A pet without a row in the table still gets its name and values, but its picture is left as
    // it was.
    if (const auto* row = CfgManager::Instance().dic_vantor_pets.Get(pet->pets_id))
        PictureLoader::Show(about->Find("Head/Picture")->Get<engine::Picture>(), (*row)->pets_icon,
                            DownType::Texture);
}

// Hiding the card takes the pointer area with it, but showing the card doesn't bring the area
// back: that needs its own ShowPointer call.
void PetView::ShowBottom(bool show) {
    mBottom->SetActive(show);
    mPetInterBtn->SwitchState(show);
    if (!show)
        ShowPointer(false);
}
void PetView::ShowPointer(bool show) { mPointer->SetActive(show); }
