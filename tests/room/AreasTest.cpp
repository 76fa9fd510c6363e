// Parts of a room that the user walks into: screens with voices of their own, and shops.
#include "components/CLoadComponent.h"
#include "components/shopping/WearClothComponent.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "room/PlayerEnterCinema.h"
#include "room/PlayerEnterShopingCenter.h"
#include "room/RoomSync.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

class AreasTest : public Api {
protected:
    AreasTest() {
        RoomSync::GetInstance()->curroomid = "mall";
        RoomSync::GetInstance()->sceneId = "mall-1";
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::CommonChatSystemController, "CommonChatSystemController");
        avatar->Add<engine::CharacterController>();
        avatar->SetPosition(Outside);
    }
    static void Area(const char* kind, const char* name) {
        auto area = Create<Node>(name, Create<Node>(kind));
        auto box = area->Add<engine::BoxCollider>();
        box->SetSize({2, 4, 2});
        box->SetTrigger(true);
    }
    // What the server is asked for on the way.
    std::string Walk(Vector3 to) {
        questions.clear();
        avatar->SetPosition(to);
        Await([&] { return !questions.empty(); });
        return questions.front().path + " " + questions.front().body;
    }
    static constexpr Vector3 Inside{0, 0, 0}, Outside{9, 0, 0};
    Ref<Node> avatar = Create<Node>("Player");
};

} // namespace

TEST_F(AreasTest, EachScreenHasItsOwnVoices) {
    avatar->Add<PlayerEnterCinema>();
    Area("camera_trigger", "screen-7");
    Area("hall", "elsewhere");
    EXPECT_TRUE(Walk(Inside).contains("room_id=screen-7"));
    EXPECT_TRUE(Walk(Outside).contains("room_id=mall-1"));
}

TEST_F(AreasTest, WhoWasThereBeforeTheVoicesIsInIt) {
    Area("camera_trigger", "screen-7");
    Area("ShopingCenter_Area", "shoes");
    CLoadComponent::GetInstance()->AddClothelement("5", "shoes",
                                                   Create<Node>("rack")->Add<WearClothComponent>());
    avatar->SetPosition(Inside);
    Run(0.2);
    avatar->Add<PlayerEnterCinema>();
    avatar->Add<PlayerEnterShopingCenter>();
    Await([&] { return questions.size() == 2; });
    std::string asked;
    for (const auto& question : questions)
        asked += question.body + " ";
    EXPECT_TRUE(asked.contains("room_id=screen-7")) << asked;
    EXPECT_TRUE(asked.contains("element_ids=5")) << asked;
}

TEST_F(AreasTest, AShopShowsItsRacksToWhoIsInIt) {
    avatar->Add<PlayerEnterShopingCenter>();
    Area("ShopingCenter_Area", "shoes");
    auto rack = Create<Node>("rack")->Add<WearClothComponent>();
    CLoadComponent::GetInstance()->AddClothelement("5,6", "shoes", rack);
    EXPECT_FALSE(rack->ThisNode().IsActive());
    answers = {R"({"code": "0", "element_data": []})"};
    EXPECT_TRUE(Walk(Inside).contains("element_ids=5%2C6"));
    Await([&] { return rack->ThisNode().IsActive(); });
    avatar->SetPosition(Outside);
    Await([&] { return !rack->ThisNode().IsActive(); });
    avatar->SetPosition(Inside); // and doesn't ask again
    Await([&] { return rack->ThisNode().IsActive(); });
    EXPECT_EQ(questions.size(), 1u);
}
