// TextChatItem: a line of a chat: head in the frame of its VIP level, name and text. A tap on the head opens
// that person's card.
#pragma once

namespace Protos {
struct UserChat;
}
namespace engine {
class Label;
class Picture;
} // namespace engine

class TextChatItem final : public Behaviour {
    DESCRIBED(TextChatItem)

    void SetItemData(const Protos::UserChat& message, int index);
    void SetRefused(bool isRefused); // by the server, so that nobody else has read it
    void OpenCard();

private:
    Ref<engine::Picture> RolePhoto, img_kuang;
    Ref<engine::Label> nickName, ContentText;
    Ref<Node> Why;
    std::string userId_;
};
