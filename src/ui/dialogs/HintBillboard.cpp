#include "ui/dialogs/HintBillboard.h"

#include "engine/ui/Backdrop.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/ModifyTextBlur.h"
#include "util/ConstantUtils.h"

DESCRIBE(HintBillboard, AnimatorEditor::AddGroupBase, METHODS(OnSure, OnCancel))

using brask::uikit::UIManager;
using engine::Canvas;
using engine::Label;

// -- Showing -----------------------------------------------------------------------------------------

void HintBillboard::Show(const std::string& titile, const std::string& content,
                         const Callback<bool>& action, bool isshow, float alpha, Colour planColor,
                         Colour, const std::string& sureText, const std::string& cancelText,
                         bool isCanvas, int sortIndex) {
    auto dialog = FindOrMake(UIManager::Inst()->FindRootCanvasNode(UILayer::Popup));
    if (!dialog)
        return;
    auto canvas = dialog->ThisNode().GetOrAdd<Canvas>();
    canvas->SetEnabled(isCanvas);
    if (isCanvas) {
        canvas->SetOverridesSorting(true);
        canvas->SetSortingOrder(sortIndex);
    }
    dialog->Ask({titile, content, sureText, cancelText, action, isshow, alpha, planColor});
}

void HintBillboard::Show_N(const std::string& titile, const std::string& content,
                           const Callback<bool>& action, bool isshow, float alpha, Colour planColor,
                           Colour, const std::string& sureText, const std::string& cancelText) {
    if (auto dialog = Make(UIManager::Inst()->FindRootCanvasNode(UILayer::Popup), "ReLink"))
        dialog->Ask({titile, content, sureText, cancelText, action, isshow, alpha, planColor});
}

void HintBillboard::Show(const std::string& titile, const std::string& content,
                         const Callback<bool>& action, const NodeOf& parent, bool isshow,
                         float alpha, Colour planColor, Colour, const std::string& sureText,
                         const std::string& cancelText) {
    if (auto dialog = FindOrMake(parent))
        dialog->Ask({titile, content, sureText, cancelText, action, isshow, alpha, planColor});
}

Ref<HintBillboard> HintBillboard::FindOrMake(const Ref<Node>& parent) {
    constexpr const char* Name = "hintbillboard";
    auto known = ConstantUtils::FindObject<HintBillboard>(Name, parent);
    return known ? known : Make(parent, Name);
}

Ref<HintBillboard> HintBillboard::Make(const Ref<Node>& parent, const std::string& name) {
    auto node = ConstantUtils::LoadResouces<Node>("UI/Common/hintbillboard", parent);
    if (!node)
        return {};
    node->SetName(name);
    return node->GetOrAdd<HintBillboard>();
}

void HintBillboard::Ask(const Question& question) {
    ++asked_;
    OkOrFalse = question.action;
    ConstantUtils::SetMultipleLanguageText(contentText, question.content);
    ConstantUtils::SetMultipleLanguageText(titile, question.titile);
    ThisNode().SetLastSibling();
    if (question.isshow)
        Group_Show();
    else
        Group_Hide();

    if (auto plate = ThisNode().Find("GB")->Get<engine::Picture>())
        plate->SetColour(question.planColor);
    auto caption = [](const Ref<engine::Button>& button, const std::string& text) {
        ConstantUtils::SetMultipleLanguageText(
            button->ThisNode().GetBelow<Label>(Inactive::Include), text, {},
            ConstantUtils::Letters::Capitals);
    };
    caption(CancelButton, question.cancelText);
    caption(SureButton, question.sureText);
    if (auto behind = ThisNode().GetBelow<engine::Backdrop>(Inactive::Include)) {
        Colour dim = engine::Theme::Current().colours["dim"];
        behind->SetColour(dim.WithAlpha(std::max(dim.a, question.alpha)));
    }
}

// -- The dialog --------------------------------------------------------------------------------------

void HintBillboard::Created() {
    AddGroupBase::Created();
    SureButton = ConstantUtils::FindObject<engine::Button>("GB/Sure", this);
    CancelButton = ConstantUtils::FindObject<engine::Button>("GB/Cancel", this);
    contentText = ConstantUtils::FindObject<Label>("GB/content", this);
    titile = ConstantUtils::FindObject<Label>("GB/title", this);
    SureButton->clicked.Add({this, &HintBillboard::OnSure});
    CancelButton->clicked.Add({this, &HintBillboard::OnCancel});
    ModifyTextBlur::AddModifyText(&ThisNode());
}

void HintBillboard::OnSure() {
    Group_Hide();
    OkOrFalse(true);
}

// What hears the answer may ask something new, which stays open.
void HintBillboard::OnCancel() {
    int asked = asked_;
    OkOrFalse(false);
    if (asked_ == asked)
        Group_Hide();
}
