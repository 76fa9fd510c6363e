#include "components/effects/ClickPraiseAndFocusComponent.h"

#include "chat/panel/CommonChatSystemProxy.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "social/friends/MakingFriendProxy.h"

DESCRIBE(ClickPraiseAndFocusComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(ClickPraiseAndFocusSaveData, ComponentData, FIELDS(type))
}

bool ClickPraiseAndFocusComponent::InitObject(
    const Ref<SceneElement>& element, const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
    const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
    const Shared<ObjComponentConfig::ComponentData>& record) {
    return box && icon && record.As<Data>() &&
           PAEditorComponentExtension::InitObject<ClickPraiseAndFocusComponent>(
               ComponentClass::ClickPraiseAndFocusSave, element, box, icon, record,
               TriggerType::Click);
}

void ClickPraiseAndFocusComponent::Play() {
    constexpr int Like = 0, FromThing = 3;
    if (data->type == Like)
        return CommonChatSystemProxy::SetSceneStar();
    if (auto room = RoomSync::GetInstance()->room_Data())
        MakingFriendProxy::ConcernFriend(room->user_id, FromThing, [](int) {}, "");
}
