// ComponentColliderMain: which component answers for a collider, and which colliders may be passed
// through.
// Not in use yet: RemoveGobj, SetThrough, GetMThrough.
#pragma once

#include <unordered_map>

class GameObjComponent;
namespace engine {
class Collider;
}

class ComponentColliderMain {
public:
    static void SetGobj(const Ref<GameObjComponent>& component,
                        const Ref<engine::Collider>& collider); // the first one stays
    static void RemoveGobj(const Ref<GameObjComponent>& component);
    static Ref<GameObjComponent> GetMGobj(const Ref<engine::Collider>& collider);

    static void SetThrough(const Ref<engine::Collider>& collider, bool through);
    static bool GetMThrough(const Ref<engine::Collider>& collider);

    static void Clear();
    static void ForgetGone(); // colliders that have ended

private:
    static inline PerWorld<std::unordered_map<Ref<engine::Collider>, Ref<GameObjComponent>>>
        gobjdic;
    static inline PerWorld<std::unordered_map<Ref<engine::Collider>, bool>> throughdic;
};
