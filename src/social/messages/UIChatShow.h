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
    // They have, or the user did elsewhere.
    void ChatMessage(const Shared<JsonChatDataList>& message, bool isMine);

    void SendAgain(const Shared<ChatLine>& line); // that was refused

    const std::vector<Shared<ChatLine>>& Lines() const { return chat_.Lines(); }
    void ToNewest();
    void TryAgain();
    // What the page on its way says of them is from before.
    void Outdate() { wasSaidMeanwhile_ = isAskingNewest_; }
    void AskNewest();
    Listeners<Shared<JsonChatData>> came; // the newest page, which has them with it

protected:
    void Created() override;
    void Destroyed() override;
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
    void ShowWithout(int gone); // so many of the oldest lines
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void ShowOlder(const Node& row) const;

    Ref<engine::ListView> list_;
    Ref<Node> news;  // there is something new below
    Ref<Node> hello; // nobody has said anything yet
    ChatConversation chat_;
    std::string userId_;
    Shared<JsonChat_User> user_; // none before the first page came
    bool isVip_ = false;         // they are
    bool isAskingNewest_ = false, isAskingOlder_ = false, hasFailed_ = false;
    bool wasSaidMeanwhile_ = false; // the page that is on its way may lack something
    int heard_ = 0;                 // lines of theirs that were brought since the newest page
    int tries_ = 0;                 // to get one that has them
    bool follows_ = true;           // what comes in is brought into sight
    bool hasNew_ = false;
    float offset_ = 0;
};
