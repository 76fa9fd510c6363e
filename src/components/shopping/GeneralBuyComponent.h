// GeneralBuyComponent: a thing that offers goods: the showcase opens with them when somebody uses it, or talks to the
// seller who stands there.
// Not in use yet: isNpcBuy.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class ShopItem final : public Record {
    DESCRIBED(ShopItem)

    Text icon, path, name, id, type; // the fourth is that of the goods
};

class GeneralBuySaveData final : public ComponentData {
    DESCRIBED(GeneralBuySaveData)

    int shopMode = 0;
    List<Shared<ShopItem>> shopItems;
};

} // namespace ObjComponentConfig

class GeneralBuyComponent final : public ComponentUniBase<ObjComponentConfig::GeneralBuySaveData> {
    DESCRIBED(GeneralBuyComponent)

    static bool InitObject(const SavedComponent& saved);

    void Play() override;
    void Stop() override { Play(); } // each tap is a use
    void EnterClickTriggerExit() override;
    void ResetUI(); // its icon can be tapped again
    bool isNpcBuy() const { return !m_TriggerExtendComponent; }

    // Of all in the scene, for a guide that shows them: their icons, up to UsedEnd.
    static void IconSet(bool isshow, float alphatime);
    static void UsedEnd();

private:
    bool isNear_ = false; // the user is
};
