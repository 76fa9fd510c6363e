// DrawWorld: the renderers, lights and cameras of the running world, and its pictures in the Draw
// stage of a frame. Part of the drawing.
#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/DrawView.h"

#include <vector>

namespace engine {

class Camera;
class Canvas;
class DetailLevels;
class Light;
class ModelOutline;
class Renderer;
class Volume;

class DrawWorld {
public:
    DrawWorld(); // takes its place in the frame
    static DrawWorld& Now();

    std::vector<Light*> lights; // the running ones
    std::vector<Volume*> volumes;
    std::vector<DetailLevels*> details;
    std::vector<ModelOutline*> outlines;
    std::vector<Camera*> cameras; // in the order in which they began to run

    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);

    // Brings the boxes around all renderers up to date. Once in each picture.
    void Follow();

    // Those of the layers that a view may see.
    enum class Wanted { All, Casters };
    void Find(const DrawView& view, int layers, Wanted wanted, std::vector<Renderer*>& found) const;

    // Those below a canvas of the screen belong to its picture and to no camera's.
    void FindIn(const Canvas& canvas, std::vector<Renderer*>& found) const;

    static void AskForPictures();
    static void DrawCameras();
    // Those that draw by themselves, in their order.
    static std::vector<Ref<Camera>> InOrder();

    unsigned Frame() const { return frame_; }

private:
    struct Entry {
        Vector3 centre;
        unsigned layer = 0; // as a mask; 0 for what can't be seen
        Vector3 half;
        bool castsShadows = false, isOnScreen = false;
        unsigned place = 0; // the version of the node's, as of the last look for a canvas
    };
    std::vector<Renderer*> renderers_;
    std::vector<Entry> entries_; // of the renderers, close together
    unsigned frame_ = 1;
    int onScreen_ = 0; // how many of them
};

} // namespace engine
