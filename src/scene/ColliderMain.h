// ColliderMain: which placed object a collider belongs to, and which ones may be passed through.
// Not in use yet: SetGobjConsTrigger, RemoveGobj, SetThrough, GetMThrough.
#pragma once

#include "core/world/Visit.h"

#include <unordered_map>

class HGObject;
namespace engine {
class Collider;
}

class ColliderMain {
public:
    // All colliders at and below it, which come onto the layer "build" unless they are components'.
    static void SetGobj(const Ref<HGObject>& gobj) { Set(gobj, false); }
    static void SetGobjConsTrigger(const Ref<HGObject>& gobj) {
        Set(gobj, true);
    } // components' too
    static void RemoveGobj(const Ref<HGObject>& gobj); // by its first collider
    static Ref<HGObject> GetMGobj(const Ref<engine::Collider>& collider);

    static void SetThrough(const Ref<engine::Collider>& collider, bool through);
    static bool GetMThrough(const Ref<engine::Collider>& collider);

private:
    static void Set(const Ref<HGObject>& gobj, bool withComponents);

    static inline PerVisit<std::unordered_map<Ref<engine::Collider>, Ref<HGObject>>> gobjdic;
    static inline PerVisit<std::unordered_map<Ref<engine::Collider>, bool>> throughdic;
};
