/*
 * Opens a ranking page for a contest named in a message, and supplies the page with its data. Open
 * takes the kind and id out of the text and hands them to the page's RankListScrollView, which
 * comes back to RankListRequst for the reply and to OwnEntry for the user's part of it.
 */
#include "social/rankings/CommonRankListController.h"

#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "net/http/SharedCall.h"
#include "social/CloseForRooms.h"
#include "social/rankings/RankListScrollView.h"
#include "ui/mvc/EnumUIView.h"

DESCRIBE(CommonRankListDataModel, brask::uikit::BaseModel)
DESCRIBE(CommonRankListProxy, brask::uikit::BaseProxy)
DESCRIBE(CommonRankListView, brask::uikit::BaseView)
DESCRIBE(CommonRankListController, brask::uikit::BaseController)

// -- What the server says ------------------------------------------------------------------------------------------

// By RankView::Kind: where to ask, what the contest's id is called there, and how the names of the user's own values begin.
static constexpr struct {
    // The kind is the index, so the rows must stay in the order of RankView::Kind, and a new kind
    // needs a row here.
    const char *path, *id, *own;
} Kinds[] = {{"scene/scenePkRank/", "scene_id", "scene"},
             {"user/mouldPkRank/", "album_id", "mould"},
             {"user/videoPkRank/", "album_id", "video"}};

void CommonRankListDataModel::RankListRequst(int kind, const std::string& id,
                                             const Callback<Json>& done,
                                             const Callback<Json>& refused) {
    SharedCall::Ask(Kinds[kind].path, {{Kinds[kind].id, id}}, done, refused);
}

Shared<RankView> CommonRankListDataModel::OwnEntry(int kind, const Json& rank) {
    auto own = engine::FromJson<RankView>(rank);
    // The result is never null, even if the reply has nothing readable about the user.
    if (!own)
        own = Create<RankView>();
    // For a scene this reads "scene_score" and "scene_rank".
    std::string name = Kinds[kind].own;
    own->scene_score = rank[name + "_score"].AsDouble();
    own->ranking = rank[name + "_rank"].AsInt();
    own->type_id = kind;
    const auto& user = *MainAccountData::Instance()->userBase;
    // Filled from the account, since RankItem shows an entry without a master as an empty place.
    own->master = Create<MasterData>();
    own->master->user_id = user.user_id;
    own->master->nickname = user.nickname;
    own->master->avatar = user.avatar;
    return own;
}

// -- The page ------------------------------------------------------------------------------------------------------

void CommonRankListView::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->Find("Top/Back")
        ->Get<engine::Button>()
        ->clicked.Add({CommonRankListController::GetInstance(), &CommonRankListController::Close});
}

void CommonRankListController::Init() {
    BaseController::Init();
    // The page's back button gets its target from GetInstance, so this must be set before a page
    // opens.
    instance = this;
    BindMsg(GameCustomEvent::RankingListView, {this, &CommonRankListController::Open});
    CloseForRooms(*this, {this, [this] { lists_.CloseAll(); }});
}

void CommonRankListController::Open(const Any& contest) {
    auto parts = engine::Split(contest.As<std::string>(), "+");
    lists_.Open(EnumUIView::CommonRankListView);
    auto list = lists_.Last();
    if (!list)
        return;
    // "0+15" gives Scene and the id "15". Any first part but "0" and "1" means Video, and without
    // a "+" the id is empty.
    int kind = parts[0] == "0"   ? RankView::Scene
               : parts[0] == "1" ? RankView::Mould
                                 : RankView::Video;
    list->Frame()->Get<RankListScrollView>()->Load(kind, parts.size() > 1 ? parts[1] : "");
}

void CommonRankListController::Close() { lists_.Close(); }
