// FanAndFollowView: whom somebody follows, or who follows them, and how many; a part for pages that have more than that.
//
//   /People: {use: UI/FriendsHomePage/FanAndFollow}
//   People->SetBtn(true, userId); // their fans
#pragma once

#include "server/AskedPerson.h"

namespace engine {
class InputField;
class Label;
class Toggle;
} // namespace engine
class JsonUserInfoData;
class PeopleList;

class FanAndFollowView final : public Behaviour {
    DESCRIBED(FanAndFollowView)

    void SetBtn(bool isFan, const std::string& userId);
    void ShowFans(const bool& areFans);   // their fans, or whom they follow
    void Search(const std::string& name); // among whom the user follows
    void ChangeGuanZhuIndex(const int& order);

protected:
    void Created() override;

private:
    void OnUser(const Shared<JsonUserInfoData>& user);
    void TextChangeFun();
    void OnFollowed(const std::string&, const int&) { whose_.Ask(userId); }
    void OnFan(const std::string&) { whose_.Ask(userId); }

    std::string userId;
    bool isFan_ = false;
    Shared<JsonUserInfoData> user_; // none until it came
    Ref<engine::Label> txt_num;
    Ref<engine::Toggle> Follows, Fans;
    Ref<engine::InputField> SearchName;
    Ref<Node> Order;
    Ref<PeopleList> People;
    AskedPerson whose_{this, {this, &FanAndFollowView::OnUser}};
};
