// ChatController: private messages, wherever they are written and read.
//
//   ChatController::GetInstance()->ChatSend(userId, int(ChatType::normal), "Hello", "", 2, done, failed);
#pragma once

#include "core/events/Watcher.h"
#include "ui/dialogs/OneQuestion.h"
#include "ui/mvc/BaseController.h"

#include <set>

class ChatDataModel;
class ChatLine;
class JsonChatData;
class JsonChatDataList;
struct WorldText;

class ChatController final : public brask::uikit::BaseController {
    DESCRIBED(ChatController)

    static Ref<ChatController> GetInstance() { return instance; }
    Ref<ChatDataModel> mDataModel;

    void Init() override;
    // The page of a private chat lies over the one that shows, and leads back there. `source`: a ChatDataModel::Source.
    static void Open(const std::string& userId, int source, const std::string& name,
                     const std::string& head = "", const Callback<>& closed = {});

    // -- Writing ------------------------------------------------------------------------------------------------
    // `extend`: JSON, by its kind; `source`: where from. The other one gets it once the server has agreed.
    void ChatSend(const std::string& toUserId, int sub_type, const std::string& content,
                  const std::string& extend, int source, const Callback<Json>& success,
                  const Callback<Json>& fail);
    // To the user's team, or the whole world, which don't answer. Returns the line as others get it.
    enum class Origin { Team = 2, World };
    WorldText ChatSend(int sub_type, const std::string& content, const std::string& extend,
                       Origin origin);

    // The same for a line of a chat, which says what became of it. Until the server has it, it is among Unsent(),
    // also when the page has closed.
    void Send(const std::string& toUserId, const Shared<ChatLine>& line);
    List<Shared<ChatLine>> Unsent(const std::string& toUserId) const;
    void HasArrived(const std::string& toUserId,
                    const Shared<ChatLine>& line); // as the server's page tells before its answer
    Listeners<Shared<ChatLine>> lineChanged;

    // -- Reading ------------------------------------------------------------------------------------------------
    // A page of the chat that is open. Nobody hears of it when another one is by then.
    void LoadPage(int page, const Callback<Shared<JsonChatData>>& done, const Callback<>& failed);
    // The chat with them, also while the page is hidden.
    bool IsOpen(const std::string& userId) const;
    // What the one writes whose chat is open, also while the page is hidden.
    void SetMsgPushCommadCall(const Callback<Shared<JsonChatDataList>>& action) {
        mMsgPushCommadCall = action;
    }
    // Somebody has written, or the server has news. `sender` is who the server says it comes from: "" is itself.
    void MsgPushCommad(const std::string& content, const std::string& sender);

    static constexpr Event<> VipCharge{"VipCharge"}; // the VIP time was paid

private:
    void LookFor(const std::string& toUserId, const Shared<ChatLine>& line, const Callback<>& then);
    void SendNext(const std::string& toUserId);
    void AskAbout(int event);
    void OnLinked();
    void OnTasks(const Json& data);
    static void OnMoney(const Json& data);
    void OnMessage(const Shared<JsonChatDataList>& message);
    void AskIntoRoom(const Shared<JsonChatDataList>& invitation);

    static inline Ref<ChatController> instance;
    Map<std::string, List<Shared<ChatLine>>> unsent_; // by whom they are for
    Map<std::string, List<Shared<ChatLine>>> said_;   // sent lately, and the server has them
    std::set<std::string> sendingTo_;
    Callback<Shared<JsonChatDataList>> mMsgPushCommadCall;
    std::set<int> askedAbout_; // kinds of news after which the server is asked soon
    bool wasLinked_ = false;
    OneQuestion invitations_;
};
