/*
 * Drives the bar for the chosen model and the joining of several models into one. A change of
 * selection reaches RTESelectChange, which during joining lets Collect try the tapped model and
 * then shows or hides the bar. ModelCombine hands the collected objs to Combine, whose callback
 * selects the result and ends joining. isCombine_ says whether taps collect, and isCombineStart
 * keeps the selection of the result from counting as one more tap.
 */
#include "editor/modelbuilder/RTCFooterToolUI.h"

#include "config/language/MultipleLanguageManager.h"
#include "editor/modelbuilder/RTCBuilderModelUI.h"
#include "editor/modelbuilder/RTCMobileSceneExtension.h"
#include "editor/modelbuilder/RTCModelMeshIntersect.h"
#include "editor/modelbuilder/RTCTip.h"
#include "engine/controls/Button.h"
#include "engine/editing/Editor.h"
#include "engine/modelling/MeshTool.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(RTCFooterToolUI, Behaviour,
         FIELDS(m_combineButton, m_combineItemButton, m_materialButton, m_copyButton,
                m_deleteButton, Count, Room))

using engine::Editor;

constexpr float Fade = 0.2f;

void RTCFooterToolUI::Created() {
    *Instance = this;
    *IRTCFooterToolUI::Inst = this;
    m_combineButton->clicked.Add({this, &RTCFooterToolUI::CombineFunchtion});
    m_combineItemButton->clicked.Add({this, &RTCFooterToolUI::ModelCombine});
    m_materialButton->clicked.Add({this, &RTCFooterToolUI::Look});
    m_copyButton->clicked.Add({this, &RTCFooterToolUI::Copy});
    m_deleteButton->clicked.Add({this, &RTCFooterToolUI::Delete});
}

void RTCFooterToolUI::FirstRun() {
    (*IRTCApplyPlaneView::Inst)->SetCallbackShow({this, &RTCFooterToolUI::OnLook});
    Editor::Inst()->selectionChanged.Add({this, &RTCFooterToolUI::RTESelectChange});
    ShowCombineButton();
}

static void Mark(const Ref<engine::Button>& button, bool isOn) {
    button->Get<engine::Picture>()->SetFill(isOn ? "second_tint" : "field");
}

// -- For the chosen model --------------------------------------------------------------------------------------------------

void RTCFooterToolUI::Show() {
    ConstantUtils::SetCanvasGroup(this, true, 1, Fade);
    ShowCombineButton();
    if (!isClosed_)
        (*IRTCApplyPlaneView::Inst)->Show();
}

// Hiding also ends joining, and with it the selection, so that taps don't go on collecting while
// the bar is out of sight.
void RTCFooterToolUI::Hide() {
    ConstantUtils::SetCanvasGroup(this, false, 0, Fade);
    if (isCombine_)
        CombineFunchtion();
    (*IRTCApplyPlaneView::Inst)->Hide();
}

void RTCFooterToolUI::Look() {
    auto panel = *IRTCApplyPlaneView::Inst;
    // The user's wish is stored before the panel is switched, because OnLook reads isClosed_ to
    // decide whether Room may go.
    isClosed_ = panel->isShow();
    isClosed_ ? panel->Hide() : panel->Show();
}

void RTCFooterToolUI::OnLook(bool isShown) {
    Room->SetActive(isShown || !isClosed_); // no smaller while it fades out with the panel
    Mark(m_materialButton, isShown);
}

void RTCFooterToolUI::Copy() {
    if (auto model = Editor::Inst()->Active())
        (*IRTCStartMono::Inst)->rTCBuilderModel()->CopyMode(model->Get<RTCModelMeshIntersect>());
}

// What is switched off is neither saved nor chosen.
void RTCFooterToolUI::Delete() {
    auto editor = Editor::Inst();
    auto model = editor->Active();
    if (!model)
        return;
    // The model is switched off, not destroyed: the step holds on to the node, so its first
    // function (undo) can switch it on again and its second (redo) off.
    model->SetActive(false);
    editor->steps.Add({[=] { model->SetActive(true); }, [=] { model->SetActive(false); }});
    editor->Select(Ref<Node>());
}

void RTCFooterToolUI::RTESelectChange() {
    // Outside joining the list is emptied at each change, so the count can't refer to an earlier
    // selection.
    if (!isCombine_)
        objs.clear();
    else if (!isCombineStart)
        Collect();
    ShowCombineButton();
    if (auto model = Editor::Inst()->Active()) {
        // While points, edges or faces are edited, a selection doesn't bring the bar up.
        if (engine::MeshTool::Inst()->Mode() != engine::MeshMode::Object)
            return;
        (*RTCMobileSceneExtension::Instance)->m_currenPbMesh = model->Get<engine::EditableMesh>();
        Show();
    } else {
        if (!isCombine_)
            ConstantUtils::SetCanvasGroup(this, false, 0, Fade);
        (*IRTCApplyPlaneView::Inst)->Hide();
    }
}

// -- Joining -----------------------------------------------------------------------------------------------------------------

void RTCFooterToolUI::ShowCombineButton() {
    const bool isSeveral = objs.size() > 1;
    m_combineItemButton->ThisNode().SetActive(isSeveral);
    if (isSeveral)
        Count->SetText(Format(Translated("合并 {0}"), objs.size()));
}

void RTCFooterToolUI::CombineFunchtion() {
    isCombine_ = !isCombine_;
    Mark(m_combineButton, isCombine_);
    auto editor = Editor::Inst();
    // isCombine_ has already changed when Select is called below, so RTESelectChange sees the new
    // state. Starting takes the chosen model as the first of the list; ending clears the
    // selection, unless isCombineStart says that the joined model is to stay chosen.
    objs.clear();
    if (!isCombine_ && !isCombineStart) {
        editor->Select(Ref<Node>());
        ConstantUtils::SetCanvasGroup(this, false, 0, Fade); // nothing may have been chosen before
    } else if (auto model = editor->Active(); isCombine_ && model)
        objs = {model};
    ShowCombineButton();
}

// Adds the tapped model if it touches the others. All of them stay chosen.
void RTCFooterToolUI::Collect() {
    auto editor = Editor::Inst();
    // Models that were destroyed or switched off since they were collected, as Delete does, go
    // first, so that the new one isn't measured against them.
    std::erase_if(objs, [](const auto& model) { return !model || !model->IsActive(); });
    auto model = editor->Active();
    if (model && std::ranges::find(objs, model) == objs.end()) {
        if (model->GetOrAdd<RTCModelMeshIntersect>()->Intersect(objs))
            objs.push_back(model);
        else
            RTCTip::Show(1.2f, "物体不相交");
    }
    // Selected anew even if the tap was refused: with A and B collected and C not touching, A and
    // B are chosen again and C is not.
    editor->Select(objs);
}

void RTCFooterToolUI::ModelCombine() {
    if (objs.size() < 2)
        return;
    Combine(objs,
            {this,
             [this](bool, const Ref<Node>& joined) {
                 // Set before Select, or RTESelectChange would try to collect the result; reset
                 // only after CombineFunchtion, which would otherwise deselect it.
                 isCombineStart = true;
                 auto editor = Editor::Inst();
                 editor->Select(joined);
                 editor->SetTool(engine::EditTool::Move);
                 if (isCombine_)
                     CombineFunchtion();
                 isCombineStart = false;
             }},
            true);
}
