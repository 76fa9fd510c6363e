// OwnLook: what the user's avatar wore before it tried things on, to give it back.
#pragma once

#include "avatar/body/CombineSkinMesh.h"

namespace VantaClient {
class CustomRoleController;
}

class OwnLook {
public:
    using ClothType = VantaClient::ClothType;
    using Garment = VantaClient::CombineSkinMesh::Garment;
    using Clothes = Map<ClothType, Garment>;

    // Of the user; none without one that wears clothes.
    static Ref<VantaClient::CustomRoleController> Body();
    static Clothes Worn(); // with clothes that are still being loaded
    static void Wear(ClothType slot, const Garment& garment);
    static void Save(const Callback<>& failed = {}); // what is worn now, for all to see

    void Remember() { garments_ = Worn(); }
    bool Has(ClothType slot, const Garment& garment) const;
    void Take(ClothType slot, const Garment& garment); // it is the user's now, and stays on
    void PutBack() const;
    // Takes that off, and puts on what hung in its place, as far as the rest leaves room for it.
    void PutBack(ClothType slot) const;
    void FillGaps() const; // only the second half of that

private:
    Clothes garments_;
};
