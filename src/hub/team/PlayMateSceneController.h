// PlayMateSceneController: the page on which who leads a team chooses where it goes.
#pragma once

#include "hub/rooms/CollectSceneData.h"
#include "hub/team/PlayMateChoice.h"
#include "ui/lists/ListPages.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

// Holds the scenes that a team's leader can pick from, in one set of pages per origin, so that the
// hot list and the recent one grow apart from each other. A list asks for more through the
// controller's RefreshNextPage; the proxy's request names the origin and the page. Forget empties
// the model, which drops the pages of both origins at once.
enum class PlayMateSceneOrigin { Hot = 1, Recent };

class PlayMateSceneDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(PlayMateSceneDataModel)
    using Pages = ListPages<CollectSceneData>;

    // The first request for an origin creates its empty Pages, so callers need no check. Adding
    // another origin leaves the reference valid, as std::map doesn't move its elements, but
    // ClearPlayMateSceneData ends it.
    Pages& PagesOf(PlayMateSceneOrigin origin) { return mPlayMateSceneSourceDic[int(origin)]; }
    void ClearPlayMateSceneData() { mPlayMateSceneSourceDic.clear(); }

private:
    std::map<int, Pages> mPlayMateSceneSourceDic;
};

class PlayMateSceneProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(PlayMateSceneProxy)

    static void Ask(PlayMateSceneOrigin origin, int page, const Callback<Json>& done,
                    const Callback<Json>& failed);
};

class PlayMateSceneView final : public brask::uikit::BaseView {
    DESCRIBED(PlayMateSceneView)
    PlayMateSceneView()
        : BaseView({.mPrefabPath = "PlayMateScene/UIPlayMateScene",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};

class PlayMateSceneController final : public PlayMateChoice {
    DESCRIBED(PlayMateSceneController)

    static Ref<PlayMateSceneController> GetInstance() { return instance; }
    Ref<PlayMateSceneDataModel> mDataModel() const;

    void Init() override;
    // The next page of a list, unless it is there already. `done` hears that it came, or false.
    void RefreshNextPage(PlayMateSceneOrigin origin, const Callback<bool>& done);

private:
    void Forget() override { mDataModel()->ClearPlayMateSceneData(); }

    static inline Ref<PlayMateSceneController> instance;
};
