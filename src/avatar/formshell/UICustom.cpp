/*
 * Runs the editor as a stack of levels. histroy holds the levels entered, and while it is empty
 * the tools are shown; ShowLevel works out from its last entry which panels and buttons are
 * visible. Moves between levels go through Slide, which changes the content at the far end of the
 * movement and keeps isTween set until the left panel is back. kind_ is set on the way to Things,
 * and the shapes and colours rely on it. The kinds themselves arrive separately, through the
 * model's binding.
 */
#include "avatar/formshell/UICustom.h"

#include "avatar/CustomManager.h"
#include "avatar/editor/ColorPick.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/formshell/CommonList.h"
#include "avatar/formshell/ElementArea.h"
#include "avatar/formshell/UIColorData.h"
#include "avatar/formshell/UIExtension.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "ui/dialogs/UniversalHnit.h"

namespace VantaClient {

DESCRIBE(UICustom, AvatarForm,
         FIELDS(leftView, rightView, toolView, kindView, thingView, colorView, ziDingYiBtn, colItem,
                saveBtn, Kinds, SavedColours, Elements, tiaoSeBanView),
         METHODS(BackBtnFun, OpenCategory, OpenShapes, TiaoSeViewOpenFun, TiaoSeSure,
                 OpenImageCardForm))

static Ref<UICharacterController> Controller() { return UICharacterController::GetInstance(); }

void UICustom::Created() {
    AvatarForm::Created();
    Kinds->RenderAction = {this, &UICustom::ShowKind};
    tiaoSeBanView->colorUpdateAction.Add({this, [this](const Colour& c) {
                                              // Tells TiaoSeSure that there is a colour worth
                                              // saving.
                                              isDyed_ = true;
                                              Controller()->ChangeColor(c.r, c.g, c.b, false);
                                          }});
    UICharacterModel::Get()->BindData(UICharacterModel::CurElementTypeList,
                                      {this, &UICustom::ShowKinds});
    UICharacterModel::Get()->BindData(UICharacterModel::Refused, {this, &UICustom::ShowRefused});
}

void UICustom::OnOpen(const Any& userData) {
    AvatarForm::OnOpen(userData);
    CustomManager::Instance()->ChangeCustomCamera(ECustomStyple::Body, FaceType::Face);
    ShowLevel();
}

// -- From one level to the next ------------------------------------------------------------------------------------

void UICustom::Slide(const std::function<void()>& change) {
    // Tests and sets in one step. A call during a slide is dropped together with its change; it
    // isn't queued.
    if (std::exchange(isTween, true))
        return;
    auto move = [](const Ref<Node>& panel, float from, float to) {
        auto tween = engine::StartTween(panel, tweenTime, [=](float t) {
            auto& place = panel->Rectangle();
            place.SetAnchoredPosition({engine::Mix(from, to, t), place.AnchoredPosition().y});
        });
        return tween.SetEase(engine::Ease::InOutBack);
    };
    // A left panel 400 wide goes to -440, a tenth of its width further than needed to clear its
    // own place.
    const float left = -1.1f * leftView->Rectangle().Width();
    const float shown = rightView->Rectangle().AnchoredPosition().x;
    // A right panel resting at -20 and 300 wide goes to 580. Its resting place is read before it
    // moves, as it has to return there.
    const float right = shown + 2 * rightView->Rectangle().Width();
    move(leftView, 0, left).OnComplete({this, [=, this] {
                                            // Runs before the left panel starts back, so the user
                                            // sees the new level come in. isTween is still set
                                            // here, so a Slide called from within change would be
                                            // dropped.
                                            change();
                                            move(leftView, left, 0).OnComplete({this, [this] {
                                                                                    isTween = false;
                                                                                }});
                                        }});
    move(rightView, shown, right).OnComplete({this, [=, this] { move(rightView, right, shown); }});
}

void UICustom::Enter(Level level) {
    histroy.push_back(level);
    ShowLevel();
}

void UICustom::ShowLevel() {
    // An empty optional equals no Level, so with the tools showing, the other panels are switched
    // off without a check of their own.
    const auto level = histroy.empty() ? std::nullopt : std::optional(histroy.back());
    toolView->SetActive(!level);
    kindView->SetActive(level == Level::Kinds);
    thingView->SetActive(level == Level::Things || level == Level::Shapes);
    colorView->SetActive(level == Level::Colours);
    // An empty optional differs from Colours too, so the tools have this button as well.
    saveBtn->SetActive(level != Level::Colours); // the colours have a button of their own
    // The level is tested first because kind_ is null until a kind has been tapped.
    ziDingYiBtn->SetActive(level == Level::Things && kind_->isCustom);
    colItem->SetActive(level == Level::Things && kind_->isColor);
}

void UICustom::BackBtnFun() {
    // Slide refuses by itself, but the way to the menu below doesn't go through it.
    if (isTween)
        return;
    if (histroy.empty()) {
        UIExtension::OpenUIForm(UIFormId::GameMenuForm);
        return;
    }
    // From Shapes, histroy goes from Kinds, Things, Shapes to Kinds, Things. ShowLevel has to come
    // after the pop because it looks at the last entry; LeaveLevel then undoes what the level just
    // left had set up.
    Slide([this] {
        const Level left = histroy.back();
        histroy.pop_back();
        ShowLevel();
        LeaveLevel(left);
    });
}

void UICustom::LeaveLevel(Level level) {
    switch (level) {
    case Level::Kinds:
        return CustomManager::Instance()->ChangeCustomCamera(ECustomStyple::Body, FaceType::Face);
    case Level::Things: return Elements->Clear();
    // Shapes and things share Elements, so the things have to be filled in again.
    case Level::Shapes: return Elements->Show(kind_, false);
    case Level::Colours: return Controller()->CancelColor();
    }
}

// -- What they show ------------------------------------------------------------------------------------------------

void UICustom::OpenCategory(const std::string& name) {
    auto type = ParseEnum<ECharacterTopFuntionType>(name);
    Slide([=, this] {
        Enter(Level::Kinds);
        // The new kinds come later through ShowKinds; until then the old ones would still be there
        // to tap.
        Kinds->Clear();
        UICharacterModel::Get()->SwitchCurElementType(*type);
    });
}

void UICustom::ShowKinds(const Any& kinds) {
    if (kinds)
        Kinds->Init(ElementArea::KindsOf(kinds));
}

// Kinds that don't come are told here. A list of things has a button to ask again.
void UICustom::ShowRefused(const Any& again) {
    if (again && !histroy.empty() && histroy.back() == Level::Kinds)
        Toast("网络不太好，请再试一次");
}

void UICustom::ShowKind(const Ref<Node>& cell, const Any& data) {
    auto kind = data.As<Shared<ElementTypeListData>>();
    cell->SetActive(true);
    cell->Get<engine::Picture>()->SetFill(engine::Theme::Current().MoodOf(cell->SiblingIndex()));
    ShowTranslated(cell->Find("Label")->Get<engine::Label>(), kind->typeName);
    cell->Get<engine::Button>()->clicked.Add({this, [=, this] {
                                                  Slide([=, this] {
                                                      // Has to be set before Enter, whose ShowLevel reads
                                                      // isCustom and isColor from it.
                                                      kind_ = kind;
                                                      Enter(Level::Things);
                                                      Elements->Show(kind, false);
                                                  });
                                              }});
}

void UICustom::OpenShapes() {
    Slide([this] {
        Enter(Level::Shapes);
        Elements->Show(kind_, true);
    });
}

void UICustom::OpenImageCardForm() { UIExtension::OpenImageCard(); }

// -- Colours -------------------------------------------------------------------------------------------------------

void UICustom::TiaoSeViewOpenFun() {
    Slide([this] {
        Enter(Level::Colours);
        // Each visit starts as unchanged, so confirming without a new colour saves nothing.
        isDyed_ = false;
        Controller()->InitColor(tiaoSeBanView);
        ShowSavedColours();
    });
}

void UICustom::ShowSavedColours() {
    const auto colours = UIColorData::Saved(kind_->type, kind_->typeid_);
    SavedColours->ThisNode().SetActive(!colours.empty());
    SavedColours->RenderAction = {this, [this](const Ref<Node>& dot, const Any& data) {
                                      const auto colour = data.As<Colour>();
                                      dot->SetActive(true);
                                      dot->Get<engine::ColourDot>()->SetColour(colour);
                                      dot->Get<engine::Toggle>()->changed.Add(
                                          {this, [=, this](bool isOn) {
                                               // The dot that goes off reports too, and must not
                                               // put its colour into the picker.
                                               if (isOn)
                                                   tiaoSeBanView->RGBToHSV(colour);
                                           }});
                                  }};
    SavedColours->Init(colours);
}

void UICustom::TiaoSeSure() {
    // The colour is saved before Slide is reached, so Slide's own refusal would come too late to
    // stop a second tap from saving it again.
    if (isTween)
        return;
    if (isDyed_) {
        UIColorData::Save(kind_->type, kind_->typeid_, tiaoSeBanView->Picked());
        Controller()->ConfirmColor();
    }
    Slide([this] {
        // Popped without LeaveLevel, which for Colours would call CancelColor straight after the
        // confirmation.
        histroy.pop_back();
        ShowLevel();
    });
}

} // namespace VantaClient
