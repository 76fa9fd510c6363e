#include "components/effects/ClickPraiseAndFocusComponent.h"

#include "chat/panel/CommonChatSystemProxy.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "social/friends/MakingFriendProxy.h"

DESCRIBE(ClickPraiseAndFocusComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(ClickPraiseAndFocusSaveData, ComponentData, FIELDS(type))
}

constexpr int Like = 0;

bool ClickPraiseAndFocusComponent::InitObject(
    const Ref<SceneElement>& element, const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
    const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
    const Shared<ObjComponentConfig::ComponentData>& record) {
    auto settings = record.As<Data>();
    if (!box || !icon || !settings)
        return false;
    constexpr auto kind = ComponentClass::ClickPraiseAndFocusSave;
    auto thing = element->ThisNode().GetOrAdd<ClickPraiseAndFocusComponent>();
    auto trigger = TriggerExtendComponent::InitObject(
        kind, box, element, TriggerType::Click,
        {thing, &ClickPraiseAndFocusComponent::ClickEventHandler}, icon,
        settings->type == Like ? "like" : "follow", 0);
    thing->Init(kind, element, settings, trigger, box, icon);
    return true;
}

void ClickPraiseAndFocusComponent::Play() {
    constexpr int FromThing = 3;
    if (data->type == Like)
        return CommonChatSystemProxy::SetSceneStar();
    if (auto room = RoomSync::GetInstance()->room_Data())
        MakingFriendProxy::ConcernFriend(room->user_id, FromThing, [](int) {}, "");
}
