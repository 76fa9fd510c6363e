/*
 * Ties the page for painting a scene to its data and its requests. Init registers the model and
 * the proxy, opens the page on its message and binds two values of the model to it. SaveCheck gets
 * the bill from the proxy and passes it on through those bindings; PostPicture has the proxy
 * upload a picture and then saves the scene. The model finds proxy and page through the static
 * Instance, so Init must have run first.
 */
#include "editor/cobuild/CommonBuildSceneController.h"

#include "editor/cobuild/CommonBuildSceneProxy.h"
#include "editor/cobuild/CommonBuildSceneView.h"
#include "editor/cobuild/MatInfo.h"
#include "editor/cobuild/MatsSubItem.h"
#include "editor/cobuild/SpecialSceneControl.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommonBuildSceneController, brask::uikit::BaseController)
DESCRIBE(CommonBuildSceneDataModel, brask::uikit::BaseModel)

using brask::uikit::Emvc, brask::uikit::UIManager;

void CommonBuildSceneController::Init() {
    BaseController::Init();
    Instance = this;
    commonBuildSceneData = Create<CommonBuildSceneDataModel>();
    Emvc::Inst()->ModelMgr()->RegisterModel(EnumGameModel::CommonBuildSceneData,
                                            commonBuildSceneData);
    commonBuildSceneProxy = Create<CommonBuildSceneProxy>();
    Emvc::Inst()->ProxyMgr()->RegisterProxy(EnumgGameProxy::CommonBuildSceneProxy,
                                            commonBuildSceneProxy);
    BindMsg(GameCustomEvent::CommonBuildSceneView,
            {this, &CommonBuildSceneController::OnOpenComonBuildVIEW});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange, // somebody may call the user away
                {this, [this] {
                     SpecialSceneControl::Instance()->Close();
                     CloseView();
                 }});
    // The bindings stay while the page comes and goes, hence the tests. Each As has to name the
    // type that SaveCheck hands to UpdateData under the same key.
    commonBuildSceneData->BindData("Mats", {this, [this](const Any& list) {
                                                if (commonBuildSceneView)
                                                    commonBuildSceneView->AddMats(
                                                        list.As<List<Shared<MatInfo>>>());
                                            }});
    commonBuildSceneData->BindData("matsdata", {this, [this](const Any& prices) {
                                                    if (commonBuildSceneView)
                                                        commonBuildSceneView->BuyEndScrollView(
                                                            prices.As<std::string>());
                                                }});
}

void CommonBuildSceneController::OnOpenComonBuildVIEW() {
    UIManager::Open(commonBuildSceneView, EnumUIView::CommonBuildSceneView);
}

void CommonBuildSceneController::CloseView() { UIManager::Close(commonBuildSceneView); }

void CommonBuildSceneDataModel::SaveCheck() {
    CommonBuildSceneController::Instance->commonBuildSceneProxy->SaveCheck(
        {this, [this](const std::string& prices, const List<Shared<MatInfo>>& unpaid) {
             // The paints are updated before their prices, so the page gets its list ahead of the
             // total.
             UpdateData("Mats", unpaid);
             UpdateData("matsdata", prices);
         }});
}

void CommonBuildSceneDataModel::PostPicture() {
    MatsSubItem::GiveUp(); // a paint that still loads isn't on the bill that the user has read
    auto controller = CommonBuildSceneController::Instance;
    // Runs only after a successful upload, which may take a while. It holds the page that is open
    // now, so a page closed meanwhile stops the saving.
    auto save = [page = controller->commonBuildSceneView](const std::string& picture) {
        if (page) // unless the user has left the scene
            SpecialSceneControl::Instance()->SaveSet(picture);
    };
    controller->commonBuildSceneProxy->PostPicture({save});
}
