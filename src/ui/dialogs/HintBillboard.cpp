/*
 * Asks yes-or-no questions and hands the answer to a callback. The ways to show a dialog differ in
 * where its node comes from, and all end in Ask, which settles an older question, fills in the
 * texts and arranges the buttons. OkOrFalse holds the action that still waits; it is emptied
 * before it is called, so that it is answered once and may itself ask something new. A shared
 * dialog is hidden and used again, while one from Show_N is destroyed after its answer.
 */
#include "ui/dialogs/HintBillboard.h"

#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/BackKey.h"
#include "ui/widgets/ModifyTextBlur.h"
#include "util/ConstantUtils.h"

DESCRIBE(HintBillboard, AnimatorEditor::AddGroupBase, METHODS(OnSure, OnCancel))

using brask::uikit::UIManager;
using engine::Canvas;
using engine::Label;

// The node's name is how the shared dialog is found again. Those of Show_N are named differently,
// so that no other question lands in them.
constexpr const char* SharedDialog = "hintbillboard";

// -- Showing -----------------------------------------------------------------------------------------

void HintBillboard::Show(const std::string& titile, const std::string& content,
                         const Callback<bool>& action, bool isshow, float alpha, Colour planColor,
                         Colour, const std::string& sureText, const std::string& cancelText,
                         bool isCanvas, int sortIndex) {
    auto dialog = FindOrMake(UIManager::Inst()->FindRootCanvasNode(UILayer::Popup));
    // Without a dialog nobody could ever answer, so the caller gets a no at once.
    if (!dialog)
        return action(false);
    auto canvas = dialog->ThisNode().GetOrAdd<Canvas>();
    // Set at each call, since the dialog may still have the canvas settings of an earlier
    // question.
    canvas->SetEnabled(isCanvas);
    if (isCanvas) {
        canvas->SetOverridesSorting(true);
        canvas->SetSortingOrder(sortIndex);
    }
    dialog->Ask({titile, content, sureText, cancelText, action, isshow, alpha, planColor});
}

Ref<Node> HintBillboard::Show_N(const std::string& titile, const std::string& content,
                                const Callback<bool>& action, bool isshow, float alpha,
                                Colour planColor, Colour, const std::string& sureText,
                                const std::string& cancelText) {
    auto dialog = Make(UIManager::Inst()->FindRootCanvasNode(UILayer::Popup), "ReLink");
    if (!dialog)
        return {};
    // Makes Close destroy the node instead of keeping it for the next question.
    dialog->isShared_ = false;
    dialog->ThisNode().Find("Behind")->Get<BackKey>()->yields = false; // others have raised it
    dialog->Ask({titile, content, sureText, cancelText, action, isshow, alpha, planColor});
    return &dialog->ThisNode();
}

void HintBillboard::Show(const std::string& titile, const std::string& content,
                         const Callback<bool>& action, const NodeOf& parent, bool isshow,
                         float alpha, Colour planColor, Colour, const std::string& sureText,
                         const std::string& cancelText) {
    if (auto dialog = FindOrMake(parent))
        dialog->Ask({titile, content, sureText, cancelText, action, isshow, alpha, planColor});
}

// Only looks and never makes one, so taking back a question can't create a dialog. Dialogs under
// other parents aren't reached.
Ref<HintBillboard> HintBillboard::Shared() {
    auto root = UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
    auto node = root ? root->Find(SharedDialog) : nullptr;
    return node ? node->Get<HintBillboard>() : nullptr;
}

bool HintBillboard::TakeBack(const Callback<bool>& action) {
    auto dialog = Shared();
    // The action identifies the question. If another has taken its place, the actions differ and
    // the dialog stays open.
    const bool isAsked = dialog && dialog->OkOrFalse == action;
    if (isAsked)
        TakeBack();
    return isAsked;
}

void HintBillboard::TakeBack() {
    if (auto dialog = Shared()) {
        // Dropped without a call: whoever asked hears neither yes nor no, unlike when a new
        // question comes.
        dialog->OkOrFalse = {};
        dialog->Group_Hide();
    }
}

Ref<HintBillboard> HintBillboard::FindOrMake(const Ref<Node>& parent) {
    auto known = ConstantUtils::FindObject<HintBillboard>(SharedDialog, parent);
    return known ? known : Make(parent, SharedDialog);
}

Ref<HintBillboard> HintBillboard::Make(const Ref<Node>& parent, const std::string& name) {
    auto node = ConstantUtils::LoadResouces<Node>("UI/Common/hintbillboard", parent);
    if (!node)
        return {};
    // FindOrMake searches by this name the next time.
    node->SetName(name);
    return node->GetOrAdd<HintBillboard>();
}

// For questions about a loss, the answer that changes nothing stands where the thumb finds it first.
static bool LosesSomething(const std::string& question) {
    // One of these words anywhere is enough, and they are sought in the caller's text before it is
    // translated.
    return std::ranges::any_of(std::initializer_list<const char*>{"删除", "清空", "清除", "未保存",
                                                                  "解散", "注销", "放弃"},
                               [&](const char* word) { return question.contains(word); });
}

enum class Look { Main, Plain, Remove };

static void Dress(const Ref<engine::Button>& button, const std::string& caption, Look look) {
    bool isMain = look == Look::Main;
    auto plate = button->ThisNode().Get<engine::Picture>();
    // The empty fill and shadow are needed as well: the buttons are used again and may still look
    // as the last question left them.
    plate->SetFill(isMain ? engine::Fill("accent gradient") : engine::Fill());
    plate->SetShadow(isMain ? engine::Shadows("accent") : engine::Shadows());
    auto label = button->ThisNode().GetBelow<Label>(Inactive::Include);
    label->SetColour(engine::Theme::Current().colours[isMain                ? "ink"
                                                      : look == Look::Plain ? "second_text"
                                                                            : "danger_text"]);
    // The default captions are replaced before translation; others go through as given.
    static const Map<std::string, std::string> calm = {{"SURE", "确定"}, {"CANCEL", "取消"}};
    const std::string* known = calm.Get(caption);
    ConstantUtils::SetMultipleLanguageText(label, known ? *known : caption);
}

// Asking again with the action that already waits gives it no no, and only renews the dialog. The
// limit of two rounds is for callbacks that answer each no with another question, which could
// otherwise go on without end.
void HintBillboard::Ask(const Question& question) {
    AskedNow::InDialog(ThisNode());
    // An older question gets a no, since somebody waits for its answer. That may raise another one, which gets a no,
    // too.
    for (int i = 0; i < 2 && !(OkOrFalse == question.action); ++i)
        std::exchange(OkOrFalse, {})(false);
    // Tells an OnCancel whose callback led here that the dialog now belongs to a newer question.
    question_.Next();
    OkOrFalse = question.action;
    // "提示" only says that this is a notice: the question takes the place of such a title.
    bool isTitled = question.titile != "提示";
    ConstantUtils::SetMultipleLanguageText(contentText, question.content);
    // With "提示" and "是否删除此作品", the question stands in the title and the content label is hidden.
    // With another title both show, unless the content is empty.
    ConstantUtils::SetMultipleLanguageText(titile, isTitled ? question.titile : question.content);
    contentText->ThisNode().SetActive(isTitled && !question.content.empty());
    ThisNode().SetLastSibling();
    if (question.isshow)
        Group_Show();
    else
        Group_Hide();

    if (auto plate = ThisNode().Find("GB")->Get<engine::Picture>())
        plate->SetColour(question.planColor);
    // Such a title may have somebody's words below it.
    bool loses = !isTitled && LosesSomething(question.content);
    // "是否删除此作品" under "提示" contains "删除", so cancel gets the accent and the first place, and sure
    // gets the colour of danger.
    Dress(SureButton, question.sureText, loses ? Look::Remove : Look::Main);
    Dress(CancelButton, question.cancelText, loses ? Look::Main : Look::Plain);
    Ref<engine::Button> first = loses ? CancelButton : SureButton;
    Ref<engine::Button> last = loses ? SureButton : CancelButton;
    // Moving one and then the other to the end leaves them as the last two children in this order,
    // whatever the order was before.
    first->ThisNode().SetLastSibling();
    last->ThisNode().SetLastSibling();
    if (auto behind = ThisNode().GetBelow<engine::Backdrop>(Inactive::Include)) {
        Colour dim = engine::Theme::Current().colours["dim"];
        // The darker of the two wins: if the theme had 0.5, an alpha of 0.2 would give 0.5 and one
        // of 0.8 would give 0.8.
        behind->SetColour(dim.WithAlpha(std::max(dim.a, question.alpha)));
    }
}

// -- The dialog --------------------------------------------------------------------------------------

void HintBillboard::Created() {
    AddGroupBase::Created();
    // The paths have to match the template, since Ask and Dress use these parts without looking
    // them up again.
    SureButton = ConstantUtils::FindObject<engine::Button>("GB/Sure", this);
    CancelButton = ConstantUtils::FindObject<engine::Button>("GB/Cancel", this);
    contentText = ConstantUtils::FindObject<Label>("GB/content", this);
    titile = ConstantUtils::FindObject<Label>("GB/title", this);
    SureButton->clicked.Add({this, &HintBillboard::OnSure});
    CancelButton->clicked.Add({this, &HintBillboard::OnCancel});
    ModifyTextBlur::AddModifyText(&ThisNode());
}

void HintBillboard::Close() {
    Group_Hide();
    // The node outlives the answer by alphaTime, so that hiding can play out first.
    if (!isShared_)
        engine::CallLater(this, alphaTime, {this, [this] { Destroy(&ThisNode()); }});
}

void HintBillboard::OnSure() {
    // Closing comes first, so that a question raised by the yes opens the shared dialog again and
    // isn't closed with the old one.
    Close();
    // Were the action still stored during the call, a new question from inside it would send it a
    // no after its yes.
    std::exchange(OkOrFalse, {})(true);
}

// The answer may raise a new question in this dialog, which then stays open.
void HintBillboard::OnCancel() {
    // Taken before the answer, because a question raised by the callback runs Ask, which calls
    // Next, and isLast then returns false.
    const auto isLast = question_.StillWanted();
    std::exchange(OkOrFalse, {})(false);
    if (isLast())
        Close();
}
