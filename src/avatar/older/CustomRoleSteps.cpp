// The older avatar editor's steps for new users.
#include "avatar/CustomManager.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/older/CustomRoleView.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

using Stage = SceneRoleSelectType;

// Null when the editor runs without the stage; FromRoleCreateInit and Step2 choose their steps by
// that.
static Ref<SceneRoleSceneCont> OnStage() { return SceneRoleSceneCont::GetInstance(); }
// Needs a stage. It is called from steps that are entered only with one, or after a test.
static void GoTo(Stage step) { OnStage()->SetSceneRoleType(step); }

// The common way into a step: it ends what the last one left running, stores the two handlers,
// then sets texts, buttons and pages. A step without pages, such as the one in Complete, gets the
// on_night title colour and no panel.
void CustomRoleView::Enter(const Step& step) {
    if (UICharacterController::GetInstance()->isZidingyi)
        OnClickBackMask();
    // Stops the timer set in Complete or the slide in ShowConfirm, which would otherwise go on
    // into the new step.
    later_.Kill();
    next_ = step.onNext;
    back_ = step.onBack;
    auto title = mFrameObj->Find("Top/Title")->Get<engine::Label>();
    ShowTranslated(title, step.title);
    const bool isUnderTrees = step.pages.empty();
    title->SetColour(engine::Theme::Current().colours[isUnderTrees ? "on_night" : "ink"]);
    ShowTranslated(ConfirmBtn->GetBelow<engine::Label>(Inactive::Include), step.next);
    SkipBtn->SetActive(false);
    // A step with an empty onBack, such as the first one without a stage, offers no way back.
    BackBtn->SetActive(bool(back_));
    ShowPanel(!step.pages.empty());
    if (!step.pages.empty())
        ShowPages(step.pages, step.pages.front());
}

void CustomRoleView::ShowPanel(bool isShown) {
    for (const auto& node : {bottom, foot})
        node->SetActive(isShown);
    foot->Rectangle().SetAnchoredPosition({}); // a slide may have been cut off
    // ShowConfirm hides these three, so a later step gets them back here.
    for (const char* tool : {"Undo", "Redo", "Refresh"})
        foot->Find(tool)->SetActive(true);
}

void CustomRoleView::OnClickConfirm() {
    if (!taps_.Take())
        return;
    if (OnStage())
        OnStage()->PlayButtton();
    auto next = next_; // a copy: it may enter a step, which sets another
    next();
}

void CustomRoleView::OnClickBack() {
    // back_ belongs to the steps of creation. Outside them, or while isZidingyi is set, the base
    // class decides what back means.
    if (!mIsCreate || UICharacterController::GetInstance()->isZidingyi)
        return UICharacterView::OnClickBack();
    if (!taps_.Take())
        return;
    if (OnStage())
        OnStage()->PlayButtton();
    // Copied for the same reason as next_: the step it enters replaces back_ while the call is
    // still running.
    auto back = back_;
    back();
}

void CustomRoleView::FromRoleCreateInit() {
    hasArrived_ = false;
    // On the stage the order is Outfit, Step2, Complete. Elsewhere it is the face, Step1, Step2,
    // then SaveAndLeave.
    if (OnStage())
        Outfit();
    else
        Enter({"先看看脸", {Page::Face}, "继续", {this, &CustomRoleView::Step1}, {}});
}

// -- Elsewhere -----------------------------------------------------------------------------------------------------

void CustomRoleView::Step1() {
    Enter({"再看看身材",
           {Page::Body},
           "继续",
           {this, &CustomRoleView::Step2},
           {this, &CustomRoleView::FromRoleCreateInit}});
}

void CustomRoleView::SaveAndLeave() {
    CustomManager::Instance()->CheckGoodsAndSave({this, &CustomRoleView::RefreshCurElementType},
                                                 {this,
                                                  [this] {
                                                      backToMy = false;
                                                      BackToHome();
                                                  }},
                                                 &CustomRoleView::OnRefused);
}

// -- On the stage --------------------------------------------------------------------------------------------------

// The avatar walks up first. It may be dressed on the way.
void CustomRoleView::Outfit() {
    Enter({"请选择穿搭",
           {Page::Cloth, Page::Body},
           "继续",
           {this, &CustomRoleView::Step2},
           {this, [] { GoTo(Stage::SelectRole); }}});
    // Enter has just made the panel visible. Before the avatar arrives, it is hidden again
    // together with the top bar; on the way back from Step2 the flag is already set and both stay.
    if (hasArrived_)
        return;
    ShowPanel(false);
    mFrameObj->Find("Top")->SetActive(false);
}

void CustomRoleView::BackBtn_RoleCreateFun(const Any& step) {
    // The order matters: for any other step the first test is true and the exchange never runs, so
    // hasArrived_ is set by RoleTShowStart alone. A repeated RoleTShowStart returns here as well.
    if (step.TryAs<Stage>() != Stage::RoleTShowStart || std::exchange(hasArrived_, true))
        return;
    ShowPanel(true);
    mFrameObj->Find("Top")->SetActive(true);
}

void CustomRoleView::Step2() {
    // Without a stage this is the last step, for clothes. On the stage it is the second, for the
    // face, and Complete follows.
    if (!OnStage())
        return Enter({"最后选衣服",
                      {Page::Cloth},
                      "完成",
                      {this, &CustomRoleView::SaveAndLeave},
                      {this, &CustomRoleView::Step1}});
    Enter({"请选择面部五官",
           {Page::Face},
           "完成",
           {this, &CustomRoleView::Complete},
           {this, [this] {
                // Outfit changes only the view, so the stage has to be taken back separately.
                Outfit();
                GoTo(Stage::SelectCloth);
            }}});
    GoTo(Stage::SelectFace);
}

void CustomRoleView::Complete() {
    constexpr float Shown = 5;
    auto end = [] {
        ::SendMessage(GameCustomEvent::CLOSE_SceneRoleSchedule_VIEW);
        ::SendMessage(GameCustomEvent::RoleCreate_ScreenShoot);
    };
    Enter({"请确认您的形象", {}, "就是我！", {this, end}, {this, &CustomRoleView::Step2}});
    // Enter has just shown it, because this step has an onBack. It stays hidden until ShowConfirm.
    BackBtn->SetActive(false);
    GoTo(Stage::ShowBody);
    // Kept in later_ so that the next Enter can cancel it.
    later_ = engine::CallLater(Ref(this), Shown, {this, &CustomRoleView::ShowConfirm});
}

void CustomRoleView::ShowConfirm() {
    // Only the foot returns. The bottom stays hidden, as this step has no pages.
    foot->SetActive(true);
    for (const char* tool : {"Undo", "Redo", "Refresh"})
        foot->Find(tool)->SetActive(false);
    BackBtn->SetActive(true);
    auto& bar = foot->Rectangle();
    // A bar 120 high starts at y = -120, is at -60 when t is 0.5 and ends at 0. later_ can be
    // reused because its timer has just fired, and Enter can then cut off the slide too.
    later_ = engine::StartTween(foot, 0.35f, [=, this, height = bar.Height()](float t) {
        foot->Rectangle().SetAnchoredPosition({0, engine::Mix(-height, 0.f, t)});
    });
    OnStage()->SetMSceneRoleSelectTypeCont(Stage::ShowBodyMove);
}

// The avatar can't be had: back to the looks.
void CustomRoleView::OnNobody() {
    // Without a stage there is no SelectRole to return to, and GoTo would have nothing to call.
    if (mIsCreate && OnStage())
        GoTo(Stage::SelectRole);
}
