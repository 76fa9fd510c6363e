/*
 * Turns a saved box and icon into something to tap. InitObject puts the component on the element
 * and joins it to a click trigger; a tap that reaches Play then likes the scene or follows the
 * room's owner, as the settings say.
 */
#include "components/effects/ClickPraiseAndFocusComponent.h"

#include "chat/panel/CommonChatSystemProxy.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "social/friends/MakingFriendProxy.h"

DESCRIBE(ClickPraiseAndFocusComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(ClickPraiseAndFocusSaveData, ComponentData, FIELDS(type))
}

constexpr int Like = 0;

bool ClickPraiseAndFocusComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    // Checked before anything is added, so a refused record leaves the element as it was.
    if (!saved.box || !saved.icon || !settings)
        return false;
    constexpr auto kind = ComponentClass::ClickPraiseAndFocusSave;
    // An element that is set up twice keeps one component, which Init then fills anew.
    auto thing = saved.element->ThisNode().GetOrAdd<ClickPraiseAndFocusComponent>();
    auto trigger = TriggerExtendComponent::InitObject(
        kind, saved.box, saved.element, TriggerType::Click,
        {thing, &ClickPraiseAndFocusComponent::ClickEventHandler}, saved.icon,
        settings->type == Like ? "like" : "follow", 0);
    thing->Init(kind, saved.element, settings, trigger, saved.box, saved.icon);
    return true;
}

void ClickPraiseAndFocusComponent::Play() {
    constexpr int FromThing = 3;
    const Callback<> offerAgain{this, &TypedComponent::EnterClickTriggerExit};
    // The same test chose the icon in InitObject, so both must change together: 0 likes, and each
    // other value follows.
    if (data->type == Like)
        return CommonChatSystemProxy::SetSceneStar(offerAgain);
    if (auto room = RoomSync::GetInstance()->room_Data())
        MakingFriendProxy::ConcernFriend(room->user_id, FromThing, [](int) {}, "", offerAgain);
}
