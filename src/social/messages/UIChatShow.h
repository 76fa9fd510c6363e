// UIChatShow: the lines of a private chat, from the newest up. Older ones come in above while somebody reads, and what
// is new moves nothing then: a button says that it is there.
#pragma once

#include "social/messages/ChatConversation.h"

class JsonChat_User;
class MasterData;
namespace engine {
class ListRow;
class ListView;
} // namespace engine

class UIChatShow final : public Behaviour {
    DESCRIBED(UIChatShow)

    void InitChat(const std::string& userId); // with them; see ChatDataModel
    // The user says something, or sends a photo or film.
    void ChatMessage(ChatType type, const std::string& text, const std::string& extend = "");
    // The other one says something, or the user did so elsewhere.
    void ChatMessage(const Shared<JsonChatDataList>& message, bool isMine);

    void SendAgain(const Shared<ChatLine>& line); // a line that was refused

    const std::vector<Shared<ChatLine>>& Lines() const { return chat_.Lines(); }
    void ToNewest();
    void TryAgain();
    // Something about the other one has changed: a page that is on its way doesn't know it.
    void Outdate();
    void AskNewest();
    Listeners<Shared<JsonChatData>> came; // the newest page, with who the other one is

protected:
    void Created() override;
    void PerFrame() override;

private:
    Routine AskSoon();
    void OnNewest(const Shared<JsonChatData>& page);
    void AskOlder();
    void OnOlder(const Shared<JsonChatData>& page);
    void OnLinked();
    void OnStanding(const bool& isOwn, const Shared<MasterData>&);
    void OnLineChanged(const Shared<ChatLine>& line);
    void OnMoved();
    void ShowAll();
    void CountLines();
    void ShowWithout(int gone); // once so many of the oldest lines are dropped
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void ShowOlder(const Node& row) const;

    Ref<engine::ListView> list_;
    Ref<Node> news;  // there is something new below
    Ref<Node> hello; // nobody has said anything yet
    ChatConversation chat_;
    std::string userId_;
    Shared<JsonChat_User> user_; // none before the first page came
    bool isVip_ = false;         // the other one is VIP
    // The page of the newest lines. Outdated: it is on its way, and may lack something.
    enum class Newest { Here, OnItsWay, Outdated };
    Newest newest_ = Newest::Here;
    bool isAskingOlder_ = false, hasFailed_ = false;
    int heard_ = 0;       // the other one's lines that were brought since the newest page
    int tries_ = 0;       // how often a page that has them was asked for
    bool follows_ = true; // what comes in is brought into sight
    bool hasNew_ = false;
    float offset_ = 0;
};
