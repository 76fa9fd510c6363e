// The pet that new users stroke on their first day.
#include "engine/physics/BoxCollider.h"
#include "engine/ui/Rectangle.h"
#include "tasks/guide/npcgift/NPCGuideSendGiftController.h"
#include "tests/components/Downloaded.h"
#include "tests/player/OwnAvatar.h"

using StrokingTest = OwnAvatar;

// The button makes the pet come from x = 2 towards lower x. Its box is 0.3 high around a centre at
// 0.15, so it reaches from the ground to 0.3. A player who was lifted onto it would be near y =
// 0.3, far beyond the 0.05 that is allowed.
TEST_F(StrokingTest, NobodyStandsOnThePet) {
    HaveDownloaded("momao", "models/clips/momao.glb");
    auto pet = Create<Node>("Pet");
    pet->SetPosition({2, 0, 0});
    auto shape = pet->Add<engine::BoxCollider>();
    shape->SetSize({0.4f, 0.3f, 0.4f});
    shape->SetCentre({0, 0.15f, 0});
    auto button = Create<Node>("Button", At("UGUI/UGUIRoot"));
    button->AddRectangle();
    Create<Node>("SendGiftButton", button);
    Create<Node>("PetMoxButton", button);
    NPCGuideSendGiftClass offer;
    offer.role = pet;
    offer.type = NPCGuideSendGiftType::PetMoxButton;
    button->Add<UINPCGuideSendGift_Button>()->OnShow(offer);
    Run(0.5);
    button->Get<UINPCGuideSendGift_Button>()->Btn_ClickBtn();
    Await([&] { return pet->Position().x < 1; });
    Run(0.5);
    EXPECT_NEAR(player->ThisNode().Position().y, 0, 0.05f);
}
