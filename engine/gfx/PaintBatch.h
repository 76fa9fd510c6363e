// PaintBatch: neighbours in a PaintList that one draw call draws, with the textures and clips that
// their vertices name by number.
#pragma once

#include "engine/gfx/Material.h"
#include "engine/gfx/MeshBuffer.h"
#include "engine/gfx/PaintClip.h"

#include <optional>
#include <span>
#include <vector>

namespace engine {

// What a Paint asks of its draw call.
struct PaintNeeds {
    std::span<const Ref<Texture>> textures{};
    PaintClipRef clip{};
    bool distances = false; // some textures hold distances
    float pixels = 0;       // that it covers, about
};

class PaintBatch {
public:
    int first = 0, count = 0; // quads
    float backdropBlur = 0;   // in pixels, 0 without a backdrop

    // Whether to draw it along with the rest: every pixel of a draw call pays for what any of them
    // needs, which a large area makes dearer than another call.
    bool Suits(const PaintNeeds& needs) const;
    // Finds the numbers of the textures and gives that of the clip; nothing when there is no room.
    std::optional<std::uint8_t> Join(const PaintNeeds& needs, std::vector<std::uint8_t>& numbers);

    // The number of a texture or clip; 0 for none, and nothing when the batch has no room for it.
    std::optional<std::uint8_t> NumberOf(const Ref<Texture>& texture);
    std::optional<std::uint8_t> NumberOf(const PaintClipRef& clip);

    // Once everything that belongs to it is known.
    void Finish();
    void Draw(const MeshBuffer& mesh, const Matrix4& toView, bool testsDepth, bool inLight);

private:
    float Price(std::size_t textures, bool clips, bool masks) const;

    float pixels_ = 0;
    bool distances_ = false, masks_ = false;
    std::vector<Ref<Texture>> textures_;
    std::vector<PaintClipRef> clips_;
    Ref<Material> material_;
    ValueTable values_;
};

} // namespace engine
