// Stickers on clothes that the user paints.
#include "engine/controls/Button.h"
#include "engine/input/Touch.h"
#include "scene/document/ElementData.h"
#include "tests/SignedIn.h"
#include "ugc/cloth/PaintManager.h"
#include "ugc/create/UgcClothingView.h"
#include "ugc/create/UgcCreateProxy.h"

using engine::Touch;

class ClothStickersTest : public SignedIn {
protected:
    static void Tap(const char* name) {
        const auto tapped = Touch::Tap(Node::FindInWorld(name));
        // A failed assertion leaves only this function, so the test itself goes on after a tap
        // that missed.
        ASSERT_TRUE(tapped) << name << ": " << tapped.error();
        Run(0.7);
    }
    // Takes the first garment of the list, which therefore must not be empty, and ends once it can
    // be painted.
    static void Open() {
        Shared<ElementData> cloth;
        UgcCreateProxy::Get()->GetElementUGCSystem(
            [&](const List<Shared<ElementData>>& clothes) { cloth = clothes.front(); }, 0, 0, 0, 1,
            1);
        Await([&] { return bool(cloth); });
        UgcClothingView::Choose(cloth);
        Await([] { return PaintManager::GetInstance()->IsReady(); });
        Run(0.7);
    }
};

TEST_F(ClothStickersTest, EachStaysWhereTheUserPutIt) {
    Open();
    Tap("decalBtn");
    // The buttons can't be pressed at first, so a tap before this would miss.
    for (const char* sticker : {"103", "104"})
        Await([=] { return Node::FindInWorld(sticker)->Get<engine::Button>()->IsInteractable(); });
    // Starts with the garment as it was before any sticker, which the last undo has to bring back.
    std::vector<std::string> seen{PaintManager::GetInstance()->GetSaveData()};
    // The same sticker comes twice in a row, so that each of the two must count as a step of its
    // own.
    for (const char* sticker : {"104", "104", "103"}) {
        Tap(sticker);
        EXPECT_TRUE(Touch::Drag(Node::FindInWorld("FingerInput"), {80, 80}));
        Run(0.7);
        seen.push_back(PaintManager::GetInstance()->GetSaveData());
        EXPECT_TRUE(seen.back() != seen[seen.size() - 2]) << "it isn't there";
        Tap("switchClothBtn");
    }
    // Goes back from the fourth state to the first with three undos, comparing before each. The
    // first comparison also shows that turning the garment changed nothing.
    for (; seen.size() > 1; seen.pop_back()) {
        EXPECT_TRUE(PaintManager::GetInstance()->GetSaveData() == seen.back()) << seen.size();
        Tap("undoBtn");
    }
    EXPECT_TRUE(PaintManager::GetInstance()->GetSaveData() == seen.back());
}
