// DrawWorld: the renderers, lights and cameras of the running world, and its pictures in the Draw
// stage of a frame. Part of the drawing.
#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/DrawView.h"
#include "engine/draw/Mesh.h"

#include <array>
#include <map>
#include <vector>

namespace engine {

class Camera;
class Canvas;
class DetailLevels;
class Light;
class ModelOutline;
class Node;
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

    // Those of the layers that a view may see, by their slots.
    enum class Wanted { All, Casters };
    void Find(const DrawView& view, int layers, Wanted wanted, std::vector<int>& found);

    // Those below a canvas of the screen belong to its picture and to no camera's.
    void FindIn(const Canvas& canvas, std::vector<int>& found) const;

    Renderer& At(int slot) const { return *renderers_[slot]; }
    // One that shows a plain mesh. Those of a kind are drawn alike.
    struct Thing {
        int kind = -1; // -1: it isn't plain
        Vector3 centre, half;
        const Vector4* place; // as DrawList writes it
    };
    Thing ThingAt(int slot) const {
        const Entry& entry = entries_[slot];
        return {entry.kind, entry.centre, entry.half, places_[slot].data()};
    }
    // Which of its mesh's coarse levels does in a view, from 1 on; 0: none. What a camera sees keeps
    // it while it comes a little nearer, or it would flicker.
    enum class For { Camera, Shadows };
    int LevelIn(const DrawView& view, int slot, For whom);
    // Before LevelIn, for those that aren't plain.
    void KnowLevels(int slot, const Mesh& mesh, float scale);
    // Pictures that would have too many triangles allow shapes to be wrong by so many times more.
    float Coarser() const { return coarser_; }
    int KindCount() const { return int(kinds_.size()); }
    bool IsSeen(int slot) const { return entries_[slot].seenIn == frame_; }
    void Wake(int slot) { entries_[slot].calm = 0; }

    static void AskForPictures();
    static void DrawCameras();
    // Those that draw by themselves, in their order.
    static std::vector<Ref<Camera>> InOrder();

private:
    struct Entry {
        Vector3 centre;
        unsigned layer = 0; // as a mask; 0 for what can't be seen
        Vector3 half;
        bool castsShadows = false, isOnScreen = false;
        std::uint8_t calm = 0; // frames for which nothing changed; from Calm on nobody looks
        // The node's PlaceVersion() when a canvas was last looked for above it.
        unsigned place = 0;
        unsigned seenIn = 0; // the last frame
        int kind = -1;
        int level = 0;                       // in the last camera's picture
        int forShadows = 0;                  // the level that is for nothing else
        float errors[Mesh::MostLevels] = {}; // of the coarse levels, in the world; 0: there is none
    };
    static constexpr std::uint8_t Calm = 30;
    using Place = std::array<Vector4, 4>;

    void FollowOne(std::size_t slot);
    void WakeStirred();
    void WakeBelow(const Node& node);
    int KindOf(const Renderer& renderer);
    void ForgetKinds();
    void KeepFew(int triangles);

    std::vector<Renderer*> renderers_;
    std::vector<Entry> entries_; // of the renderers, close together
    std::vector<Place> places_;  // of the plain ones
    std::map<std::vector<std::uint64_t>, int> kinds_;
    unsigned meshChanges_ = 0;
    unsigned frame_ = 1;
    int onScreen_ = 0; // how many of them
    float coarser_ = 1;
};

} // namespace engine
