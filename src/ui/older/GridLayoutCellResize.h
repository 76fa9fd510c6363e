// GridLayoutCellResize: a grid whose cells and gaps grow and shrink with something else.
#pragma once

namespace engine {
class GridLayout;
}

class GridLayoutCellResize final : public Behaviour {
    DESCRIBED(GridLayoutCellResize)

    Ref<Node> targetRect; // none: nothing happens

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void PerFrame() override;

private:
    Ref<engine::GridLayout> gridLayout;
    std::optional<Vector2> startGridSize; // of the target, at the first frame
    Vector2 startCellSize, startSpacing;
};
