/*
 * Keeps one shared account of what the user wears and of the pieces known so far. Begin starts it
 * afresh for a login, and WearNow replaces the look and files its clothes in ClothDic. Purchases
 * are noted in bought_ as well as on the pieces, so that AddClothes can correct lists that arrive
 * later.
 */
#include "avatar/record/ElementModule.h"

#include "commerce/shop/GoodsOrder.h"
#include "config/account/MainAccountData.h"
#include "room/PlayerSync.h"

namespace VantaClient {

DESCRIBE(ElementModule, Object)

Ref<ElementModule> ElementModule::Instance() {
    static Ref<ElementModule> instance;
    // After Begin has destroyed the old instance this is true again, and the new one gets its own
    // look and its own subscription to purchases.
    if (!instance) {
        instance = Create<ElementModule>();
        instance->CustomData = Create<UserMouldCustomData>();
        Watcher::On(GoodsOrder::Bought, {instance, &ElementModule::OnBought});
    }
    return instance;
}

void ElementModule::Begin(const std::string& mouldId) {
    DestroyNow(Instance()); // it may have been another user's
    Instance()->CurMouldId = mouldId;
}

void ElementModule::WearNow(const std::string& mouldId, const Shared<UserMouldCustomData>& look,
                            Others others) {
    auto module = Instance();
    module->CurMouldId = mouldId;
    module->CustomData = look;
    // Pieces of earlier looks stay in ClothDic; one with the same id is replaced.
    module->AddClothes(look->element_data);
    if (others == Others::AreTold) // also to the account, from which a login takes the look
        PlayerSync::ChangeUserMould(
            engine::FromJson<MainAccountData::_UserMould>(engine::ToJson(look)));
}

void ElementModule::AddClothes(const List<Shared<UserClothElementData>>& clothes) {
    for (const auto& cloth : clothes) {
        if (!cloth) // servers also send none
            continue;
        // A list may have been put together before the purchase, so bought_ is asked first and the
        // piece's own haved is what remains otherwise.
        cloth->haved = bought_.Or(cloth->goods_id, cloth->haved);
        ClothDic[cloth->element_id] = cloth;
    }
}

// Wherever it was bought: otherwise saving the look would offer it again.
void ElementModule::OnBought(const std::vector<std::string>& goods) {
    for (const std::string& id : goods)
        bought_.Note(id, 1);
    // The loop above serves pieces still to come, this one those already here. They are shared, so
    // whoever holds the same piece sees the change.
    for (const auto& [id, piece] : ClothDic)
        if (std::ranges::count(goods, std::string(piece->goods_id)))
            piece->haved = 1;
}

Shared<UserClothElementData> ElementModule::FindWorn(const std::string& model,
                                                     const std::string& elementId) const {
    const auto* piece = ClothDic.Get(elementId);
    // The id alone isn't enough: the look may name another model than the catalogue has under that
    // id.
    bool isWorn = piece && std::string((*piece)->model_prefab) == model;
    return isWorn ? *piece : nullptr;
}

List<Shared<UserElementThirdTypeData>> ElementModule::HasThirdType(
    const std::string& subTypeId) const {
    for (const auto& type : ElementTypeList)
        if (type->element_sub_type_id == subTypeId && !type->childrens.empty())
            return type->childrens;
    return {};
}

} // namespace VantaClient
