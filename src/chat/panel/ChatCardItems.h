// ChatCardItems: what hangs at some lines of a chat: an invitation into a team or a room, and a gift to take.
#pragma once

#include "core/events/Watcher.h"

class JsonChatDataList;
class PlayMatePopInvite;
namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

class ChatInviteItem final : public Behaviour {
    DESCRIBED(ChatInviteItem)

    // Null for what isn't an invitation.
    static Shared<PlayMatePopInvite> Read(const Shared<JsonChatDataList>& message);
    static void Accept(const Shared<JsonChatDataList>& message); // joins that team, or goes there

    void Show(const Shared<JsonChatDataList>& message);
    void Goto() { Accept(message_); }

protected:
    void Created() override;

private:
    void ShowTeam();

    Shared<JsonChatDataList> message_;
    Ref<engine::Picture> img_world;
    Ref<engine::Label> txt_scenename, txt_num;
    Ref<engine::Label> txt_who, txt_words; // in private chats only
    Ref<engine::Button> btn_goto;
};

// Coins, diamonds or goods from a friend.
class ChatGiftItem final : public Behaviour {
    DESCRIBED(ChatGiftItem)

    static constexpr Event<std::string> Taken{"ChatGiftTaken"}; // the id of its message
    static bool IsGift(const JsonChatDataList& message);

    void Show(const Shared<JsonChatDataList>& message);
    void GetSend();

protected:
    void Created() override;

private:
    void OnTaken(const std::string& messageId);
    void ShowGoods(const Json& goods);
    void ShowMoney(const Json& money, bool isCoins);

    Shared<JsonChatDataList> message_;
    Ref<engine::Picture> img_icon;
    Ref<Node> img_jbDi, img_zsDi; // coins or diamonds
    Ref<engine::Label> txt_name, txt_num, txt_words;
    std::optional<std::string> usualWords_; // where the giver wrote none
    Ref<engine::Button> btn_get;
    Ref<Node> img_geted;
};
