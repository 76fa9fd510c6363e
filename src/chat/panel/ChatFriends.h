// ChatFriends: the friends in a room's chat panel, each with a private channel of their own, and who of them has
// written something that the user hasn't seen yet. It stands at the top of the panel.
#pragma once

class FriendList;

class ChatFriends final : public Behaviour {
    DESCRIBED(ChatFriends)

    void RefreshFriendList();
    void OnCreateItem(const Shared<FriendList>& friend_, bool isSetFirst);
    void OnFriendStateSet(const std::string& userId, bool offline);
    std::string NameOf(const std::string& userId) const;
    void OnChooseItem(const std::string& userId); // to talk with them

    void SetNews(const std::string& userId, bool isNew);
    bool HasNews() const { return !news_.empty(); }

    Listeners<> chosen, newsChanged;

protected:
    void Created() override;

private:
    struct Friend {
        Ref<Node> head;
        std::string name;
    };
    void OnFriends(const List<Shared<FriendList>>& friends);

    Map<std::string, Friend> friId2Item;
    std::vector<std::string> news_; // the ids of those who have written
    Ref<Node> node_friendItem;      // the sample
};
