/*
 * Keeps a compact entry for each renderer of the world, refreshes those that may have changed, and
 * lets the cameras draw from them. In the Draw stage Follow runs first, then the cameras take
 * their pictures, and KeepFew compares the triangles with the allowed number. Renderers, entries
 * and places are parallel arrays with the slot as their common index. A plain renderer that stays
 * unchanged for 30 frames is skipped until its node or mesh reports a change or something calls
 * Wake.
 */
#include "engine/draw/DrawWorld.h"

#include "engine/base/PerWorld.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CameraPicture.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Quality.h"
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
    places_.emplace_back();
}

void DrawWorld::Remove(Renderer& renderer) {
    if (renderer.slot_ < 0)
        return;
    // The last renderer moves into the gap, so a slot found before a Remove may now mean another
    // renderer. If the last one is itself removed, it is copied onto itself, and its slot_ becomes
    // -1 afterwards.
    renderers_.back()->slot_ = renderer.slot_;
    renderers_[renderer.slot_] = renderers_.back();
    entries_[renderer.slot_] = entries_.back();
    places_[renderer.slot_] = places_.back();
    renderers_.pop_back();
    entries_.pop_back();
    places_.pop_back();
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
        // Of many, each has its turn after some frames.
        const std::size_t turns = details.size() > 200 ? 4 : 1;
        // With 400 of them a quarter is chosen in each frame: at frame_ 9 those with i = 3, 7, 11
        // and so on. New ones don't wait.
        for (std::size_t i = 0; i < details.size(); ++i)
            if (details[i]->IsNew() || (i + frame_) % turns == 0)
                details[i]->Choose(camera.Get());
    }
    WakeStirred();
    // Counted anew each time, which works because a shown renderer on the screen doesn't count up
    // its calm and so is visited again.
    onScreen_ = 0;
    for (std::size_t i = 0; i < entries_.size(); ++i)
        if (entries_[i].calm < Calm)
            FollowOne(i);
}

static float LargestScale(const Vector4 (&place)[3]) {
    float largest = 0;
    for (const Vector4& axis : place)
        largest = std::max(largest, Vector3{axis.x, axis.y, axis.z}.Length());
    return largest;
}

void DrawWorld::FollowOne(std::size_t slot) {
    Renderer& renderer = *renderers_[slot];
    Entry& entry = entries_[slot];
    if (renderer.isHidden_) { // until it is shown, nothing about it matters
        // Layer 0 keeps it out of Find and FindIn. Once it is shown and woken, its layer differs
        // from 0 again, which also has its kind worked out anew.
        entry.layer = 0;
        entry.calm = Calm;
        renderer.isKnown_ = true;
        return;
    }
    renderer.Follow();
    Node& node = renderer.ThisNode();
    const Box& box = renderer.bounds_;
    entry.centre = (box.low + box.high) / 2;
    entry.half = (box.high - box.low) / 2;
    if (unsigned layer = !box.IsEmpty() ? 1u << node.Layer() : 0; layer != entry.layer) {
        entry.layer = layer;
        renderer.isKnown_ = false;
    }
    entry.castsShadows = renderer.castsShadows_;
    if (unsigned place = node.PlaceVersion(); place != entry.place) {
        entry.place = place; // somebody may have put it below another node
        entry.isOnScreen = IsOnScreen(node);
        entry.calm = 0;
    }
    onScreen_ += entry.isOnScreen;
    Mesh* mesh = renderer.Plain();
    if (!mesh)
        return;
    std::copy(std::begin(renderer.place_), std::end(renderer.place_), places_[slot].begin());
    places_[slot][3] = renderer.lightMapPlace_;
    KnowLevels(int(slot), *mesh, LargestScale(renderer.place_));
    if (!std::exchange(renderer.isKnown_, true)) {
        entry.kind = KindOf(renderer);
        entry.calm = 0;
    }
    // A change sets calm to 0 and this line makes it 1 in the same frame, so 30 is reached after
    // 29 more still frames. Watching starts just then, since Follow now passes the renderer by and
    // has to be told of changes.
    if (!entry.isOnScreen && ++entry.calm == Calm) {
        node.Watch();
        mesh->Watch();
    }
}

// Things that stand still are looked at only after something has happened to them.
void DrawWorld::WakeStirred() {
    for (ObjectId id : Node::TakeStirred())
        if (auto* node = static_cast<Node*>(Object::Find(id)))
            WakeBelow(*node);
    const unsigned changes = Mesh::WatchedChanges();
    // The count tells that some watched mesh changed but not which, so those whose mesh is not
    // watched are woken.
    if (std::exchange(meshChanges_, changes) != changes)
        for (std::size_t i = 0; i < entries_.size(); ++i)
            if (const Mesh* mesh = renderers_[i]->Plain(); !mesh || !mesh->IsWatched())
                entries_[i].calm = 0;
}

void DrawWorld::WakeBelow(const Node& node) {
    for (Behaviour* behaviour : node.Behaviours())
        if (auto* renderer = dynamic_cast<Renderer*>(behaviour); renderer && renderer->slot_ >= 0)
            Wake(renderer->slot_);
    for (const Node* child : node.Children())
        WakeBelow(*child);
}

// Numbers start again from 0, so old ones must not stay in any entry. Setting calm to 0 makes
// Follow come to those that stood still, too.
void DrawWorld::ForgetKinds() {
    kinds_.clear();
    for (std::size_t i = 0; i < entries_.size(); ++i) {
        renderers_[i]->isKnown_ = false;
        entries_[i].kind = -1;
        entries_[i].calm = 0;
    }
}

int DrawWorld::KindOf(const Renderer& renderer) {
    if (renderer.shown_ < 1)
        return -1;
    if (kinds_.size() > 2 * entries_.size() + 1000) // most are of rooms that one has left
        ForgetKinds();
    const Mesh* mesh = renderer.Plain();
    auto number = [](ObjectId id) { return std::uint64_t(id.slot) << 32 | id.generation; };
    // The parts of the key keep to a fixed order, with the materials last, since their number
    // varies. Layer 3 with shadows taken and not mirrored gives 3 << 2 | 1 << 1 | 0 = 14.
    std::vector<std::uint64_t> all{number(mesh->Id()), std::uint64_t(renderer.lightMapIndex_),
                                   std::uint64_t(renderer.ThisNode().Layer()) << 2 |
                                       renderer.takesShadows_ << 1 | renderer.isMirrored_};
    for (const Ref<Material>& material : renderer.materials_)
        all.push_back(number(material.Id()));
    // A key that is already there keeps its number, as emplace then inserts nothing; a new one
    // gets the count so far, so numbers run from 0 without gaps.
    return kinds_.emplace(std::move(all), int(kinds_.size())).first->second;
}

void DrawWorld::Find(const DrawView& view, int layers, Wanted wanted, std::vector<int>& found) {
    found.clear();
    for (std::size_t i = 0; i < entries_.size(); ++i) {
        Entry& entry = entries_[i];
        if ((entry.layer & unsigned(layers)) && !entry.isOnScreen &&
            (entry.castsShadows || wanted == Wanted::All) && view.Sees(entry.centre, entry.half)) {
            found.push_back(int(i));
            if (wanted == Wanted::All)
                entry.seenIn = frame_;
        }
    }
}

void DrawWorld::KnowLevels(int slot, const Mesh& mesh, float scale) {
    const auto& levels = mesh.CoarseLevels();
    Entry& entry = entries_[slot];
    for (std::size_t i = 0; i < std::size(entry.errors); ++i)
        entry.errors[i] = i < levels.size() ? levels[i].error * scale : 0;
    // The level for shadows, if there is one, is the last; with 3 levels it is number 3 and
    // cameras start their search at 2.
    entry.forShadows = !levels.empty() && levels.back().isForShadows ? int(levels.size()) : 0;
}

int DrawWorld::LevelIn(const DrawView& view, int slot, For whom) {
    constexpr float Nearer = 0.85f;
    Entry& entry = entries_[slot];
    if (entry.errors[0] <= 0)
        return 0;
    const float seen = view.SmallestSeen(entry.centre, entry.half);
    if (whom == For::Shadows && entry.forShadows && entry.errors[entry.forShadows - 1] < seen)
        return entry.forShadows;
    // From the coarsest to the finest, the first whose error is too small to be seen is taken.
    // With errors 0.01 and 0.04 and 0.036 as the smallest size seen, a camera that had level 2
    // keeps it, as 0.04 * 0.85 = 0.034, while one that had level 0 gets level 1.
    int level = entry.forShadows ? entry.forShadows - 1 : Mesh::MostLevels;
    for (; level > 0; --level) {
        const bool keeps = whom == For::Camera && entry.level >= level;
        const float error = entry.errors[level - 1];
        if (error > 0 && (keeps ? error * Nearer : error) < seen)
            break;
    }
    if (whom == For::Camera)
        entry.level = level;
    return level;
}

void DrawWorld::FindIn(const Canvas& canvas, std::vector<int>& found) const {
    found.clear();
    for (std::size_t i = 0; onScreen_ > 0 && i < entries_.size(); ++i) {
        if (!entries_[i].isOnScreen || !entries_[i].layer)
            continue;
        Ref<Node> above = Ref<Node>(&renderers_[i]->ThisNode());
        while (above && !above->HasRectangle())
            above = above->Parent();
        if (above && above->Rectangle().drawnBy == &canvas)
            found.push_back(int(i));
    }
}

static bool DrawsByItself(const Camera& camera) {
    // Cameras of Pixels only show canvases, which the UI draws anyway.
    return camera.kind == CameraKind::Base && camera.projection != Projection::Pixels;
}

// While a camera draws the world, every frame needs a picture: something always moves there.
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
    // Pairs are compared by depth first and then by index, so cameras of equal depth stay in the
    // order in which they began to run.
    std::ranges::sort(order);
    std::vector<Ref<Camera>> cameras;
    for (auto [depth, i] : order)
        cameras.emplace_back(world.cameras[i]);
    return cameras;
}

void DrawWorld::DrawCameras() {
    std::vector<Ref<Camera>> cameras = InOrder();
    Now().Follow();
    CameraPicture::FollowScreen();
    for (const Ref<Camera>& camera : cameras)
        Guarded("Camera",
                [&] { CameraPicture::Draw(*camera, CameraPicture::Interface::LeaveOut); });
    Now().KeepFew(Graphics::FrameCounts().triangles);
}

// A picture that had too many triangles makes the next ones coarser; back it goes slowly, or it would swing.
void DrawWorld::KeepFew(int triangles) {
    constexpr float Enough = 0.9f, Coarsest = 2.5f, Back = 0.97f;
    // With 1 million allowed, 1.5 million give 1.5, which is held to 1.1, so coarser_ goes from 1
    // to 1.1. Below 0.9 million it shrinks by 3 in 100 per picture, down to 1, and between the two
    // it stays as it is.
    const float much = float(triangles) / float(std::max(Quality::Now().triangles, 1));
    if (much > 1)
        coarser_ = std::min(coarser_ * std::clamp(much, 1.02f, 1.1f), Coarsest);
    else if (much < Enough)
        coarser_ = std::max(coarser_ * Back, 1.0f);
}

} // namespace engine
