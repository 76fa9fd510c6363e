// What lies over a room on the screen keeps off each other.
#include "ui/widgets/ScreenPart.h"

#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "tests/ui/UiRoots.h"

namespace {

class ScreenPartTest : public UiRoots {
protected:
    ScreenPartTest() {
        // A place straight ahead of this camera, such as (0, 0, 5), falls on the middle of the
        // screen. A part hung there and left in peace has the local position 0, so its position is
        // also the way it has moved aside.
        auto camera = Create<Node>("camera");
        camera->SetTag("MainCamera");
        camera->Add<engine::Camera>();
    }
    // `area` from the middle of the screen.
    Ref<Node> Add(ScreenRank rank, const Rect& area) {
        auto node = Create<Node>(EnumName(rank), At("UGUI/UGUIRoot"));
        node->AddRectangle().SetSize(area.Size());
        node->SetLocalPosition(Vector3(area.Centre()));
        node->Add<ScreenPart>()->rank = rank;
        return node;
    }
    // Whether a part has given way is read from its alpha, not from whether its node is active.
    static bool IsSeen(const Ref<Node>& node) { return engine::CanvasGroup::At(*node).alpha > 0; }
};

TEST_F(ScreenPartTest, WhatHangsOverTheWorldMovesAsideOrGoes) {
    using enum ScreenRank;
    const Rect stick{-150, -300, 300, 320}, high{-50, -40, 90, 400}, page{-400, -400, 800, 800};
    // Each case starts with a part of 200 x 100 in the middle. Above the stick, its lower edge at
    // -50 must pass the stick's top at 20: 70, and a gap of 12 makes 82. Beside them, the way
    // right past 40 takes 140 + 12 = 152 and the way left past -50 takes 162, so it goes right.
    const struct {
        const char* what;
        ScreenRank rank;
        std::vector<std::pair<ScreenRank, Rect>> others;
        // Without a value the part must turn invisible instead of moving.
        std::optional<Vector2> way;
    } cases[] = {
        {"alone", Sign, {}, Vector2()},
        {"above the stick", Sign, {{Panel, stick}}, Vector2(0, 82)},
        {"below a button", Sign, {{Button, high}}, Vector2(0, -102)},
        {"beside them", Sign, {{Button, high}, {Panel, {-100, -400, 200, 340}}}, Vector2(152, 0)},
        {"behind a page", Sign, {{Card, page}}, std::nullopt},
        {"said behind a page", Speech, {{Card, {-400, -400, 800, 480}}}, Vector2(0, 142)},
        {"what others say is below a sign", Sign, {{Speech, page}}, Vector2()},
        {"named behind a button", Name, {{Button, high}}, std::nullopt},
    };
    for (const auto& one : cases) {
        std::vector<Ref<Node>> others;
        for (const auto& [rank, area] : one.others)
            others.push_back(Add(rank, area));
        auto node = Add(one.rank, {-100, -50, 200, 100});
        node->Get<ScreenPart>()->Over(Vector3(0, 0, 5));
        Run(0.1);
        EXPECT_EQ(IsSeen(node), one.way.has_value()) << one.what;
        if (one.way)
            EXPECT_NEAR((Vector2(node->LocalPosition()) - *one.way).Length(), 0, 1) << one.what;
        // The part goes with its obstacles, or it would still be on the screen in the next case.
        others.push_back(node);
        for (const auto& other : others)
            DestroyNow(other);
    }
}

TEST_F(ScreenPartTest, SignsAndNamesKeepOffFaces) {
    const Vector3 top(0, 0.3f, 5), middle(0, 0, 5);
    for (auto rank : {ScreenRank::Sign, ScreenRank::Name}) {
        auto node = Add(rank, {-40, -40, 80, 80});
        for (int frame = 0; frame < 60; ++frame) {
            node->Get<ScreenPart>()->Over(middle);
            ScreenPart::SpareFace(top);
            engine::RunFrame(1 / 60.);
        }
        const auto away = Vector2(node->LocalPosition()).Length();
        // Together the two checks leave each rank one way out: the sign must be seen, so it must
        // have moved by more than 80, and the name must be gone.
        EXPECT_TRUE(!IsSeen(node) || away > 80) << EnumName(rank);
        EXPECT_EQ(IsSeen(node), rank == ScreenRank::Sign) << "names would hang over others";
        DestroyNow(node);
    }
}

TEST_F(ScreenPartTest, ButtonsGoWhileAPanelCoversThem) {
    auto button = Add(ScreenRank::Button, {0, 0, 80, 80});
    auto beside = Add(ScreenRank::Button, {90, 0, 80, 80});
    // The panel spans -400 to 80 across and starts at 40, so it hides the upper half of `button`
    // and ends 10 short of `beside`.
    auto panel = Add(ScreenRank::Panel, {-400, 40, 480, 300});
    for (bool isOpen : {true, false, true}) {
        panel->SetActive(isOpen);
        Run(0.1);
        EXPECT_EQ(IsSeen(button), !isOpen);
        EXPECT_TRUE(IsSeen(beside));
    }
    panel->Add<engine::CanvasGroup>()->SetAlpha(0); // some panels close by turning invisible
    Run(0.1);
    EXPECT_TRUE(IsSeen(button));
}

// The bubbles of two who talk side by side move a little all the time.
TEST_F(ScreenPartTest, WhoHasMadeRoomStaysThere) {
    std::vector<Ref<Node>> said;
    for (int i = 0; i < 2; ++i)
        said.push_back(Add(ScreenRank::Speech, {0, 0, 300, 100}));
    float before = 0;
    for (int i = 0; i < 20; ++i) {
        // The two take turns at being nearer to the camera: 4.98 against 5.02, then the other way
        // round.
        const float breath = i % 2 ? 0.02f : -0.02f;
        said[0]->Get<ScreenPart>()->Over(Vector3(0, 0, 5 + breath));
        said[1]->Get<ScreenPart>()->Over(Vector3(0.01f, 0, 5 - breath));
        Run(0.04);
        const float apart = said[1]->LocalPosition().y - said[0]->LocalPosition().y;
        EXPECT_GE(std::abs(apart), 100);
        // The sign counts here: if the bubbles changed places, `apart` would leap from 100 to
        // -100, which the check above lets pass.
        if (i > 0)
            EXPECT_NEAR(apart, before, 10);
        before = apart;
    }
}

} // namespace
