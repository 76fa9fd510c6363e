// ChatLines: lines of a chat that need no head beside them, for templates of other lists: what somebody
// says, and who gave what to whom.
#pragma once

#include "chat/messages/TextSizeChange.h"

namespace Protos {
struct UserChat;
}
namespace engine {
class Picture;
}

// "Mia: Hello"
class TextChatItem2 final : public Behaviour {
    DESCRIBED(TextChatItem2)

    void SetItemData(const Protos::UserChat& message, int index);
    void SetItemData(const std::string& line); // with tags

private:
    Ref<engine::Label> ContentText;
};

// "Mia: x3 to Theo:", with her head and the gift.
class TextChatItem3 final : public Behaviour {
    DESCRIBED(TextChatItem3)

    // Fields with a "|" between them: 1 the giver, 4 who gets it, 5 the giver's picture, 6 how many,
    // and the gift's id at the end.
    void SetData(const std::string& line);

private:
    Ref<TextSizeChange> txt_sendName, txt_otherText, txt_getName;
    Ref<engine::Picture> rawImage_icon, rawImage_thing;
};
