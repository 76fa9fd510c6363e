// Renderer: what shows something in the world: a mesh with its materials, particles, a trail.
#pragma once

#include "engine/gfx/Material.h"
#include "engine/math/Box.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class DrawList;
class Mesh;

class Renderer : public Behaviour {
    DESCRIBED(Renderer)
    ~Renderer() override;

    // One for each sub-mesh, as given; others may show the same ones.
    const std::vector<Ref<Material>>& Materials() const { return materials_; }
    void SetMaterials(std::vector<Ref<Material>> materials) {
        Change(materials_, std::move(materials));
    }
    void SetAllMaterials(const Ref<Material>& material); // one for each sub-mesh it has
    Ref<Material> GetMaterial(int index = 0) const;      // none when there is none
    void SetMaterial(const Ref<Material>& material, int index = 0);

    // The same, but for this renderer alone: the first call puts a copy in its place, which ends
    // with the renderer.
    Ref<Material> OwnMaterial(int index = 0); // none when there is none
    std::vector<Ref<Material>> OwnMaterials();

    bool CastsShadows() const { return castsShadows_; }
    void SetCastsShadows(bool casts) { Change(castsShadows_, casts); }
    bool TakesShadows() const { return takesShadows_; }
    void SetTakesShadows(bool takes) { Change(takesShadows_, takes); }

    // How much of it there is to see, from 0 to 1; the rest is missing in dots. It casts its shadow all the same.
    float Shown() const { return shown_; }
    void SetShown(float part) { Change(shown_, part); }
    // Whether it gives way where it hides whom a camera watches; see Camera::watched.
    bool GivesWay() const { return givesWay_; }
    void SetGivesWay(bool gives) { givesWay_ = gives; }

    // Among things that let light through, those with more are drawn later, whatever their
    // distance.
    int SortingOrder() const { return sortingOrder_; }
    void SetSortingOrder(int order) { sortingOrder_ = order; }

    // Which of Environment::lightMaps lights it, -1 for none, and where in it: scale x and y,
    // offset x and y.
    int LightMapIndex() const { return lightMapIndex_; }
    void SetLightMapIndex(int index) { Change(lightMapIndex_, index); }
    void SetLightMapPlace(Vector4 place) {
        lightMapPlace_ = place;
        Changed();
    }

    Box Bounds();        // in the world
    bool IsSeen() const; // by a camera, in the last frame
    void SetHidden(bool hidden) {
        Change(isHidden_, hidden);
    } // DetailLevels does it; it still runs

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;

    // -- What subclasses tell the drawing ----------------------------------------------------------
    // Brings `bounds_` up to date; called in each frame, so it is quick when nothing changed.
    virtual void Follow() = 0;
    // Adds what is to be drawn to a list; only when a camera or a light may see it.
    virtual void AddTo(DrawList& list) = 0;
    // The mesh, if it shows that and nothing else wherever it stands: many may be drawn alike, and while one stands
    // still, nothing is asked of it.
    virtual Mesh* Plain() const { return nullptr; }
    void Changed() { // whatever isn't its place or its mesh's
        if (isKnown_)
            Forget();
    }
    template <class T>
    void Change(T& field, T value) {
        if (field == value)
            return;
        field = std::move(value);
        Changed();
    }

    void SetPlace(const Matrix4& toWorld);

    Box bounds_;       // empty when there is nothing to see
    Vector4 place_[3]; // for the vertex shader: how mesh.glsl reads it

private:
    friend class DrawWorld;
    friend class DrawList;
    friend class ExtraPasses;
    void Forget();

    std::vector<Ref<Material>> materials_;
    std::vector<Ref<Material>> own_; // copies made for this renderer
    bool castsShadows_ = true, takesShadows_ = true, givesWay_ = true;
    float shown_ = 1;
    int sortingOrder_ = 0;
    int lightMapIndex_ = -1;
    Vector4 lightMapPlace_{1, 1, 0, 0};
    int slot_ = -1;           // among the renderers of DrawWorld
    bool isHidden_ = false;   // by its level of detail
    bool isMirrored_ = false; // by a negative scale
    bool isKnown_ = false;    // to DrawWorld, as it is now
};

} // namespace engine
