/*
 * Registers the classes of the avatar folders with the engine and ties the module to two others.
 * RoomKind learns how a TSHOW room begins, and Whereabouts gets a function that answers with the
 * character editor while that has a view. Both functions look up their instance when they are
 * called, not when they are registered, so RegisterAvatarClasses can run before any controller
 * exists.
 */
#include "avatar/Classes.h"

#include "avatar/PreloadRoleModel.h"
#include "avatar/body/CombineMesh.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/RoleCreateController.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/create/RoleCreateNewController.h"
#include "avatar/create/RoleCreateTags.h"
#include "avatar/create/RoleCreateView.h"
#include "avatar/create/SystemMouldController.h"
#include "avatar/create/stage/SceneRoleBuildMat.h"
#include "avatar/create/stage/SceneRoleCamera.h"
#include "avatar/create/stage/SceneRolePaiZi.h"
#include "avatar/create/stage/SceneRoleRoleMat.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/create/stage/SceneRoleSelect.h"
#include "avatar/create/stage/SceneRoleTweenGroup.h"
#include "avatar/editor/CharacterAnimControl.h"
#include "avatar/editor/CharacterCreateElementListPanel.h"
#include "avatar/editor/CharacterElementItem.h"
#include "avatar/editor/CharacterElementList.h"
#include "avatar/editor/CharacterElementListPanel.h"
#include "avatar/editor/ClickBodyEvent.h"
#include "avatar/editor/ColorPick.h"
#include "avatar/editor/ControllPanel.h"
#include "avatar/editor/CustomAlterPic.h"
#include "avatar/editor/CustomCommonGet.h"
#include "avatar/editor/CustomDataChange.h"
#include "avatar/editor/CustomImage.h"
#include "avatar/editor/CustomRoleProxy.h"
#include "avatar/editor/DingzhiActionPanel.h"
#include "avatar/editor/ElementTypeListPanel.h"
#include "avatar/editor/FingleScale.h"
#include "avatar/editor/ShapePanel.h"
#include "avatar/editor/StageBackdrop.h"
#include "avatar/editor/SuiitDialogView.h"
#include "avatar/editor/TopFunctionListPanel.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/editor/UICharacterView.h"
#include "avatar/face/EyeController.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/formshell/CommonList.h"
#include "avatar/formshell/CustomRoleDialogForm.h"
#include "avatar/formshell/CustomRoleForm.h"
#include "avatar/formshell/DialogForm.h"
#include "avatar/formshell/ElementArea.h"
#include "avatar/formshell/GameMainMenuForm.h"
#include "avatar/formshell/ImageCardForm.h"
#include "avatar/formshell/LoadingForm.h"
#include "avatar/formshell/NewCustomRoleForm.h"
#include "avatar/formshell/SelectSystemCardForm.h"
#include "avatar/formshell/UICustom.h"
#include "avatar/formshell/UIGameMenuForm.h"
#include "avatar/older/CustomRoleView.h"
#include "avatar/older/NewCustomRoleController.h"
#include "avatar/show/TSCamera.h"
#include "avatar/show/TShowAi.h"
#include "avatar/show/TShowController.h"
#include "avatar/show/TShowView1.h"
#include "avatar/stage/AvatarStage.h"
#include "room/RoomKind.h"

void RegisterAvatarClasses() {
    using namespace VantaClient;
    // The using directive holds inside this function only, so that the names below can be written
    // short without opening VantaClient to the whole file.
    engine::RegisterTypes<CustomRoleController, CombineSkinMesh, EyeController, RoleHeadLookAt,
                          PreloadRoleModel, CombineMesh, AvatarStage>();
    // Some types, such as RoleCreateProxy and RoleCreateNewView, have no header of their own name
    // in the list above and come in with another one. Before an include that seems idle is
    // removed, look for the types it brings along.
    engine::RegisterTypes<RoleCreateController, RoleCreateDataModel, RoleCreateProxy,
                          RoleCreateView, RoleCreateTags, SystemMouldController,
                          RoleCreateNewController, RoleCreateNewDataModel, RoleCreateNewView>();
    engine::RegisterTypes<SceneRoleBuildMat, SceneRoleCamera, SceneRolePaiZi, SceneRoleRoleMat,
                          SceneRoleSceneCont, SceneRoleSelect, SceneRoleTweenGroup>();
    engine::RegisterTypes<CharacterAnimControl, CharacterCreateElementListPanel,
                          CharacterElementListPanel, ElementTypeListPanel, ClickBodyEvent,
                          ColorPick, CustomCommonGet, FingleScale, ShapePanel, StageBackdrop>();
    engine::RegisterTypes<CharacterElementList, CharacterElementItem, CharacterElementItemss,
                          UICharacterController, UICharacterModel, UICharacterProxy,
                          UICharacterView, CustomRoleProxy, CustomRoleModel>();
    engine::RegisterTypes<ControllPanel, CustomAlterPic, CustomDataChange, CustomImage,
                          DingzhiActionPanel, SuiitDialogView, TopFunctionListPanel>();
    engine::RegisterTypes<CustomRoleView, NewCustomRoleController>();
    // CommonList is written in full because the using directive doesn't give VantaClient's names
    // precedence: if a global CommonList is visible too, the short name would be ambiguous.
    engine::RegisterTypes<VantaClient::CommonList, CustomRoleDialogForm, CustomRoleForm, DialogForm,
                          ElementArea, GameMainMenuForm, ImageCardForm, LoadingForm,
                          NewCustomRoleForm, SelectSystemCardForm, UICustom, UIGameMenuForm>();
    engine::RegisterTypes<TSCamera, TShowAi, TShowController, TShowView1>();
    // A wrapper is needed as GoIn is a member: it fetches the controller at the moment the room
    // begins. The node that comes along isn't used.
    auto show = [](const Shared<RoomData>& room, const Ref<Node>&) {
        TShowController::GetInstance()->GoIn(room);
    };
    // Only `begin` is given; any other member of the description keeps its default.
    RoomKind::Add(MSceneType::TSHOW, {.begin = show});
    // The return type is spelled out because the lambda would otherwise return a reference to the
    // editor's own class, not to Whereabouts.
    Whereabouts::Register([]() -> Ref<Whereabouts> {
        auto editor = UICharacterController::GetInstance();
        // An editor without a view counts as absent. The instance is tested first, as there may be
        // none at all when this is asked.
        return editor && editor->mView ? editor : nullptr;
    });
}
