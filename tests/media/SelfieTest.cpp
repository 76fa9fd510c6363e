// Looking at oneself before a photo or film: where the face stands.
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/ui/CanvasScaler.h"
#include "media/recording/RecordVideoManager.h"
#include "player/ShownFrom.h"
#include "tasks/scenetasks/InSceneTaskData.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

using namespace brask::uikit;
using brask::events::GameCustomEvent;

struct SelfieTest : OwnAvatar {
    void MakeErrands() {
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UIInSceneTaskController,
                                                     "UIInSceneTaskController");
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
            At(std::string("UGUI/") + root)->Add<engine::CanvasScaler>();
    }
    static void TellErrands() {
        SendMessage(GameCustomEvent::OPEN_INSCENETASK_VIEW,
                    List<Shared<InSceneTaskData>>{Create<InSceneTaskData>()});
    }
};

TEST_F(SelfieTest, TheFaceStandsInTheMiddleOfWhatAPageLeavesFree) {
    auto camera = CameraController::GetInstance()->GetCamera();
    for (const float covered : {0.f, 0.3f}) {
        RecordVideoManager::Instance()->ChangeNegative(covered);
        Run(1.5);
        const Vector3 face =
            camera->WorldToScreen(player->ThisNode().Position() + Vector3::Up * 1.5f);
        EXPECT_GT(face.z, 0);
        EXPECT_NEAR(face.y / engine::Device::ScreenSize().y, (1 + covered) / 2, 0.01f);
        RecordVideoManager::Instance()->ChangeNegative();
        Run(1.5);
    }
    RecordVideoManager::Instance()->Clear();
}

TEST_F(SelfieTest, BeforeAWallNobodyIsAGhost) {
    auto face = Create<Node>("Face", &player->ThisNode())->Add<engine::MeshRenderer>();
    auto wall = Create<Node>("wall");
    wall->SetTag("camera_zoom");
    wall->SetPosition(player->ThisNode().Position() + player->ThisNode().Forward() * 1.5f);
    wall->SetLocalScale({4, 6, 0.2f});
    wall->Add<engine::BoxCollider>();
    Run(0.1);
    RecordVideoManager::Instance()->ChangeNegative();
    Run(1.5);
    const Vector3 camera = CameraController::GetInstance()->GetCamera()->ThisNode().Position();
    ASSERT_LT(ShownFrom(player->ThisNode().Position(), camera, {}), 0.9f) << "it isn't near";
    EXPECT_EQ(face->Shown(), 1);
    RecordVideoManager::Instance()->Clear();
}

TEST_F(SelfieTest, ErrandsThatComeMeanwhileShowAfterwards) {
    MakeErrands();
    auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
    TellErrands();
    auto errands = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UIInSceneTaskView);
    ASSERT_TRUE(errands);
    EXPECT_FALSE(errands->IsShow());
    UIManager::Close(page);
    EXPECT_TRUE(errands->IsShow());
}

TEST_F(SelfieTest, HiddenErrandsStaySoAfterwardsUnlessToldAnew) {
    MakeErrands();
    TellErrands();
    auto errands = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UIInSceneTaskView);
    SendMessage(GameCustomEvent::HIDE_INSCENETASK_VIEW);
    for (const bool isToldAnew : {false, true}) {
        auto page = UIManager::Inst()->PushView(EnumUIView::RecordVideoView);
        if (isToldAnew)
            TellErrands();
        EXPECT_FALSE(errands->IsShow());
        UIManager::Close(page);
        EXPECT_EQ(errands->IsShow(), isToldAnew);
    }
}
