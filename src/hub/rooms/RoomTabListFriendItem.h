// RoomTabListFriendItem: somebody whom the user may follow with a tap.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class UserRecommendList;

// InitData must come first, as both taps go by userid.
class RoomTabListFriendItem final : public Behaviour {
    DESCRIBED(RoomTabListFriendItem)

    void InitData(const Shared<UserRecommendList>& user);
    void SetActive(bool show) { ThisNode().SetActive(show); }
    void OnClick();
    void ShowPerson();

protected:
    void Created() override;

private:
    // Keeps isguanzhu and the two nodes in step, so change the state only through here.
    void ShowFollow(bool follows);
    void OnFollowed(const std::string& whom, const int& follow);

    Ref<engine::Picture> icon;
    Ref<engine::Label> _name;
    Ref<Node> Follow, Following;
    std::string userid;
    // Already true while the request is still on its way.
    bool isguanzhu = false;
};
