// ConsoleWindow: runs commands that developers type, such as "fontsize 30".
//
//   ConsoleWindow::RegistMultiCommand("fly", {this, [this](const auto& args) { Fly(args); }});
//
// Not in use yet: RegistCommand.
#pragma once

#include "core/util/Utils.h"
#include "devtools/debugger/IDebugWindow.h"

namespace engine {
class InputField;
class Label;
} // namespace engine

namespace brask {

class ConsoleWindow final : public BaseDebugWindow {
    DESCRIBED(ConsoleWindow)
    using OnCommandHandler = ItemCommandEntity::OnCommandHandlerDelegate;

    void Init() override;
    void Exit() override; // forgets all commands, those of other consoles too

    void Enter(); // what stands in the input

    static void RegistCommand(const std::string& commandName, const OnCommandHandler& handler);
    // Runs after those that have the name already.
    static void RegistMultiCommand(const std::string& commandName, const OnCommandHandler& handler);

private:
    static void Execute(const std::string& input);
    void SetFontSize(const std::vector<std::string>& args);
    void SetFontColour(const std::vector<std::string>& args);

    Ref<engine::Label> mDisplay;
    Ref<engine::InputField> mInput;
    std::string mInputMessageBuilder; // all that was entered, a line each

    static PerWorld<Map<std::string, std::vector<ItemCommandEntity>>> mMultiDictMapCommandHandler;
    static PerWorld<Map<std::string, ItemCommandEntity>> mSingleDictMapCommandHandler;
};

} // namespace brask
