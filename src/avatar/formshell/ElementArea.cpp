/*
 * Show switches on the panel that fits a kind and asks UICharacterModel for its list, which comes
 * back through the binding on CurElementList into Update. The field kind_ links the two: Update
 * drops a list while it is null or of another type. Taps go through Choose and ChooseSuit to
 * UICharacterController, and MarkWorn brings the marks back in line with what the avatar wears. A
 * refused request leaves its retry in again_ until the user asks for it.
 */
#include "avatar/formshell/ElementArea.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CharacterCreateElementListPanel.h"
#include "avatar/editor/CharacterElementListData.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/ElementCell.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/ShapePanel.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/formshell/CommonList.h"
#include "avatar/formshell/DialogForm.h"
#include "avatar/formshell/UIExtension.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/Label.h"

namespace VantaClient {

DESCRIBE(ElementArea, Behaviour, FIELDS(Things, Suits, Shapes, Thirds, Failed), METHODS(Again))

static Ref<UICharacterModel> Model() { return UICharacterModel::Get(); }
static Ref<UICharacterController> Controller() { return UICharacterController::GetInstance(); }

void ElementArea::Created() {
    Model()->BindData(UICharacterModel::CurElementList, {this, &ElementArea::Update});
    Model()->BindData(UICharacterModel::Refused, {this, &ElementArea::ShowRefused});
    Watcher::On(CostomRoleStateManager::CharacterViewStateUpdate, {this, &ElementArea::MarkWorn});
    Things->Chosen.Add({this, &ElementArea::Choose});
    Things->TakenOff.Add({Controller(), &UICharacterController::TakeOff});
    Things->RefreshAction = [] { Model()->AddElementList(); };
    Suits->Chosen.Add({this, &ElementArea::ChooseSuit});
}

// -- What there is -----------------------------------------------------------------------------------------------

List<ElementArea::Kind> ElementArea::KindsOf(const Any& offered) {
    auto kinds = offered.As<List<Kind>>();
    auto isOfSuits = [](const Kind& kind) { return kind->typeid_ == UICharacterModel::Suits; };
    // The suits are appended only if the first kind is clothes and no suits are there yet, so an
    // offer that already has them doesn't get them twice.
    if (!kinds.empty() && kinds.front()->type == ECustomStyple::Cloth &&
        std::ranges::none_of(kinds, isOfSuits))
        for (const Kind& suits : Model()->All<Kind>(UICharacterModel::CreateElementType))
            kinds.push_back(suits);
    return kinds;
}

void ElementArea::Clear() {
    kind_ = nullptr;
    Things->Clear();
    Suits->Clear();
    Shapes->Clear();
    for (Node* part : {&Things->ThisNode(), &Suits->ThisNode(), &Shapes->ThisNode(),
                       &Thirds->ThisNode(), &*Failed})
        part->SetActive(false);
}

void ElementArea::Show(const Kind& kind, bool isShaped) {
    // Hides every part first, so the code below only needs to switch on what this kind uses.
    // Thirds and Failed stay hidden until there is a reason to show them.
    Clear();
    // Must be set before the model is asked, since Update ignores lists while this is null.
    kind_ = kind;
    Controller()->isZidingyi = isShaped;
    const bool isOfSuits =
        kind->type == ECustomStyple::Cloth && kind->typeid_ == UICharacterModel::Suits;
    Things->ThisNode().SetActive(!isShaped && !isOfSuits);
    Suits->ThisNode().SetActive(!isShaped && isOfSuits);
    Shapes->ThisNode().SetActive(isShaped);
    if (kind->type != ECustomStyple::Cloth)
        Controller()->RemoveCloth(int(ClothType::SpecialModel)); // it hides everything else
    CustomManager::Instance()->ChangeCustomCamera(kind->type, FaceType(kind->typeid_));
    // Shapes come from GetLocalElement and have no smaller kinds, so the rest is skipped.
    if (isShaped)
        return Model()->GetLocalElement(kind);
    ShowThirds(kind);
    Model()->GetCurElement(kind);
}

void ElementArea::Update(const Any& data) {
    // Empty data arrives when AvatarForm::Destroyed clears the model's entries, and there is
    // nothing to show then.
    if (!kind_ || !data || Model()->CurType()->type != kind_->type)
        return;
    auto list = data.As<Shared<CharacterElementListData>>();
    auto show = [&](CharacterElementListPanel& panel) {
        panel.SetKind(kind_->type, kind_->typeid_);
        // Page 1 starts the panel afresh. Page 2 and later go to RefreshList with their number.
        if (list->page == 1)
            panel.Init(list->listData);
        else
            panel.RefreshList(list->listData, list->page);
    };
    if (list->isZidingyi)
        return Shapes->Show(list->listData);
    if (Suits->ThisNode().IsSwitchedOn())
        return show(*Suits);
    show(*Things);
    MarkWorn();
}

void ElementArea::ShowRefused(const Any& again) {
    if (!again)
        return;
    again_ = again.As<Callback<>>();
    Failed->SetActive(true);
}

void ElementArea::Again() {
    Failed->SetActive(false);
    // The field is emptied before the call, so if the retry is refused at once, the callback
    // stored by ShowRefused isn't wiped afterwards.
    std::exchange(again_, {})();
}

// Some kinds of clothes fall into smaller ones. All of it shows until one of those is chosen.
void ElementArea::ShowThirds(const Kind& kind) {
    // A single smaller kind would offer no choice, so the row appears from two on.
    if (!kind->elementdata || kind->elementdata->childrens.size() < 2)
        return;
    Thirds->ThisNode().SetActive(true);
    // Set before Init, which draws the cells with it. Choosing a chip asks for a narrower list
    // while kind_ stays the whole kind.
    Thirds->RenderAction = {
        this, [=](const Ref<Node>& chip, const Any& data) {
            auto third = data.As<Shared<UserElementThirdTypeData>>();
            chip->SetActive(true);
            chip->Find("Label")->Get<engine::Label>()->SetText(third->element_third_type_name);
            chip->Get<engine::Toggle>()->changed.Add([=](bool isOn) {
                if (!isOn)
                    return;
                Model()->GetCurElement(
                    ElementTypeListData::Part(kind, third->element_third_type_id));
            });
        }};
    Thirds->Init(kind->elementdata->childrens);
}

// -- Taps --------------------------------------------------------------------------------------------------------

void ElementArea::MarkWorn() {
    Shapes->Refresh();
    // Without an avatar there is nothing to compare with, so the marks stay as they are.
    if (auto role = CustomManager::Instance()->testPlayer)
        Things->Mark(
            [&](const ElementListData& element) { return ElementCell::IsWorn(element, *role); });
}

void ElementArea::Choose(const Element& element, const bool& isOn) {
    Controller()->NewElementClick(element);
    if (!isOn && !Things->HasChosen())
        return MarkWorn(); // a second tap takes nothing off: the cell is marked again
    // When another cell is chosen, the old one also reports that it is off. Only the new cell's
    // call goes on to select something.
    if (!isOn)
        return;
    if (ElementCell::IsForAdvert(*element))
        Controller()->SelectAdElement(element, {});
    else
        Controller()->SelectElement(element, {});
}

void ElementArea::ChooseSuit(const Element& suit, const bool& isOn) {
    if (isOn)
        return Controller()->ChangeDingzhiCloth(suit);
    if (Suits->Content->Get<engine::ToggleGroup>()->Chosen())
        return; // another suit was chosen
    // The suit that was tapped off is marked again, so it looks unchanged while the question is
    // open. Addresses are compared, so only this very record gets the mark.
    Suits->Mark([&](const ElementListData& other) { return &other == &*suit; });
    // Deleting sits on the cancel button. The confirm button and a tap beside the question have no
    // action, so both keep the suit.
    UIExtension::OpenDialog(
        {.Title = "要删除这套装扮吗？",
         .ConfirmText = "保留",
         .CancelText = "删除",
         .OnClickCancel = {Controller(), [=] { Controller()->DeleteDingzhiCloth(suit); }}});
}

} // namespace VantaClient
