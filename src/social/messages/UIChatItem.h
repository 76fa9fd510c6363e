// UIChatItem: a line of a private chat: what was said, or a photo or film. What else can hang at one is in
// ChatCardItems.
#pragma once

#include "engine/ui/ThemeValues.h"

class ChatLine;
class JsonChatDataList;
class JsonChat_User;
class JsonPhotoVideoDataList;
namespace engine {
class Label;
class Picture;
} // namespace engine

class UIChatItem final : public Behaviour {
    DESCRIBED(UIChatItem)

    // `user`: whom one talks with; none before the first page came.
    void InitItem(const Shared<ChatLine>& line, const Shared<JsonChat_User>& user);
    void SendAgain();
    void OpenPhoto();
    bool HasPhoto() const { return bool(photo_); }
    void OpenPage();

    static std::string TextOf(const JsonChatDataList& message);
    static bool IsEmojiOnly(const std::string& text); // up to three of them, which show large
    // What its row is called, after whose it is; none for what can't be shown.
    static std::optional<std::string> RowOf(const Shared<JsonChatDataList>& message);

protected:
    void Created() override;

private:
    void Dress(const Shared<JsonChat_User>& user);
    void SetTime();
    void SetPhoto();
    void FitPhoto();
    bool IsFilm() const;
    std::string PhotoName() const; // of the photo or the film's cover; "" if the message has none

    Shared<ChatLine> line_;
    Shared<JsonPhotoVideoDataList> photo_;
    Ref<engine::Label> Time;
    Ref<engine::Label> Text;
    Ref<engine::Picture> Head, img_kuang, Box;
    Ref<Node> Play, Loading;
    Ref<Node> Failed, Why; // of the user's own
    engine::Fill plain_;   // of the bubble, and the colour of its text
    Colour ink_;
};
