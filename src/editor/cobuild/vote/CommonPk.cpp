/*
 * Opens a trial vote on the usual vote page and decides what follows its last pair. Load hands the
 * panel to the view as its trial and then asks for the list; the panel's EndEvent puts a question
 * and acts on the answer.
 */
#include "editor/cobuild/vote/CommonPk.h"

#include "editor/cobuild/MatViewMenu.h"
#include "editor/cobuild/vote/CommonPkController.h"
#include "editor/cobuild/vote/CommonPkView.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "ui/dialogs/HintBillboard.h"

namespace AnimatorEditor {

DESCRIBE(CommonPk, Object)
DESCRIBE(PKScene, CommonPk)
DESCRIBE(PkCloth, CommonPk)
DESCRIBE(PKVideo, PkCloth)

void CommonPk::Load(const Ref<CommonPk>& panel, PkType kind,
                    const Callback<Ref<CommonPk>>& opened) {
    auto controller = CommonPkController::Instance;
    if (!panel)
        return controller->CloseView();
    controller->Open();
    auto view = controller->commonPkView;
    // Set after Open, which brings a new view, and before the list can arrive and begin the vote.
    view->trial = panel;
    auto came = [=](bool hasList) {
        // The view begins even without a usable list, but `opened` then hears nothing.
        view->Begin(hasList);
        if (hasList)
            opened(panel);
    };
    controller->commonPkDataModel->LoadCommonPk(kind, {view, came});
}

static void ShowControls(bool show) {
    for (const auto& controls : Node::FindBehaviours<RefreshSceneSliderUi>(Inactive::Include))
        controls->setPartItemShow(show);
}

void CommonPk::Ask(const std::string& question, const Callback<bool>& answered) {
    // The slider controls stay hidden while the question is open.
    ShowControls(false);
    HintBillboard::Show("提示", question, {[=](bool isSure) {
                            ShowControls(true); // after a yes, the user may still have to stay here
                            answered(isSure);
                        }});
}

void PKScene::EndEvent() {
    Ask("是否参与装修一套自己风格的场景", {[](bool isSure) {
            if (isSure)
                MatViewMenu::Instance()->Group_Show();
            else
                CommonPkController::Instance->Leave();
        }});
}

void PkCloth::EndEvent() {
    // Either answer leaves the room.
    Ask("离开房间", {[](bool) { CommonPkController::Instance->Leave(); }});
}

} // namespace AnimatorEditor
