/*
 * Makes a name node under the owner's head while the pet is there, and destroys it once the pet
 * has left.
 */
#include "inventory/pets/PetUnderName.h"

DESCRIBE(PetUnderName, Behaviour)

void PetUnderName::SetOwner(const Ref<Node>& avatar) {
    // The same avatar is searched again if its head is gone or wasn't found before.
    if (avatar == avatar_ && head_)
        return;
    avatar_ = avatar;
    head_ = avatar ? avatar->FindDeep("Bip001 HeadNub") : nullptr;
}

bool PetUnderName::IsOnHead() const {
    constexpr float Aside = 0.25f, Apart = 0.35f;
    if (!head_)
        return false;
    Vector3 way = ThisNode().Position() - head_->Position();
    // 0.2 aside and 0.3 above counts as on the head; 0.3 aside doesn't, at whatever height.
    return Vector2(way.x, way.z).Length() < Aside && std::abs(way.y) < Apart;
}

void PetUnderName::LateFrame() {
    constexpr float Height = 0.42f; // of a pet that sits
    if (!IsOnHead())
        return Destroy(std::exchange(nameNode_, nullptr));
    if (!nameNode_)
        nameNode_ = Create<Node>("nameNode", head_);
    nameNode_->SetPosition(ThisNode().Position() + Vector3::Up * Height);
}
