#include "hub/team/PlayMateSceneController.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "server/calls/SharedCall.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PlayMateSceneDataModel, brask::uikit::BaseModel)
DESCRIBE(PlayMateSceneProxy, brask::uikit::BaseProxy)
DESCRIBE(PlayMateSceneView, brask::uikit::BaseView)
DESCRIBE(PlayMateSceneController, brask::uikit::BaseController)

using brask::events::GameCustomEvent;
using brask::uikit::UIManager;

void PlayMateSceneView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "PlayMateScene/UIPlayMateScene";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}

void PlayMateSceneView::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->FindDeep("Back")->Get<engine::Button>()->clicked.Add(
        {this, [this] { SendMessage(GameCustomEvent::CLOSE_PlayMateScene_VIEW); }});
}

void PlayMateSceneProxy::Ask(PlayMateSceneOrigin origin, int page, const Callback<Json>& done,
                             const Callback<Json>& failed) {
    constexpr int rows = 15;
    SharedCall::Ask(origin == PlayMateSceneOrigin::Hot ? PROTOCOLS::room_roomHotForTeam
                                                       : PROTOCOLS::userRoomJoinList,
                    {{"page", page}, {"pageSize", rows}}, done, failed, Asking::Quiet);
}

void PlayMateSceneController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_PlayMateScene_VIEW, {this, &PlayMateSceneController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PlayMateScene_VIEW,
            {this, &PlayMateSceneController::OnCloseView});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &PlayMateSceneController::OnCloseView});
}

Ref<PlayMateSceneDataModel> PlayMateSceneController::mDataModel() const {
    return const_cast<PlayMateSceneController*>(this)
        ->GetModel(EnumGameModel::PlayMateSceneDataModel)
        .As<PlayMateSceneDataModel>();
}

void PlayMateSceneController::OnOpenView() {
    if (!mView)
        mView = UIManager::Inst()->PushView(EnumUIView::PlayMateSceneView).As<PlayMateSceneView>();
}
void PlayMateSceneController::OnCloseView() {
    if (mView)
        UIManager::Inst()->CloseView(std::exchange(mView, nullptr));
}

void PlayMateSceneController::RefreshNextPage(PlayMateSceneOrigin origin,
                                              const Callback<bool>& done) {
    auto& pages = mDataModel()->PagesOf(origin);
    if (pages.isComplete)
        return done(true);
    auto came = [=, this, page = pages.page](const Json& reply) {
        const Json& list = reply["scene_list"];
        auto& now = mDataModel()->PagesOf(origin);
        if (now.page == page) // asked for twice, or forgotten meanwhile
            now.Add(SharedCall::Rows<CollectSceneData>(list["list"]), list["total"].AsInt());
        done(true);
    };
    PlayMateSceneProxy::Ask(origin, pages.page + 1, {this, came},
                            [done](const Json&) { done(false); });
}
