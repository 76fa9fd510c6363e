/*
 * Loads the ranking of one contest and shows the best three apart, the others in a list and the
 * user's own entry. Load clears the page and calls Again, whose reply goes to SceneRank. That
 * numbers the entries and gives them to OnClick, which keeps them in CommonList for the list's
 * rows. The items call back to ShowLarge and OpenPerson.
 */
#include "social/rankings/RankListScrollView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/rankings/CommonRankListController.h"
#include "social/rankings/RankItem.h"
#include "social/rankings/VideoSet.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(RankListScrollView, Behaviour,
         FIELDS(Title, First, Second, Third, Me, Others, Join, Score, Failed, play),
         METHODS(Again, TakePart))

constexpr int Best = 3; // stand above the list

void RankListScrollView::Load(int kind, const std::string& id) {
    typeid_ = kind;
    id_ = id;
    play->Close();
    static constexpr const char* titles[] = {"房间排行", "形象排行",
                                             "影片排行"}; // by RankView::Kind
    ShowTranslated(Title, titles[kind]);
    // Empties the places and the list, so the previous contest isn't seen while this one loads.
    OnClick({});
    // Stays hidden until a reply brings the user's entry, also if the request fails.
    Me->ThisNode().SetActive(false);
    Again();
}

void RankListScrollView::Again() {
    Failed->SetActive(false);
    // Comes before the two callbacks are wrapped, so that both belong to the new request.
    asked_.Next();
    auto refused = [this](const Json&) { Failed->SetActive(true); };
    CommonRankListDataModel::RankListRequst(typeid_, id_,
                                            asked_.IfWanted(this, &RankListScrollView::SceneRank),
                                            asked_.IfWanted(refused));
}

void RankListScrollView::SceneRank(const Json& reply) {
    auto entries = SharedCall::Rows<RankView>(reply["rank"]["rank_list"]);
    for (int place = 0; const auto& entry : entries) {
        // RankItem needs both values: the kind for shape and picture, the ranking for its label
        // and for opening the entry. Places follow the order of the reply, starting at 1.
        entry->type_id = typeid_;
        entry->ranking = ++place;
    }
    OnClick(entries);
    ShowBest();
    // The user's place is read from the reply, not looked up in the list, as they may not be in
    // it.
    auto own = CommonRankListDataModel::OwnEntry(typeid_, reply["rank"]);
    Me->ThisNode().SetActive(true);
    Me->SetItemData(own);
    Score->SetActive(own->ranking > 0);
    Join->SetActive(own->ranking <= 0);
}

void RankListScrollView::OnClick(const List<Shared<RankView>>& rankViews) {
    CommonList = rankViews;
    const Ref<RankItem> best[Best] = {First, Second, Third};
    // With two entries Third gets null and is shown as an empty place.
    for (std::size_t i = 0; i < Best; ++i)
        best[i]->SetItemData(i < CommonList.size() ? CommonList[i] : nullptr);
    // Ten entries leave seven for the list; two would give -1, which becomes 0 and hides it.
    int others = std::max(0, int(CommonList.size()) - Best);
    Others->ThisNode().SetActive(others > 0);
    Others->Start(others, this, &RankListScrollView::OnGetItemByIndex);
}

Ref<engine::ListRow> RankListScrollView::OnGetItemByIndex(const Ref<engine::ListView>& list,
                                                          int index) {
    // Row 0 is CommonList[3], the fourth place.
    auto place = std::size_t(index + Best);
    if (index < 0 || place >= CommonList.size())
        return {};
    auto row = list->NewRow("RankItem");
    row->Get<RankItem>()->SetItemData(CommonList[place]);
    return row;
}

// They come up one after the other.
void RankListScrollView::ShowBest() {
    constexpr float time = 0.42f, pause = 0.16f;
    // Third starts at once, Second after 0.16 and First after 0.32 seconds, so all stand after
    // 0.74.
    for (float delay = 0; const auto& item : {Third, Second, First}) {
        Node& node = item->ThisNode();
        // A tween left from an earlier reply would go on changing the same scale.
        engine::KillTweens(&node);
        node.SetLocalScale({0, 0, 1});
        engine::ScaleTo(&node, Vector3::One, time, engine::Ease::OutBack).SetDelay(delay);
        delay += pause;
    }
}

void RankListScrollView::ShowLarge(const Shared<RankView>& entry) { play->Show(entry); }

void RankListScrollView::OpenPerson(const std::string& userId) {
    play->Close(); // its film would go on
    UIMyCenterCtr::GetInstance()->OpenFriend(userId);
}

// The contest's own page; of rooms it also wants to know which list to begin with.
void RankListScrollView::TakePart() {
    // A scene sends "0+true+0", a look "1+true".
    SendMessage(GameCustomEvent::CommonPK_VIEW,
                ToText(typeid_) + (typeid_ == RankView::Scene ? "+true+0" : "+true"));
}
