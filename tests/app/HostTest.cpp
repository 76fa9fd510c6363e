/*
 * Checks that the host draws a picture when something on the screen has changed and none while all
 * is still. ShowChanges is given the time of a frame and tells whether it drew, and PicturesIn
 * adds that up. Each test first waits for stillness, so that a later picture can be put down to
 * the change just made.
 */
#include "app/Host.h"

#include "engine/controls/Dots.h"
#include "engine/controls/InputField.h"
#include "engine/draw/Camera.h"
#include "engine/gfx/Window.h"
#include "engine/scene/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "tests/ui/Screen.h"

namespace {

class HostTest : public Screen {
protected:
    HostTest() { ShowUntilStill(); }

    static int PicturesIn(double seconds) {
        int pictures = 0;
        for (double passed = 0; passed < seconds; passed += 0.02)
            pictures += Host::ShowChanges(0.02);
        return pictures;
    }
    // Gives layouts 0.1 s to settle, then demands a whole second without a picture.
    static void ShowUntilStill() {
        PicturesIn(0.1);
        EXPECT_EQ(PicturesIn(1), 0);
    }
};

} // namespace

TEST_F(HostTest, DrawsWhatChangedOnce) {
    auto box = Make("box", top, {100, 100, 200, 200});
    auto label = Make<engine::Label>("label", top, {100, 400, 400, 100});
    auto texture = Create<engine::Texture>(engine::TextureInfo{});
    Make<engine::Picture>("picture", top, {0, 0, 50, 50})->SetTexture(texture);
    ShowUntilStill();

    Ref<Node> made, second;
    // The order counts: "the order" and "a node switched off" use the node made before them, and
    // "its end" destroys the canvas made just above it.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a colour", [&] { box->SetColour(Colour::Black); }},
        {"a text", [&] { label->SetText("Hello"); }},
        {"a place", [&] { box->ThisNode().SetPosition({300, 300, 0}); }},
        {"an opacity", [&] { top->GetOrAdd<engine::CanvasGroup>()->SetAlpha(0.5f); }},
        {"pixels", [&] { texture->Update(0, 0, 1, 1, std::vector<std::uint8_t>(4, 255)); }},
        {"a new node", [&] { made = &Make("new", top, {0, 0, 50, 50})->ThisNode(); }},
        {"the order", [&] { made->SetFirstSibling(); }},
        {"a node switched off", [&] { made->SetActive(false); }},
        {"a node gone", [&] { Destroy(Ref<Node>(&label->ThisNode())); }},
        {"a new canvas", [&] { (second = Create<Node>("second"))->Add<engine::Canvas>(); }},
        {"its end", [&] { Destroy(second); }},
        {"a turned screen", [] { engine::Window::SetSize(2400, 1080); }},
        {"and back", [] { engine::Window::SetSize(1080, 2400); }},
    };
    for (const auto& [name, change] : changes) {
        change();
        EXPECT_TRUE(Host::ShowChanges(0.02)) << name;
        PicturesIn(0.04); // layouts may need another picture
        EXPECT_EQ(PicturesIn(0.2), 0) << "long after " << name;
    }
}

TEST_F(HostTest, DrawsWhatMovesInEveryFrame) {
    auto box = Make("box", top, {100, 100, 200, 200});
    engine::StartTween(box, 1, [&](float t) { box->SetColour({t, t, t, 1}); });
    // 0.9 s are 45 frames of 0.02 s; one may be missing.
    EXPECT_GE(PicturesIn(0.9), 44);
    PicturesIn(0.2);
    ShowUntilStill();

    auto camera = Create<Node>("camera")->Add<engine::Camera>();
    EXPECT_GE(PicturesIn(0.9), 44) << "a world, in which things live";
    camera->SetEnabled(false);
    // One picture without the camera's world, then stillness again.
    EXPECT_EQ(PicturesIn(0.2), 1) << "it goes from the screen";

    Make<engine::Dots>("dots", top, {0, 0, 100, 40});
    // Dots change now and then rather than in each frame, so a few pictures are enough.
    EXPECT_GE(PicturesIn(2), 3) << "waiting";
}
