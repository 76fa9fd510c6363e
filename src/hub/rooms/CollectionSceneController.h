// CollectionSceneController: the page with the rooms that the user has been to, and those that the user likes.
//
//   SendMessage(GameCustomEvent::ON_COLLECTIONSCENE_OPEN);
#pragma once

#include "ui/mvc/BaseController.h"

class CollectSceneList;
class CollectionSceneView;

class CollectionSceneController final : public brask::uikit::BaseController {
    DESCRIBED(CollectionSceneController)

    static Ref<CollectionSceneController> Instance() { return instance; }

    void Init() override;
    static void SceneTo(const std::string& room_id, const Callback<>& shut = {});

    // A page of rooms, from 0.
    using Rooms = Callback<Shared<CollectSceneList>>;
    static void ResSceneBeenList(int page, const Rooms& act, const Callback<>& failed);
    static void ResSceneLikeList(int page, const Rooms& act, const Callback<>& failed);
    static constexpr int pageLenth = 15;

    void SetCloseCall(const Callback<>& action) { mCloseCall = action; } // once

private:
    void OnOpenCollectView();
    void OnCloseView();

    static inline Ref<CollectionSceneController> instance;
    Ref<CollectionSceneView> mView;
    Callback<> mCloseCall;
};
