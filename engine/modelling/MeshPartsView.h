// MeshPartsView: shows the points, edges and faces that a MeshTool can choose, and those that it has, as large from
// everywhere. Part of MeshTool.
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/gfx/MeshBuffer.h"

namespace engine {

class MeshTool;

class MeshPartsView final : public Renderer {
    DESCRIBED(MeshPartsView)
    ~MeshPartsView() override;

    Ref<MeshTool> tool;

protected:
    void Created() override;
    void Follow() override;
    void AddTo(DrawList& list) override;

private:
    std::unique_ptr<MeshBuffer> buffers_[2]; // of all parts, and of those that are chosen
};

} // namespace engine
