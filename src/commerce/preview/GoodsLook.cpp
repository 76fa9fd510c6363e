/*
 * Decides which goods are garments and puts them on the user's saved look. Wear first makes the
 * garments known to ElementModule, OwnLook and an open shop panel, then hands CustomManager a
 * function that changes the look through PutOn. CanWear guards both steps, so goods that aren't
 * garments are passed over in each.
 */
#include "commerce/preview/GoodsLook.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/SaveData.h"
#include "commerce/shop/GoodBase.h"
#include "components/shopping/OwnLook.h"
#include "components/shopping/ShopBuyUI.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

using namespace VantaClient;

constexpr const char* GarmentType = "4"; // ElementData::element_type_id

bool GoodsLook::IsFace(const GoodBase& goods) { return goods.face && !goods.face->face_id.empty(); }
bool GoodsLook::IsWorn(const GoodBase& goods) { // the types of rooms' things have other numbers
    return !IsFace(goods) && !goods.Is(GoodBase::SceneElement) && goods.element &&
           goods.element->element_type_id == GarmentType;
}
// Reads element without a check, so IsWorn has to be true first.
ClothType GoodsLook::SlotOf(const GoodBase& garment) {
    return ClothType(engine::ToInt(garment.element->element_sub_type_id));
}

Shared<SaveData> GoodsLook::Own() {
    // Without a look that can be read, the user starts from an empty one.
    auto look = CustomRoleCreater::Read(ElementModule::Instance()->CustomData->mould_wear);
    return look ? look : Create<SaveData>();
}
int GoodsLook::OwnGender() {
    return Gender::BodyFor(ElementModule::Instance()->CustomData->mould_gender);
}

static Shared<SaveDataBase> Saved(ClothType slot, const std::string& text) {
    auto saved = Create<SaveDataBase>();
    saved->id = int(slot);
    saved->strValue = text;
    return saved;
}

static Shared<UserClothElementData> PieceOf(const ElementData& garment) {
    auto piece = Create<UserClothElementData>();
    piece->element_id = garment.element_id;
    piece->element_name = garment.element_name;
    piece->goods_id = garment.goods_id;
    piece->model_prefab = garment.model_prefab;
    piece->model_mapping = garment.model_mapping;
    piece->model_mapping_json = garment.model_mapping_json;
    piece->model_mask = garment.model_mask;
    return piece;
}

// The order matters: IsWorn makes sure of the element that SlotOf reads. A slot number without a
// name in ClothType is turned down, as is a model that is no asset name.
static bool CanWear(const GoodBase& goods) {
    return GoodsLook::IsWorn(goods) && !EnumName(GoodsLook::SlotOf(goods)).empty() &&
           IsAssetName(goods.element->model_prefab);
}

void GoodsLook::PutOn(SaveData& look, const GoodBase& goods) {
    if (!CanWear(goods))
        return;
    const ClothType slot = SlotOf(goods);
    // The garment's own slot goes as well, so that a slot holds one garment, the new one.
    auto gone = CombineSkinMesh::Excluded(slot);
    gone.push_back(slot);
    gone.push_back(ClothType::SpecialModel); // a whole model would hide the garment
    auto isGone = [&](const auto& saved) {
        return std::ranges::find(gone, ClothType(saved->id)) != gone.end();
    };
    // Both lists lose the same slots and gain the same one below: clothSave keeps the model's
    // name, clothElementSave the element's id.
    std::erase_if(look.clothSave, isGone);
    std::erase_if(look.clothElementSave, isGone);
    look.clothSave.push_back(Saved(slot, goods.element->model_prefab));
    look.clothElementSave.push_back(Saved(slot, goods.element->element_id));
    look.pieces.push_back(PieceOf(*goods.element));
}

// The look is changed as it is saved, so it needs no avatar; the one in the room changes along.
void GoodsLook::Wear(const List<Shared<GoodBase>>& goods, const Callback<>& saved) {
    auto module = ElementModule::Instance();
    OwnLook::Clothes garments;
    for (const auto& one : goods) {
        if (!CanWear(*one))
            continue;
        const ElementData& garment = *one->element;
        // Only a garment the module doesn't find yet is added, which spares it a second entry.
        if (!module->FindWorn(garment.model_prefab, garment.element_id))
            module->AddClothes({PieceOf(garment)});
        // If two of the goods share a slot, the later one wins, here and in PutOn alike.
        garments[SlotOf(*one)] = {garment.model_prefab, garment.element_id};
        OwnLook::Wear(SlotOf(*one), garments[SlotOf(*one)]);
    }
    if (auto panel = ShopBuyUI::Instance()) // otherwise that panel takes them off again
        panel->Keep(garments);
    // Holds its own copy of the list, so it doesn't depend on the caller's when it runs.
    auto putOn = [=](SaveData& look) {
        for (const auto& one : goods)
            PutOn(look, *one);
    };
    // Listeners to Worn hear before the caller's `saved`; after a failure neither runs and the
    // user gets the toast.
    auto done = [=] {
        Watcher::Dispatch(Worn);
        saved();
    };
    auto failed = [](const Json&) { Toast("保存失败，请再试一次", 3); };
    CustomManager::ChangeLook(putOn, Callback<>(done), Callback<Json>(failed));
}
