/*
 * Holds what renderers of every kind share: their materials, their place for the shader and their
 * entry in DrawWorld. Changes that matter to the drawing clear isKnown_, mostly through Forget(),
 * which also wakes the entry. Materials are shared until OwnMaterial() puts in a copy, which this
 * renderer destroys at its end.
 */
#include "engine/draw/Renderer.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/draw/DrawWorld.h"

#include <unordered_set>

namespace engine {

DESCRIBE(Renderer, Behaviour,
         FIELDS(materials_, castsShadows_, takesShadows_, sortingOrder_, lightMapIndex_,
                lightMapPlace_))

void Renderer::SetAllMaterials(const Ref<Material>& material) {
    // Keeps the number of materials, so a renderer without any still has none afterwards.
    SetMaterials(std::vector(materials_.size(), material));
}

Ref<Material> Renderer::GetMaterial(int index) const {
    return index >= 0 && index < int(materials_.size()) ? materials_[index] : Ref<Material>();
}

void Renderer::SetMaterial(const Ref<Material>& material, int index) {
    if (index < 0)
        throw Error("materials are counted from 0");
    // Places skipped on the way stay empty: index 3 in an empty list makes four, three of them
    // without a material.
    if (index >= int(materials_.size()))
        materials_.resize(index + 1);
    Change(materials_[index], material);
}

// Copies that belong to one renderer.
static PerWorld<std::unordered_set<ObjectId>> owned;

Ref<Material> Renderer::OwnMaterial(int index) {
    Ref<Material> material = GetMaterial(index);
    // A copy made earlier is given back as it is, so repeated calls don't pile up copies. One that
    // SetMaterial() replaces stays in own_ until the renderer ends.
    if (!material || std::find(own_.begin(), own_.end(), material) != own_.end())
        return material;
    own_.push_back(material->Copy());
    owned->insert(own_.back().Id());
    Change(materials_[index], own_.back());
    return own_.back();
}

std::vector<Ref<Material>> Renderer::OwnMaterials() {
    for (int i = 0; i < int(materials_.size()); ++i)
        OwnMaterial(i);
    return materials_;
}

Box Renderer::Bounds() {
    Follow();
    return bounds_;
}

bool Renderer::IsSeen() const { return slot_ >= 0 && DrawWorld::Now().IsSeen(slot_); }

void Renderer::Forget() {
    isKnown_ = false;
    if (slot_ >= 0)
        DrawWorld::Now().Wake(slot_);
}

void Renderer::SetPlace(const Matrix4& toWorld) {
    const float* m = toWorld.m;
    place_[0] = {m[0], m[1], m[2], m[12]};
    place_[1] = {m[4], m[5], m[6], m[13]};
    place_[2] = {m[8], m[9], m[10], m[14]};
    // The sign of the determinant: a scale of -1 along one axis makes it negative, along two axes
    // positive again.
    bool isMirrored = Vector3::Dot(Vector3::Cross({m[0], m[1], m[2]}, {m[4], m[5], m[6]}),
                                   {m[8], m[9], m[10]}) < 0;
    if (std::exchange(isMirrored_, isMirrored) != isMirrored)
        isKnown_ = false;
}

// The copy of a renderer finds the materials that belong to the first one, and takes its own.
void Renderer::Created() {
    for (int i = 0; i < int(materials_.size()); ++i)
        if (owned->contains(materials_[i].Id()))
            OwnMaterial(i);
}

void Renderer::Enabled() { DrawWorld::Now().Add(*this); }
void Renderer::Disabled() {
    DrawWorld::Now().Remove(*this);
    isKnown_ = false;
}

// One that was never active has no Destroyed().
Renderer::~Renderer() {
    for (const Ref<Material>& material : own_) {
        owned->erase(material.Id());
        DestroyNow(material);
    }
}

} // namespace engine
