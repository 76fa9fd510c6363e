// PersonRow: somebody in a list of people, on the template UI/People/person-row. A tap opens their page.
//
//   row->Get<PersonRow>()->Show({.id = fan->user_id, .name = fan->nickname, .follow = fan->follow});
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class FollowButton;

class PersonRow final : public Behaviour {
    DESCRIBED(PersonRow)

    struct Person {
        std::string id, name, avatar;
        std::string more;  // stands below the name
        int fans_num = -1; // stands below the name when `more` is empty
        int gender = 0;    // shows beside the head, if it is known
        bool isOnline = false;
        int follow = -1;      // as in MasterData; below 0 there is no button for it
        int source = 0;       // of a follow; see MakingFriendProxy
        bool canChat = false; // shows a button to chat
        bool canPin = false;  // shows a button to pin, on pages that have one
    };
    void Show(const Person& person);
    void OpenPage();
    void Chat();
    void PutToTop(); // of a PeopleList

protected:
    void Created() override;

private:
    void ShowName();
    void ShowMore();
    void OnFollowed(const std::string& whom, const int& follow);
    void OnTold(const std::string& whom, const std::string& name, const std::string& head);

    Person person_;
    Ref<engine::Picture> Head;
    Ref<Node> Online, Kind, ChatButton, Pin;
    Ref<engine::Label> Name, More;
    Ref<FollowButton> Follow;
};
