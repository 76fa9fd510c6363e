// RefreshSceneController: rooms that are built from their saved scene alone, and the page with the buttons
// of every room.
// Not in use yet: SceneToLandScape.
#pragma once

#include "core/events/Watcher.h"
#include "ui/mvc/BaseController.h"

class CustomSceneInfo;
class CustomScenesData;
class RefreshSceneSpawn;
class RefreshSceneView;
class RoomData;

class RefreshSceneController final : public brask::uikit::BaseController {
    DESCRIBED(RefreshSceneController)

    static constexpr Event<> Refreshscene_sceneloadok{"Refreshscene_sceneloadok"};
    static constexpr Event<> Refreshscene_scenechange{
        "Refreshscene_scenechange"}; // the room is left
    static constexpr Event<> Refreshscene_viewloadok{"Refreshscene_viewloadok"};
    // A scene begins to build up; none: it goes.
    static constexpr Event<Shared<RoomData>, Shared<CustomScenesData>> Refreshscene_document{
        "Refreshscene_document"};

    static Ref<RefreshSceneController> GetInstance() { return instance; }

    void Init() override;
    static void Register();
    void ComeFormUiEntrance(const Shared<RoomData>& roomData, const Shared<CustomScenesData>& scene,
                            const Shared<CustomSceneInfo>& info, int JumpSceneIndex);
    // Its scene is built: brings the user's avatar, and joins the others.
    void InToScene(const Shared<RoomData>& roomData, const Ref<RefreshSceneSpawn>& spawn);
    Ref<Node> GetBornPosition() const; // none without one
    void PlayerReservedEntrance();     // some clothes come with a move for it
    void SceneToLandScape();           // turns the screen, either way
    void SceneToPortrait();
    void ClearRefresh();    // the scene goes, and the page over it
    bool IsPainted() const; // people paint it together: each of them is alone there, and in no room

    Ref<RefreshSceneView> refreshSceneView; // while it is open
    Ref<RefreshSceneSpawn> refreshScene;
    Shared<CustomScenesData> curCustomScenesData;
    Shared<CustomSceneInfo> curCustomScenesInfo;

private:
    void OnOpenView(const Any& isFirst);
    void OnCloseRecordView();
    void CloseMainUi(const Any& isDestroy);
    void OnSceneLoaded();
    void OnViewLoaded();
    void StartGuide();

    static inline Ref<RefreshSceneController> instance;
    Shared<RoomData> roomData;
    bool msceneloadok = false, mviewloadok = false; // the guide waits for both
};
