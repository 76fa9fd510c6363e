// UIFriendsHomePage_ShowList: what slides below the header of somebody's page: for each of its tabs a group of sections,
// one below the other. Its template stands in the column that the page scrolls:
//
//   /Sections: {use: UI/FriendsHomePage/Sections}
//   Sections->OnShow(page);                                         once the page knows whose it is; begins with About
//   Sections->LableTypeClickFun(HomePageInfoLableType::Fans);       a tab was tapped
#pragma once

#include "social/homepage/FriendsHomePageController.h"

class GoodBase;
class JsonUserInfoData;
class PersonPage;
class UIHomePageItemBase;

class UIFriendsHomePage_ShowList : public Behaviour {
public:
    DESCRIBED(UIFriendsHomePage_ShowList)

    // Called again when the page is about somebody else, or the person may have changed.
    void OnShow(const Ref<PersonPage>& homePageView);
    void ShowFor(const std::string& userId, const Shared<JsonUserInfoData>& person);
    virtual void LableTypeClickFun(HomePageInfoLableType type);
    void Renew(const Shared<JsonUserInfoData>& person); // newer data about the same person

    // What a tap in a section opens.
    virtual void FriendHomeJump(const std::string& userId);
    virtual void OpenGoods(const Shared<GoodBase>& goods);

    const std::string& UserId() const { return userId_; } // whose page it is
    const Shared<JsonUserInfoData>& Person() const { return person_; }

protected:
    virtual std::string TemplateOf(const std::string& section) const;

private:
    void ClearOtherItem();
    void CreateItem(const std::string& name);
    void ShowReady();
    void KeepTabsInPlace();

    float headHeight = 270; // of what the page keeps above the sections once they are pulled up

    std::string userId_;
    Shared<JsonUserInfoData> person_;
    enum class State { Waiting, Shows, HasNothing };
    struct Section {
        Ref<Node> node;
        State state = State::Waiting;
    };
    std::vector<Section> sections_; // of the tab, from the top
    Ref<Node> Waiting;              // the sign that more comes, below the sections that show
};
