// UIFriendsHomePage: a smaller page about whom FriendsHomePageController knows, on the template UI/FriendsHomePage/Compact:
// they on a stage, who they are, and below it what they made and wrote.
#pragma once

#include "social/homepage/FriendsHomePageController.h"

namespace engine {
class Label;
}
class AvatarStage;
class PersonRow;
class UIFriendsHomePage_ShowList;

class UIFriendsHomePage final : public Behaviour {
    DESCRIBED(UIFriendsHomePage)

    void OnShow(); // once the controller knows whose page it is; again after a failure
    void OnHide(); // clears the stage

    void Btn_BackBtn();
    void Btn_fensi();
    void Btn_guanzhu();

protected:
    void Created() override;

private:
    void OnUser(const Shared<JsonUserInfoData>& user);

    std::string uid_;
    bool isShown_ = false;
    Ref<AvatarStage> Stage;
    Ref<PersonRow> Top;
    Ref<engine::Label> Likes, Fans, Follows;
    Ref<Node> Tabs, Known, Failed;
    Ref<UIFriendsHomePage_ShowList> Sections;
};
