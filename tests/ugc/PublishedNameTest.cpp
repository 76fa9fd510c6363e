// A scene that is published under another name has that name from then on.
#include "engine/controls/InputField.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/web/WebRequest.h"
#include "social/centre/sections/OwnScenes.h"
#include "tests/net/Api.h"
#include "ugc/saved/preshowscene.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

class PublishedNameTest : public Api {
protected:
    PublishedNameTest() {
        // The members below are made before this body runs, so the page stands under its root
        // already. The scalers and the controller are there by the time a test opens it.
        for (const char* root : {"UGUI/UGUIRoot", "UGUI/UILayerPop", "UGUI/UILayerSys"})
            At(root)->GetOrAdd<engine::CanvasScaler>();
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::SceneDetailsController, "SceneDetailsController");
        scene->scene_id = "80";
        scene->scene_name = "Lake";
        scene->scene_status = "2";
        // One answer serves whatever the page asks: comments, kinds and styles each find their
        // part in it.
        answers = {R"({"code": "0", "comment": {"total": 0, "list": []},
                "types": [{"scene_type_id": "1", "scene_sub_type_id": "11", "scene_sub_type_name": "Parks"}],
                "style": [{"scene_style_id": "5", "scene_style_name": "Calm"}]})"};
    }
    void Settle() {
        // First the answers have to be in, then a few frames let the page show them.
        Await([] { return !engine::WebRequest::IsAnyUnderWay() && !IsBusy(); });
        Run(0.1);
    }
    Ref<Node> In(const char* name) { return page->ThisNode().FindDeep(name); }

    Shared<SceneListData> scene = Create<SceneListData>();
    Ref<preshowscene> page =
        engine::BuildTemplate("UI/PersonCenter/PreShowScene", At("UGUI/UILayerPop"))
            ->Get<preshowscene>();
};

} // namespace

TEST_F(PublishedNameTest, APublishedNameLasts) {
    page->Open(scene);
    Run(0.1);
    Settle();
    Tap(In("releasebtn"));
    Settle();
    In("nameinput")->Get<engine::InputField>()->SetText("Sea");
    Tap(In("Publish"));
    Settle();
    // The server's answer holds no name, so "Sea" can only come from what was typed.
    EXPECT_EQ(std::string(scene->scene_name), "Sea")
        << "lists and the page show the name of before";
    // A public scene has no button for releasing. It must be hidden again before the view with the
    // name can be opened once more.
    Tap(In("publicbtn"));
    Tap(In("Hide"));
    Settle();
    Tap(In("releasebtn"));
    Settle();
    EXPECT_EQ(In("nameinput")->Get<engine::InputField>()->Text(), "Sea")
        << "publishing once more brings the name of before back";
}

TEST_F(PublishedNameTest, WhatWasBegunBeforeARenameIsOver) {
    // Each call opens the view anew and reads its field, so the view has to be cancelled between
    // two calls.
    const auto name = [this] {
        Tap(In("releasebtn"));
        Settle();
        return In("nameinput")->Get<engine::InputField>();
    };
    page->Open(scene);
    Run(0.1);
    Settle();
    name()->SetText("Laki");
    Tap(In("releaseview")->FindDeep("Cancel"));
    // Cancelling alone keeps what was typed, here "Laki".
    EXPECT_EQ(name()->Text(), "Laki");
    Tap(In("releaseview")->FindDeep("Cancel"));
    // The rename doesn't go through this page. The page must still drop the unfinished "Laki" and
    // offer the scene's new name.
    OwnScenes::Rename(scene, "Sea", {});
    Settle();
    EXPECT_EQ(name()->Text(), "Sea");
}
