// CollectSceneShelf: one tab of the page with the user's rooms. It asks for them when it first shows, and for more
// near its end.
#pragma once

#include "ui/lists/UniversityLoopDataItem.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class CollectSceneData;
class CollectSceneList;
class UniversityLoopDataGirdScrollView;

class CollectSceneItem final : public UniversityLoopDataItem {
    DESCRIBED(CollectSceneItem)

    void SetItemData(const Any& itemData, int itemIndex) override;
    void OnClick();

private:
    // From the template.
    Ref<engine::Picture> Picture;
    Ref<engine::Label> Name, Likes, Visits;
    Ref<Node> Liked, NotLiked;
};

class CollectSceneShelf final : public Behaviour {
    DESCRIBED(CollectSceneShelf)

    void Load(); // the next page, also after a failure

    void Created() override;
    void Destroyed() override;

private:
    void Show(const Shared<CollectSceneList>& page);
    void Fail();
    void LoadNearEnd(const Vector2&);
    void RefreshDianZan(const std::string& scene_id, const int& state);
    Shared<CollectSceneData> Find(const std::string& scene_id) const;

    // From the template.
    bool showsLiked = false; // not those where the user has been
    Ref<UniversityLoopDataGirdScrollView> list;
    Ref<Node> Waiting, Empty, Failed;

    List<Shared<CollectSceneData>> rooms_;
    int page_ = 0; // the next one
    bool isLoading_ = false, isNeedToLoad_ = false;
};
