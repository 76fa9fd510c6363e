// TextChatItem: a line of a chat: head in the frame of its VIP level, name and text, which a VIP has in a bubble. A tap
// on the head opens that person's card.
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
    void SetRefused(bool isRefused); // the server didn't take the line: nobody else has read it
    void OpenCard();

protected:
    void Created() override;

private:
    void Dress(const Protos::UserChat& message);

    Ref<engine::Picture> RolePhoto, img_kuang, Bubble;
    Ref<engine::Label> nickName, ContentText;
    Ref<Node> Why;
    Colour ink_;   // of what has no bubble
    Vector4 room_; // the space between bubble and text
    std::string userId_;
};
