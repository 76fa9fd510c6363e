/*
 * Destroys assets that nothing in the world uses any more, by marking and sweeping. A request only
 * sets a flag, and the End stage of the frame runs one search however many requests came. The
 * search divides the living objects into candidates and others, marks the candidates that the
 * others, the held assets and the surroundings refer to, follows each marked one further, and
 * destroys the candidates left unmarked. Uses are found through described fields and the functions
 * given to TellAssets; a class that refers to an asset in any other way must register such a
 * function, or the asset counts as unused.
 */
#include "engine/AssetUse.h"

#include "engine/animation/Animator.h"
#include "engine/base/PerWorld.h"
#include "engine/draw/DrawPasses.h"
#include "engine/draw/Environment.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/draw/Volume.h"
#include "engine/gfx/Graphics.h"
#include "engine/models/Model.h"
#include "engine/physics/MeshCollider.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Held.h"
#include "engine/sound/SoundSource.h"
#include "engine/templates/Template.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TextPictures.h"

#include <map>
#include <unordered_map>
#include <unordered_set>

namespace engine {

namespace {

using Tell = std::function<void(const Object&, const UseAsset&)>;

// A static inside the function exists from the first call on, so types can be registered at any
// moment, even while other globals are being set up. A second function for the same type replaces
// the first.
std::map<const Type*, Tell>& Tellers() {
    static std::map<const Type*, Tell> tellers;
    return tellers;
}

void UseTextures(const ValueTable& values, const UseAsset& use) {
    for (const auto& [name, value] : values.All())
        if (auto* texture = std::get_if<Ref<Texture>>(&value))
            use(*texture);
}

// Functions for a base class also run for the classes derived from it. That is why MeshRenderer
// adds only its mesh here: its materials are told by Renderer.
void TellOfEngine() {
    TellAssets<Sprite>([](const Sprite& sprite, const UseAsset& use) { use(sprite.texture); });
    TellAssets<Picture>([](const Picture& picture, const UseAsset& use) { use(picture.Sprite()); });
    TellAssets<Material>(
        [](const Material& material, const UseAsset& use) { UseTextures(material.Values(), use); });
    TellAssets<Model>([](const Model& model, const UseAsset& use) {
        // The textures are told by the model itself because its materials are never followed on
        // their own: Use turns a part into its model, and Run passes over parts.
        for (const auto& material : model.Materials())
            UseTextures(material->Values(), use);
    });
    TellAssets<Renderer>([](const Renderer& renderer, const UseAsset& use) {
        for (const auto& material : renderer.Materials())
            use(material);
    });
    TellAssets<MeshRenderer>(
        [](const MeshRenderer& renderer, const UseAsset& use) { use(renderer.GetMesh()); });
    TellAssets<SkinnedMeshRenderer>(
        [](const SkinnedMeshRenderer& renderer, const UseAsset& use) { use(renderer.GetMesh()); });
    TellAssets<MeshCollider>(
        [](const MeshCollider& collider, const UseAsset& use) { use(collider.GetMesh()); });
    TellAssets<DrawPasses>([](const DrawPasses& passes, const UseAsset& use) {
        for (const DrawPass& pass : passes.passes)
            use(pass.material);
    });
    TellAssets<Volume>([](const Volume& volume, const UseAsset& use) {
        if (volume.effects.bloom)
            use(volume.effects.bloom->dirt.value);
        if (volume.effects.colourLookup)
            use(volume.effects.colourLookup->picture.value);
    });
    TellAssets<SoundSource>(
        [](const SoundSource& source, const UseAsset& use) { use(source.Clip()); });
    TellAssets<Animator>(
        [](const Animator& animator, const UseAsset& use) { use(animator.Graph()); });
}

// Uses that belong to no object in the world and would be missed by going through the objects
// alone.
void UseOfEverybody(const UseAsset& use) {
    const Environment& now = Environment::Now();
    use(now.sky);
    use(now.reflectedPicture);
    for (const auto& map : now.lightMaps)
        use(map);
    UseTextures(Graphics::Shared(), use);
    TextPictures::Each([&](const Ref<Sprite>& sprite) { use(sprite); });
}

// Lists and maps keep the types of their items to themselves.
struct ItemOfList : ListValue {
    // Item is protected. Naming it through the derived class is allowed, and the resulting member
    // pointer works on any ListValue, so no ItemOfList is ever created.
    static const ValueType& Of(const ListValue& list) { return (list.*&ItemOfList::Item)(); }
};
struct ItemOfMap : MapValue {
    static const ValueType& Of(const MapValue& map) { return (map.*&ItemOfMap::Item)(); }
};

// Records are left out: they may refer to each other in circles.
bool HoldsObjects(const ValueType& value) {
    // Goes down through nested containers, so a list of maps of references counts as well.
    // References inside a record are not seen here and need a function from TellAssets.
    if (auto* list = dynamic_cast<const ListValue*>(&value))
        return HoldsObjects(ItemOfList::Of(*list));
    if (auto* map = dynamic_cast<const MapValue*>(&value))
        return HoldsObjects(ItemOfMap::Of(*map));
    return value.IsReference();
}

// Assets stay in this list when a search finds them in use, so later searches consider them again.
// Entries whose object is gone are cleared out at the start of a search.
PerWorld<std::vector<Ref<Object>>> released;

class Search {
public:
    Search() {
        std::erase(*released, nullptr);
        for (const auto& asset : *released)
            kept_.insert(asset.Get());
        for (const LoadedAsset& loaded : LoadedAssets()) {
            const Object& asset = *loaded.asset;
            // Must come before Use, which ignores whatever is not yet a candidate.
            kept_.insert(&asset);
            // Something asked for in this frame or the one before counts as used even if nothing
            // refers to it yet. In frame 100 that covers 99 and 100, but no longer 98.
            if (loaded.stays || loaded.askedFor + 1 >= Clock::FrameCount())
                Use(&asset);
            // Meshes, materials and textures of a model stand or fall with it: a use of one part
            // keeps the whole model.
            if (auto* model = dynamic_cast<const Model*>(&asset)) {
                for (const auto& part : model->Meshes())
                    owners_[part.Get()] = model;
                for (const auto& part : model->Materials())
                    owners_[part.Get()] = model;
                for (const auto& part : model->Textures())
                    owners_[part.Get()] = model;
            }
        }
        // Slots may be empty in between, so the walk ends when as many objects have been found as
        // are alive, not at the first gap.
        int left = Object::Count();
        for (std::uint32_t slot = 1; left > 0; ++slot)
            if (Object* object = Object::InSlot(slot)) {
                --left;
                // Pictures make these for textures and leave them behind.
                if (dynamic_cast<const Sprite*>(object))
                    kept_.insert(object);
                else
                    others_.push_back(object);
            }
    }

    void Run() {
        UseOfEverybody(use_);
        AssetHold::Each([this](const Object& asset) { Use(&asset); });
        // Everything that is neither a candidate nor a part of a model counts as alive and is a
        // starting point of the search. The loaded assets are among others_ too, hence the check
        // against kept_.
        for (const Object* object : others_)
            if (!kept_.contains(object) && !owners_.contains(object))
                Follow(*object);
        // Use puts an asset here only when it marks it for the first time, so the loop ends even
        // if assets refer to each other in a circle. Such a circle goes as a whole if nothing
        // outside it leads in.
        while (!toFollow_.empty()) {
            const Object* asset = toFollow_.back();
            toFollow_.pop_back();
            Follow(*asset);
        }
        std::vector<Ref<Object>> unused; // the end of one may end another
        // All references are taken before the first DestroyNow, because the bare pointers in kept_
        // can't be relied on once objects begin to go.
        for (const Object* asset : kept_)
            if (!used_.contains(asset))
                unused.emplace_back(const_cast<Object*>(asset));
        for (const auto& asset : unused)
            DestroyNow(asset);
    }

private:
    // What a class of objects may use: fields, with the bases that they stand in, and tellers.
    struct Ways {
        std::vector<std::pair<const Member*, const Type*>> fields;
        std::vector<const Tell*> tellers;
    };

    void Use(const Object* object) {
        // Comes before the check for candidates: the parts of a loaded model usually aren't
        // candidates, but their model is.
        if (auto owner = owners_.find(object); owner != owners_.end())
            object = owner->second;
        // Objects that are no candidates need no mark, since Run follows them anyway. A null
        // pointer is never in kept_ and is passed over in the same way.
        if (kept_.contains(object) && used_.insert(object).second)
            toFollow_.push_back(object);
    }

    void Follow(const Object& object) {
        // The address handed on below is that of the base in which the field was declared, as a
        // field's place counts from there and not from the start of the whole object.
        const Ways& ways = WaysOf(object.GetType());
        for (const auto& [field, owner] : ways.fields)
            field->value->Redirect(const_cast<void*>(field->In(owner->Address(object))),
                                   [this](Object* referred) {
                                       Use(referred);
                                       return nullptr; // the field keeps its object
                                   });
        for (const Tell* tell : ways.tellers)
            (*tell)(object, use_);
    }

    const Ways& WaysOf(const Type& type) {
        // Worked out once for each type in a search. The returned reference stays good while more
        // types are added, since an unordered_map doesn't move its elements when it grows.
        auto [found, isNew] = ways_.try_emplace(&type);
        Ways& ways = found->second;
        if (!isNew)
            return ways;
        type.EachValue([&](const Member& member, const Type& owner) {
            if (member.kind == Member::Kind::Field && HoldsObjects(*member.value))
                ways.fields.emplace_back(&member, &owner);
        });
        // Climbs from the type itself to its last base, so an object is told of by every function
        // that fits, not just by the closest.
        for (const Type* base = &type; base; base = base->Base())
            if (auto teller = Tellers().find(base); teller != Tellers().end())
                ways.tellers.push_back(&teller->second);
        return ways;
    }

    // kept_ holds the candidates, used_ those of them that are marked; what is in the first and
    // not in the second is destroyed.
    std::unordered_set<const Object*> kept_, used_;
    std::unordered_map<const Object*, const Object*> owners_; // the model that a part belongs to
    std::vector<const Object*> others_, toFollow_;
    std::unordered_map<const Type*, Ways> ways_;
    // Accepts empty references, so the functions given to TellAssets can pass on a mesh or texture
    // without checking it. It captures this, so a Search must not be copied or moved.
    UseAsset use_ = [this](const Ref<Object>& asset) {
        if (asset)
            Use(asset.Get());
    };
};

} // namespace

void TellAssets(const Type& type, Tell tell) { Tellers()[&type] = std::move(tell); }

void LetGoOf(const Ref<Object>& asset) {
    // Only makes the asset a candidate, even if it never was among the loaded ones. It survives
    // the search if something still uses it.
    released->push_back(asset);
    LetGoOfUnusedAssets();
}

void LetGoOfUnusedAssets() {
    struct AtEnd {
        AtEnd() {
            // Registered in the constructor and thus once for each world, on the first request
            // made there. It refers to this object, which therefore has to stay where it is.
            OnStage(Stage::End, [this] {
                // The flag is cleared before the search starts, so a request that comes while
                // assets are being destroyed isn't lost but leads to another search later.
                if (!std::exchange(isAsked, false))
                    return;
                ForgetTemplates();
                Search().Run();
            });
        }
        bool isAsked = false;
    };
    // The comma runs TellOfEngine and then gives true, so the engine's own types are registered
    // exactly once, before the first search can take place.
    static const bool told = (TellOfEngine(), true);
    (void)told;
    static PerWorld<AtEnd> atEnd;
    atEnd->isAsked = true;
}

} // namespace engine
