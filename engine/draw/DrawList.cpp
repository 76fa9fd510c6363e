/*
 * Gathers what renderers draw in one picture or for shadows, puts equal parts into groups, and
 * draws them in as few calls as their order allows. Begin empties the list; what is added ends in
 * Put, as an item of the group that GroupOf finds by buffer, look, index range and variant. Finish
 * writes the items' places into the numbers, so that the copies of a run lie one after the other,
 * and Draw walks the runs. The calls must come in that order, and materials and buffers must live
 * until the last Draw, as only pointers to them are kept.
 */
#include "engine/draw/DrawList.h"

#include "engine/draw/Dissolving.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Environment.h"
#include "engine/draw/MaterialLook.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/ViewLights.h"
#include "engine/gfx/Graphics.h"

#include <algorithm>
#include <numeric>
#include <unordered_map>

namespace engine {

constexpr int RowLength = 4; // numbers for each thing, as in mesh.glsl

static constexpr std::string_view ShadowPass = "ShadowCaster";

DrawList::DrawList() = default;
DrawList::~DrawList() = default;

void DrawList::Begin(Kind kind, const DrawView& view, const ViewLights* lights,
                     DrawNumbers& numbers, const Ref<Material>& instead) {
    kind_ = kind;
    instead_ = instead;
    view_ = view;
    lights_ = lights;
    numbers_ = &numbers;
    groups_.clear();
    items_.clear();
    runs_.clear();
    solid_ = {};
    // One bucket for each value of the ten bits that GroupOf keeps of its hash; -1 ends a chain.
    buckets_.assign(1024, -1);
    looksUsed_ = 0;
}

// How the things of a kind are drawn in one list, for each level of their mesh.
struct DrawList::OfKind {
    static constexpr int Levels = Mesh::MostLevels + 1;
    explicit OfKind(unsigned list = 0) : list(list) {
        std::iota(std::begin(instead), std::end(instead), 0);
        std::ranges::fill(first, -1);
    }
    unsigned list; // its number
    bool isJoined = false;
    int things[Levels] = {};
    int instead[Levels];                    // the level that they are drawn in
    int first[Levels], groups[Levels] = {}; // in groupsOfKinds_; -1 before the first thing came
};

void DrawList::ChooseLevels(const std::vector<int>& found, std::vector<OfKind>& kinds) {
    // The kinds outlive a list. Instead of clearing them all, each list has a number, and a record
    // with another number is made anew when its first thing comes.
    static unsigned list = 0;
    ++list;
    DrawWorld& world = DrawWorld::Now();
    kinds.resize(std::max(kinds.size(), std::size_t(world.KindCount())));
    const std::optional<Box> way =
        kind_ == Kind::Picture ? Dissolving::Way(view_) : std::optional<Box>();
    levels_.clear();
    for (int slot : found) {
        const DrawWorld::Thing thing = world.ThingAt(slot);
        // What reaches into the way may dissolve, which is decided for each thing, so it can't
        // simply join the groups of the first of its kind.
        if (thing.kind < 0 ||
            (way && way->Overlaps({thing.centre - thing.half, thing.centre + thing.half}))) {
            levels_.push_back(-1); // drawn by itself
            continue;
        }
        OfKind& kind = kinds[thing.kind];
        if (kind.list != list)
            kind = OfKind(list);
        levels_.push_back(world.LevelIn(view_, slot, Whom()));
        ++kind.things[levels_.back()];
    }
}

// A few things alone in a coarse level are cheaper with those in a finer one, in the same calls.
void DrawList::JoinLevels(OfKind& kind, const Mesh& mesh) {
    constexpr int WorthIt = 600; // triangles
    const auto& levels = mesh.CoarseLevels();
    // The number of a level's indices. Those of the full mesh come before the first coarse
    // level's, so where that begins is their number.
    auto corners = [&](int level) {
        return level ? std::reduce(levels[level - 1].counts.begin(), levels[level - 1].counts.end())
                     : levels[0].first;
    };
    // From the coarsest on, a level's things move to the next finer one in use if that adds fewer
    // than 1800 corners: two things of 300 corners, drawn with 900 instead, add 1200 and move.
    // They then count as things of the finer level when its turn comes.
    for (int level = int(levels.size()); level > 0; --level) {
        int finer = level - 1;
        while (finer > 0 && !kind.things[finer])
            --finer;
        if (kind.things[level] && kind.things[finer] &&
            kind.things[level] * (corners(finer) - corners(level)) < WorthIt * 3) {
            kind.things[finer] += std::exchange(kind.things[level], 0);
            kind.instead[level] = finer;
        }
    }
    // One pass is enough to follow chains, since the finer levels come first and are already
    // settled: 0, 0, 1 becomes 0, 0, 0.
    for (int& level : kind.instead)
        level = kind.instead[level];
}

// The first thing of a kind is asked what is drawn of it; the others are drawn in the same way.
void DrawList::Add(const std::vector<int>& found) {
    static std::vector<OfKind> kinds; // all lists take their turns with it
    ChooseLevels(found, kinds);
    const DrawWorld& world = DrawWorld::Now();
    groupsOfKinds_.clear();
    for (std::size_t at = 0; at < found.size(); ++at) {
        Renderer& renderer = world.At(found[at]);
        if (levels_[at] < 0) {
            renderer.AddTo(*this);
            continue;
        }
        const DrawWorld::Thing thing = world.ThingAt(found[at]);
        OfKind& kind = kinds[thing.kind];
        // Levels are joined once for each kind in a list, at its first thing. The counts must be
        // complete by then, which is why ChooseLevels goes through everything found beforehand.
        if (const Mesh* mesh = renderer.Plain();
            !std::exchange(kind.isJoined, true) && mesh && !mesh->CoarseLevels().empty())
            JoinLevels(kind, *mesh);
        const int level = kind.instead[levels_[at]];
        // The first thing of a level goes the long way through its renderer, and the groups of its
        // new items are noted. If it added three items, each later thing gets three too, in the
        // same groups. If it added none, the later ones add none either, and no renderer is asked
        // again.
        if (kind.first[level] < 0) {
            std::size_t before = items_.size();
            level_ = level;
            renderer.AddTo(*this);
            level_ = 0;
            kind.first[level] = int(groupsOfKinds_.size());
            kind.groups[level] = int(items_.size() - before);
            for (std::size_t i = before; i < items_.size(); ++i)
                groupsOfKinds_.push_back(items_[i].group);
            continue;
        }
        float distance = Vector3::Dot(thing.centre - view_.eye, view_.forward);
        // Only the pointer to the place is kept, and Finish reads it, so the places must stay
        // where they are until then.
        for (int i = 0; i < kind.groups[level]; ++i)
            Put({groupsOfKinds_[kind.first[level] + i], distance, &renderer, thing.place});
    }
}

void DrawList::Put(const Item& item) {
    items_.push_back(item);
    Group& group = groups_[item.group];
    ++group.items;
    group.nearest = std::min(group.nearest, item.distance);
}

// -- Gathering ---------------------------------------------------------------------------------------

DrawWorld::For DrawList::Whom() const {
    return kind_ == Kind::Picture ? DrawWorld::For::Camera : DrawWorld::For::Shadows;
}

// A part without a material stays without one even when a replacement is given, so it isn't drawn.
// The replacement goes before the shared shadow material.
Material* DrawList::MaterialOf(const Renderer& renderer, int number) {
    Material* material =
        number < int(renderer.materials_.size()) ? renderer.materials_[number].Get() : nullptr;
    if (material && instead_)
        return instead_.Get();
    return material && kind_ == Kind::Shadows ? &ShadowOf(*material) : material;
}

// Neighbours that look alike, as most do in shadows, are one part.
void DrawList::Add(Renderer& renderer, const Mesh& mesh, const MeshBuffer& buffer, bool isSkinned) {
    const auto& levels = mesh.CoarseLevels(); // gone, if it has changed since it was looked at
    int level = level_;
    // Skinned renderers with a slot don't use level_: their level is asked for here, after
    // DrawWorld was given the mesh.
    if (isSkinned && renderer.slot_ >= 0) {
        DrawWorld::Now().KnowLevels(renderer.slot_, mesh, 1);
        level = DrawWorld::Now().LevelIn(view_, renderer.slot_, Whom());
    }
    const Mesh::CoarseLevel* coarse =
        level > 0 && level <= int(levels.size()) ? &levels[level - 1] : nullptr;
    if (coarse && coarse->first >= buffer.IndexCount())
        coarse = nullptr; // people whose shape was changed have their own, without levels
    DrawPart part{.buffer = &buffer, .first = coarse ? coarse->first : 0, .isSkinned = isSkinned};
    const Material* material = nullptr;
    // One part grows while the material stays the same and is added when it changes: with 300, 600
    // and 150 indices in materials A, A and B, the parts are 0 to 900 and 900 to 1050. The
    // sub-meshes must therefore lie one after the other in the buffer. A part that is empty or has
    // no material is dropped by Add, but its indices are still stepped over.
    for (int i = 0; i < mesh.SubMeshCount(); ++i) {
        const int count = coarse ? coarse->counts[i] : int(mesh.Triangles(i).size());
        const Material* before = std::exchange(material, MaterialOf(renderer, i));
        if (material != before) {
            Add(renderer, part);
            part.first += std::exchange(part.count, 0);
            part.material = i;
        }
        part.count += count;
    }
    Add(renderer, part);
}

void DrawList::Add(Renderer& renderer, const DrawPart& part) {
    Material* material = part.count > 0 ? MaterialOf(renderer, part.material) : nullptr;
    if (!material)
        return;
    int group = GroupOf(renderer, part, *material);
    if (group < 0)
        return;
    Vector3 centre = part.centre;
    if (centre.x == 0 && centre.y == 0 && centre.z == 0)
        centre = (renderer.bounds_.low + renderer.bounds_.high) / 2;
    // Measured along the view's direction, not straight to the eye, so things side by side across
    // the view are equally far.
    float distance = Vector3::Dot(centre - view_.eye, view_.forward);
    Put({group, distance, &renderer, nullptr});
}

DrawList::Surface& DrawList::SurfaceOf(const Material& material) {
    // Kept over all lists. An entry holds only while both the whole id and the version of the
    // values match; otherwise it is made anew, which also sets its shadow looks back to 0.
    static std::unordered_map<std::uint32_t, Surface> known; // by the slots of their ids
    Surface& surface = known[material.Id().slot];
    if (surface.material == material.Id() && surface.version == material.Values().Version())
        return surface;
    static const ValueName cull("_Cull");
    Ref<Shader> shader = material.GetShader();
    const bool hasShadow = shader && shader->KeywordBit(ShadowPass) && material.HasPass(ShadowPass);
    return surface = {.material = material.Id(),
                      .version = material.Values().Version(),
                      .queue = material.Queue(),
                      .side = material.Has(cull) ? material.GetInt(cull) : 2,
                      .isSolid = hasShadow && shader->Name() == "surface" &&
                                 !material.HasKeyword("_ALPHATEST_ON"),
                      .hasShadow = hasShadow,
                      .look = LookOf(material)};
}

// People of all colours cast the same shadow.
std::uint64_t DrawList::ShadowLook(Surface& surface, const Material& material, bool isSkinned) {
    if (surface.isSolid || !surface.hasShadow)
        return surface.look;
    std::uint64_t& look = surface.shadowLook[isSkinned];
    // Asked for the shadow program alone, once for skinned and once for other parts. Without such
    // a program the full look serves, which only makes more groups.
    if (!look) {
        Shader& shader = *material.GetShader();
        const ShaderProgram* program = material.Program(
            shader.KeywordBit(ShadowPass) | (isSkinned ? shader.KeywordBit("SKINNED") : 0));
        look = program ? LookIn(*program, material) : surface.look;
    }
    return look;
}

// Whatever it looks like, a solid surface casts the shadow of its shape: people in all colours are drawn at once.
Material& DrawList::ShadowOf(Material& material) {
    const Surface& surface = SurfaceOf(material);
    if (!surface.isSolid || surface.side < 0 || surface.side >= int(solid_.size()))
        return material;
    // The first solid material of each side in this list serves for the later ones. Sides are kept
    // apart, as what is culled changes the shadow; Begin forgets them all.
    Material*& first = solid_[surface.side];
    return first ? *first : *(first = &material);
}

int DrawList::GroupOf(const Renderer& renderer, const DrawPart& part, Material& material) {
    Variant variant{.isMirrored = renderer.isMirrored_ && !part.isSkinned,
                    .isSkinned = part.isSkinned};
    // For shadows these keep their defaults, so that light maps, lights and dissolving don't split
    // groups, and lights_ isn't touched.
    if (kind_ == Kind::Picture) {
        const auto& maps = Environment::Now().lightMaps;
        int map = renderer.lightMapIndex_;
        variant.lightMap = map >= 0 && map < int(maps.size()) && maps[map] ? map : -1;
        variant.lightSet = lights_->SetOf(renderer.ThisNode().Layer());
        variant.takesShadows = renderer.takesShadows_;
        variant.dissolved = Dissolving::Of(renderer, renderer.bounds_, part.isSkinned, view_);
    }
    const int number = VariantOf(variant);
    Surface& surface = SurfaceOf(material);
    const std::uint64_t look =
        kind_ == Kind::Picture ? surface.look : ShadowLook(surface, material, part.isSkinned);
    // The hash only picks the bucket, by the top ten bits of the product, 0 to 1023. The count is
    // left out of it, but the loop compares all five values, so parts that merely share a bucket
    // stay apart.
    std::size_t hash = reinterpret_cast<std::uintptr_t>(part.buffer) >> 4;
    hash = (hash * 31 + look) * 31 + part.first;
    hash = (hash ^ std::size_t(number) << 20) * 0x9E3779B97F4A7C15ull >> 54;

    int& bucket = buckets_[hash];
    for (int i = bucket; i >= 0; i = groups_[i].next)
        if (const Group& group = groups_[i]; group.buffer == part.buffer && group.look == look &&
                                             group.first == part.first &&
                                             group.count == part.count && group.variant == number)
            return i;
    // The new group becomes the head of its bucket's chain. Groups must keep their index until the
    // next Begin, as items, runs and groupsOfKinds_ refer to them by it.
    groups_.push_back({.buffer = part.buffer,
                       .material = &material,
                       .look = look,
                       .first = part.first,
                       .count = part.count,
                       .variant = number,
                       // What casts no shadow makes a group too, without anything in it.
                       .queue = kind_ == Kind::Picture ? surface.queue
                                : surface.hasShadow    ? 0
                                                       : -1,
                       .nearest = 1e30f,
                       .next = bucket});
    return bucket = int(groups_.size()) - 1;
}

int DrawList::VariantOf(const Variant& variant) {
    for (int i = looksUsed_; i-- > 0;)
        if (looks_[i]->variant == variant)
            return i;
    if (looksUsed_ == int(looks_.size()))
        looks_.push_back(std::make_unique<Looks>());
    // An entry left from an earlier list is overwritten, values included, or that list's lights
    // would show up in this one.
    Looks& looks = *looks_[looksUsed_];
    looks = {.variant = variant, .values = {}};
    if (kind_ == Kind::Picture) {
        lights_->Describe(variant.lightSet, looks.values);
        if (variant.lightMap >= 0)
            looks.values.Set("lightMap", Environment::Now().lightMaps[variant.lightMap]);
        if (variant.dissolved)
            looks.values.Set("dissolved", Dissolving::Value(variant.dissolved));
    }
    return looksUsed_++;
}

// -- Order -------------------------------------------------------------------------------------------

void DrawList::Write(const Item& item, int row) {
    Vector4* numbers = numbers_->At(row);
    if (item.place) {
        std::copy_n(item.place, RowLength, numbers);
        return;
    }
    std::copy(std::begin(item.renderer->place_), std::end(item.renderer->place_), numbers);
    numbers[3] = item.renderer->lightMapPlace_;
}

void DrawList::Finish() {
    // Room for all items at once; the rows of those that cast no shadow stay unused at the end. If
    // it starts at 100, a first group of two gets 100 and the next one 108.
    int row = numbers_->Add(items_.size() * RowLength);

    // Solid things: groups from front to back, all of each at once.
    std::vector<int> order;
    for (std::size_t i = 0; i < groups_.size(); ++i)
        if (groups_[i].queue >= 0 && groups_[i].queue < Transparent)
            order.push_back(int(i));
    std::sort(order.begin(), order.end(), [&](int a, int b) {
        const Group &one = groups_[a], &other = groups_[b];
        return std::tie(one.queue, one.nearest) < std::tie(other.queue, other.nearest);
    });
    for (int i : order) {
        Group& group = groups_[i];
        runs_.push_back({i, row, group.items});
        group.row = row;
        row += group.items * RowLength;
    }
    std::vector<const Item*> seeThrough;
    for (const Item& item : items_) {
        Group& group = groups_[item.group];
        if (group.queue >= Transparent) {
            seeThrough.push_back(&item);
        } else if (group.queue >= 0) {
            // The run has kept the group's first row, so group.row is free to move on with each
            // item.
            Write(item, group.row);
            group.row += RowLength;
        }
    }

    // The others one by one, from back to front.
    std::ranges::sort(seeThrough, [&](const Item* a, const Item* b) {
        // The distances stand crosswise, so that the farther one comes first, while queue and
        // sorting order rise. Pointers into items_ settle ties by the order of adding.
        int first = groups_[a->group].queue, second = groups_[b->group].queue;
        return std::tie(first, a->renderer->sortingOrder_, b->distance, a) <
               std::tie(second, b->renderer->sortingOrder_, a->distance, b);
    });
    for (const Item* item : seeThrough) {
        Write(*item, row);
        // Only neighbours share a run, as drawing a whole group at once would break the order:
        // items of groups 5, 5, 7, 5 make three runs of 2, 1 and 1 copies.
        if (runs_.empty() || runs_.back().group != item->group)
            runs_.push_back({item->group, row, 0});
        ++runs_.back().copies;
        row += RowLength;
    }
}

// -- Drawing -----------------------------------------------------------------------------------------

std::uint64_t DrawList::Keywords(const Shader& shader, const Variant& variant,
                                 std::span<const std::string_view> more) const {
    std::uint64_t bits = variant.isSkinned ? shader.KeywordBit("SKINNED") : 0;
    for (std::string_view keyword : more)
        bits |= shader.KeywordBit(keyword);
    // Shadows leave before lights_ is used, so they need none.
    if (kind_ == Kind::Shadows)
        return bits | shader.KeywordBit(ShadowPass);
    if (variant.lightMap >= 0)
        bits |= shader.KeywordBit("LIGHT_MAP");
    if (variant.dissolved)
        bits |= shader.KeywordBit("DISSOLVED");
    if (int suns = lights_->SunCount(variant.lightSet); suns > 1)
        bits |= shader.KeywordBit("SUNS");
    if (lights_->HasLamps())
        bits |= shader.KeywordBit("LAMPS");
    // This comes last, since the caller's keywords may have switched shadows on for everything.
    if (!variant.takesShadows)
        bits &= ~(shader.KeywordBit("SHADOWS") | shader.KeywordBit("LAMP_SHADOWS"));
    return bits;
}

void DrawList::Draw(int from, int to, std::span<const std::string_view> keywords) {
    static const ValueName cull("_Cull");
    struct Known {
        const Shader* shader;
        int variant;
        std::uint64_t keywords;
    };
    std::vector<Known> known; // so few that a search from the start is quick
    auto keywordsOf = [&](const Shader& shader, int variant) {
        for (const Known& one : known)
            if (one.shader == &shader && one.variant == variant)
                return one.keywords;
        known.push_back({&shader, variant, Keywords(shader, looks_[variant]->variant, keywords)});
        return known.back().keywords;
    };
    for (const Run& run : runs_) {
        const Group& group = groups_[run.group];
        if (group.queue < from || group.queue >= to)
            continue;
        Ref<Shader> shader = group.material->GetShader();
        if (!shader)
            continue;
        Looks& looks = *looks_[group.variant];
        Graphics::DrawCall call{.own = &looks.values,
                                .first = group.first,
                                .count = group.count,
                                .copies = run.copies,
                                .row = run.row,
                                .keywords = keywordsOf(*shader, group.variant)};
        auto draw = [&](const ValueTable& states) {
            int side = SurfaceOf(*group.material).side;
            if (const ShaderValue* own = states.Find(cull))
                side = int(std::get<float>(*own));
            if (!looks.variant.isMirrored && states.All().empty())
                return Graphics::Draw(*group.buffer, *group.material, call);
            // A copy, because other runs use the same looks and must not get the states of this
            // pass.
            ValueTable values = looks.values;
            for (const auto& [name, value] : states.All())
                values.Set(name, value);
            // Mirroring turns the winding of triangles round, so the sides 1 and 2 change places
            // by 3 - side; 0 stays 0.
            values.Set(cull, float(side && looks.variant.isMirrored ? 3 - side : side));
            call.own = &values;
            Graphics::Draw(*group.buffer, *group.material, call);
        };
        draw({});
        if (kind_ == Kind::Shadows)
            continue;
        // Further passes follow the basic one if the material has them and their condition, if
        // any, is among its keywords. Each adds its bit to this plain set, not to that of the pass
        // before.
        std::uint64_t plain = call.keywords;
        for (const ShaderPass& pass : shader->Passes())
            if (pass.name != ShadowPass && group.material->HasPass(pass.name) &&
                (pass.condition.empty() || group.material->HasKeyword(pass.condition))) {
                call.keywords = plain | shader->KeywordBit(pass.name);
                draw(pass.states);
            }
    }
}

} // namespace engine
