// MoxEventType: the names under which games, editors and tools talk on Watcher. Whoever uses one
// agrees on its arguments with its other users: Watcher::On<int>(MoxEventType::ChangeSky, ...).
#pragma once

struct MoxEventType {
    static constexpr const char* BuildGetModel = "BuildGetModel";
    static constexpr const char* SelectBuildObject = "SelectBuildObject";
    static constexpr const char* RayClickDownHGObject = "RayClickDownHGObject";
    static constexpr const char* RayClickDownObj = "RayClickDownObj";
    static constexpr const char* ClearSelectBuildObject = "ClearSelectBuildObject";
    static constexpr const char* SaveSceneComplete = "SaveSceneComplete";
    static constexpr const char* RefreshDecorateList = "RefreshDecorateList";
    static constexpr const char* ApplyBuildTextureBar = "ApplyBuildTextureBar";
    static constexpr const char* RemoveBuild = "RemoveBuild";
    static constexpr const char* Haverst = "Haverst";
    static constexpr const char* PlantHelp = "PlantHelp";
    static constexpr const char* SetLandObjectProgressBar = "SetLandObjectProgressBar";
    static constexpr const char* TriggerGobj = "TriggerGobj";
    static constexpr const char* OutTriggerGobj = "OutTriggerGobj";
    static constexpr const char* LoopTriggerGobj = "LoopTriggerGobj";
    static constexpr const char* LandUpdate = "LandUpdate";
    static constexpr const char* LandObjectCreate = "LandObjectCreate";
    static constexpr const char* getlisticon = "getlisticon";
    static constexpr const char* OnPointerListItem = "OnPointerListItem";
    static constexpr const char* ReMoveTagBar = "ReMoveTagBar";
    static constexpr const char* BeginDragView = "BegainDragView";
    static constexpr const char* DragView = "DragView";
    static constexpr const char* EndDragView = "EndDragView";
    static constexpr const char* PersonRoleShow = "PersonRoleShow";
    static constexpr const char* RayCastMoxDown = "RayCastMoxDown";
    static constexpr const char* FriendsListRefresh = "FriendsListRefresh";
    static constexpr const char* ReleaseCapture = "ReleaseCapture";
    static constexpr const char* OPEN_GUCCREATE_VIEW_ARGS = "OPEN_GUCCREATE_VIEW_ARGS";
    static constexpr const char* ClosePhotoGraph = "ClosePhotoGraph";
    static constexpr const char* OpenPhotoGraph = "OpenPhotoGraph";
    static constexpr const char* ReleasPhotoClose = "ReleasPhotoClose";
    static constexpr const char* GetMessage = "GetMessage";
    static constexpr const char* OpenDeleDraft = "OpenDeleDraft";
    static constexpr const char* RefreshDraftItem = "DeleteDraftItem";
    static constexpr const char* BuildToBottom = "BuildToBottom";
    static constexpr const char* ChangeSky = "ChangeSky";
    static constexpr const char* ClickSitChair = "ClickSitChair";
    static constexpr const char* Element_Data_To_Build = "Element_Data_To_Build";
    static constexpr const char* AddComponentBuff = "AddComponentBuff";
    static constexpr const char* RemoveComponentBuff = "RemoveComponentBuff";
    static constexpr const char* AddFloorBuild = "AddFloorBuild";
    static constexpr const char* SelctAreaScene = "SelctAreaScene";
    static constexpr const char* ReFreshHomeStar = "ReFreshHomeStar";
    static constexpr const char* ClearAreaBox = "ClearAreaBox";
    static constexpr const char* RefreshBuildTransform = "RefreshBuildTransform";
    static constexpr const char* MoveDecorateViewHeight = "MoveDecorateViewHeight";
    static constexpr const char* ClickMessageCancel = "ClickMessageCancel";
    static constexpr const char* ElementScreen = "ElementScreen";
    static constexpr const char* RefreshElenentList = "RefreshElenentList";
    static constexpr const char* EnterUGC = "ENTER_UGC";
    static constexpr const char* ThridCameraFocusOn = "ThridCameraFocusOn";
    static constexpr const char* CloseSceneDoor = "CloseSceneDoor";
    static constexpr const char* SaveSceneDoor = "SaveSceneDoor";
    static constexpr const char* HomeTask = "HomeTask";
    static constexpr const char* RayComponentLand = "RayComponentLand";
    static constexpr const char* RefreshOperatingStep = "RefreshOperatingStep";
    static constexpr const char* ShowGuideView = "ShowGuideView";
    static constexpr const char* SceneEditorUpdata = "SceneEditorUpdata";
    static constexpr const char* ApplyBlurTool = "ApplyBlurTool";
    static constexpr const char* MoxGameState = "MoxGameState";
    static constexpr const char* ShowProp = "ShowProp";
    static constexpr const char* ShowWeaponProp = "ShowWeaponProp";
    static constexpr const char* SceneEditorExit = "SceneEditorExit";
    static constexpr const char* SaveRecordMusic = "SaveRecordMusic";
    static constexpr const char* YouTuBeReadyToPlay = "YouTuBeReadyToPlay";
    static constexpr const char* FpsCameraMoveFollow = "FpsCameraMoveFollow";
    static constexpr const char* OnMoxClipEnd = "OnMoxClipEnd";
    static constexpr const char* FPSReLoad = "FPSReLoad";
    static constexpr const char* ApplyFpsWeapon = "ApplyFpsWeapon";
    static constexpr const char* FpsWeaponFire = "FpsWeaponFire";
    static constexpr const char* FpsReload = "FpsReload";
    static constexpr const char* ShowFireForm = "ShowFireForm";
    static constexpr const char* AddDMMRadio = "AddDMMRadio";
    static constexpr const char* MTR_Push = "MTR_Push";

    // What a player touched; sent through HEventMain under TriggerComponent.
    ENUM_INSIDE(GameComponentTrigger, BuffTrigger, TriggerFlyPath, TriggerBullet, TriggerObstruct,
                TriggerRevivePoint, TriggerSpring, TriggerStartEnd, TriggerTrap, TriggerBomb)
};
