// WearClothComponent: a rack of clothes in a shop. Its figure wears them; whoever uses it has them on too, and can buy
// what isn't theirs yet: see ShopBuyUI.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "components/shopping/GoodsList.h"
#include "engine/scene/Tween.h"
#include "net/http/UntilThere.h"

namespace VantaClient {
class UserClothElementData;
}
namespace engine {
struct Clip;
}

namespace ObjComponentConfig {

class WearClothSaveData final : public ComponentData {
    DESCRIBED(WearClothSaveData)

    Text wearData; // element ids with commas; "" or "None" for an empty rack
    Text wearName = "None", wearIcon, weargender;
    Text actionData; // the clip of its figure's pose
    Text actionName = "None", actionIcon;
    Text AreaName = "None"; // the part of the shop in which it shows; everywhere without one
    Vector3 loaclPosition, localRotate;
};

} // namespace ObjComponentConfig

class WearClothComponent final : public ComponentUniBase<ObjComponentConfig::WearClothSaveData> {
    DESCRIBED(WearClothComponent)
    using Clothes = List<Shared<VantaClient::UserClothElementData>>;

    void InitComplete() override;
    // What its area sells; its own clothes are among them.
    void RequestComplete(const Clothes& clothes);
    void Play() override;
    void Stop() override;
    void EnterClickTriggerExit() override;

    Clothes userCloths; // these three lists have the same order; empty until somebody uses it
    List<Shared<GoodsList>> goodsLists;
    List<Shared<GoodsIdList>> goodsIdLists;

protected:
    void Created() override;
    void Destroyed() override;

private:
    std::vector<std::string> Ids() const;
    void OnPose(const Shared<engine::Clip>& clip);
    void OnGoods(const Json& reply);
    void OnPrices();
    void HaveBuy();
    const char* Hint() const; // why they can't be tried on; none when they can
    void ChangeWear(const std::vector<RackPiece>& pieces);
    void ShowLoading();
    void HideLoading();

    bool isDressed_ = false, isAsking_ = false, isLoading_ = false;
    bool isNear_ = false;                                    // the user is
    static inline PerWorld<Ref<WearClothComponent>> wanted_; // the last that was used
    engine::Tween timeOut_;
    UntilThere prices_{this}; // asks for the new prices until they come
};
