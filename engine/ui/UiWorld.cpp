/*
 * Keeps the running canvases in two orders, by their place in the tree and from back to front, and
 * hooks the UI's work into the stages of the frame. CanvasesChanged only marks both orders as
 * stale, and the getter that is called next sorts them anew. The getters return the lists
 * themselves, which a later sort refills.
 */
#include "engine/ui/UiWorld.h"

#include "engine/gfx/Graphics.h"
#include "engine/input/Pointers.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Frame.h"
#include "engine/ui/AboveKeyboard.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextPictures.h"

namespace engine {

PerWorld<UiWorld> UiWorld::world;

UiWorld::UiWorld() {
    TextPictures::OfferToTexts();
    OnStage(Stage::Input, &Pointers::TakeEvents);
    OnStage(Stage::Layout, &AboveKeyboard::Step);
    OnStage(Stage::Layout, &Canvas::FitAll);
    OnStage(Stage::Layout, &LayOutMarked);
    OnStage(Stage::Layout, &Canvas::PrepareAll); // whether a picture is due depends on it
    OnStage(Stage::Draw, &Canvas::DrawScreen);
    OnStage(Stage::End, &Pointers::EndFrame);
}

void UiWorld::CanvasesChanged() {
    sorted_ = false;
    Graphics::SetChanged();
}

const std::vector<Canvas*>& UiWorld::InTreeOrder() {
    Sort();
    return inTreeOrder_;
}

const std::vector<Canvas*>& UiWorld::BackToFront() {
    Sort();
    return backToFront_;
}

namespace {

// The places among their siblings of a node and those above it, from the top.
std::vector<int> Path(const Node& node) {
    // Compared number by number, such paths give the order of the tree, parents first: {0, 2} <
    // {0, 2, 1} < {0, 3}.
    std::vector<int> path;
    for (Ref<Node> up = Ref<Node>(const_cast<Node*>(&node)); up; up = up->Parent())
        path.push_back(up->SiblingIndex());
    std::reverse(path.begin(), path.end());
    return path;
}

} // namespace

void UiWorld::Sort() {
    if (sorted_)
        return;
    // Set before the painters are chosen, so that a CanvasesChanged in the meantime isn't lost:
    // the next getter would sort again.
    sorted_ = true;
    for (Canvas* canvas : canvases)
        canvas->ChoosePainter();
    struct Entry {
        std::vector<int> path;
        int layer, order;
        Canvas* canvas;
    };
    std::vector<Entry> entries;
    for (Canvas* canvas : canvases)
        if (canvas->painter_)
            entries.push_back({Path(canvas->ThisNode()),
                               SortingLayers::Number(canvas->SortingLayer()),
                               canvas->SortingOrder(), canvas});

    std::sort(entries.begin(), entries.end(),
              [](const Entry& a, const Entry& b) { return a.path < b.path; });
    inTreeOrder_.clear();
    for (const Entry& entry : entries)
        inTreeOrder_.push_back(entry.canvas);

    // Layer 0 with order 5 lies behind layer 1 with order 0. Where both are equal the path
    // decides, and what comes later in the tree lies in front.
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
        return std::tie(a.layer, a.order, a.path) < std::tie(b.layer, b.order, b.path);
    });
    backToFront_.clear();
    for (const Entry& entry : entries)
        backToFront_.push_back(entry.canvas);
}

} // namespace engine
