/*
 * Connects the controls of the painting page to PaintManager and UICreateClothDataModel. Fingers,
 * pens, text and undo go straight to PaintManager, while the chosen tool and the side of the
 * garment are published through the model. The page keeps the chosen colour and pen size itself
 * and sends them again whenever the brush panel is switched. A picture that is placed but not yet
 * painted is pending, and it has to be painted before the side changes, a step is undone or the
 * work is submitted. Leaving goes through a question if there is something to lose.
 */
#include "ugc/cloth/UICreateToEditClothView.h"

#include "avatar/stage/AvatarStage.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "ugc/cloth/EnumPaintCloth.h"
#include "ugc/cloth/PaintManager.h"
#include "ugc/cloth/UICreateClothController.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/cloth/UIDecalView.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PaintFingerController.h"

DESCRIBE(UICreateToEditClothView, brask::uikit::BaseView)

using Model = UICreateClothDataModel;
using Source = EnumPaintClothResourceType;

static Ref<PaintManager> Painting() { return PaintManager::GetInstance(); }

Ref<engine::Toggle> UICreateToEditClothView::FindToggle(const char* name) const {
    return mFrameObj->FindDeep(name)->Get<engine::Toggle>();
}

void UICreateToEditClothView::OnCreate() {
    BaseView::OnCreate();
    auto button = [this](const char* name) {
        return mFrameObj->FindDeep(name)->Get<engine::Button>();
    };
    stage_ = mFrameObj->FindDeep("Who")->Get<AvatarStage>();
    mDecalView = mFrameObj->FindDeep("DecalView")->Get<UIDecalView>();
    mTextInput = mFrameObj->FindDeep("textInput")->Get<engine::InputField>();
    mDynamicPaintPanel = mFrameObj->FindDeep("dynamicPaintPanel");
    mSelectPhotoPop = mFrameObj->FindDeep("SelectPhotoPop");
    textHint_ = mFrameObj->FindDeep("TextHint");
    mUndoBtn = button("undoBtn");
    mRedoBtn = button("redoBtn");

    mFrameObj->Find("top/Back")
        ->Get<engine::Button>()
        ->clicked.Add({this, &UICreateToEditClothView::Back});
    button("createBtn")->clicked.Add({this, &UICreateToEditClothView::TrySave});
    mUndoBtn->clicked.Add({this, &UICreateToEditClothView::Undo});
    mRedoBtn->clicked.Add({Painting(), &PaintManager::Redo});
    mTextInput->changed.Add({Painting(), &PaintManager::UpdateTextPaintVal});
    BindFingers();
    BuildPens();
    BindTools();
    // There is nothing to undo or redo at first. ShowUndoBtn and ShowRedoBtn change this later.
    ShowUndoBtn(false);
    ShowRedoBtn(false);
    Model::Get()->UpdateData(Model::ClothDir, EnumPaintClothDir::Front);
}

// Fingers paint here, and can't turn the avatar.
void UICreateToEditClothView::BindFingers() {
    stage_->Get<PaintFingerController>()->Clear();
    auto fingers = mFrameObj->FindDeep("FingerInput")->Get<PaintFingerController>();
    auto painting = Painting();
    fingers->SingleFingerClickDownAction = {painting, &PaintManager::MoveToPaintBrush};
    fingers->SingleFingerMoveAction = {painting, &PaintManager::MovePaintBrush};
    // The end of a drag and a plain click both finish the stroke that MoveToPaintBrush began, so a
    // finger that never moves doesn't leave one open.
    fingers->SingleFingerMoveEndAction = {painting, &PaintManager::MoveEndPaintBrush};
    fingers->SingleFingerClickAction = {painting, &PaintManager::MoveEndPaintBrush};
    fingers->DoubleFingerScaleAction = {painting, &PaintManager::DecalScale};
    fingers->DoubleFingerRotateAction = {painting, &PaintManager::DecalRotate};
}

void UICreateToEditClothView::BindTools() {
    // StickOn comes before the update, so that a pending picture lands on the side on which it was
    // placed and not on the one that is turned to.
    FindToggle("switchClothBtn")->changed.Add({this, [this](bool isFront) {
                                                   StickOn();
                                                   Model::Get()->UpdateData(
                                                       Model::ClothDir,
                                                       isFront ? EnumPaintClothDir::Front
                                                               : EnumPaintClothDir::Behind);
                                               }});
    // Only turning on counts. Going from decalBtn to textBtn may report one off and one on, but
    // chooses a source once.
    auto choose = [this](const char* name, Source source) {
        FindToggle(name)->changed.Add({this, [=, this](bool on) {
                                           if (on)
                                               Choose(int(source));
                                       }});
    };
    choose("decalBtn", Source::Decal);
    choose("textBtn", Source::Text);
    choose("dynamicpaintBtn", Source::DynamicPaint);
    // The second listener on this toggle hears off as well, which is how the panel gets hidden
    // when another tool is taken.
    FindToggle("dynamicpaintBtn")
        ->changed.Add({this, &UICreateToEditClothView::OpenDynamicPaintPanel});
    // Opening the pop-up chooses no source yet. Its two buttons do that: mobileBtn gives PhoneTex
    // and albumBtn gives Camera.
    FindToggle("phoneTexBtn")->changed.Add({this, &UICreateToEditClothView::OpenSelectPhoto});
    for (auto [name, source] :
         {std::pair("mobileBtn", Source::PhoneTex), {"albumBtn", Source::Camera}})
        mFrameObj->FindDeep(name)->Get<engine::Button>()->clicked.Add(
            {this, [=, this] { Choose(int(source)); }});
}

void UICreateToEditClothView::Choose(int source) {
    Model::Get()->UpdateData(Model::SelectType, Source(source));
}

void UICreateToEditClothView::BuildPens() {
    auto cell = mFrameObj->FindDeep("paintColorCell");
    for (const Colour& colour : Model::PaintColorList) {
        auto dot = cell->Copy(cell->Parent());
        dot->SetActive(true);
        // The copy is already among the children when it is named. If the template was alone
        // before, the first copy makes two children and is called colour1, the next one colour2.
        dot->SetName(Format("colour{0}", cell->Parent()->Children().size() - 1));
        dot->Get<engine::ColourDot>()->SetColour(colour);
        auto toggle = dot->Get<engine::Toggle>();
        toggle->changed.Add({this, [=, this](bool on) {
                                 if (!on)
                                     return;
                                 selectColor = colour;
                                 Painting()->ChangePaintColor(colour);
                             }});
        // The first colour is chosen from the start, but silently, so PaintManager doesn't hear of
        // it here. OpenDynamicPaintPanel passes it on.
        if (colour == Model::PaintColorList.front()) {
            selectColor = colour;
            toggle->SetOnSilently(true);
        }
    }
    // The order of the names has to match Model::PenSizes, which needs at least three entries:
    // smallsizeBtn takes PenSizes[0], largesizeBtn takes PenSizes[2].
    const char* const names[] = {"smallsizeBtn", "middlesizeBtn", "largesizeBtn"};
    for (int i = 0; i < 3; ++i)
        FindToggle(names[i])->changed.Add({this, [=, this](bool on) {
                                               if (!on)
                                                   return;
                                               selectSize = Model::PenSizes[i];
                                               Painting()->ChangePaintScale(selectSize);
                                           }});
}

void UICreateToEditClothView::OnActive() {
    BaseView::OnActive();
    // PaintManager gets the stage on every activation, not just on the first. The text and sticker
    // tools start out hidden each time.
    Painting()->Init(stage_);
    HideTextDecal();
}

// So that a finger does something at once.
void UICreateToEditClothView::TakeBrush() {
    // If the brush is off, turning it on lets its two listeners do the work. If it is on already,
    // there is no change to report, so the same two steps are called by hand.
    auto brush = FindToggle("dynamicpaintBtn");
    if (!brush->IsOn())
        return brush->SetOn(true);
    Choose(int(Source::DynamicPaint));
    OpenDynamicPaintPanel(true);
}

void UICreateToEditClothView::OnDeactive() {
    BaseView::OnDeactive();
    // An empty texture takes the chosen picture away from PaintManager, which is shared and
    // doesn't end with this page.
    Painting()->ChangePaintTex({});
}

void UICreateToEditClothView::OnDestroy() {
    BaseView::OnDestroy();
    // The question from Back may still be open. It is taken back by the same object and method
    // with which it was shown, so the two must stay alike.
    HintBillboard::TakeBack({this, &UICreateToEditClothView::OnAnswer});
    Painting()->Clear();
}

// -- Tools -----------------------------------------------------------------------------------------------------------

void UICreateToEditClothView::OpenDecal() { mDecalView->Show(); }

void UICreateToEditClothView::OpenTextDecal() {
    textHint_->SetActive(true);
    mTextInput->ThisNode().SetActive(true);
    // Silently, because the listener would otherwise pass the empty text to PaintManager as
    // something to write.
    mTextInput->SetTextSilently("");
    mTextInput->Activate();
}

void UICreateToEditClothView::HideTextDecal() {
    textHint_->SetActive(false);
    mTextInput->ThisNode().SetActive(false);
    mDecalView->Hide();
}

void UICreateToEditClothView::OpenDynamicPaintPanel(bool show) {
    mDynamicPaintPanel->SetActive(show);
    // Colour and size are sent both on opening and on closing, from what the page remembers.
    // Without this the silently chosen first colour would not reach PaintManager until a colour is
    // tapped.
    Painting()->ChangePaintColor(selectColor);
    Painting()->ChangePaintScale(selectSize);
}

void UICreateToEditClothView::OpenSelectPhoto(bool show) {
    // The other tools are put aside only on opening. Closing the pop-up must not undo what was
    // chosen in the meantime.
    if (show) {
        HideTextDecal();
        Painting()->PutPenAway();
    }
    mSelectPhotoPop->SetActive(show);
}

void UICreateToEditClothView::ShowUndoBtn(bool can) { mUndoBtn->SetInteractable(can); }
void UICreateToEditClothView::ShowRedoBtn(bool can) { mRedoBtn->SetInteractable(can); }

// Something else can be written then.
void UICreateToEditClothView::StickOn() {
    if (!Painting()->HasPending())
        return;
    Painting()->Paint();
    // The text toggle is still on and so reports nothing new. Choosing Text once more by hand
    // publishes it again.
    if (FindToggle("textBtn")->IsOn())
        Choose(int(Source::Text));
}

// A picture that isn't stuck on yet counts as the last step.
void UICreateToEditClothView::Undo() {
    StickOn();
    Painting()->Undo();
}

// -- Leaving ---------------------------------------------------------------------------------------------------------

void UICreateToEditClothView::TrySave() {
    // Paint comes before CanSave, so that a picture still pending belongs to the work that is
    // judged and uploaded.
    Painting()->Paint();
    TakeBrush();
    if (Painting()->CanSave())
        SendMessage(GameCustomEvent::OPEN_CLOTHUPLOAD_VIEW);
    else
        Toast("请创作后再提交");
}

bool UICreateToEditClothView::IsPainted() const {
    // Either one is enough. With a single sticker placed but not painted, CanSave may still be
    // false, yet HasPending is true and the user gets asked.
    return Painting()->CanSave() || Painting()->HasPending();
}

void UICreateToEditClothView::Back() {
    if (!IsPainted())
        return BackToSelectClothView();
    HintBillboard::Show("提示", "不保留这幅画吗？", {this, &UICreateToEditClothView::OnAnswer});
}
void UICreateToEditClothView::OnAnswer(bool isSure) {
    // On a refusal nothing happens, and the painting stays as it is.
    if (isSure)
        BackToSelectClothView();
}

// Saving needs a form to be filled in, so the question doesn't offer it.
void UICreateToEditClothView::Ask(const Callback<>& agreed) {
    // An upload under way is looked at first, because the garment still counts as painted then and
    // the user would be asked about work that is already being sent. The controller takes over the
    // callback instead.
    if (auto controller = UICreateClothController::Instance();
        controller && controller->IsUploading())
        return controller->LeaveWhenUploaded(agreed);
    // With nothing painted, agreed runs at once, within this call.
    IsPainted() ? LeaveQuestion::Ask(agreed) : agreed();
}
void UICreateToEditClothView::Leave(const Callback<>& left) {
    // The page closes before the callback runs, so whatever left opens doesn't meet it still open.
    Close();
    left();
}

void UICreateToEditClothView::BackToSelectClothView() {
    Close();
    Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(UgcTab::Clothing));
}
