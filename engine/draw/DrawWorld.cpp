#include "engine/draw/DrawWorld.h"

#include "engine/base/PerWorld.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CameraPicture.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

#include <algorithm>

namespace engine {

DrawWorld::DrawWorld() {
    // The UI comes last, over what the cameras see.
    Canvas::InWorld(); // puts the UI's drawing in its place, if nothing did so far
    OnStage(Stage::Layout, &DrawWorld::AskForPictures);
    OffStage(Stage::Draw, &Canvas::DrawScreen);
    OnStage(Stage::Draw, &DrawWorld::DrawCameras);
    OnStage(Stage::Draw, &Canvas::DrawScreen);
    Canvas::Drawn() = [](Canvas& canvas) { CameraPicture::DrawIn(canvas); };
}

DrawWorld& DrawWorld::Now() {
    static PerWorld<DrawWorld> world;
    return *world;
}

void DrawWorld::Add(Renderer& renderer) {
    renderer.slot_ = int(renderers_.size());
    renderers_.push_back(&renderer);
    entries_.emplace_back();
}

void DrawWorld::Remove(Renderer& renderer) {
    if (renderer.slot_ < 0)
        return;
    renderers_.back()->slot_ = renderer.slot_;
    renderers_[renderer.slot_] = renderers_.back();
    entries_[renderer.slot_] = entries_.back();
    renderers_.pop_back();
    entries_.pop_back();
    renderer.slot_ = -1;
    Graphics::SetChanged();
}

static bool IsOnScreen(const Node& node) {
    Ref<Canvas> canvas = Canvas::Of(node);
    return canvas && canvas->Root().Space() != CanvasSpace::World;
}

void DrawWorld::Follow() {
    ++frame_;
    if (!details.empty()) {
        Ref<Camera> camera = Camera::Main();
        if (!camera && !cameras.empty())
            camera = Ref<Camera>(cameras[0]);
        for (DetailLevels* detail : details)
            detail->Choose(camera.Get());
    }
    onScreen_ = 0;
    for (std::size_t i = 0; i < renderers_.size(); ++i) {
        Renderer& renderer = *renderers_[i];
        renderer.Follow();
        const Node& node = renderer.ThisNode();
        const Box& box = renderer.bounds_;
        Entry& entry = entries_[i];
        entry.centre = (box.low + box.high) / 2;
        entry.half = (box.high - box.low) / 2;
        entry.layer = !box.IsEmpty() && !renderer.isHidden_ ? 1u << node.Layer() : 0;
        entry.castsShadows = renderer.castsShadows_;
        if (unsigned place = node.PlaceVersion(); place != entry.place) {
            entry.place = place; // somebody may have put it below another node
            entry.isOnScreen = IsOnScreen(node);
        }
        onScreen_ += entry.isOnScreen;
    }
}

void DrawWorld::Find(const DrawView& view, int layers, Wanted wanted,
                     std::vector<Renderer*>& found) const {
    found.clear();
    for (std::size_t i = 0; i < entries_.size(); ++i) {
        const Entry& entry = entries_[i];
        if ((entry.layer & unsigned(layers)) && !entry.isOnScreen &&
            (entry.castsShadows || wanted == Wanted::All) && view.Sees(entry.centre, entry.half)) {
            found.push_back(renderers_[i]);
            if (wanted == Wanted::All)
                renderers_[i]->seenInFrame_ = frame_;
        }
    }
}

void DrawWorld::FindIn(const Canvas& canvas, std::vector<Renderer*>& found) const {
    found.clear();
    for (std::size_t i = 0; onScreen_ > 0 && i < entries_.size(); ++i) {
        if (!entries_[i].isOnScreen || !entries_[i].layer)
            continue;
        Ref<Node> above = Ref<Node>(&renderers_[i]->ThisNode());
        while (above && !above->HasRectangle())
            above = above->Parent();
        if (above && above->Rectangle().drawnBy == &canvas)
            found.push_back(renderers_[i]);
    }
}

static bool DrawsByItself(const Camera& camera) {
    // Those of pixels see what the UI draws anyway.
    return camera.kind == CameraKind::Base && camera.projection != Projection::Pixels;
}

// The world is taken to move all the time.
void DrawWorld::AskForPictures() {
    const DrawWorld& world = Now();
    if (std::ranges::any_of(world.cameras, [](Camera* one) { return DrawsByItself(*one); }) ||
        std::ranges::any_of(world.renderers_,
                            [](Renderer* one) { return IsOnScreen(one->ThisNode()); }))
        Graphics::SetChanged();
}

std::vector<Ref<Camera>> DrawWorld::InOrder() {
    DrawWorld& world = Now();
    std::vector<std::pair<float, std::size_t>> order;
    for (std::size_t i = 0; i < world.cameras.size(); ++i)
        if (DrawsByItself(*world.cameras[i]))
            order.emplace_back(world.cameras[i]->depth, i);
    std::ranges::sort(order);
    std::vector<Ref<Camera>> cameras;
    for (auto [depth, i] : order)
        cameras.emplace_back(world.cameras[i]);
    return cameras;
}

void DrawWorld::DrawCameras() {
    std::vector<Ref<Camera>> cameras = InOrder();
    Now().Follow();
    for (const Ref<Camera>& camera : cameras)
        Guarded("Camera",
                [&] { CameraPicture::Draw(*camera, CameraPicture::Interface::LeaveOut); });
}

} // namespace engine
