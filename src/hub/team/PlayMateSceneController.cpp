/*
 * Fetches lists of rooms page by page, one list for each origin, and keeps them in the data model.
 * RefreshNextPage reads there how far a list has come, asks the proxy for the page after it and
 * adds the rows when they arrive. Its callback gets true when the list can be shown and false when
 * the request or its reply failed.
 */
#include "hub/team/PlayMateSceneController.h"

#include "net/http/SharedCall.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(PlayMateSceneDataModel, brask::uikit::BaseModel)
DESCRIBE(PlayMateSceneProxy, brask::uikit::BaseProxy)
DESCRIBE(PlayMateSceneView, brask::uikit::BaseView)
DESCRIBE(PlayMateSceneController, PlayMateChoice)

void PlayMateSceneProxy::Ask(PlayMateSceneOrigin origin, int page, const Callback<Json>& done,
                             const Callback<Json>& failed) {
    constexpr int rows = 15;
    SharedCall::Ask(origin == PlayMateSceneOrigin::Hot ? PROTOCOLS::room_roomHotForTeam
                                                       : PROTOCOLS::userRoomJoinList,
                    {{"page", page}, {"pageSize", rows}}, done, failed, Asking::Quiet);
}

void PlayMateSceneController::Init() {
    PlayMateChoice::Init();
    instance = this;
    Bind(EnumUIView::PlayMateSceneView, GameCustomEvent::OPEN_PlayMateScene_VIEW,
         GameCustomEvent::CLOSE_PlayMateScene_VIEW);
}

Ref<PlayMateSceneDataModel> PlayMateSceneController::mDataModel() const {
    return const_cast<PlayMateSceneController*>(this)
        ->GetModel(EnumGameModel::PlayMateSceneDataModel)
        .As<PlayMateSceneDataModel>();
}

void PlayMateSceneController::RefreshNextPage(PlayMateSceneOrigin origin,
                                              const Callback<bool>& done) {
    auto& pages = mDataModel()->PagesOf(origin);
    // Nothing is asked once the list is complete, but the caller still gets its answer.
    if (pages.isComplete)
        return done(true);
    auto came = [=, this, page = pages.page](const Json& reply) {
        const Json& list = reply["scene_list"];
        // Page stays as it was after a bad reply, so the next call asks for the same page again.
        if (!list["list"].IsArray() &&
            !list["list"].IsNull()) // some servers leave out what is empty
            return done(false);
        auto& now = mDataModel()->PagesOf(origin);
        // Two calls made at page 2 both ask for page 3. The first reply finds 2 and adds its rows,
        // which moves the count to 3; the second no longer matches, so its rows aren't added
        // twice, yet its caller still hears true.
        if (now.page == page) // came already, or the lists were forgotten
            now.Add(SharedCall::Rows<CollectSceneData>(list["list"]), list["total"].AsInt(),
                    &CollectSceneData::room_id);
        done(true);
    };
    PlayMateSceneProxy::Ask(origin, pages.page + 1, {this, came},
                            [done](const Json&) { done(false); });
}
