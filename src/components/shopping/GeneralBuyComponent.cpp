/*
 * Announces through GeneralBuyEvent that the user wants to see an object's goods, and manages the
 * icon for it. InitObject picks the trigger, Play and Stop both send the event, and isNear_
 * remembers whether the icon may come back. The static calls reach every such object in the scene
 * that has a trigger.
 */
#include "components/shopping/GeneralBuyComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "core/events/MessageTypes.h"

DESCRIBE(GeneralBuyComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(ShopItem, Record, FIELDS(icon, path, name, id, type))
DESCRIBE(GeneralBuySaveData, ComponentData, FIELDS(shopMode, shopItems))
} // namespace ObjComponentConfig

constexpr auto Kind = ComponentClass::GeneralBuySave;

bool GeneralBuyComponent::InitObject(const SavedComponent& saved) {
    // If a seller stands at the same element, the goods get no click trigger of their own.
    bool hasSeller = std::ranges::any_of(saved.element->ComDataTotal, [](const auto& other) {
        return other->componentkey == EnumName(ComponentClass::NpcSellSave);
    });
    // The record must really be of this component's data type; otherwise nothing is made.
    return saved.box && saved.icon && saved.record.As<Data>() &&
           PAEditorComponentExtension::InitObject<GeneralBuyComponent>(
               Kind, saved,
               {.type = hasSeller ? TriggerType::None : TriggerType::Click,
                .icon = "cart",
                .goesOff = true});
}

void GeneralBuyComponent::Play() {
    isNear_ = true;
    Watcher::Dispatch(MessageTypes::GeneralBuyEvent, Ref(this));
}

void GeneralBuyComponent::EnterClickTriggerExit() {
    isNear_ = false;
    TypedComponent::EnterClickTriggerExit();
}

void GeneralBuyComponent::ResetUI() {
    // If the user has left before the reset, isNear_ is false and the icon stays hidden.
    if (isNear_ && m_TriggerExtendComponent && m_TriggerExtendComponent->ClickIconBoo)
        m_TriggerExtendComponent->ClickIconBoo->Group_Show();
}

// Elements without the component or without a trigger are passed over, so tell can use its
// argument unchecked.
template <class F>
static void EachTrigger(F tell) {
    for (const auto& element : SceneElement::WithComponent(Kind))
        if (auto thing = element->Get<GeneralBuyComponent>())
            if (auto trigger = thing->m_TriggerExtendComponent)
                tell(*trigger);
}

void GeneralBuyComponent::IconSet(bool isshow, float alphatime) {
    EachTrigger([=](auto& trigger) { trigger.IconShow(Kind, isshow, alphatime); });
}
void GeneralBuyComponent::UsedEnd() {
    EachTrigger([](auto& trigger) { trigger.UsedEnd(); });
}
