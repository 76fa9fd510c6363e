/*
 * Runs the bar at the top of the builder: undo, redo, saving and leaving. Saving runs SaveDraft
 * and then, whatever that reports, Publish, which settles on one model and passes it to the
 * publishing panel through ShowREUI. If several are left, isopen makes the next selection do this.
 * Leaving passes through OnEnd or Ask, which may put a question first, and ends in ExitRTC, which
 * changes the scene once.
 */
#include "editor/modelbuilder/RTCHeadToolUI.h"

#include "config/language/MultipleLanguageManager.h"
#include "editor/modelbuilder/RTCEditorMono.h"
#include "editor/modelbuilder/RTCMobileSceneExtension.h"
#include "editor/modelbuilder/RTCModelUpdataUI.h"
#include "editor/modelbuilder/RTCTip.h"
#include "engine/controls/Button.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/ui/Label.h"
#include "hub/HomeTab.h"
#include "scene/LoadController.h"
#include "scene/SScenesManager.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "util/ConstantUtils.h"

DESCRIBE(RTCHeadToolUI, Behaviour,
         FIELDS(m_savebutton, m_endbutton, m_videobutton, m_undobutton, m_redobutton, m_name),
         METHODS(OnSave, OnEnd, Undo, Redo))

using engine::Editor, engine::MeshMode, engine::MeshRenderer;

// Looked up afresh at each call, so the answer follows undo and joining. A world without the
// parent counts as one without models.
static std::vector<Ref<MeshRenderer>> Models() {
    auto parent = Node::FindInWorld("Model_Parent");
    return parent ? parent->GetAllBelow<MeshRenderer>() : std::vector<Ref<MeshRenderer>>();
}

void RTCHeadToolUI::Created() {
    m_savebutton->clicked.Add({this, &RTCHeadToolUI::OnSave});
    m_endbutton->clicked.Add({this, &RTCHeadToolUI::OnEnd});
    m_undobutton->clicked.Add({this, &RTCHeadToolUI::Undo});
    m_redobutton->clicked.Add({this, &RTCHeadToolUI::Redo});
    m_videobutton->clicked.Add({this, [] { (*RTCMobileSceneExtension::Instance)->OpenVideo(); }});
    auto editor = Editor::Inst();
    editor->selectionChanged.Add({this, &RTCHeadToolUI::RTESelectChange});
    editor->steps.changed.Add({this, &RTCHeadToolUI::OnSteps});
}

void RTCHeadToolUI::FirstRun() {
    OnSteps();
    const auto& element = *RTCEditorMono::RtcElement;
    const std::string name = element ? std::string(element->element_name) : "";
    // A new model has no name yet; the label's parent is hidden then, not just left blank.
    m_name->ThisNode().Parent()->SetActive(!name.empty());
    ShowTranslated(m_name, name);
}

void RTCHeadToolUI::Undo() { Editor::Inst()->steps.Undo(); }
void RTCHeadToolUI::Redo() { Editor::Inst()->steps.Redo(); }

void RTCHeadToolUI::OnSteps() {
    const auto& steps = Editor::Inst()->steps;
    m_undobutton->SetInteractable(steps.CanUndo());
    m_redobutton->SetInteractable(steps.CanRedo());
    m_savebutton->SetInteractable(!Models().empty());
    // Without this the panels would stay dimmed, waiting for a choice that can't be made any more.
    if (isopen && Models().empty()) // all was undone
        WaitForOne(false);
}

// -- Saving ------------------------------------------------------------------------------------------------------------

void RTCHeadToolUI::OnSave() {
    SaveDraft({this, [this](bool) { Publish(); }});
}

void RTCHeadToolUI::Publish() {
    auto editor = Editor::Inst();
    auto chosen = editor->Active();
    // A model whose parts were being edited doesn't count as the user's choice. It is dropped
    // here, and the way through CombineGame is taken as if nothing had been chosen.
    if (auto tool = engine::MeshTool::Inst(); tool->Mode() != MeshMode::Object) {
        tool->SetMode(MeshMode::Object);
        chosen = nullptr;
    }
    if (chosen)
        return ShowREUI(chosen);
    if (!(*IRTCBuilderModelCreaat::Inst)->CombineGame())
        return RTCTip::Show(1.5f, "合并模型数量过多");
    // Counted after CombineGame, since joining changes the number. A single model needs no choice
    // and goes straight on.
    const auto models = Models();
    if (models.size() == 1)
        return ShowREUI(&models[0]->ThisNode());
    // Cleared before the message, so that a model found active in the callback was chosen while it
    // showed. isopen is still false in that time, so RTESelectChange doesn't publish it too.
    editor->Select(Ref<Node>());
    RTCTip::Show(1, "存在多个未合并模型\n请先选中您要保存的模型",
                 {this, [this] {
                      if (auto model = Editor::Inst()->Active()) // chosen while the message showed
                          return ShowREUI(model);
                      WaitForOne(!Models().empty());
                  }});
}

void RTCHeadToolUI::WaitForOne(bool isWaiting) {
    isopen = isWaiting;
    (*RTCMobileSceneExtension::Instance)->BuildUpdataSet(!isWaiting);
}

void RTCHeadToolUI::RTESelectChange() {
    OnSteps(); // a new model can be saved once it stands, which is when it is chosen
    auto model = Editor::Inst()->Active();
    if (isopen && model)
        ShowREUI(model);
}

void RTCHeadToolUI::ShowREUI(const Ref<Node>& model) {
    // Cleared first, so that changes of selection caused below can't start publishing again. The
    // panels stay dimmed all the same, as the publishing panel now opens.
    isopen = false;
    if (auto footer = *IRTCFooterToolUI::Inst; footer && footer->isCombine())
        footer->CombineFunchtion(); // ends joining, or those models would stay chosen
    (*RTCMobileSceneExtension::Instance)->BuildUpdataSet(false);
    auto panel = *RTCModelUpdataUI::Instance;
    panel->saveModel = model;
    panel->Group_Show();
}

// -- Leaving -----------------------------------------------------------------------------------------------------------

void RTCHeadToolUI::OnEnd() {
    // Unlike Ask, this doesn't look at HasChanged: with any model present the user is asked, even
    // if nothing was changed.
    Callback<> leave{this, [this] { ExitRTC(); }};
    Models().empty() ? leave() : AskAnyway(leave);
}

void RTCHeadToolUI::Ask(const Callback<>& agreed) {
    // While a model is being released, the panel takes over the callback and no question is put.
    if (auto panel = *RTCModelUpdataUI::Instance; panel && panel->IsReleasing())
        return panel->LeaveWhenReleased(agreed);
    // Once leaving has begun, further requests are agreed to without a question. HasChanged is
    // only consulted when there are models.
    const bool isFree = isLeaving_ || Models().empty() || !(*IRTCStartMono::Inst)->HasChanged();
    isFree ? agreed() : AskAnyway(agreed);
}

void RTCHeadToolUI::AskAnyway(const Callback<>& agreed) {
    LeaveQuestion::Ask(agreed, {this, &RTCHeadToolUI::SaveDraft},
                       (*IRTCStartMono::Inst)->parentUI());
}

static void BackInHub() {
    LoadController::GetInstance()->CloseView();
    ConstantUtils::ZsPalluPlatformSDKEvent("end_build_model", Json::Object({{"model_name", ""}}));
    if (UgcCreateForm::instanceview)
        UgcCreateForm::instanceview->InitIndex(int(UgcTab::Models));
    else
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::my);
}

void RTCHeadToolUI::ExitRTC(const Callback<>& left) {
    // Static, and the functions below capture nothing, because this bar belongs to the scene that
    // is being left. If the end button calls ExitRTC and another caller then passes a callback
    // during loading, the second call only replaces `next`, and that callback runs at the end.
    static PerWorld<Callback<>> next; // of several that lead away, the last one counts
    *next = left;
    if (std::exchange(isLeaving_, true))
        return;
    LandScapeChange::ScreenOrientation(false, [] {
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
        LoadController::GetInstance()->PreStart({});
        SScenesManager::GetInstance()->OpenGame([] {
            BackInHub();
            // Emptied before the call, so that it runs once and a later exit doesn't find it.
            std::exchange(*next, {})();
        });
    });
}
