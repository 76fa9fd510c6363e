// TextChatScrollList: the messages of a room's chat panel. It keeps those of every channel, and shows one.
// While somebody reads further up nothing moves, and a button says that there is something new.
//
//   list->OnClick(TextChatScrollList::RoomChannelId, message, TextChatScrollList::TypeNomalChat);
#pragma once

#include "proto/clients.pb.h"

#include <deque>

class JsonChatDataList;
namespace engine {
class Button;
class InputField;
class ListRow;
class ListView;
} // namespace engine

class TextChatScrollList final : public Behaviour {
    DESCRIBED(TextChatScrollList)

    static constexpr const char* WorldChannelId = "WORLD";
    static constexpr const char* RoomChannelId = "ROOM"; // private ones have the friend's id
    enum ChatType { TypeNomalChat, TypeInvite, TypeSend };

    // `data`: of invitations and gifts, and of what the user writes to a friend.
    void OnClick(const std::string& channelId, const Protos::UserChat& user, ChatType type,
                 const Shared<JsonChatDataList>& data = {});
    void ChangeChannel(const std::string& channelId);
    // The user's input. What they begin in one channel waits there, or others would read it.
    void SetInput(const Ref<engine::InputField>& input) { input_ = input; }
    // The text was sent: it goes from its field or draft, unless they have typed something else since.
    void OnSaid(const std::string& channelId, const std::string& text);
    const std::string& GetChannelId() const { return ChooseChannelId; }
    std::string LastMsg(const std::string& channelId) const; // "" without any
    void Refresh();                                          // what became of a line shows
    void OnResized();

    // What a blocked person writes doesn't show, neither old lines nor new ones.
    static bool IsUserBlock(const std::string& userId);

protected:
    void Created() override;
    void Enabled() override;
    void PerFrame() override;

private:
    struct ChatItem {
        Protos::UserChat message;
        ChatType type;
        Shared<JsonChatDataList> data;
    };
    using ChannelData = std::deque<ChatItem>;

    void Trim(ChannelData& channel);
    void ShowAll(); // from the newest one
    void ShowWhetherSilent();
    void ToNewest();
    bool IsAtEnd();
    void OnMoved();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    Ref<engine::ListView> list_;
    Ref<engine::InputField> input_;
    Ref<engine::Button> message; // there is something new below
    Ref<Node> nothing;           // shows while there is nothing

    std::string ChooseChannelId = RoomChannelId;
    Map<std::string, ChannelData> channelData;
    Map<std::string, std::string> drafts_; // of the channels that don't show
    bool follows_ = true;                  // what comes in is brought into sight
    bool hasNew_ = false;
    float offset_ = 0;
};
