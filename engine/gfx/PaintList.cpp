/*
 * Keeps the quads of all paints in one vertex buffer, in drawing order, and splits them into
 * batches of one draw call each. Draw brings the buffer up to date first: if the structure is
 * unchanged, PatchChanged rewrites changed paints within the room they were given, and otherwise,
 * or when one no longer fits, Layout places everything anew. Paints and list point at each other,
 * so SetOrder, Forget and the destructor keep both sides in step.
 */
#include "engine/gfx/PaintList.h"

#include "engine/gfx/Graphics.h"
#include "engine/gfx/PaintBatch.h"
#include "engine/gfx/PaintQuad.h"
#include "engine/gfx/PaintWriter.h"

#include <algorithm>
#include <utility>

namespace engine {

// Such a paint has no single room to patch, so a change to it leads to a new Layout.
static constexpr int SeveralBatches = -1; // of a Paint that doesn't fit into one

struct PaintList::Parts {
    // `order` can hold nulls where Forget took a paint out, so that index_ stays right for the
    // others.
    std::vector<Paint*> order, changed;
    bool structureChanged = true;
    std::vector<PaintBatch> batches;
    // Layout fills it with the whole list, Patch with one paint at a time, so Quads() counts from
    // the start of the list in one and of the paint in the other.
    PaintWriter writer;
    std::vector<PaintVertex> vertices;
    std::vector<std::pair<int, int>> written; // first quads and ends since the last upload
    std::unique_ptr<MeshBuffer> mesh;
    int indexedQuads = 0;
    Counts counts;
    // For each texture of the paint being written, its number in the batch.
    std::vector<std::uint8_t> slots;

    int Quads() const { return int(writer.vertices.size() / 4); }
    PaintNeeds NeedsOf(const Paint& paint) const;
    void Layout();
    void Begin(float backdropBlur = 0);
    void Place(Paint& paint);
    void PlaceInParts(Paint& paint);
    bool Patch(Paint& paint);
    bool PatchChanged();
};

PaintList::PaintList() : parts_(std::make_unique<Parts>()) {}

PaintList::~PaintList() {
    for (Paint* paint : parts_->order)
        if (paint)
            paint->list_ = nullptr;
}

void PaintList::SetOrder(std::span<Paint* const> paints) {
    if (std::equal(paints.begin(), paints.end(), parts_->order.begin(), parts_->order.end()))
        return;
    for (Paint* paint : parts_->order)
        if (paint) {
            paint->list_ = nullptr;
            paint->changed_ = false;
        }
    parts_->changed.clear();
    parts_->order.assign(paints.begin(), paints.end());
    // The paints mustn't be null. One that is still in another list leaves it here; one given
    // twice loses its earlier place to the later.
    for (std::size_t i = 0; i < paints.size(); ++i) {
        if (paints[i]->list_)
            paints[i]->list_->Forget(*paints[i]);
        paints[i]->list_ = this;
        paints[i]->index_ = int(i);
    }
    ChangedStructure();
}

void PaintList::Forget(Paint& paint) {
    parts_->order[paint.index_] = nullptr;
    // changed_ tells whether the paint is in `changed`, which saves the search and keeps no
    // pointer to a paint that leaves.
    if (std::exchange(paint.changed_, false))
        std::erase(parts_->changed, &paint);
    ChangedStructure();
}

void PaintList::Changed(Paint& paint) {
    paint.changed_ = true;
    parts_->changed.push_back(&paint);
    Graphics::SetChanged();
}

void PaintList::ChangedStructure() {
    parts_->structureChanged = true;
    Graphics::SetChanged();
}

void PaintList::SetUnitsPerPixel(float units) {
    // The choice of batches and the blur in pixels both depend on it, so patching wouldn't do.
    if (units != parts_->writer.unitsPerPixel)
        parts_->structureChanged = true;
    parts_->writer.unitsPerPixel = units;
}

const PaintList::Counts& PaintList::LastDraw() const { return parts_->counts; }

PaintNeeds PaintList::Parts::NeedsOf(const Paint& paint) const {
    PaintNeeds needs{
        .textures = paint.textures_, .clip = paint.clip_, .distances = paint.distances_};
    for (const PaintQuad& quad : paint.quads_) {
        Vector2 size = quad.corners[3].place - quad.corners[0].place;
        needs.pixels += std::abs(size.x * size.y);
    }
    float scale = Vector3{paint.place_.m[0], paint.place_.m[1], paint.place_.m[2]}.Length();
    // The length of the x axis stands for the scale both ways. A 100 by 50 quad at scale 2 with
    // 0.5 units per pixel covers 5000 * 4 / 0.25 = 80,000 pixels.
    needs.pixels *= scale * scale / (writer.unitsPerPixel * writer.unitsPerPixel);
    return needs;
}

void PaintList::Parts::Layout() {
    batches.clear();
    writer.vertices.clear();
    counts.shapes = 0;
    // Place looks at the last batch, so there has to be one. If it stays empty, Draw skips it.
    Begin();
    for (Paint* paint : order)
        if (paint) {
            paint->changed_ = false;
            Place(*paint);
            batches.back().count = Quads() - batches.back().first;
            counts.shapes += int(paint->quads_.size());
        }
    for (PaintBatch& batch : batches)
        batch.Finish();
    changed.clear();
    // `vertices` stays as a full copy of what the buffer holds, for Patch to write into.
    std::swap(vertices, writer.vertices);
    counts.written = int(vertices.size() / 4);
    mesh->SetVertices(std::as_bytes(std::span(vertices)));
    if (counts.written > indexedQuads) {
        // The indices follow the same pattern whatever the quads show, so they are rebuilt only on
        // growth, with half as much again to spare: 100 quads get indices for 150.
        indexedQuads = counts.written + counts.written / 2;
        std::vector<std::uint32_t> indices;
        indices.reserve(std::size_t(indexedQuads) * 6);
        for (std::uint32_t corner = 0; corner < std::uint32_t(indexedQuads) * 4; corner += 4)
            for (std::uint32_t i : {0, 1, 2, 2, 1, 3})
                indices.push_back(corner + i);
        mesh->SetIndices(indices);
    }
    structureChanged = false;
}

void PaintList::Parts::Begin(float backdropBlur) {
    PaintBatch& batch = batches.emplace_back();
    batch.first = Quads();
    batch.backdropBlur = backdropBlur / writer.unitsPerPixel;
}

void PaintList::Parts::Place(Paint& paint) {
    paint.ForgetUnusedTextures();
    if (paint.BackdropBlur() > 0)
        Begin(paint.BackdropBlur());
    PaintNeeds needs = NeedsOf(paint);
    // An empty batch is taken without asking, as another would save nothing. This also keeps a
    // paint in the backdrop batch just begun for it.
    if (Quads() > batches.back().first && !batches.back().Suits(needs))
        Begin();
    auto clip = batches.back().Join(needs, slots);
    if (!clip) {
        // The last batch may merely be full. Only if the paint doesn't fit into an empty one
        // either is it split.
        Begin(paint.BackdropBlur());
        clip = batches.back().Join(needs, slots);
        if (!clip)
            return PlaceInParts(paint);
    }
    paint.batch_ = int(batches.size()) - 1;
    paint.first_ = Quads();
    writer.Write(paint, slots, *clip);
    int count = Quads() - paint.first_;
    // Room for what the clip hides now, and for texts that grew before.
    paint.room_ = std::max({count, int(paint.quads_.size()), std::min(paint.room_, 2 * count + 8)});
    // The quads left over have four equal corners and show nothing. A paint that wrote 3 of its 5
    // quads and had room for 40 now gets 2 * 3 + 8 = 14, so unused room shrinks again.
    writer.vertices.resize(std::size_t(paint.first_ + paint.room_) * 4);
}

// Draws a paint that has more textures than a draw call takes in several of them.
void PaintList::Parts::PlaceInParts(Paint& paint) {
    std::size_t all = paint.quads_.size();
    // A mask takes at most one of the three texture places in a fresh batch, so each round draws
    // at least one quad and the loop ends. Five quads with a texture each become batches of 3 and
    // 2, or of 2, 2 and 1 under a mask.
    for (std::size_t from = 0, to = 0; from < all; from = to) {
        Begin(paint.BackdropBlur());
        PaintBatch& batch = batches.back();
        std::uint8_t clip =
            batch.Join({.clip = paint.clip_, .distances = paint.distances_}, slots).value_or(0);
        slots.assign(paint.textures_.size(), 0);
        for (to = from; to < all; ++to)
            if (int texture = paint.quads_[to].texture; texture >= 0) {
                auto number = batch.NumberOf(paint.textures_[texture]);
                if (!number)
                    break;
                slots[texture] = *number;
            }
        writer.Write(paint, slots, clip, from, to);
        // Layout sets the count of the last batch alone, so each part needs its own here.
        batch.count = Quads() - batch.first;
    }
    paint.batch_ = SeveralBatches;
}

// Writes a changed paint where it was; false when it no longer fits there.
bool PaintList::Parts::Patch(Paint& paint) {
    if (paint.batch_ == SeveralBatches)
        return false;
    auto clip =
        batches[paint.batch_].Join({.textures = paint.textures_, .clip = paint.clip_}, slots);
    if (!clip)
        return false;
    writer.vertices.clear();
    writer.Write(paint, slots, *clip);
    if (Quads() > paint.room_) {
        // Place reads this as the room wished for: 10 quads that outgrew a room of 8 ask for 15
        // and get them in the Layout that follows.
        paint.room_ = Quads() + Quads() / 2;
        return false;
    }
    counts.written += Quads();
    // Filling the whole room overwrites quads from before that would otherwise still show.
    writer.vertices.resize(std::size_t(paint.room_) * 4);
    std::copy(writer.vertices.begin(), writer.vertices.end(), vertices.begin() + paint.first_ * 4);
    written.emplace_back(paint.first_, paint.first_ + paint.room_);
    return true;
}

// On false some paints may be patched already and `changed` is still full; Layout, which has to
// follow, rewrites and clears all of it.
bool PaintList::Parts::PatchChanged() {
    counts.written = 0;
    written.clear();
    for (Paint* paint : changed)
        if (!Patch(*paint))
            return false;
    for (Paint* paint : changed)
        paint->changed_ = false;
    changed.clear();

    // Neighbours go up together, and so do those with little between them.
    constexpr int Little = 64;
    std::sort(written.begin(), written.end());
    // Room at 0 to 10, 50 to 60 and 200 to 210 goes up as 0 to 60 and 200 to 210. The quads
    // between are sent again unchanged from `vertices`.
    for (std::size_t i = 0; i < written.size();) {
        auto [first, end] = written[i];
        for (++i; i < written.size() && written[i].first <= end + Little; ++i)
            end = std::max(end, written[i].second);
        auto part =
            std::span(vertices).subspan(std::size_t(first) * 4, std::size_t(end - first) * 4);
        mesh->UpdateVertices(std::size_t(first) * 4 * sizeof(PaintVertex), std::as_bytes(part));
    }
    return true;
}

void PaintList::Draw(const Matrix4& toView, Depth depth) {
    Parts& parts = *parts_;
    if (!parts.mesh)
        parts.mesh = std::make_unique<MeshBuffer>(PaintVertex::Fields(), int(sizeof(PaintVertex)),
                                                  MeshBuffer::Use::Streaming);
    // Patching relies on the batches and rooms of the last Layout, so it isn't tried once the
    // structure has changed.
    if (parts.structureChanged || !parts.PatchChanged())
        parts.Layout();

    parts.counts.calls = 0;
    for (PaintBatch& batch : parts.batches)
        if (batch.count > 0) {
            batch.Draw(*parts.mesh, toView, depth != Depth::Ignore, depth == Depth::TestInLight);
            ++parts.counts.calls;
        }
}

} // namespace engine
