// MoxEventType: the events by which games, editors and tools talk on Watcher. Those that are only names carry records
// of a single feature: Watcher::On<Buff>(MoxEventType::AddComponentBuff, ...).
#pragma once

#include "core/events/Watcher.h"

// Names the Watcher events of games, editors and tools as constants, so no instance of the struct
// is needed. A member of type Event<...> also states what the event carries, in order; a plain
// const char* gives the name alone, and sender and listener must then agree on the record type
// themselves. The carried classes are only declared ahead, which keeps their headers out of here;
// code that looks inside a record includes the header it needs.
class BagList;
class BuildObject;
class ChairBar;
class HGObject;
class ListItem;
class PhotoTagBar;
class texturedata;
// The underlying type is stated so that the enum can be used by value here without its list of
// names. It has to match the full definition.
enum class HomeTaskType : int;
namespace engine {
class Collider;
}
namespace FPSGame {
class FPSGameWeapon;
class FPSWeaponData;
} // namespace FPSGame
namespace ObjComponentConfig {
class FPSWeaponComponentData;
}

struct MoxEventType {
    static constexpr const char* BuildGetModel = "BuildGetModel";
    static constexpr const char* SelectBuildObject = "SelectBuildObject";
    // Carries a Ref to an HGObject, whereas RayClickDownObj below carries a Ref to a Collider. A
    // listener to one does not fit the other.
    static constexpr Event<Ref<HGObject>> RayClickDownHGObject{"RayClickDownHGObject"};
    static constexpr Event<Ref<engine::Collider>> RayClickDownObj{"RayClickDownObj"};
    static constexpr const char* ClearSelectBuildObject = "ClearSelectBuildObject";
    static constexpr Event<Json> SaveSceneComplete{"SaveSceneComplete"};
    static constexpr Event<> RefreshDecorateList{"RefreshDecorateList"};
    // Listeners take the object, the int and the texture data in this order.
    static constexpr Event<Ref<BuildObject>, int, Shared<texturedata>> ApplyBuildTextureBar{
        "ApplyBuildTextureBar"};
    static constexpr const char* RemoveBuild = "RemoveBuild";
    static constexpr const char* Haverst = "Haverst";
    static constexpr const char* PlantHelp = "PlantHelp";
    static constexpr const char* SetLandObjectProgressBar = "SetLandObjectProgressBar";
    static constexpr const char* TriggerGobj = "TriggerGobj";
    static constexpr const char* OutTriggerGobj = "OutTriggerGobj";
    static constexpr const char* LoopTriggerGobj = "LoopTriggerGobj";
    static constexpr const char* LandUpdate = "LandUpdate";
    static constexpr const char* LandObjectCreate = "LandObjectCreate";
    static constexpr Event<std::string> getlisticon{"getlisticon"};
    static constexpr Event<Ref<ListItem>> OnPointerListItem{"OnPointerListItem"};
    static constexpr Event<Ref<PhotoTagBar>> ReMoveTagBar{"ReMoveTagBar"};
    // The text differs from the member's name, so a search through logs or data needs
    // "BegainDragView". Use the constant in code rather than typing the text.
    static constexpr Event<> BeginDragView{"BegainDragView"};
    // Between two events that carry nothing, this one is only a name: its record type is given
    // where it is sent and heard.
    static constexpr const char* DragView = "DragView";
    static constexpr Event<> EndDragView{"EndDragView"};
    static constexpr const char* PersonRoleShow = "PersonRoleShow";
    static constexpr const char* RayCastMoxDown = "RayCastMoxDown";
    static constexpr const char* FriendsListRefresh = "FriendsListRefresh";
    static constexpr Event<> ReleaseCapture{"ReleaseCapture"};
    static constexpr Event<int> OPEN_GUCCREATE_VIEW_ARGS{"OPEN_GUCCREATE_VIEW_ARGS"};
    // Only a name, unlike OpenPhotoGraph, which is an Event without arguments. The two are
    // therefore not used in the same way.
    static constexpr const char* ClosePhotoGraph = "ClosePhotoGraph";
    static constexpr Event<> OpenPhotoGraph{"OpenPhotoGraph"};
    static constexpr Event<bool> ReleasPhotoClose{"ReleasPhotoClose"};
    static constexpr Event<> GetMessage{"GetMessage"};
    static constexpr Event<std::string> OpenDeleDraft{"OpenDeleDraft"};
    // The text is "DeleteDraftItem", not the member's name. An event added later must not take
    // that text for something else.
    static constexpr Event<> RefreshDraftItem{"DeleteDraftItem"};
    static constexpr Event<Ref<BuildObject>> BuildToBottom{"BuildToBottom"};
    static constexpr Event<std::string> ChangeSky{"ChangeSky"};
    static constexpr Event<Ref<ChairBar>> ClickSitChair{"ClickSitChair"};
    static constexpr const char* Element_Data_To_Build = "Element_Data_To_Build";
    // Takes a record named at the call, while RemoveComponentBuff takes just an int. Adding and
    // removing thus need listeners of different types.
    static constexpr const char* AddComponentBuff = "AddComponentBuff";
    static constexpr Event<int> RemoveComponentBuff{"RemoveComponentBuff"};
    static constexpr const char* AddFloorBuild = "AddFloorBuild";
    static constexpr const char* SelctAreaScene = "SelctAreaScene";
    static constexpr Event<> ReFreshHomeStar{"ReFreshHomeStar"};
    static constexpr Event<> ClearAreaBox{"ClearAreaBox"};
    static constexpr Event<Ref<Node>> RefreshBuildTransform{"RefreshBuildTransform"};
    static constexpr Event<Vector3> MoveDecorateViewHeight{"MoveDecorateViewHeight"};
    static constexpr Event<> ClickMessageCancel{"ClickMessageCancel"};
    static constexpr const char* ElementScreen = "ElementScreen";
    static constexpr Event<> RefreshElenentList{"RefreshElenentList"};
    // Another text that differs from its member: "ENTER_UGC".
    static constexpr Event<std::string> EnterUGC{"ENTER_UGC"};
    static constexpr Event<Ref<Node>> ThridCameraFocusOn{"ThridCameraFocusOn"};
    // Besides the bool, the sender hands over a callback without arguments, so a listener's
    // function needs both parameters.
    static constexpr Event<bool, Callback<>> CloseSceneDoor{"CloseSceneDoor"};
    static constexpr Event<> SaveSceneDoor{"SaveSceneDoor"};
    static constexpr Event<HomeTaskType, std::string> HomeTask{"HomeTask"};
    static constexpr Event<bool> RayComponentLand{"RayComponentLand"};
    static constexpr Event<> RefreshOperatingStep{"RefreshOperatingStep"};
    static constexpr Event<std::string> ShowGuideView{"ShowGuideView"};
    static constexpr Event<int> SceneEditorUpdata{"SceneEditorUpdata"};
    static constexpr Event<bool> ApplyBlurTool{"ApplyBlurTool"};
    static constexpr const char* MoxGameState = "MoxGameState";
    // Carries a Shared<BagList> between an int and a bool, while ShowWeaponProp has its weapon
    // record as the only argument.
    static constexpr Event<int, Shared<BagList>, bool> ShowProp{"ShowProp"};
    static constexpr Event<Shared<ObjComponentConfig::FPSWeaponComponentData>> ShowWeaponProp{
        "ShowWeaponProp"};
    static constexpr Event<> SceneEditorExit{"SceneEditorExit"};
    // Both arguments are floats, so the compiler does not notice when a sender or listener swaps
    // them.
    static constexpr Event<float, float> SaveRecordMusic{"SaveRecordMusic"};
    static constexpr const char* YouTuBeReadyToPlay = "YouTuBeReadyToPlay";
    static constexpr Event<Vector3> FpsCameraMoveFollow{"FpsCameraMoveFollow"};
    static constexpr Event<std::string> OnMoxClipEnd{"OnMoxClipEnd"};
    // Not the same event as FpsReload below: the texts differ in their capitals, and neither
    // carries anything. Check which of the two a listener needs.
    static constexpr Event<> FPSReLoad{"FPSReLoad"};
    static constexpr Event<Ref<FPSGame::FPSGameWeapon>> ApplyFpsWeapon{"ApplyFpsWeapon"};
    static constexpr Event<Shared<FPSGame::FPSWeaponData>> FpsWeaponFire{"FpsWeaponFire"};
    static constexpr Event<> FpsReload{"FpsReload"};
    static constexpr Event<bool> ShowFireForm{"ShowFireForm"};
    static constexpr const char* AddDMMRadio = "AddDMMRadio";
    static constexpr const char* MTR_Push = "MTR_Push";

    // What a player touched; sent through HEventMain under TriggerComponent.
    ENUM_INSIDE(GameComponentTrigger, BuffTrigger, TriggerFlyPath, TriggerBullet, TriggerObstruct,
                TriggerRevivePoint, TriggerSpring, TriggerStartEnd, TriggerTrap, TriggerBomb)
};
