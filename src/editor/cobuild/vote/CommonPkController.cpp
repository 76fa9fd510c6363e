/*
 * Opens the vote page, fetches its pairs, sends the votes and leads on to a scene to paint. A
 * message or a room's kind names the sort of vote; the proxy turns the reply into pages, the model
 * keeps them with the current page and kind, and the view is told whether it can begin. Afterwards
 * BuildOwn or Leave decides where the user goes. hasVoted_ carries the finished vote over the
 * change of scene, so that it isn't held again on arrival.
 */
#include "editor/cobuild/vote/CommonPkController.h"

#include "editor/cobuild/SpecialSceneControl.h"
#include "editor/cobuild/vote/CommonPkView.h"
#include "hub/HomeController.h"
#include "net/http/SharedCall.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomKind.h"
#include "scene/RefreshSceneController.h"
#include "scene/RoomSceneController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommonPkController, brask::uikit::BaseController)
DESCRIBE(CommonPkDataModel, brask::uikit::BaseModel)
DESCRIBE(CommonPkProxy, brask::uikit::BaseProxy)

using brask::uikit::Emvc, brask::uikit::UIManager;

void CommonPkController::Init() {
    BaseController::Init();
    Instance = this;
    commonPkDataModel = Create<CommonPkDataModel>();
    Emvc::Inst()->ModelMgr()->RegisterModel(EnumGameModel::CommonPkDataModel, commonPkDataModel);
    commonPkProxy = Create<CommonPkProxy>();
    Emvc::Inst()->ProxyMgr()->RegisterProxy(EnumgGameProxy::CommonPkProxy, commonPkProxy);
    BindMsg(GameCustomEvent::CommonPK_VIEW, {this, &CommonPkController::OnOpenComonPKVIEW});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &CommonPkController::CloseView});
    BindMsg(GameCustomEvent::OPEN_LOAD_VIEW, {this, [this](const Any&) { CloseView(); }});
    // SetIndex sends this text, which may happen while no page is open.
    commonPkDataModel->BindData("PageCounter",
                                {this, [this](const Any& count) {
                                     if (commonPkView)
                                         commonPkView->UpdataTip(count.As<std::string>());
                                 }});
}

// Some rooms are only a vote, on looks or on films.
void CommonPkController::Register() {
    auto open = [](const Shared<RoomData>& room, bool) {
        const bool isOnFilms = MSceneType(room->room_type) == MSceneType::VIDEO_PK;
        ::SendMessage(GameCustomEvent::CommonPK_VIEW, isOnFilms ? "2+true" : "1+true");
    };
    RoomKind::Add(MSceneType::XXAING_PK, MSceneType::VIDEO_PK, {.enter = open, .isPage = true});
}

void CommonPkController::OnOpenComonPKVIEW(const Any& payload) {
    auto parts = engine::Split(payload.As<std::string>(), "+");
    // "2+true" gives 2 and a list to ask for. Numbers outside 0 to 2 are pulled to the nearest
    // kind, since they index the paths in the model.
    auto kind = PkType(std::clamp(engine::ToInt(parts[0]), 0, 2));
    // After BuildOwn the new scene's Begin sends "0+true+0" and lands here, where the flag leads
    // to the building page instead of a second vote. Reading clears it, so a later visit votes
    // again.
    if (kind == PkType::Scene && std::exchange(hasVoted_, false) &&
        SpecialSceneControl::Instance()->IsThere())
        return SendMessage(GameCustomEvent::CommonBuildSceneView);
    if (kind == PkType::Video)
        *roomdata = HomeController::GetInstance()->roomData;
    Open();
    if (parts.size() > 1 && parts[1] == "true")
        commonPkDataModel->LoadCommonPk(kind, {commonPkView, &CommonPkView::Begin});
    else
        commonPkView->Group_Hide(); // nothing to choose between
}

void CommonPkController::Open() {
    // The old page goes first, as commonPkView can hold just one and the new page would replace
    // it.
    CloseView();
    commonPkView = UIManager::Inst()->PushView(EnumUIView::CommonPkView).As<CommonPkView>();
}

void CommonPkController::CloseView() { UIManager::Close(commonPkView); }

void CommonPkController::Leave() {
    CloseView();
    if (!SpecialSceneControl::Instance()->IsThere()) // opened over a ranking, say
        return HomeController::GetInstance()->StayOut();
    // The visit is closed before the way home, so that camera and avatar are back in place by
    // then.
    SpecialSceneControl::Instance()->Close();
    HomeController::GetInstance()->BackHome();
}

// Who voted outside of such a scene goes to one first.
void CommonPkController::BuildOwn() {
    if (SpecialSceneControl::Instance()->IsThere()) {
        CloseView();
        return SendMessage(GameCustomEvent::CommonBuildSceneView);
    }
    auto found = [this](const Json& reply) {
        // Set before the change of scene, because that change brings the message which reads it.
        hasVoted_ = true;
        RoomSceneController::GetInstance()->RankToRefreshScene(
            reply["room_data"], {this, &CommonPkController::CloseView});
    };
    RoomDoors::Ask(PROTOCOLS::roomDataByRoomType, {{"room_type", int(MSceneType::GONGBUILD)}},
                   Callback<Json>(this, found), {this, &CommonPkController::Leave});
}

// -- The list and the votes --------------------------------------------------------------------------------------

void CommonPkProxy::GetPKLIST(const std::string& path, const Callback<Pages>& done) {
    // Serves for success and failure alike: a reply without pk_list gives no pages, and the page
    // still gets its answer.
    auto read = [=](const Json& reply) {
        Pages pages;
        for (const Json& page : reply["pk_list"].Items())
            pages.push_back(SharedCall::Rows<PkList>(page));
        done(pages);
    };
    SharedCall::Ask(path, {}, Callback<Json>(this, read), Callback<Json>(this, read),
                    Asking::Quiet); // the page has a sign of its own
}

void CommonPkDataModel::LoadCommonPk(PkType kind, const Callback<bool>& done) {
    // In the order of PkType's numbers, as are the paths in UpdataData. A further kind needs an
    // entry in both and a wider range in OnOpenComonPKVIEW.
    constexpr const char* paths[] = {PROTOCOLS::roomPkData, PROTOCOLS::roomPkDataMould,
                                     PROTOCOLS::roomPkDataVideo};
    // Makes earlier requests unwanted, so that a slow reply can't replace the pages and kind of a
    // newer one.
    asked_.Next();
    auto came = [=, this](const CommonPkProxy::Pages& pages) {
        pkClasses = pages;
        typeid_ = kind;
        // True for exactly three pages of two works; sizes 2, 2, 1 give false. UpdataData indexes
        // pages and pairs without a test and relies on this answer.
        done(pages.size() == PageCount &&
             std::ranges::all_of(pages, [](const auto& pair) { return pair.size() == 2; }));
    };
    CommonPkController::Instance->commonPkProxy->GetPKLIST(paths[int(kind)], asked_.IfWanted(came));
}

void CommonPkDataModel::SetIndex(int page) {
    currenid = page;
    // Pages count from 0 but are shown from 1: page 0 reads 1/3.
    UpdateData("PageCounter", Format("<color=#ffb400>{0}</color>/<color=#ffffff>{1}</color>",
                                     page + 1, PageCount));
}

void CommonPkDataModel::UpdataData(int chosen, const Callback<Json>& done,
                                   const Callback<Json>& failed) {
    constexpr const char* paths[] = {PROTOCOLS::roomPkSelect, PROTOCOLS::roomPkSelectMould,
                                     PROTOCOLS::roomPkSelectVideo};
    // The pair is that of the last SetIndex. Both works are sent along with the chosen one: with
    // `chosen` 1, pk_s equals pk_b.
    const auto& pair = pkClasses[std::size_t(currenid)];
    SharedCall::Ask(paths[int(typeid_)],
                    {{"pk_a", pair[0]->Id(typeid_)},
                     {"pk_b", pair[1]->Id(typeid_)},
                     {"pk_s", pair[std::size_t(chosen)]->Id(typeid_)}},
                    done, failed);
}
