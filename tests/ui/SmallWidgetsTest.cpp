/*
 * Tries out a handful of small widgets that have little to do with each other. Each test builds
 * its own page from a template, lets some frames run so that the widgets can start and lay
 * themselves out, and then checks what a user would see, hear or be able to tap. Several widgets
 * work with time, so the lengths given to Run() lie on purpose just before or just after the
 * moment when something changes.
 */
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Touch.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "proto/records/MasterData.h"
#include "social/homepage/RoleAvatar.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"
#include "ui/older/BjRotate.h"
#include "ui/older/UIScrollText.h"
#include "ui/widgets/ButtonOverWrite.h"
#include "ui/widgets/ButtonSwitchTool.h"
#include "ui/widgets/ModifyTextBlur.h"
#include "ui/widgets/UIColorlessMask.h"

namespace {

class SmallWidgetsTest : public UiRoots {
protected:
    Ref<Node> Build(const char* text) { return BuildText(text, At("UGUI/UGUIRoot")); }
};

} // namespace

TEST_F(SmallWidgetsTest, SharperTextsStayWhereTheyAre) {
    auto page = Build(R"(
/Free: {text: Free, style: body, at: top-left, size: [300, 100], margin: 40}
/Kept: {text: Kept, style: body, at: top-left, size: [300, 100], tag: nochangetext}
/Row: {row: , /Label: {text: In a row, style: body}}
)");
    Run(0.02);
    auto label = [&](const char* path) { return page->Find(path)->Get<engine::Label>(); };
    // Measures each label twice: where it lies on the page, and how large its first line looks
    // once its scale is counted in. The size is put into a Rect as well, so that one comparison
    // covers it all, and rounded, since a larger font needn't measure exactly double.
    auto areas = [&] {
        std::vector<Rect> all;
        for (const auto& one : page->GetAllBelow<engine::Label>()) {
            all.push_back(one->ThisNode().Rectangle().AreaIn(*page));
            Rect text = one->Layout().Lines()[0].area;
            Vector2 size = text.Size() * one->ThisNode().LocalScale().x;
            all.push_back({0, 0, std::round(size.x), std::round(size.y)});
        }
        return all;
    };
    auto before = areas();
    ModifyTextBlur::AddModifyText(page);
    Run(0.1);
    // Twice the size at half the scale looks the same: 80 x 0.5 = 40. The tagged label is left
    // alone, and so is the one whose place is given by a row.
    EXPECT_EQ(label("Free")->Style().size, 80);
    EXPECT_EQ(label("Free")->ThisNode().LocalScale().x, 0.5f);
    EXPECT_EQ(label("Kept")->Style().size, 40);
    EXPECT_EQ(label("Row/Label")->Style().size, 40);
    EXPECT_EQ(areas(), before);

    // The copy begins with the doubled size. Were it treated as new, it would end at 160.
    auto copy = page->Copy(page->Parent());
    Run(0.1);
    EXPECT_EQ(copy->Find("Free")->Get<engine::Label>()->Style().size, 80) << "not once more";
}

TEST_F(SmallWidgetsTest, TheColourlessMaskHoldsTouchesBackForAWhile) {
    BuildText("/Mask: {UIColorlessMask: {m_mask: Area}, /Area: {Picture: }}",
              At("UGUI/UILayerSys"));
    auto mask = UIColorlessMask::Instance();
    EXPECT_TRUE(CanTap(Behind()));
    // The second call replaces the first: touches are held back for a little over the 2 seconds
    // asked for last, not for 5. They are still held after 2.4 and free again after 2.6.
    mask->Show(5);
    mask->Show(2);
    Run(2.4);
    EXPECT_FALSE(CanTap(Behind()));
    Run(0.2);
    EXPECT_TRUE(CanTap(Behind()));
}

TEST_F(SmallWidgetsTest, ScrollingTextsComeBackOnTheRight) {
    auto ticker = Build(R"(
at: top
size: [100, 60]
UIScrollText: {TextList: [One, Two]}
/One: {text: , at: left, size: [40, 60]}
/Two: {text: , at: left, size: [40, 60], margin: [60, 0, 0, 0]}
)");
    ticker->Get<UIScrollText>()->InitMsg({"News"});
    // One message is enough for two labels: the second shows it as well.
    EXPECT_EQ(ticker->Find("Two")->Get<engine::Label>()->Text(), "News");
    auto place = [&] { return ticker->Find("One")->Rectangle().AnchoredPosition().x; };
    // Both start at 0, where the text "One" hangs at first.
    float most = 0, least = 0;
    for (int frame = 0; frame < 300; ++frame) {
        Run(0.02);
        most = std::max(most, place());
        least = std::min(least, place());
    }
    // The text enters at the right edge of a ticker 100 wide and leaves only when its whole width
    // of 40 is past the left edge.
    EXPECT_EQ(most, 100);
    EXPECT_EQ(least, -40);
}

TEST_F(SmallWidgetsTest, ABackgroundFollowsWhatTurnsBesideIt) {
    auto parent = Create<Node>("parent");
    auto peer = Create<Node>("peer", parent);
    Create<Node>("model", peer)->SetLayer(7);
    auto background = Create<Node>("background", parent);
    background->Add<BjRotate>();
    float angle = 0;
    // The background turns by a small step of its own, not by the peer's angle: 0.2 back, 0.2
    // forward, then 0.01 forward. Its angle should be -0.2, 0 and 0.01.
    for (auto [peerAngle, turn] : {std::pair{359.0f, 0.2f}, {1.0f, 0.2f}, {2.0f, 0.01f}}) {
        peer->SetAngles({0, peerAngle, 0});
        Run(0.02);
        angle += peerAngle == 359 ? -turn : turn; // from 0 to 359 is a step back
        // An angle may be told as 359.8 where -0.2 is expected. The remainder takes out whole
        // turns, so the two count as equal.
        EXPECT_NEAR(std::remainder(background->LocalAngles().y - angle, 360), 0, 0.001)
            << peerAngle;
    }
}

TEST_F(SmallWidgetsTest, AHeadShowsItsUser) {
    MainAccountData::Instance() = Create<MainAccountData>();
    auto me = MainAccountData::Instance()->userBase;
    me->nickname = "Me";
    auto page = Build(R"(
/Mine: {RoleAvatar: {_name: ., ISSELF: true}, text: }
/Theirs: {RoleAvatar: {_name: .}, text: }
)");
    auto zola = Create<MasterData>();
    zola->nickname = "Zola";
    page->Find("Theirs")->Get<RoleAvatar>()->InitData(zola, {});
    Run(0.02);
    // Changing the account alone tells no widget. The message makes the user's own head read the
    // name again and must leave the other one as it is.
    me->nickname = "Mia";
    Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, nullptr);
    EXPECT_EQ(page->Find("Mine")->Get<engine::Label>()->Text(), "Mia");
    EXPECT_EQ(page->Find("Theirs")->Get<engine::Label>()->Text(), "Zola");

    EXPECT_EQ(RoleAvatar::GetUrl(3), "");
    auto level = Create<CFG_vantor_VIPLevel>();
    level->vip_level = "3";
    level->vip_avatar_frame = "frames/3.png";
    // The key differs from the level on purpose: the frame is found by `vip_level`, not by the key
    // in the table.
    CfgManager::Instance().dic_CFG_vantor_VIPLevel["7"] = level;
    EXPECT_EQ(RoleAvatar::GetUrl(3), "frames/3.png");
    EXPECT_EQ(RoleAvatar::GetUrl(4), "");
    const int now = MainAccountData::Instance()->ServerTime();
    // Only an end that has passed takes the frame away: 9 before now gives none, 9 after now still
    // gives it, and so do -1 and 0.
    for (const auto& [end, frame] : {std::pair(-1, "frames/3.png"),
                                     {now + 9, "frames/3.png"},
                                     {now - 9, ""},
                                     {0, "frames/3.png"}}) // 0: the end isn't told
        EXPECT_EQ(RoleAvatar::GetUrl(3, end), frame) << end;
}

TEST_F(SmallWidgetsTest, OneButtonTellsThreeKindsOfTaps) {
    using engine::Touch;
    auto node = Build("{ButtonTool.ButtonOverWrite: , Picture: , size: 300, at: centre}");
    auto button = node->Get<ButtonTool::ButtonOverWrite>();
    std::string heard;
    button->OneClick.Add([&] { heard += "one "; });
    button->DoubleClick.Add([&] { heard += "two "; });
    button->LongClick.Add([&] { heard += "long "; });
    // Presses the middle of the button, slides, holds, lets go, and returns what was heard during
    // this press alone.
    auto hold = [&](double seconds, Vector2 slide = {}) {
        heard.clear();
        Vector2 middle = engine::Canvas::ToPixel(*node, {});
        Touch::Down(middle);
        Touch::Move(middle + slide);
        Run(seconds);
        Touch::Up();
        return heard;
    };
    EXPECT_EQ(hold(0.9), "one ");
    EXPECT_EQ(hold(1.5), "long ");
    // The button is 300 wide, so 400 from its middle is well outside. The press lasted long enough
    // for a long one, but counts as none.
    EXPECT_EQ(hold(1.5, {400, 0}), "") << "slid off";
    Touch::Down(engine::Canvas::ToPixel(*node, {}));
    node->SetActive(false); // its page closes below the finger
    Run(0.2);
    Touch::Up();
    node->SetActive(true);
    // Longer than a long press takes: had the button missed that the finger left, it would tell
    // one now.
    Run(1.5);
    EXPECT_EQ(heard, "") << "no finger is there any more";
    Run(0.5);
    EXPECT_EQ(hold(0.04), "one ");
    // The second tap follows the first at once. The first has been told as a single one by then;
    // it isn't held back to see whether another comes.
    EXPECT_EQ(hold(0.04), "two ");
    heard.clear();
    engine::Window::Inject({.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Enter});
    Run(0.04);
    EXPECT_EQ(heard, "one ") << "the keyboard, too";
    EXPECT_TRUE(button->IsHeld()) << "it shows that";
    // No key is let go here: the look of being held has to end by itself.
    Run(0.5);
    EXPECT_FALSE(button->IsHeld());
}

TEST_F(SmallWidgetsTest, OneOfTheSwitchesIsChosen) {
    auto page = Build(R"(
ButtonSwitchTool: {mInitBtn: Day, mSwitchBtns: [Day, Night]}
row: snug
/Day: {button: , ButtonSwitchSingle: {mSelectTrue: [Sun], mNoSelectFalse: [Sun]}}
/Night: {button: , ButtonSwitchSingle: {mSelectTrue: [Moon], mNoSelectFalse: [Moon]}}
/Sun: {}
/Moon: {}
)");
    auto showing = [&] {
        return std::pair(page->Find("Sun")->IsActive(), page->Find("Moon")->IsActive());
    };
    Run(0.04);
    EXPECT_EQ(showing(), std::pair(true, false));
    Tap(page->Find("Night"));
    // The second tap on the chosen switch must not undo the choice.
    Tap(page->Find("Night"));
    EXPECT_EQ(showing(), std::pair(false, true));
}

TEST_F(SmallWidgetsTest, TheMeadowIsSeenBelowShortListsOnly) {
    auto page = Build(R"(
size: [1080, 2000]
/Meadow: {meadow: }
/List: {scroll: down, in Viewport/Content: {/Row: {height: 300}}}
)");
    for (float height : {300, 1900, 300}) {
        // 300 leaves most of the 2000 free and 1900 hardly any. The third round checks that the
        // meadow comes back when the list shrinks again.
        page->FindDeep("Row")->Get<engine::LayoutSize>()->SetPreferred({-1, height});
        // Gives the meadow time to reach its full alpha or none, as the check allows nothing
        // between.
        Run(1.5);
        EXPECT_EQ(engine::CanvasGroup::At(*page->Find("Meadow")).alpha, height < 1000 ? 1 : 0);
    }
}
