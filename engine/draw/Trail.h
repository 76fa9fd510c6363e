// Trail: a band that the node leaves behind as it moves.
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/gfx/MeshBuffer.h"
#include "engine/math/Colour.h"

namespace engine {

class Trail final : public Renderer {
    DESCRIBED(Trail)
    ~Trail() override;

    float seconds = 1; // until a place fades away
    float width = 0.2f, endWidth = 0;
    float step = 0.1f; // the node moves so far before the band bends
    std::vector<Colour> colours{Colour::White, Colour{1, 1, 1, 0}}; // from the node to the end
    bool grows = true;                                              // false: only fades

    void Clear();

protected:
    void Created() override;
    void Enabled() override;
    void LateFrame() override;
    void Follow() override {}
    void AddTo(DrawList& list) override;

private:
    struct Place {
        Vector3 at;
        float age;
    };
    std::vector<Place> places_; // the oldest first
    std::unique_ptr<MeshBuffer> buffer_;
};

} // namespace engine
