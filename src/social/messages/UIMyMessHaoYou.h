// UIMyMessHaoYou: the page of a private chat: who it is with stands above the lines, and a tap joins them where they
// are.
#pragma once

class FollowButton;
class JsonChatData;
class JsonChatDataList;
class JsonChat_User;
class UIChatInput;
class UIChatShow;
namespace engine {
class Label;
class Picture;
} // namespace engine

class UIMyMessHaoYou final : public Behaviour {
    DESCRIBED(UIMyMessHaoYou)

    void ShowAllList(const std::string& userId);
    void Btn_BackBtn();
    void Btn_userBtn();
    void ZaiXianBtnFun();
    void Gift();

protected:
    void Created() override;
    void Enabled() override;
    void LateFrame() override;

private:
    void OnCame(const Shared<JsonChatData>& page);
    void SetTop();
    void ShowKind();
    void ShowBond();
    void OnFollowed(const std::string& userId, const int& follow);
    void OnFan(const std::string& userId);
    void ChatMessageShow(const Shared<JsonChatDataList>& message);

    std::string userId_;
    Shared<JsonChat_User> mJsonData_User; // none until the first page of all came
    Ref<UIChatShow> mChat;
    Ref<UIChatInput> mChatInput;
    Ref<engine::Picture> Head, img_kuang;
    Ref<engine::Label> Name, Seen, Far;
    Ref<engine::Label> Bond; // how the two follow each other
    Ref<Node> Online, Place, GiftButton;
    Ref<Node> Kind; // a man or a woman, and how old
    Ref<FollowButton> Follow;
};
