// RankListScrollView: who leads a contest: the best three, all others in a list, and the user's own place below. A page
// that has the template UI/RankingList/Ranks shows one with Load.
#pragma once

#include "core/util/Latest.h"
#include "social/rankings/RankView.h"

namespace engine {
class Label;
class ListRow;
class ListView;
} // namespace engine
class RankItem;
class VideoSet;

class RankListScrollView final : public Behaviour {
    DESCRIBED(RankListScrollView)

    void Load(int kind, const std::string& id); // of a contest; see CommonRankListDataModel
    void ShowLarge(const Shared<RankView>& entry);
    void OpenPerson(const std::string& userId);

    void Again(); // tries again after a refusal
    void TakePart();

private:
    void SceneRank(const Json& reply);
    void OnClick(const List<Shared<RankView>>& rankViews);
    void ShowBest();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    int typeid_ = 0;
    Latest asked_{this};
    std::string id_;
    List<Shared<RankView>> CommonList;

    // From the template.
    Ref<engine::Label> Title;
    Ref<RankItem> First, Second, Third, Me;
    Ref<engine::ListView> Others;
    Ref<Node> Join, Score, Failed;
    Ref<VideoSet> play;
};
