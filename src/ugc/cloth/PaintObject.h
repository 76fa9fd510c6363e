// PaintObject: a garment that somebody has painted, or paints on. It stands on the garment's node.
//
//   garment->GetOrAdd<PaintObject>()->Reload(painting); // as others see it
#pragma once

#include "core/util/Latest.h"

namespace engine {
class Material;
class MeshPainting;
class SkinnedMeshRenderer;
class Texture;
} // namespace engine

class PaintObject final : public Behaviour {
    DESCRIBED(PaintObject)
    ~PaintObject() override;

    // Shows a painting that was saved: a picture file in Base64.
    void Reload(const std::string& painting);
    void LoadFromData(const std::string& bytes); // the file itself

    // -- Painting on it ----------------------------------------------------------------------------
    // False for what has no picture to paint on.
    bool MakePaintable();
    engine::MeshPainting& Painting() const { return *painting_; }
    bool IsPaintable() const { return bool(painting_); }
    bool Follow();                   // true when one sees it in another place than before
    std::string GetSaveData() const; // as Reload takes it

protected:
    void LateFrame() override;
    void Destroyed() override;

private:
    Ref<engine::Material> Material(); // none without a mesh
    void Show(const Ref<engine::Texture>& picture);

    Ref<engine::SkinnedMeshRenderer> smr;
    Ref<engine::Texture> PaintTexture;
    std::unique_ptr<engine::MeshPainting> painting_;
    Latest picture_{this};
};
