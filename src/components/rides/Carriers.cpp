/*
 * Each avatar is in at most one carrier here: Enter takes it out of the old one before it notes
 * the new id in riders_. Calls go on to the controller found by id, which does the actual
 * attaching.
 */
#include "components/rides/Carriers.h"

#include "components/rides/RoleInObjectSyncController.h"
#include "engine/physics/BoxCollider.h"

void Carriers::Add(const std::string& id, const Ref<RoleInObjectSyncController>& carrier) {
    // Adding an id twice replaces it in byId_ only; the list still holds the earlier carrier, so
    // that Clear destroys it too.
    all_.push_back(carrier);
    byId_[id] = carrier;
}

bool Carriers::AddPart(const std::string& id, const Ref<Node>& part) {
    for (const auto& box : part->GetAllBelow<engine::BoxCollider>()) {
        // Triggers on nodes further down don't count.
        if (!box->IsTrigger() || Ref<Node>(&box->ThisNode()) != part)
            continue;
        auto inside = Create<Node>("Inside", part);
        inside->SetLocalPosition(box->Centre());
        inside->SetLocalScale(box->Size());
        auto carrier = Create<Node>("Inside " + id)->Add<RoleInObjectSyncController>();
        carrier->InitObjectSync(id, part, "Box", inside);
        Add(id, carrier);
        return true;
    }
    return false;
}

void Carriers::Clear() {
    for (const auto& carrier : std::exchange(all_, {}))
        if (carrier)
            Destroy(&carrier->ThisNode());
    byId_.clear();
    riders_.clear();
}

bool Carriers::Knows(const std::string& id) const {
    const auto* carrier = byId_.Get(id);
    return carrier && *carrier;
}

bool Carriers::Enter(const Ref<Node>& avatar, const std::string& id) {
    const auto* now = riders_.Get(avatar);
    if (!Knows(id) || (now && *now == id))
        return false;
    Exit(avatar);
    riders_[avatar] = id;
    byId_[id]->SyncObjectSystemEnter(avatar);
    return true;
}

void Carriers::Exit(const Ref<Node>& avatar) {
    const auto* now = riders_.Get(avatar);
    if (now && Knows(*now))
        byId_[*now]->SyncObjectSystemExit(avatar);
    riders_.erase(avatar);
}
