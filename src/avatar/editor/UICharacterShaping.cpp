// Shaping and dyeing in the avatar editor: sliders, a pad for what moves two ways, and colours.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CharacterElementListPanel.h"
#include "avatar/editor/ColorPick.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/ElementTypeListPanel.h"
#include "avatar/editor/ShapePanel.h"
#include "avatar/editor/TopFunctionListPanel.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/editor/UICharacterView.h"
#include "avatar/record/RoleCustomData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"

static Ref<UICharacterController> Controller() { return UICharacterController::GetInstance(); }

// Has to run before the other methods here, which use the nodes it finds without looking again.
// Run it once: a second run would add each listener again, and one tap would then act twice.
void UICharacterView::InitShaping() {
    auto find = [this](const char* name) { return mFrameObj->FindDeep(name); };
    m_ZidingyiSelect = find("ZidingyiSelect");
    m_ZidingyiPanel = find("ZidingyiList")->Get<ShapePanel>();
    colorPanel = find("ColorPanel");
    clickBackMask = find("clickBackMask");
    // The field holds the ColorPick below the node of the same name, not the node itself. Inactive
    // ones are included, as the palette may be hidden at this point.
    TiaoSeBan = find("TiaoSeBan")->GetBelow<ColorPick>(Inactive::Include);
    auto tap = [&](const char* name, const Callback<>& action) {
        find(name)->Get<engine::Button>()->clicked.Add(action);
    };
    tap("clickBackMask", {this, &UICharacterView::OnClickBackMask});
    tap("zidingyiToggle", {this, [] { Controller()->ChangeZidingyi(true); }});
    tap("zidingyiBack", {this, &UICharacterView::OnClickBackMask});
    tap("customColorBtn", {this, &UICharacterView::ShowTiaoseBan});
    tap("cancelBtn", {this, [] { Controller()->CancelColor(); }});
    tap("confirmBtn", {this, [] { Controller()->ConfirmColor(); }});
    // The last argument tells the two sources of a colour apart: false from the palette, true from
    // the ready-made dots in InitColorPanel.
    TiaoSeBan->colorUpdateAction.Add(
        {this, [](const Colour& c) { Controller()->ChangeColor(c.r, c.g, c.b, false); }});
    InitColorPanel();
}

// -- Into it and out of it -----------------------------------------------------------------------------------------

void UICharacterView::CloseShaping() {
    // Hides without cancelling; an open palette whose colour should be dropped has to go through
    // EndPalette.
    colorPanel->SetActive(false);
    HideTiaoseban();
}

void UICharacterView::OnClickBackMask() { Controller()->ChangeZidingyi(false); }

// The lists and the shaping controls trade places, so one set shows at a time. Both directions
// clear the sliders and close the colours, so InitZidingyi must come after this to show the colour
// panel.
void UICharacterView::SwitchZidingyiView(bool zidingyi) {
    m_TopFuncPanel->ThisNode().SetActive(!zidingyi);
    m_ElementTypePanel->ThisNode().SetActive(!zidingyi);
    m_ElementPanel->ThisNode().SetActive(!zidingyi);
    m_ZidingyiPanel->ThisNode().SetActive(zidingyi);
    m_ZidingyiSelect->SetActive(zidingyi);
    clickBackMask->SetActive(zidingyi);
    mFrameObj->FindDeep("Failed")->SetActive(false);
    m_ZidingyiPanel->Clear();
    CloseShaping();
}

void UICharacterView::UpdateZidingyiSelect(const Kind& data) {
    ShowTranslated(m_ZidingyiSelect->FindDeep("zidingyiName")->Get<engine::Label>(),
                   data->typeName);
}

// Offers the way into shaping, and the colours, while the lists show; inside shaping both are
// hidden. A kind must have been chosen before, because its isColor is read here.
void UICharacterView::InitZidingyi(bool zidingyi, bool typeiscustom) {
    mFrameObj->FindDeep("zidingyiToggle")->SetActive(typeiscustom && !zidingyi);
    colorPanel->SetActive(UICharacterModel::Get()->CurType()->isColor && !zidingyi);
    MarkColour();
}

// -- Colours -------------------------------------------------------------------------------------------------------

void UICharacterView::InitColorPanel() {
    for (const auto& dot :
         colorPanel->FindDeep("systemColorList")->GetAllBelow<engine::ColourDot>(Inactive::Include))
        dot->Get<engine::Toggle>()->changed.Add(
            {this, [=](bool isOn) {
                 // The dot's picture is the source of the colour, read at the moment of the
                 // change, so repainting a dot is enough to change what it gives. The toggle also
                 // reports being switched off, which must not dye anything.
                 const Colour c = dot->ThisNode().Find("Dot")->Get<engine::Picture>()->Fill().top;
                 if (isOn)
                     Controller()->ChangeColor(c.r, c.g, c.b, true);
             }});
}

// The one that the part has, whoever gave it.
void UICharacterView::MarkColour() {
    auto kind = UICharacterModel::Get()->CurType();
    auto role = CustomManager::Instance()->testPlayer;
    // Null when no kind is chosen, nobody is on the stage or the part has no colour of its own;
    // then all dots stay off.
    const Vector4* worn = kind && role ? role->bodyData->colorList.Get(kind->typeid_) : nullptr;
    auto dots = colorPanel->GetBelow<engine::ToggleGroup>(Inactive::Include);
    // Clears the mark of the part before. The listeners from InitColorPanel ignore a dot that goes
    // off, so this dyes nothing.
    dots->SetAllOff();
    // Colours are compared as hex, so tiny differences between floats don't hide a match. The dot
    // is set silently, since a reported change would call ChangeColor and dye the part again.
    for (const auto& dot : dots->Toggles())
        if (worn && dot->ThisNode().Find("Dot")->Get<engine::Picture>()->Fill().top.ToHex() ==
                        Colour(worn->x, worn->y, worn->z).ToHex())
            dot->SetOnSilently(true);
}

void UICharacterView::ShowTiaoseBan() {
    // Comes before the palette is made active, so the controller has set up the picker by the time
    // it shows.
    Controller()->InitColor(TiaoSeBan);
    mFrameObj->FindDeep("TiaoSeBan")->SetActive(true);
}

void UICharacterView::EndPalette() {
    // The check keeps CancelColor from running when no palette is open.
    if (mFrameObj->FindDeep("TiaoSeBan")->IsActive())
        Controller()->CancelColor();
}

void UICharacterView::HideTiaoseban() { mFrameObj->FindDeep("TiaoSeBan")->SetActive(false); }
