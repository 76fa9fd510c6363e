// MyCenterView_ShowList: what slides below the header of one's own page.
#pragma once

#include "social/homepage/sections/RoomsSection.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"

namespace engine {
class Icon;
} // namespace engine

class MyCenterView_ShowList final : public UIFriendsHomePage_ShowList {
    DESCRIBED(MyCenterView_ShowList)

    void LableTypeClickFun(HomePageInfoLableType type) override;
    void FriendHomeJump(const std::string& userId) override;
    void OpenGoods(const Shared<GoodBase>& goods) override;

protected:
    std::string TemplateOf(const std::string& section) const override;
};

// One's own rooms. They show what becomes of them: see OwnScenes.
class OwnRoomsSection final : public RoomsSection {
    DESCRIBED(OwnRoomsSection)

protected:
    void Created() override;

private:
    void OnChanged(const Shared<SceneListData>& change);
    void OnDeleted(const Shared<SceneListData>& scene);
};

class MyCenterSceneItem final : public RoomCell {
    DESCRIBED(MyCenterSceneItem)

    void Show(const Shared<SceneListData>& room) override;
    void Enter() override;
    void OpetionViewOpen(); // opens the sheet with all that one can do with it

private:
    Ref<engine::Icon> Sign;
    Ref<engine::Label> Status, Visits;
};
