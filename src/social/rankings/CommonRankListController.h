// CommonRankListController: the page of who leads a contest of rooms, looks or films:
//
//   SendMessage(GameCustomEvent::RankingListView, "0+" + sceneId); // RankView::Kind; of looks and films the album's id
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"
#include "ui/stack/PageChain.h"

class RankView;

class CommonRankListDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(CommonRankListDataModel)

    static void RankListRequst(int kind, const std::string& id, const Callback<Json>& done,
                               const Callback<Json>& refused);
    static Shared<RankView> OwnEntry(int kind, const Json& rank); // the user's, of the reply
};

class CommonRankListProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(CommonRankListProxy)
};

class CommonRankListView final : public brask::uikit::BaseView {
    DESCRIBED(CommonRankListView)
    CommonRankListView() : BaseView({.mPrefabPath = "RankingList/RankingList"}) {}

    void OnCreate() override;
};

class CommonRankListController final : public brask::uikit::BaseController {
    DESCRIBED(CommonRankListController)

    static Ref<CommonRankListController> GetInstance() { return instance; }

    void Init() override;
    void Close();

private:
    void Open(const Any& contest);

    static inline Ref<CommonRankListController> instance;
    brask::uikit::PageChain<CommonRankListView> lists_;
};
