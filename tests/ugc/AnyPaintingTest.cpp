// Painting a garment, after any steps.
#include "engine/files/Files.h"
#include "engine/input/Touch.h"
#include "engine/painting/MeshPainting.h"
#include "engine/web/WebRequest.h"
#include "tests/AnySteps.h"
#include "tests/SignedIn.h"
#include "ugc/cloth/PaintManager.h"
#include "ugc/cloth/PaintObject.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/create/UgcCreateProxy.h"

using engine::Touch;

class AnyPaintingTest : public SignedIn {
protected:
    AnyPaintingTest() { Open(); }
    // Ends only when the garment can be painted. The callback writes to a local variable, so the
    // first Await must be over before the function may go on or return.
    static void Open() {
        Shared<ElementData> shirt;
        UgcCreateProxy::Get()->GetElementUGCSystem(
            [&](const List<Shared<ElementData>>& clothes) {
                for (const auto& one : clothes)
                    if (one->element_id == "fe_top023")
                        shirt = one;
            },
            0, 0, 0, 1, 100);
        Await([&] { return bool(shirt); });
        UICreateClothDataModel::Get()->UpdateData(UICreateClothDataModel::Cloth, shirt);
        Await([] { return PaintManager::GetInstance()->IsReady(); });
        Run(1);
    }
    // Gives the pixels of the first paintable garment, four bytes each: a picture of 512 by 512
    // makes 1048576 bytes. Without such a garment the state is empty.
    static AnySteps::State Now() {
        for (const auto& garment : Node::FindBehaviours<PaintObject>())
            if (garment->IsPaintable()) {
                const engine::Image& picture = garment->Painting().Picture().Picture();
                const auto* first = reinterpret_cast<const char*>(picture.At(0, 0));
                return {{first, std::size_t(picture.Width() * picture.Height() * 4)}};
            }
        return {};
    }
    static void Tap(const char* button) {
        ASSERT_TRUE(Touch::Tap(Node::FindInWorld(button))) << button;
        // A request that the tap causes needs a moment to start; without this, the wait below
        // could find none under way and end too early.
        Run(0.2);
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.3);
    }
    static void Drag(const AnySteps::Any& any) {
        // Subtracting 300 lets the finger go either way: a draw of 450 becomes 150, one of 100
        // becomes -200. Braces evaluate from left to right, so x always takes the first draw.
        const Vector2 way{float(any(600) - 300), float(any(600) - 300)};
        EXPECT_TRUE(Touch::Drag(Node::FindInWorld("FingerInput"), way));
        Run(1); // it glides on
    }
    // Does one step and gives its name. Each drawn value is used at once to choose a button or a
    // way, so adding or moving a draw changes what the same sequence of draws does.
    static std::string Step(const AnySteps::Any& any) {
        switch (any(4)) {
        case 0:
            Tap("decalBtn");
            Tap("104");
            Drag(any);
            return "sticker";
        case 1:
            // The picture must be in place before the buttons are tapped, since the pretended
            // device hands it over as the one the user picked.
            engine::Device::Pretend().pickedPicture =
                engine::Files::ContentFolder() + "/pictures/people/03.png";
            Tap("phoneTexBtn");
            Tap("mobileBtn");
            Drag(any);
            return "photo";
        default:
            Tap("dynamicpaintBtn");
            Tap(any(2) ? "largesizeBtn" : "smallsizeBtn");
            Tap(Format("colour{0}", 1 + any(6)).c_str());
            Drag(any);
            return "line";
        }
    }
    static std::string Turn(const AnySteps::Any&) {
        Tap("dynamicpaintBtn"); // a sticker that isn't stuck on yet stays in front
        Tap("switchClothBtn");
        Run(1);
        return "turn";
    }
    // The phone ends the app, and the user wants to go on.
    void OpenAnew() {
        // The app hears of the pause before it is killed, so what it keeps at a pause is there
        // when it starts again.
        engine::TellPause(true);
        KillAndStart();
        Open();
        // The question need not come. If it does, it has to be answered with a yes before the
        // steps go on.
        if (auto question = Node::FindInWorld("ReLink"))
            EXPECT_TRUE(Touch::Tap(question->FindDeep("Sure")));
        Run(0.5);
    }
};

TEST_F(AnyPaintingTest, OfAShirt) {
    AnySteps({.now = &Now,
              .step = &Step,
              .undo = [] { Tap("undoBtn"); },
              .redo = [] { Tap("redoBtn"); },
              .look = &Turn,
              .openAnew = [this] { OpenAnew(); }})
        .Take(10); // more can't be undone
}
