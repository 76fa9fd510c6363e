// UIPlayMate_Bottom: what a team says to each other, and what the world says, on the page of the user's team.
#pragma once

#include "chat/panel/TextChatScrollList.h"

namespace engine {
class InputField;
class Toggle;
} // namespace engine
class DTEmojiSelectList;
class UIChatShortcuts;

class UIPlayMate_Bottom final : public Behaviour {
    DESCRIBED(UIPlayMate_Bottom)

    void ShowTeam(bool isTeam); // the team's tab is on, or the world's
    void Send();
    void ShowShortcuts(); // shows or hides them
    void ShowEmoji();     // shows or hides it
    void OnSubmit(const std::string&) { Send(); }

protected:
    void Created() override;
    void Disabled() override;

private:
    void PlayMate_ChatWorldFun(const std::string& text);
    void PlayMate_ChatTeamFun(const std::string& text);
    void PM_WolrdChat_RecruitFun(const Shared<JsonChatDataList>& card);
    void SayWords(const std::string& text);
    void OnTeam();
    void Add(const std::string& channel, const struct WorldText& line);
    void Show(const std::string& channel, const WorldText& line);
    void Say(const std::string& channel, const std::string& text,
             const Shared<JsonChatDataList>& card);

    Ref<TextChatScrollList> ChatShow;
    Ref<engine::InputField> ChatInput;
    Ref<engine::Toggle> worldBtn;
    Ref<UIChatShortcuts> mChatShortcuts;
    Ref<DTEmojiSelectList> Emoji;
    bool isTeam_ = false;
};
