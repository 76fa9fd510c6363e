// RoomTabItem: a block with a row of rooms. Pulled past its end, the row opens the page with all of them.
#pragma once

#include "hub/rooms/RoomTabBlock.h"
#include "net/http/UntilThere.h"

class MainScrollRectHorizontal;
class UserRecommendList;

class RoomTabItem : public RoomTabBlock {
    DESCRIBED(RoomTabItem)

    void SetData(const Shared<HomeTabList>& tab) override;

    void Created() override;
    void Enabled() override;

protected:
    void LetGo() override;
    virtual float FarEnough() const { return 1.3f; } // of the way to its end

private:
    void OnDrag();
    void MainBannerJumpUgc(); // a banner leads to what users built

    Ref<MainScrollRectHorizontal> mainScrollRectHorizontal;
};

// The parties.
class RoomTabPartyItem : public RoomTabItem {
    DESCRIBED(RoomTabPartyItem)

protected:
    float FarEnough() const override { return 1.1f; }
};

// Where friends are; while they are nowhere, people to follow.
class RoomTabFriendItem final : public RoomTabPartyItem {
    DESCRIBED(RoomTabFriendItem)

    void SetData(const Shared<HomeTabList>& tab) override;

private:
    void ShowFriends(const List<Shared<UserRecommendList>>& users);

    // From the template: what shows in the one case, and in the other.
    Ref<Node> people;
    std::vector<Ref<Node>> rooms;

    UntilThere users_{this};
};
