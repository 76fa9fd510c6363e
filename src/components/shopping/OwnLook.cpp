/*
 * Remembers the garments of the user's avatar by slot, and compares them with what it wears now to
 * undo a trial. Remember() has to run before anything is tried on, as PutBack() takes off whatever
 * differs from that memory. Take() changes the memory when a garment becomes the user's, so that a
 * later PutBack() leaves it on. Nothing is worn or saved unless Body() finds an avatar that can
 * wear clothes.
 */
#include "components/shopping/OwnLook.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "ui/dialogs/UniversalHnit.h"

using namespace VantaClient;

Ref<CustomRoleController> OwnLook::Body() {
    auto player = OwnPlayer();
    auto body = player ? player->ThisNode().GetBelow<CustomRoleController>(Inactive::Include)
                       : Ref<CustomRoleController>();
    bool canWear = body && body->creater && !body->creater->isSpecial && body->bodyData &&
                   body->Get<CombineSkinMesh>();
    return canWear ? body : nullptr;
}

OwnLook::Clothes OwnLook::Worn() {
    auto body = Body();
    return body ? body->Get<CombineSkinMesh>()->Wanted() : Clothes();
}

bool OwnLook::Has(ClothType slot, const Garment& garment) const {
    const auto* own = garments_.Get(slot);
    return own && own->model == garment.model && own->element == garment.element;
}

void OwnLook::Take(ClothType slot, const Garment& garment) {
    // Slots that can't be worn together with this one leave the memory, or FillGaps() would have
    // two garments competing for one place.
    for (ClothType other : CombineSkinMesh::Excluded(slot))
        garments_.erase(other);
    garments_[slot] = garment;
}

void OwnLook::Wear(ClothType slot, const Garment& garment) {
    if (!Body())
        return;
    CustomManager::Instance()->ChangeBodyClothing(
        Body(), garment.model, slot, garment.element,
        ElementModule::Instance()->FindWorn(garment.model, garment.element), {}, false);
}

void OwnLook::Save(const Callback<>& failed) {
    const auto body = Body();
    if (!body)
        return failed();
    // The look is written down here, before the request, so that changes made afterwards don't
    // slip into it.
    auto dress = [worn = CustomManager::ToSave(*body->bodyData)](SaveData& look) {
        look.clothSave = worn->clothSave;
        look.clothElementSave = worn->clothElementSave;
    };
    auto refused = [=](const Json&) {
        Toast("保存失败，请再试一次", 3);
        failed();
    };
    CustomManager::ChangeLook(dress, {}, Callback<Json>(refused));
}

void OwnLook::PutBack() const {
    // Worn() returns a copy, so the loop isn't disturbed by the changes that Wear() makes.
    for (const auto& [slot, garment] : Worn())
        if (!Has(slot, garment))
            Wear(slot, {});
    FillGaps();
}

void OwnLook::PutBack(ClothType slot) const {
    Wear(slot, {});
    FillGaps();
}

void OwnLook::FillGaps() const {
    const auto rest = Worn();
    auto isWorn = [&](ClothType slot) { return rest.contains(slot); };
    // A remembered garment stays off while its own slot or an excluded one is taken by something
    // tried on.
    for (const auto& [slot, garment] : garments_)
        if (!isWorn(slot) && std::ranges::none_of(CombineSkinMesh::Excluded(slot), isWorn))
            Wear(slot, garment);
}
