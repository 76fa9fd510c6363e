// Parts of a room that the user walks into: screens with voices of their own, and shops.
#include "chat/voice/ChatVoiceSystem.h"
#include "components/CLoadComponent.h"
#include "components/shopping/WearClothComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "room/PlayerEnterCinema.h"
#include "room/PlayerEnterShopingCenter.h"
#include "room/RoomSync.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

// Puts the user's avatar outside at first and lets tests build areas around the origin. What the
// components do is judged by the questions that reach the server, and for shops also by whether
// the racks are active.
class AreasTest : public Api {
protected:
    AreasTest() {
        RoomSync::GetInstance()->curroomid = "mall";
        // Outside any screen this is the room_id that the voice questions must carry, so the tests
        // tell the room's own voices from a screen's by it.
        RoomSync::GetInstance()->sceneId = "mall-1";
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::CommonChatSystemController, "CommonChatSystemController");
        avatar->Add<engine::CharacterController>();
        // Starting outside makes the first step to Inside a real entry into an area.
        avatar->SetPosition(Outside);
    }
    static void Area(const char* kind, const char* name) {
        // The kind names a node of its own, which is handed to the area's node.
        // Area("camera_trigger", "screen-7") thus has the kind that the cinema looks for and the
        // name that is expected as room_id.
        auto area = Create<Node>(name, Create<Node>(kind));
        auto box = area->Add<engine::BoxCollider>();
        // Two units wide, the box holds Inside at x = 0 and stays well clear of Outside at x = 9.
        box->SetSize({2, 4, 2});
        box->SetTrigger(true);
    }
    // Goes there, and gives what the server is asked on the way.
    std::string Walk(Vector3 to) {
        // Forgets earlier questions, so that the front one is the first that this step has caused.
        // Later ones stay in the list, where tests may count them. As it waits for a question,
        // Walk doesn't suit a step that should ask nothing.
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
    // Lies in the same place as the screen, so the user enters both at once. An area of another
    // kind must not take over the voices.
    Area("hall", "elsewhere");
    EXPECT_TRUE(Walk(Inside).contains("room_id=screen-7"));
    EXPECT_TRUE(Walk(Outside).contains("room_id=mall-1"));
}

// Who is carried has no colliders meanwhile.
TEST_F(AreasTest, WhoIsCarriedHearsTheScreenToo) {
    avatar->Add<PlayerEnterCinema>();
    Area("camera_trigger", "screen-7");
    EXPECT_TRUE(Walk(Inside).contains("room_id=screen-7"));
    // From here on the controller can't report that an area was touched, and both ways, out and
    // in, must still be noticed.
    avatar->Get<engine::CharacterController>()->SetEnabled(false);
    EXPECT_TRUE(Walk(Outside).contains("room_id=mall-1"));
    EXPECT_TRUE(Walk(Inside).contains("room_id=screen-7"));
}

TEST_F(AreasTest, ALostLinkLeadsBackToTheScreen) {
    avatar->Add<PlayerEnterCinema>();
    Area("camera_trigger", "screen-7");
    Walk(Inside);
    // The answer for the first entry has to be in before the list is cleared, so that what is
    // found later belongs to the new link.
    AwaitAnswers();
    questions.clear();
    // The old copy of the room ended, as nobody else was there.
    RoomSync::GetInstance()->sceneId = "mall-2";
    ChatVoiceSystem::ReconnectNet("mall-2", 2, true, {});
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    // The question for the room's own voices may come before it, or after.
    auto isOfScreen = [](const auto& question) {
        return question.body.contains("room_id=screen-7");
    };
    Await([&] { return std::ranges::any_of(questions, isOfScreen); });

    AwaitAnswers();
    // Without a current room the step outside can't lead to the room's voices yet. The id is kept
    // aside and put back before the second RoomJoinOK.
    const std::string room = std::exchange(RoomSync::GetInstance()->curroomid, nullptr);
    avatar->SetPosition(Outside); // before the room has let them in again
    Run(0.5);
    RoomSync::GetInstance()->curroomid = room;
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    // Nothing was cleared since the link was lost: two questions are from the first return, one
    // for the screen and one for the room. The third must name the new copy, mall-2, and no longer
    // the screen.
    Await([&] { return questions.size() == 3; });
    EXPECT_TRUE(questions.back().body.contains("room_id=mall-2"));
}

TEST_F(AreasTest, WhoWasHiddenHearsTheScreenAgain) {
    avatar->Add<PlayerEnterCinema>();
    Area("camera_trigger", "screen-7");
    avatar->SetActive(false); // hidden, as while the user builds
    // Lets time pass while the avatar is inactive, so that anything which stops with it has really
    // stopped before it is shown again.
    Run(0.5);
    avatar->SetActive(true);
    EXPECT_TRUE(Walk(Inside).contains("room_id=screen-7"));
}

TEST_F(AreasTest, WhoWasThereBeforeTheVoicesIsInIt) {
    Area("camera_trigger", "screen-7");
    Area("ShopingCenter_Area", "shoes");
    CLoadComponent::GetInstance()->AddClothelement("5", "shoes",
                                                   Create<Node>("rack")->Add<WearClothComponent>());
    avatar->SetPosition(Inside);
    // The avatar is already within both areas before either component exists, so neither of them
    // sees a step inside.
    Run(0.2);
    avatar->Add<PlayerEnterCinema>();
    avatar->Add<PlayerEnterShopingCenter>();
    // Walk can't be used, as nobody moves. The two questions may come in either order, so their
    // bodies are joined and searched as one text.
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
    // A rack is hidden as soon as it is added while the user is elsewhere.
    EXPECT_FALSE(rack->ThisNode().IsActive());
    // Has to be laid ready before the walk, which sets off the question. The comma in "5,6"
    // arrives encoded as %2C.
    answers = {R"({"code": "0", "element_data": []})"};
    EXPECT_TRUE(Walk(Inside).contains("element_ids=5%2C6"));
    Await([&] { return rack->ThisNode().IsActive(); });
    avatar->SetPosition(Outside);
    Await([&] { return !rack->ThisNode().IsActive(); });
    avatar->SetPosition(Inside); // this time nothing is asked for
    Await([&] { return rack->ThisNode().IsActive(); });
    // Walk cleared the list before the first entry, so this covers both visits: the second one
    // shows the rack without asking again.
    EXPECT_EQ(questions.size(), 1u);
}

TEST_F(AreasTest, RacksThatComeLaterStandForWhoIsThere) {
    avatar->Add<PlayerEnterShopingCenter>();
    Area("ShopingCenter_Area", "shoes");
    avatar->SetPosition(Inside);
    Run(0.5);
    auto rack = Create<Node>("rack")->Add<WearClothComponent>();
    CLoadComponent::GetInstance()->AddClothelement("5", "shoes", rack);
    // Checked with no time passed since the rack was added: it must be shown at once to a user who
    // is already in its shop, and not wait for another entry.
    EXPECT_TRUE(rack->ThisNode().IsActive());
}
