// PersonPage: a page about somebody. They stand on their stage, and a white page slides up over it until its tabs stick
// below the name. Somebody's page (UIFriendsHomePageView) and one's own (MyCenterView) are both built on it and on its
// template UI/People/PersonPage; what slides below the tabs is UIFriendsHomePage_ShowList's.
#pragma once

#include "engine/scene/Tween.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/homepage/FriendsHomePageController.h"

namespace engine {
class CanvasGroup;
class Label;
class Picture;
class ScrollView;
} // namespace engine
class AvatarStage;
class PersonHead;
class UIFriendsHomePage_ShowList;

class PersonPage : public Behaviour {
public:
    DESCRIBED(PersonPage)

    std::string uid;                            // whose page it is
    Shared<JsonUserInfoData> mJsonUserInfoData; // none until it came

    // Does what a tap on its tab would: marks the tab, and shows its group below. Works also before the person is
    // known.
    void ChangeLable(HomePageInfoLableType lable);
    void Begin(); // with the first tab, and the stage in sight

    Ref<engine::ScrollView> List;
    Ref<AvatarStage> Stage;
    Ref<PersonHead> Page;
    Ref<UIFriendsHomePage_ShowList> Sections;

protected:
    void Created() override;

    void ShowUser(const Shared<JsonUserInfoData>& user);
    void ShowOpen(bool isOpen);     // false: nothing but who it is
    void PullUp();                  // until the tabs stick below the name
    void ShowPageLikes(bool shows); // of the person, not of posts; hidden if there are none
    bool IsOpen() const { return isOpen_; }

    Ref<Node> Shape; // stands there until the avatar does

private:
    void SizeStage();
    void Place(const Vector2&);
    float TabsTop() const; // how far below the page's top they begin
    void ShowStage(bool isInSight);
    void OnPostLiked(const std::string& author, const int& change);
    void OnTab(HomePageInfoLableType lable, bool isOn);

    Ref<Node> Over, PageLikes, Room, TabsPlace, Tabs, Edge, Labels, Below;
    Ref<engine::CanvasGroup> TopBar;
    Ref<engine::Picture> BarHead;
    Ref<engine::Label> BarName;
    engine::Tween slide_;                                       // of PullUp
    HomePageInfoLableType first_ = HomePageInfoLableType::None; // of its tabs, if not the first
    bool isOpen_ = false;
};
