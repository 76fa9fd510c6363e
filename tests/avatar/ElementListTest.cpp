// The avatar editor's list of things to choose.
#include "avatar/editor/CharacterElementListPanel.h"
#include "avatar/editor/ElementListData.h"
#include "engine/base/MainThread.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/templates/Template.h"
#include "platform/PalluPlatformSDK.h"
#include "tests/ui/UiRoots.h"

// Switches each entry of the list on and off and compares the reports that reach the device with
// the expected lines, one for each kind of thing that is reported.
class ElementListTest : public UiRoots {};

TEST_F(ElementListTest, WhatIsTriedOnIsReported) {
    std::string told;
    engine::Device::OnCall("taEvent", [&](const std::vector<Json>& arguments) {
        if (arguments[0].AsText() == "try_on_clothes")
            told += arguments[1].AsText() + "\n";
        return Json();
    });
    PalluSDK::PalluPlatformSDK::GetInstance()->SDKInit({}, {}, true);
    engine::MainThread::Drain();

    AnyList things;
    // A garment, a part of a face, something with only a prefab_name, and a mould.
    for (const char* json :
         {R"({"goods_id": "7", "elementdata": {"element_id": "40", "element_name": "Hat"}})",
          R"({"facedata": {"face_id": "3", "face_name": "Nose"}})", R"({"prefab_name": "wave"})",
          R"({"moulddata": {"mould_name": "Own"}})"})
        things.push_back(engine::FromJson<ElementListData>(*Json::Parse(json)));
    auto page = engine::BuildTemplate("UI/CustomRole/ElementList", At("UGUI/UILayerSys"));
    page->Get<CharacterElementListPanel>()->Init(things);
    for (const auto& toggle : page->FindDeep("Content")->GetAllBelow<engine::Toggle>()) {
        toggle->SetOn(true);
        // Switching off adds no line of its own.
        toggle->SetOn(false);
    }
    // Three lines for four things: the mould isn't reported. Without goods_id the goodId is empty,
    // and what has only a prefab_name is told without model_type and id.
    EXPECT_EQ(told, R"({"model_type":"衣服","id":"40","name":"Hat","goodId":"7","page":"role"}
{"model_type":"捏脸","id":"3","name":"Nose","goodId":"","page":"role"}
{"name":"wave","goodId":"","page":"role"}
)");
}
