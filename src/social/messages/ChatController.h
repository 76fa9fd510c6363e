// ChatController: private messages, wherever they are written and read.
//
//   ChatController::GetInstance()->ChatSend(userId, int(ChatType::normal), "Hello", "", 2, done, failed);
#pragma once

#include "ui/dialogs/OneQuestion.h"
#include "ui/mvc/BaseController.h"

class JsonChatDataList;
struct WorldText;

class ChatController final : public brask::uikit::BaseController {
    DESCRIBED(ChatController)

    static Ref<ChatController> GetInstance() { return instance; }

    void Init() override;
    // `extend`: JSON, by its kind; `source`: where from.
    void ChatSend(const std::string& toUserId, int sub_type, const std::string& content,
                  const std::string& extend, int source, const Callback<Json>& success,
                  const Callback<Json>& fail);
    // To the user's team, or the whole world, which don't answer. Returns the line as others get it.
    enum class Origin { Team = 2, World };
    WorldText ChatSend(int sub_type, const std::string& content, const std::string& extend,
                       Origin origin);
    void MsgPushCommad(const std::string& content); // somebody has written, or a notice

private:
    void AskIntoRoom(const Shared<JsonChatDataList>& invitation);

    static inline Ref<ChatController> instance;
    OneQuestion invitations_;
};
