// CommonBuildSceneController: building together: opens the page with which people paint a scene, over that scene.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"

class CommonBuildSceneProxy;
class CommonBuildSceneView;

// Tells the page what is to be paid: "Mats" are the paints, "matsdata" is "30,2", coins and diamonds.
class CommonBuildSceneDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(CommonBuildSceneDataModel)
    void SaveCheck();
    void PostPicture(); // and then saves the scene
};

class CommonBuildSceneController final : public brask::uikit::BaseController {
    DESCRIBED(CommonBuildSceneController)

    void Init() override;
    void OnOpenComonBuildVIEW();
    void CloseView();

    static inline Ref<CommonBuildSceneController> Instance;
    Ref<CommonBuildSceneDataModel> commonBuildSceneData;
    Ref<CommonBuildSceneView> commonBuildSceneView;
    Ref<CommonBuildSceneProxy> commonBuildSceneProxy;
};
