// UiRoots: the fixture of tests that open dialogs and views: the client's UI tree without its start,
// in English. What the network tells the user shows.
#pragma once

#include "account/link/NetNotices.h"
#include "app/Classes.h"
#include "engine/device/Device.h"
#include "engine/gfx/Window.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Label.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"

class UiRoots : protected OwnData, public World {
protected:
    UiRoots() {
        engine::Device::Pretend().language = "en";
        auto ui = Create<Node>("UGUI");
        ui->Persist();
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerGuide", "UILayerSys"})
            Create<Node>(root, ui)->Add<engine::Canvas>();
        NetNotices::GetInstance();
    }

    // For pages of games.
    static void HoldSideways() {
        constexpr Vector2 Screen{2400, 1080};
        engine::Window::SetSize(int(Screen.x), int(Screen.y));
        auto scaler = At("UGUI/UILayerPop")->Add<engine::CanvasScaler>();
        scaler->SetReferenceSize(Screen);
        scaler->SetMatchWidthOrHeight(1);
    }

    // A node by its path, and what it says.
    static Ref<Node> At(std::string_view path) {
        auto node = Node::FindInWorld(path);
        if (!node)
            throw Error("there is no active node " + std::string(path));
        return node;
    }
    static std::string TextAt(std::string_view path) {
        return At(path)->GetBelow<engine::Label>()->Text();
    }
    // Taps with a real finger, once nothing loads any more.
    static void Tap(const Ref<Node>& node) {
        Await([] { return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"); });
        auto tapped = engine::Touch::Tap(node);
        EXPECT_TRUE(tapped) << tapped.error();
        Run(0.04);
    }
    static void Tap(std::string_view path) { Tap(At(path)); }
    static bool CanTap(const Ref<Node>& node) { return engine::Touch::CanReach(node).has_value(); }

    // A button behind everything that the test opens.
    Ref<Node> Behind() {
        if (!behind_)
            behind_ = engine::BuildTemplate("components/button", At("UGUI/UGUIRoot"));
        return behind_;
    }

private:
    Ref<Node> behind_;
};
