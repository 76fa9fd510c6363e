/*
 * Builds nodes from template text and files and checks the fields, calls, places and messages that
 * come out. The fixture registers ShopPage, which lets a template name it like any built-in word.
 * Most tests build a page from a short text, look its nodes up by path and compare them. Those on
 * layout first give the page a size, since places can't be computed without one, and those on
 * mistakes collect the messages instead of a page.
 */
#include "engine/templates/Template.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/files/Content.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "tests/TemplateText.h"
#include "tests/TemporaryFolder.h"
#include "tests/World.h"

using namespace engine;

namespace {

// It isn't registered by itself: templates reach it through the field "seats" of ShopPage, whose
// type says what to make of each entry.
class Seat : public Record {
    DESCRIBED(Seat)
    int number = 0;
    Ref<Node> place;
};
DESCRIBE(Seat, Record, FIELDS(number, place))

ENUM(Mood, Calm, VeryLoud)

class ShopPage : public Behaviour {
    DESCRIBED(ShopPage)
    Ref<Node> list;
    Ref<Label> title;
    List<Ref<Node>> tabs;
    List<Shared<Seat>> seats;
    Mood mood = Mood::Calm;
    float gap = 0;
    Colour colour;
    // Not among the described fields, so it changes only through the two methods.
    int bought = 0;
    void Buy(int count) { bought += count; }
    // Sets back instead of adding, which lets a test tell whether this method or another Click was
    // called.
    void Click() { bought = 0; }
};
DESCRIBE(ShopPage, Behaviour, FIELDS(list, title, tabs, seats, mood, gap, colour),
         METHODS(Buy, Click))

class TemplateTest : public World {
protected:
    TemplateTest() { RegisterTypes<ShopPage>(); }
};

TEST_F(TemplateTest, SetsDescribedFieldsOfAnyClass) {
    // Fields that hold nodes take a path or just a name, which is found further down as well: "A"
    // is Top/A. For a field that holds a behaviour, such as title, the behaviour of its type is
    // taken from the node.
    auto page = BuildText(R"(
ShopPage:
  list: People/List
  title: txt_title
  tabs: [A, B]
  seats: [{number: 3, place: A}, {number: 4, place: B}]
  mood: very-loud
  gap: snug
  colour: accent
/People: {/List: }
/Top: {/txt_title: {text: Shop}, /A: , /B: }
)");
    auto shop = page->Get<ShopPage>();
    EXPECT_EQ(shop->list, page->Find("People/List"));
    EXPECT_EQ(shop->title->Text(), "Shop");
    ASSERT_EQ(shop->tabs.size(), 2u);
    EXPECT_EQ(shop->tabs[1], page->Find("Top/B"));
    ASSERT_EQ(shop->seats.size(), 2u);
    EXPECT_EQ(shop->seats[1]->number, 4);
    EXPECT_EQ(shop->seats[1]->place, page->Find("Top/B")) << "references in records follow copies";
    EXPECT_EQ(shop->mood, Mood::VeryLoud);
    // "snug" is a length of the theme.
    EXPECT_EQ(shop->gap, 24);
    EXPECT_EQ(shop->colour, Theme::Current().colours["accent"]);
}

TEST_F(TemplateTest, FindsNodesOfTheFieldsNames) {
    // The text sets neither title nor list, so both are looked up by the names of the fields.
    auto page = BuildText(R"(
ShopPage: {tabs: [title]}
/Top: {/title: {text: Shop}, /list: }
/Foot: {/list: }
)");
    EXPECT_EQ(page->Get<ShopPage>()->title, page->Find("Top/title")->Get<Label>());
    EXPECT_EQ(page->Get<ShopPage>()->list, nullptr) << "two nodes have the name";
}

TEST_F(TemplateTest, CallsTheNearestMethodAbove) {
    // There is a ShopPage on the page and another on the row. The buttons are below both and must
    // reach the nearer one, whether or not they name the class.
    auto page = BuildText(R"(
ShopPage:
/Row: {ShopPage: , /One: {click: Buy(1)}, /Ten: {click: ShopPage.Buy(10)}, /None: {click: Click}}
)");
    auto row = page->Find("Row");
    row->Find("One")->Get<Button>()->Click();
    row->Find("Ten")->Get<Button>()->Click();
    // 1 from the first button and 10 from the second, both in the row.
    EXPECT_EQ(row->Get<ShopPage>()->bought, 11);
    EXPECT_EQ(page->Get<ShopPage>()->bought, 0);
    // A button has a Click as well, but only that of ShopPage brings the 11 back to 0.
    row->Find("None")->Get<Button>()->Click(); // the row has such a method itself
    EXPECT_EQ(row->Get<ShopPage>()->bought, 0);
}

TEST_F(TemplateTest, IncludesOthersAndChangesThem) {
    // Each "button" brings in a template with its parts. The words beside it fill those parts, and
    // "in Label" reaches into one of them to change what the template gave it.
    auto page = BuildText(R"(
/Plain: {button: main, text: Join}
/Changed:
  button: second small
  text: Join
  in Label: {style: title}
/Long: {button: quiet, text: Photo, icon: camera}
)");
    auto label = [&](const char* path) { return page->Find(path)->Get<Label>(); };
    EXPECT_EQ(label("Plain/Label")->Style(), TypeStyle("button"));
    EXPECT_EQ(label("Changed/Label")->Style(), TypeStyle("title"));
    EXPECT_EQ(page->Find("Changed")->Get<Picture>()->Fill(), Fill("second gradient"));
    EXPECT_FALSE(page->Find("Plain/Icon")->IsSwitchedOn()) << "parts without a value stay away";
    EXPECT_TRUE(page->Find("Long/Icon")->IsSwitchedOn());
}

TEST_F(TemplateTest, PutsNodesWhereItsWordsSay) {
    auto page = BuildText(R"(
/A: {}
/B: {margin: [roomy, 100]}
/C: {at: top-right, size: [200, 100], margin: 10, sample: {margin: 50}}
/D: {at: bottom, size: [fill, 232]}
/E: {at: bottom, pivot: top, size: [200, 100], move: [0, -16]}
/F: {at: centre, width: 200, height: touch, click: }
/G: {row: 10, padding: [20, 0], /Left: {size: [100, 50]}, /Rest: {width: fill, height: 50}}
/H: {column: , align: top, padding: 20, /Narrow: {size: [100, 50]}, /Free: {at: top-left, size: 30}}
/I: {column: , /Least: {LayoutSize.least: [-1, 70]}}
)");
    page->Rectangle().SetSize({1000, 2000});
    // These three arrange their children, which has to happen before the children can be measured.
    for (const char* name : {"G", "H", "I"})
        RebuildLayout(*page->Find(name));
    struct Case {
        const char *node, *area; // from the top left corner of the page
    };
    // B keeps 48 at each side (roomy) and 100 above and below: 1000 - 96 = 904. C ends 10 from the
    // right: 1000 - 200 - 10 = 790, and its sample changes nothing. E hangs by its top from the
    // lower edge and moves 16 further down: 2016. F is 128 high (touch), so it starts at (2000 -
    // 128) / 2 = 936. In G, Rest starts at 20 + 100 + 10 = 130 and fills 1000 - 130 - 20 = 850.
    // Free has a place of its own, so the column and its padding don't move it.
    for (auto [node, expected] :
         {Case{"A", "0 0 1000 2000"}, Case{"B", "48 100 904 1800"}, Case{"C", "790 10 200 100"},
          Case{"D", "0 1768 1000 232"}, Case{"E", "400 2016 200 100"}, Case{"F", "400 936 200 128"},
          Case{"G/Left", "20 975 100 50"}, Case{"G/Rest", "130 975 850 50"},
          Case{"H/Narrow", "450 20 100 50"}, Case{"H/Free", "0 0 30 30"},
          Case{"I/Least", "0 0 1000 70"}}) {
        Rect all = page->Rectangle().Area();
        Rect area = page->Find(node)->Rectangle().AreaIn(*page);
        // Areas count upwards, the expected texts downwards from the upper edge, hence the
        // difference of the tops.
        EXPECT_EQ(Format("{0} {1} {2} {3}", area.x - all.x, all.Top() - area.Top(), area.width,
                         area.height),
                  expected)
            << node;
    }
}

TEST_F(TemplateTest, GivesNodesAnotherPlaceOnWideScreens) {
    auto page =
        BuildText("/Sheet: {at: bottom, size: [fill, fit], LayoutSize.preferred: [-1, 300], "
                  "wide: {at: right, size: [400, fill]}}");
    page->Rectangle().SetSize({1000, 1000});
    Device::SetOrientation(Orientation::LandscapeLeft);
    Run(0.02);
    // The origin is the middle of the page, so its right edge is at 500 and a sheet 400 wide
    // starts at 100.
    EXPECT_EQ(page->Find("Sheet")->Rectangle().AreaIn(*page), (Rect{100, -500, 400, 1000}));
    // Copied while the wide place is in force. The copy must still know the other one to return to
    // it.
    auto copy = page->CopyAs("copy");
    Device::SetOrientation(Orientation::Portrait);
    Run(0.02);
    // Upright, the sheet has the full width again and its preferred height of 300, from the lower
    // edge at -500.
    for (const auto& one : {page, copy})
        EXPECT_EQ(one->Find("Sheet")->Rectangle().AreaIn(*one), (Rect{-500, -500, 1000, 300}));
}

TEST_F(TemplateTest, NamesEveryMistakeWithItsLine) {
    struct Case {
        const char *text, *mistake;
    };
    // The line in each message counts from 1 and includes empty ones: the first text begins with a
    // line break, so its third line is the wrong one.
    const Case cases[] = {
        {"\ntext: Hi\nfil: card", "test.yaml:3: \"fil\" is no word, component or behaviour"},
        {"fill: crad", "test.yaml:1: the theme has no colour or gradient \"crad\""},
        {"fill: '#FFFFFF'", "test.yaml:1: the theme has no colour or gradient \"#FFFFFF\""},
        {"text: Hi\ncolour: '#FFFFFF'", "test.yaml:2: the theme has no colour \"#FFFFFF\""},
        {"style: big", "test.yaml:1: the theme has no type style \"big\""},
        {"radius: 44", "test.yaml:1: the theme has no radius \"44\""},
        {"row: wdie", "test.yaml:1: the theme has no length \"wdie\""},
        {"icon: bel", "test.yaml:1: there is no icon \"bel\""},
        {"picture: ../theme/theme", "test.yaml:1: the name \"../theme/theme\" leads out"},
        {"picture: goods/cacke", "test.yaml:1: there is no picture \"goods/cacke\""},
        {"click: Bye", "test.yaml:1: no behaviour at or above the node has this method"},
        {"ShopPage: {lst: A}", "test.yaml:1: ShopPage has no field \"lst\""},
        {"ShopPage: {list: A}", "test.yaml:1: there is no node \"A\""},
        {"ShopPage: {title: A}\n/A: ", "test.yaml:1: there is no node \"A\" with a Label"},
        {"ShopPage: {list: A}\n/B: {/A: }\n/C: {/A: }", "test.yaml:1: there are several nodes"},
        {"ShopPage: {mood: sad}", "test.yaml:1: ShopPage.mood doesn't take \"sad\""},
        {"button: huge", "test.yaml:1: there is no button of the kind \"huge\""},
        {"button: \nin Labl: {lines: 2}", "test.yaml:2: there is no node \"Labl\" here"},
        {"button: \n/Label: ", "test.yaml:2: there is a node \"Label\" already"},
        {"use: Nowhere/Page", "test.yaml:1: there is no file templates/Nowhere/Page.yaml"},
        {"at: middle", "test.yaml:1: expected a place such as top-left or centre"},
    };
    for (const Case& c : cases) {
        std::vector<std::string> mistakes;
        BuildText(c.text, {}, &mistakes);
        // Exactly one: a mistake must not draw others after it. The check also has to stop the
        // test, because the next line reads the first entry.
        ASSERT_EQ(mistakes.size(), 1u) << c.text;
        // Only the beginning is compared, so a message may go on, for example with the names that
        // would have been right.
        EXPECT_TRUE(mistakes[0].starts_with(c.mistake)) << mistakes[0];
    }
}

TEST_F(TemplateTest, EndsWhatGrowsWithoutEnd) {
    TemporaryFolder folder;
    // ASSERT_TRUE returns from the function around it without a value, so this must return
    // nothing.
    auto write = [&](const std::string& name, const std::string& text) {
        ASSERT_TRUE(Files::Write(folder / ("templates/" + name + ".yaml"), text));
    };
    // Three uses in each copy would triple with each level. The templates must be stopped when
    // they meet themselves, not at some great depth.
    write("Self", "/a: {use: Self}\n/b: {use: Self}\n/c: {use: Self}");
    // Here the way back leads through a kind instead of the template's own nodes.
    write("Kind", "kinds: {main: {/a: {use: Kind}}}");
    auto source = std::make_shared<FolderSource>(folder.Path());
    Content::Add(source, Content::Place::AfterInstalled);
    for (const std::string name : {"Self", "Kind"}) {
        auto loaded = LoadTemplate(name);
        ASSERT_FALSE(loaded) << name;
        EXPECT_TRUE(loaded.error().ends_with("\"" + name + "\" includes itself")) << loaded.error();
        // One line only: the mistake is told once, not for each use or level.
        EXPECT_FALSE(loaded.error().contains('\n')) << loaded.error();
    }
    // Content outlives the test, and the folder is about to go.
    Content::Remove(source);
}

TEST_F(TemplateTest, GivesCopiesNamedAsTheFile) {
    auto parent = Create<Node>("parent");
    auto first = BuildTemplate("components/button", parent);
    auto second = BuildTemplate("components/button", parent);
    EXPECT_EQ(second->Name(), "button");
    EXPECT_NE(first, second);
    EXPECT_EQ(second->Parent(), parent);
    // Inactive nodes are counted too, so an original that is kept switched off for copying would
    // make it three.
    EXPECT_TRUE(Node::FindBehaviours<Button>(Inactive::Include).size() == 2)
        << "nobody finds the original";

    // The name leads out of the folder of templates, so there is an error and no node.
    ExpectError("../scenes/preload");
    EXPECT_EQ(BuildTemplate("../scenes/preload"), nullptr);
}

} // namespace
