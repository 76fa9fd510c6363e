// FindFriendsController: one friend to choose, for a gift say. Who opens it hears whom:
//
//   Watcher::On(FindFriendsController::GiftVipMaster, {this, &GiftVipWindow::OnChosen});
//   SendMessage(GameCustomEvent::FindFriendsView_Open, List<Text>{userId}); // who is chosen already, if anybody
#pragma once

#include "core/events/Watcher.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class FindFriendsList;
class MasterData;

class FindFriendsView final : public brask::uikit::BaseView {
    DESCRIBED(FindFriendsView)
    FindFriendsView()
        : BaseView(
              {.mPrefabPath = "FindFriend/FindFriendsView", .mRootNodeLayer = UILayer::System}) {}

    void SetData(const std::string& chosen);
    void OnCreate() override;

private:
    Ref<FindFriendsList> People() const;
    void ShowChosen();
    void Confirm();
};

class FindFriendsController final : public brask::uikit::BaseController {
    DESCRIBED(FindFriendsController)

    static constexpr Event<Shared<MasterData>> GiftVipMaster{"GiftVipMaster"};

    static Ref<FindFriendsController> Instance() { return instance; }

    void Init() override;
    void OpenView(const Any& chosen);
    void Close();

private:
    static inline Ref<FindFriendsController> instance;
    Ref<FindFriendsView> view;
};
