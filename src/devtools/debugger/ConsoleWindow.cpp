/*
 * Turns typed lines into calls of registered handlers. Init fills the table of commands, Enter
 * takes the input, echoes it and gives it to Execute, which splits it into a name and arguments.
 * Two tables are searched: one holds a single handler for a name, the other a list that runs in
 * order of registration. Both are static and shared by all consoles, so commands can be registered
 * without a window at hand.
 */
#include "devtools/debugger/ConsoleWindow.h"

#include "components/framework/Pgamecomponent.h"
#include "devtools/ResDataShow.h"
#include "devtools/debugger/ezDebugger.h"
#include "engine/controls/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "games/framework/robots/RobotPanel.h"
#include "scene/quality/PerformmanceTest.h"
#include "scene/quality/QualityView.h"

namespace brask {

DESCRIBE(ConsoleWindow, BaseDebugWindow, FIELDS(mDisplay, mInput), METHODS(Enter))

using Arguments = std::vector<std::string>;

PerWorld<Map<std::string, std::vector<ItemCommandEntity>>>
    ConsoleWindow::mMultiDictMapCommandHandler;
PerWorld<Map<std::string, ItemCommandEntity>> ConsoleWindow::mSingleDictMapCommandHandler;

void ConsoleWindow::Init() {
    RegistMultiCommand("clear", {this, [this](const Arguments&) { mDisplay->SetText(""); }});
    RegistMultiCommand("fullscreen", [](const Arguments& args) {
        // No argument means the same as "true"; any other word switches it off.
        ezDebugger::SetWindowSize(args.empty() || args[0] == "true");
    });
    for (const char* name : {"quite", "exit"})
        RegistMultiCommand(name, [](const Arguments&) { ezDebugger::Close(); });
    RegistMultiCommand("traffic", [](const Arguments&) { ResDataShow::Open(); });
    RegistMultiCommand("components", [](const Arguments&) { Pgamecomponent::Open(); });
    RegistMultiCommand("performance", [](const Arguments&) { PerformmanceTest::Open(); });
    RegistMultiCommand("robots", [](const Arguments&) { RobotPanel::Open(); });
    RegistMultiCommand("quality", [](const Arguments&) { QualityView::Open(); });
    RegistMultiCommand("fontsize", {this, &ConsoleWindow::SetFontSize});
    RegistMultiCommand("fontcolor", {this, &ConsoleWindow::SetFontColour});
}

void ConsoleWindow::Exit() {
    mMultiDictMapCommandHandler->clear();
    mSingleDictMapCommandHandler->clear();
}

// A second handler of the same name replaces the first, while RegistMultiCommand keeps both.
void ConsoleWindow::RegistCommand(const std::string& commandName, const OnCommandHandler& handler) {
    (*mSingleDictMapCommandHandler)[commandName] = {commandName, handler};
}

void ConsoleWindow::RegistMultiCommand(const std::string& commandName,
                                       const OnCommandHandler& handler) {
    (*mMultiDictMapCommandHandler)[commandName].push_back({commandName, handler});
}

void ConsoleWindow::Enter() {
    std::string input(engine::Trim(mInput->Text()));
    mInput->SetTextSilently("");
    if (input.empty())
        return;
    mInputMessageBuilder += input + "\n";
    // The echo is shown before the command runs, so that "clear" wipes its own line as well.
    mDisplay->SetText(mInputMessageBuilder);
    Execute(input);
}

// "fontsize 30" and "fontsize -30" are the same.
void ConsoleWindow::Execute(const std::string& input) {
    Arguments words;
    for (const std::string& word : engine::Split(input, " "))
        if (!word.empty())
            words.push_back(word);
    // There is a first word because Enter trims the input and drops it when empty. A name that is
    // in neither table does nothing.
    std::string name = words[0];
    words.erase(words.begin());
    // Takes one leading dash from each argument; a lone "-" stays, and "--x" becomes "-x".
    for (std::string& word : words)
        if (word.size() > 1 && word[0] == '-')
            word.erase(0, 1);
    // Copies, since a command may change the tables.
    if (const ItemCommandEntity* single = mSingleDictMapCommandHandler->Get(name))
        ItemCommandEntity(*single).Excute(words);
    // Looked up only after the single command has run, so handlers which that one added or removed
    // are already taken into account.
    if (const auto* all = mMultiDictMapCommandHandler->Get(name))
        for (const ItemCommandEntity& command : std::vector(*all))
            command.Excute(words);
}

// Anything but a whole number from 8 to 200 leaves the display as it is. The second value of the
// style grows along: 30 gives 39.
void ConsoleWindow::SetFontSize(const Arguments& args) {
    auto size = args.empty() ? std::nullopt : engine::ParseInteger(args[0]);
    if (size && *size >= 8 && *size <= 200)
        mDisplay->SetStyle({float(*size), float(*size) * 1.3f, false});
}

void ConsoleWindow::SetFontColour(const Arguments& args) {
    if (args.empty())
        return;
    // The words stand for colours of the theme, so "red" is whatever the current theme has as its
    // accent. An unknown word gives "success"; no word at all changes nothing.
    static const Map<std::string, const char*> colours = {
        {"white", "on_night"}, {"red", "accent"}, {"blue", "diamond"}, {"yellow", "warning"}};
    const char* const* colour = colours.Get(args[0]);
    mDisplay->SetColour(engine::Theme::Current().colours[colour ? *colour : "success"]);
}

} // namespace brask
