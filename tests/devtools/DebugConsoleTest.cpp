/*
 * Drives the debug console as a player would, by tapping its tabs, filters and buttons and typing
 * commands, and reads back what it shows. The fixture installs and opens ezDebugger first, since
 * the paths below exist only while its window is open. Lines and Display fetch the log and the
 * console's output. The last tests cover the docking button SetSide and LoggerBraskWriter, which
 * keeps a file of its own.
 */
#include "devtools/debugger/ConsoleWindow.h"
#include "devtools/debugger/LoggerBraskWriter.h"
#include "devtools/debugger/SetSide.h"
#include "devtools/debugger/ezDebugger.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/files/Files.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Rectangle.h"
#include "tests/ui/UiRoots.h"

using brask::ConsoleWindow;
using brask::ezDebugger;
using engine::Files;

namespace {

const std::string Window = "UGUI/UILayerSys/ezDebugger/Window/";
const std::string Tabs = Window + "Tabs/Scroll/Viewport/Content/";
const std::string Filters = Window + "Logger/Filters/Viewport/Content/";

class DebugConsoleTest : public UiRoots {
protected:
    DebugConsoleTest() {
        ezDebugger::Install(Create<Node>("developer"));
        ezDebugger::Show();
        Run(0.04);
    }

    // The lines in sight, without their times.
    static std::vector<std::string> Lines() {
        // Rows are filled as frames pass, so without this a line just logged or a filter just
        // tapped might not show yet.
        Run(0.04);
        std::vector<std::string> lines;
        for (const auto& row : At(Window + "Logger/List")->Get<engine::ListView>()->Rows()) {
            std::string text = row->ThisNode().Find("Text")->Get<engine::Label>()->Text();
            // A row begins with its time, which ends in "]:". Cutting after that mark leaves only
            // the message, so tests don't depend on the clock.
            lines.push_back(text.substr(text.find("]:") + 2));
        }
        return lines;
    }
    static void Enter(std::string_view command) {
        // The tap gives the field the focus; Type needs a focused field to write to.
        Tap(Window + "Console/Foot/Input");
        EXPECT_TRUE(engine::Touch::Type(command));
        Tap(Window + "Console/Foot/Enter");
    }
    static Vector2 WindowSize() { return At(Window + "Title")->Parent()->Rectangle().Size(); }
    static engine::Label& Display() {
        return *At(Window + "Console/Box/Scroll/Viewport/Content/Display")->Get<engine::Label>();
    }
};

using Texts = std::vector<std::string>;

} // namespace

TEST_F(DebugConsoleTest, TheLogIsFilteredByItsKinds) {
    Log::Info("Mia comes in");
    Log::Warning("nobody wants to know");
    ExpectError("no such door");
    Log::Error("no such door");
    ExpectError("the lamp fell");
    engine::Guarded("the garden", [] { throw Error("the lamp fell"); });
    // At first only plain errors show: the info, the warning and the caught exception are all
    // hidden.
    EXPECT_EQ(Lines(), Texts{"no such door"});

    // The taps switch errors off and fatal ones on, so the line left is the exception that Guarded
    // caught, a kind of its own.
    Tap(Filters + "FilterError");
    Tap(Filters + "FilterFatal");
    auto thrown = Lines();
    ASSERT_EQ(thrown.size(), 1u);
    EXPECT_TRUE(thrown[0].starts_with("the garden: the lamp fell")) << thrown[0];
}

TEST_F(DebugConsoleTest, OnlyTheLastLinesAreKept) {
    // The limit is static and would carry over into other tests, so the old value is kept and put
    // back at the end.
    int before = std::exchange(ezDebugger::Max_LOGLINES, 2);
    Tap(Filters + "FilterLog");
    for (const char* line : {"one", "two", "three"})
        Log::Info(line);
    EXPECT_EQ(Lines(), (Texts{"two", "three"}));
    ezDebugger::Max_LOGLINES = before;
}

TEST_F(DebugConsoleTest, SavingWritesAllLinesAndEmptiesTheList) {
    Tap(Filters + "FilterLog");
    Log::Info("one");
    // Saving reports the place of the file as an error, which has to be announced like a real one.
    ExpectError("[Logger]: "); // says where
    ezDebugger::SaveLog();
    EXPECT_EQ(Lines(), Texts());
    auto files = Files::Walk(data.Path());
    auto saved =
        std::ranges::find_if(files, [](const auto& name) { return name.contains("/log20"); });
    ASSERT_NE(saved, files.end());
    EXPECT_TRUE(Files::Read(data / *saved)->contains("one\r\n\n"));
}

TEST_F(DebugConsoleTest, CommandsRunWithTheirArguments) {
    std::string heard;
    auto hear = [&heard](const std::string& name) {
        return [&heard, name](const Texts& args) {
            heard += name + "(" + engine::Join(args, ",") + ")";
        };
    };
    ConsoleWindow::RegistMultiCommand("fly", hear("second"));
    ConsoleWindow::RegistMultiCommand("fly", hear("third"));
    ConsoleWindow::RegistCommand("fly", hear("lost"));
    // A name holds one plain command, so this replaces "lost". Multi commands add up instead, and
    // they run after the plain one although they were registered earlier.
    ConsoleWindow::RegistCommand("fly", hear("first"));
    Tap(Tabs + "Console");
    // Spaces only separate arguments, and a leading dash is dropped: "-high" arrives as "high". A
    // dash standing alone is kept.
    Enter("  fly  -high 12 - ");
    EXPECT_EQ(heard, "first(high,12,-)second(high,12,-)third(high,12,-)");

    Enter("clear");
    EXPECT_EQ(Display().Text(), "");
    Enter("land");
    // An unknown command is answered with the commands entered so far. Clearing the display
    // doesn't clear that history, and entries lose their outer spaces but keep the inner ones.
    EXPECT_EQ(Display().Text(), "fly  -high 12 -\nclear\nland\n");
    Enter("fontsize 40");
    // What is no number changes nothing, so the size stays 40.
    Enter("fontsize huge");
    EXPECT_EQ(Display().Style().size, 40);
}

TEST_F(DebugConsoleTest, TheWindowGrowsAndCloses) {
    Vector2 usual = WindowSize();
    Tap(Tabs + "Console");
    Enter("fullscreen -true");
    EXPECT_GT(WindowSize().y, usual.y);
    Enter("fullscreen false");
    EXPECT_EQ(WindowSize(), usual);
    Enter("exit");
    // Closing takes the window out of the scene, so the node is looked up in a way that may find
    // nothing.
    EXPECT_FALSE(Node::FindInWorld(Window + "Title"));
    ezDebugger::Show();
    Tap(Window + "Tabs/Close");
    EXPECT_FALSE(Node::FindInWorld(Window + "Title"));
    ezDebugger::Show();
    EXPECT_TRUE(Node::FindInWorld(Window + "Logger")); // the first tab shows again
}

TEST_F(DebugConsoleTest, TheSaveButtonDocksToTheNearestEdge) {
    auto button = engine::BuildTemplate("UI/Debug/SetSide", At("UGUI/UGUIRoot"))->Get<SetSide>();
    Vector2 half = At("UGUI/UGUIRoot")->Rectangle().Size() / 2;
    // The first case needs an upright screen: from the middle the sides are then nearer than top
    // and bottom, and the left wins the tie.
    ASSERT_LT(half.x, half.y);
    // The anchor moves to the middle of the nearest edge and the position is measured from there:
    // zero across the edge, unchanged along it. So (300, -200) docks to the right at (0, -200).
    struct {
        Vector3 place;
        Vector2 edge, position;
    } cases[] = {{{0, 0, 0}, {0, 0.5f}, {0, 0}},
                 {{300, -200, 0}, {1, 0.5f}, {0, -200}},
                 {{10, half.y - 20, 0}, {0.5f, 1}, {10, 0}},
                 {{-10, 20 - half.y, 0}, {0.5f, 0}, {-10, 0}}};
    for (const auto& one : cases) {
        button->ThisNode().SetLocalPosition(one.place);
        button->SetRealPos();
        const auto& rectangle = button->ThisNode().Rectangle();
        EXPECT_EQ(rectangle.AnchorMin(), one.edge);
        EXPECT_EQ(rectangle.AnchoredPosition(), one.position);
    }
}

TEST_F(DebugConsoleTest, TheSaveButtonStaysInSightWhenThePhoneIsTurned) {
    ezDebugger::Close();
    auto button = engine::BuildTemplate("UI/Debug/SetSide", At("UGUI/UGUIRoot"));
    Run(0.1);
    button->SetLocalPosition({500, 800, 0});
    button->Get<SetSide>()->SetRealPos();
    // Turning makes the screen lower, so a height that suited the upright one may lie outside it.
    // The button has to move back by itself, as nothing calls SetRealPos again.
    engine::Device::SetOrientation(engine::Orientation::LandscapeLeft);
    Run(0.1);
    EXPECT_TRUE(CanTap(button));
    // The orientation belongs to the whole program, so it is put back for the tests that follow.
    engine::Device::SetOrientation(engine::Orientation::Portrait);
}

TEST_F(DebugConsoleTest, AWriterKeepsItsOwnFile) {
    std::string path = data / "deep/own.log";
    // This writer is gone at the end of the statement, and its line has to be in the file by then.
    // The second writer is told to append, so "one" stays.
    LoggerBraskWriter(path).PushLog("one");
    LoggerBraskWriter writer(path, true);
    writer.PushLog("two");
    // A null line is skipped and leaves no empty line in the file.
    writer.PushLog(nullptr);
    writer.Save();
    EXPECT_EQ(Files::Read(path), "one\ntwo\n");
    ExpectError("ERROR:");
    // The path is a folder, so it can't be opened for writing. That is logged as an error and
    // doesn't throw.
    LoggerBraskWriter(data.Path()).PushLog("nowhere");
}
