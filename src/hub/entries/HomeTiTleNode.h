// HomeTiTleNode: the row of entries below the hub's banners: games, parties, people, as the server lists them.
#pragma once

class HomeTiTleItem;
class HomeTitleData;

class HomeTiTleNode final : public Behaviour {
    DESCRIBED(HomeTiTleNode)

    void ShowHomeTab(const List<Shared<HomeTitleData>>& titles); // once

private:
    // From the template.
    Ref<Node> titleGrid;
    Ref<Node> titleitemobj; // copied for each

    std::vector<Ref<HomeTiTleItem>> homeTiTleItems;
};
