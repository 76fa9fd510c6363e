// DrawList: the parts of renderers that stand in one picture, equal ones together, in their order:
// solid things from front to back, those that let light through from back to front. Part of the
// drawing.
#pragma once

#include "engine/draw/DrawNumbers.h"
#include "engine/draw/DrawView.h"
#include "engine/draw/DrawWorld.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/MeshBuffer.h"

#include <memory>

namespace engine {

class Mesh;
class Renderer;
class ViewLights;

// What a renderer adds.
struct DrawPart {
    const MeshBuffer* buffer = nullptr;
    int first = 0, count = 0; // indices
    int material = 0;         // among the renderer's
    bool isSkinned = false;
    Vector3 centre{}; // for the order of transparent parts; unset: that of the renderer
};

class DrawList {
public:
    DrawList();
    ~DrawList();

    enum class Kind { Picture, Shadows };
    // With a material given, everything is drawn with that instead of its own.
    void Begin(Kind kind, const DrawView& view, const ViewLights* lights, DrawNumbers& numbers,
               const Ref<Material>& instead = {});
    void Add(Renderer& renderer, const DrawPart& part);
    void Add(Renderer& renderer, const Mesh& mesh, const MeshBuffer& buffer, bool isSkinned);
    void Add(const std::vector<int>& found); // by DrawWorld
    const DrawView& View() const { return view_; }
    DrawNumbers& Numbers() { return *numbers_; } // for bones
    void Finish();                               // orders it; before the numbers are sent

    // Only the queues in [from, to). `keywords` are on wherever a shader knows them.
    void Draw(int from, int to, std::span<const std::string_view> keywords);

    static constexpr int Transparent = 2501; // the first such queue

private:
    // Everything that makes two parts look alike, but for their places.
    struct Variant {
        int lightMap = -1, lightSet = 0;
        int dissolved = 0; // see Dissolving
        bool takesShadows = false, isMirrored = false, isSkinned = false;
        bool operator==(const Variant&) const = default;
    };
    struct Group {
        const MeshBuffer* buffer;
        Material* material; // the first one of all that look like it
        std::uint64_t look;
        int first, count;
        int variant;
        int queue;
        float nearest;
        int items = 0, row = 0;
        int next = -1; // of those with the same hash
    };
    struct Item {
        int group;
        float distance;
        const Renderer* renderer;
        const Vector4* place; // if it isn't the renderer's own
    };
    struct Run { // drawn at once
        int group, row, copies;
    };
    struct Looks { // a variant's values and keywords
        Variant variant;
        ValueTable values;
    };

    // What is asked of a material for each thing, remembered as long as it holds.
    struct Surface {
        ObjectId material;
        unsigned version = 0;
        int queue = 0;
        int side = 2;         // that isn't drawn
        bool isSolid = false; // it casts the shadow of its shape
        bool hasShadow = false;
        std::uint64_t look = 0;           // see MaterialLook
        std::uint64_t shadowLook[2] = {}; // of what isn't skinned, and is; 0: nobody asked
    };

    struct OfKind;
    void ChooseLevels(const std::vector<int>& found, std::vector<OfKind>& kinds);
    static void JoinLevels(OfKind& kind, const Mesh& mesh);
    DrawWorld::For Whom() const;
    static Surface& SurfaceOf(const Material& material);
    static std::uint64_t ShadowLook(Surface& surface, const Material& material, bool isSkinned);
    int GroupOf(const Renderer& renderer, const DrawPart& part, Material& material);
    Material& ShadowOf(Material& material);
    Material* MaterialOf(const Renderer& renderer, int number); // none when there is none
    int VariantOf(const Variant& variant);
    void Put(const Item& item);
    void Write(const Item& item, int row);
    std::uint64_t Keywords(const Shader& shader, const Variant& variant,
                           std::span<const std::string_view> more) const;

    Kind kind_ = Kind::Picture;
    int level_ = 0; // of what is just added: the mesh's coarse one, from 1 on
    DrawView view_;
    const ViewLights* lights_ = nullptr;
    DrawNumbers* numbers_ = nullptr;
    Ref<Material> instead_;
    std::vector<Group> groups_;
    std::vector<Item> items_;
    std::vector<Run> runs_;
    std::vector<int> buckets_; // the first group of each hash
    std::vector<int> levels_;  // of those that are just added, by DrawWorld
    std::vector<int> groupsOfKinds_;
    std::vector<std::unique_ptr<Looks>> looks_;
    std::array<Material*, 3> solid_{}; // the first one for each side
    int looksUsed_ = 0;
};

} // namespace engine
