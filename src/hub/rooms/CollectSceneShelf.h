// CollectSceneShelf: one tab of the page with the user's rooms. It asks for them when it first shows, and for more
// near its end.
#pragma once

#include "core/util/Latest.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine
class CollectSceneData;
class CollectSceneList;

class CollectSceneItem final : public Behaviour {
    DESCRIBED(CollectSceneItem)

    void Show(const CollectSceneData& room);
    void OnClick();

private:
    // From the template.
    Ref<engine::Picture> Picture;
    Ref<engine::Label> Name, Likes, Visits;
    Ref<Node> Liked, NotLiked;

    std::string room_id;
};

class CollectSceneShelf final : public Behaviour {
    DESCRIBED(CollectSceneShelf)

    void Load(); // the next page, also after a failure
    void OnShut(const std::string& room_id);

    void Created() override;

private:
    void Add(const Shared<CollectSceneList>& page);
    void Fail();
    void Refresh();
    void LoadAnew(); // the server's list has become longer or shorter
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& rows, int index);
    void OnLikes(const std::string& scene_id, const int& likes);
    void RefreshDianZan(const std::string& scene_id, const int& state);

    // From the template.
    bool showsLiked = false;    // not those where the user has been
    Ref<engine::ListView> list; // each row has two rooms
    Ref<Node> Waiting, Empty, Failed;

    List<Shared<CollectSceneData>> rooms_;
    int page_ = 0; // the next one to ask for
    enum class NextPage { Unasked, OnItsWay, Failed, None };
    NextPage next_ = NextPage::Unasked;
    Latest asked_{this};
};
