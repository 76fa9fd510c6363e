// UIPlayMate: the page of the user's team: who is in it, where it wants to go, and what they say.
#pragma once

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

class UIPlayMate final : public Behaviour {
    DESCRIBED(UIPlayMate)

    void Hide();
    void Leave();
    void ChangeScene();
    void Recruit(); // asks the world who comes along
    void Share();
    void OpenGroup(); // the players' group at another service
    void PlayNow();

protected:
    void Created() override;

private:
    void PM_UpdateTeamData_UserFun();
    void PM_UpdateTeamData_SceneFun();

    Ref<Node> friendnode; // its children are the members' places, the first one is the user's
    Ref<Node> scenenameplane;
    Ref<engine::Picture> Door;
    // The first two: the name before and the present one.
    Ref<engine::Label> scenename0, scenename1, ReadyCount;
    Ref<engine::Button> sceneBtn, GroupBtn, PlayNowBtn;
    double recruited_ = -1; // when the world was asked last
};

// A member's place.
class UIPlayMate_Center_FriendItem final : public Behaviour {
    DESCRIBED(UIPlayMate_Center_FriendItem)

    void EnterItem(const std::string& nick, const std::string& icon, const std::string& userid,
                   const std::string& master, bool prepare);
    void ExitItem(); // nobody stands there
    void OnTap();    // opens the member's menu, or asks whom to invite
    bool IsOf(const std::string& userId) const { return mUserId == userId; }

private:
    void SetUser(const std::string& userId);

    Ref<engine::Picture> Icon;
    Ref<engine::Label> Nick;
    Ref<Node> Normal, HuangGuan, Prepare, NoPrepare; // free; crown; ready or not
    std::string mUserId, name_;
};
