// MakingFriendController: a page with the user's fans, to follow them back, and a search for others.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseView.h"

// Holds nothing of its own; the people live in the view's two PeopleLists.
class MakingFriendDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(MakingFriendDataModel)
};

class MakingFriendView final : public brask::uikit::BaseView {
    DESCRIBED(MakingFriendView)
    MakingFriendView()
        : BaseView(
              {.mPrefabPath = "MakingFriends/MakingFriend", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void OnActive() override;

private:
    // Swaps the fans for the search results, depending on whether the text is empty.
    void OnType(const std::string& text);
};

class MakingFriendController final : public brask::uikit::BaseController {
    DESCRIBED(MakingFriendController)

    static Ref<MakingFriendController> Instance() { return instance; }

    void Init() override;
    void Close();

private:
    void OnOpen();

    // Empty until Init has run, and the view's Back button takes its target from here.
    static inline Ref<MakingFriendController> instance;
    // The same reference goes to UIManager for opening and for closing.
    Ref<MakingFriendView> makingFriendView;
};
