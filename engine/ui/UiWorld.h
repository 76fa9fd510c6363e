// UiWorld: all canvases of the running world and what the UI still has to do before the next
// picture. Only for this folder.
#pragma once

#include "engine/base/PerWorld.h"
#include "engine/scene/Node.h"

namespace engine {

class Canvas;

struct UiWorld {
    UiWorld(); // takes its place in the frame

    static UiWorld& Now() { return *world; }

    std::vector<Canvas*> canvases; // the running ones
    // Those with a picture of their own: as they stand in the tree, and back to front.
    const std::vector<Canvas*>& InTreeOrder();
    const std::vector<Canvas*>& BackToFront();
    void CanvasesChanged();

    std::vector<Ref<Node>> layouts; // tops of what has to be laid out

private:
    void Sort();

    static PerWorld<UiWorld> world;
    std::vector<Canvas*> inTreeOrder_, backToFront_;
    bool sorted_ = false;
};

} // namespace engine
