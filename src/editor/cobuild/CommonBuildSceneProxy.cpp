/*
 * Adds up what unpaid paints cost, and takes and uploads the scene's picture. PostPicture starts
 * Capture, which hands the picture to OnPicture; that opens the photo form, and closing the form
 * leads to the upload in RemoveDT. An empty picture skips the form. actionData holds the caller's
 * callback until an upload succeeds, and isBusy_ is set during capture and upload but not while
 * the form is open.
 */
#include "editor/cobuild/CommonBuildSceneProxy.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/cobuild/CommonBuildSceneController.h"
#include "editor/cobuild/CommonBuildSceneView.h"
#include "editor/cobuild/MatInfo.h"
#include "editor/cobuild/OutlineSetData.h"
#include "editor/cobuild/SpecialSceneControl.h"
#include "media/publish/RelasePhotoForm.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "player/CameraController.h"
#include "scene/SceneSaving.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UILoading.h"

DESCRIBE(CommonBuildSceneProxy, brask::uikit::BaseProxy)

void CommonBuildSceneProxy::SaveCheck(const Callback<std::string, List<Shared<MatInfo>>>& action) {
    auto unpaid = OutlineSetData::Instance()->ToPay();
    int coins = 0, diamonds = 0;
    // Paints of 10 and 20 coins and one of 2 diamonds give "30,2". With nothing to pay, action
    // still runs, with "0,0" and an empty list.
    for (const auto& paint : unpaid) {
        coins += engine::ToInt(paint->mapping_jb);
        diamonds += engine::ToInt(paint->mapping_zs);
    }
    action(Format("{0},{1}", coins, diamonds), unpaid);
}

void CommonBuildSceneProxy::PostPicture(const Callback<std::string>& action) {
    // Tests and sets in one step. A call during a capture or an upload is dropped along with its
    // action.
    if (std::exchange(isBusy_, true))
        return;
    actionData = action;
    CameraController::GetInstance()->StartRoutine(Capture());
}

Routine CommonBuildSceneProxy::Capture() {
    co_await EndOfFrame();
    auto visit = SpecialSceneControl::Instance();
    // The view is set as if no page covered it, and the outlines are hidden for the shot. Both are
    // put back afterwards, the view only if the page is still open.
    visit->LookPast(0);
    OutlineSetData::Instance()->ShowLines(false);
    SceneSaving::TakeCover(CameraController::GetInstance()->GetCamera(),
                           {this, &CommonBuildSceneProxy::OnPicture});
    OutlineSetData::Instance()->ShowLines(true);
    if (auto page = CommonBuildSceneController::Instance->commonBuildSceneView)
        visit->LookPast(page->Covered());
}

void CommonBuildSceneProxy::OnPicture(const std::string& jpeg) {
    bytes = jpeg;
    // isBusy_ has to be released here, or PostPicture would turn away every later call.
    if (!CommonBuildSceneController::Instance->commonBuildSceneView) { // called away meanwhile
        isBusy_ = false;
        return;
    }
    if (bytes.empty())
        return RemoveDT();
    isBusy_ = false; // the user may be called away from there
    const Callback<bool> closed(this, &CommonBuildSceneProxy::OnReleasPhotoClose);
    // PostPicture can run again while the form is open, so an earlier registration may still be
    // there. Without taking it off, one closing could start two uploads.
    Watcher::Off(MoxEventType::ReleasPhotoClose, closed);
    Watcher::On(MoxEventType::ReleasPhotoClose, closed);
    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    RelasePhotoForm::Instance()->ShowGJRelase(bytes);
}

void CommonBuildSceneProxy::OnReleasPhotoClose(const bool&) {
    Watcher::Off(MoxEventType::ReleasPhotoClose,
                 {this, &CommonBuildSceneProxy::OnReleasPhotoClose});
    if (CommonBuildSceneController::Instance->commonBuildSceneView)
        RemoveDT();
}

void CommonBuildSceneProxy::RemoveDT() {
    // Set again because OnPicture released it for the time of the form; `end` releases it on
    // success and on failure.
    isBusy_ = true;
    auto end = [this] {
        isBusy_ = false;
        UILoading::Instance()->Hide();
    };
    auto done = [=, this](const Json& reply) {
        end();
        bytes.clear();
        // The field is emptied before the callback runs, so it runs once and may itself start
        // another PostPicture.
        std::exchange(actionData, {})(reply["upload_info"]["image"].AsText());
    };
    // The callback isn't run, so a failed upload doesn't lead to saving the scene.
    auto failed = [=](const Json&) {
        end();
        Toast("上传失败");
    };
    UILoading::Instance()->Show();
    WebManager::GetInstance()->UploadFileImage(PROTOCOLS::uploadScene, "pic.jpg", bytes,
                                               {this, done}, {this, failed}, "image");
}
