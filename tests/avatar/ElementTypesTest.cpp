// The avatar editor's strip of kinds.
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/ElementTypeListPanel.h"
#include "avatar/editor/UICharacterController.h"
#include "engine/base/MainThread.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "platform/PalluPlatformSDK.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

// Follows the choice of a kind from the strip to the two events that report it: one told for each
// choice, the other only while a new avatar is being created.
class ElementTypesTest : public UiRoots {};

TEST_F(ElementTypesTest, TheFirstKindIsChosenAndEachChoiceIsToldOnce) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::UICharacterController, "UICharacterController");
    std::string told, ofNewcomer;
    engine::Device::OnCall("taEvent", [&](const std::vector<Json>& arguments) {
        if (arguments[0].AsText() == "click_face_tag")
            told += arguments[1].AsText();
        else if (arguments[0].AsText() == "Funnel_PinchFace_click_face_tag")
            ofNewcomer += arguments[1].AsText();
        return Json();
    });
    PalluSDK::PalluPlatformSDK::GetInstance()->SDKInit({}, {}, true);
    engine::MainThread::Drain();
    auto panel = engine::BuildTemplate("UI/CustomRole/ElementTypeList", At("UGUI/UILayerSys"))
                     ->Get<ElementTypeListPanel>();
    List<Shared<ElementTypeListData>> kinds;
    // Both get both names, so the report shows which was used: kind 5 goes by the server's "Hats",
    // kind 8 by its own "Own".
    for (int kind : {5, 8}) { // of garments, of which the server names the first
        auto data = Create<ElementTypeListData>();
        data->type = VantaClient::ECustomStyple::Cloth;
        data->typeid_ = kind;
        data->typeName = "Own";
        data->elementdata = Create<VantaClient::UserElementSubTypeData>();
        data->elementdata->element_sub_type_name = "Hats";
        kinds.push_back(data);
    }
    // Nobody taps here; Init chooses the first kind itself, and that is reported as well.
    panel->Init(kinds);
    Run(0.1);
    EXPECT_TRUE(told.contains("Hats")) << told;
    // Emptied, so that the next check sees the second choice alone.
    told.clear();
    Tap(panel->Content->Child(1));
    EXPECT_TRUE(told.contains("Own") && !told.contains("Hats")) << told;
    EXPECT_FALSE(panel->Content->Child(0)->Get<engine::Toggle>()->IsOn());

    // Two choices so far and nothing for newcomers, since isCreate wasn't set.
    EXPECT_EQ(ofNewcomer, "");
    UICharacterController::GetInstance()->isCreate = true;
    // The second kind is chosen by now, so this tap is a real change and is told.
    Tap(panel->Content->Child(0));
    EXPECT_TRUE(ofNewcomer.contains("Hats") && ofNewcomer.contains("newDevice")) << ofNewcomer;
}
