// Object: the base of everything that lives in the world and can be gone: nodes, behaviours,
// assets, views, controllers, models, proxies and services. Others hold it by Ref<T>.
#pragma once

#include "engine/base/Described.h"

#include <compare>
#include <cstdint>
#include <functional>

namespace engine {

// Who an object is: its place in the table of living objects, and which tenant of that place.
struct ObjectId {
    std::uint32_t slot = 0;
    std::uint32_t generation = 0;
    auto operator<=>(const ObjectId&) const = default;
};

class Object : public Described {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    ObjectId Id() const { return id_; }
    static const Type& StaticType();
    const Type& GetType() const override { return StaticType(); }

    static bool IsAlive(ObjectId id) { return table_[id.slot].generation == id.generation; }
    static Object* Find(ObjectId id) { return IsAlive(id) ? table_[id.slot].object : nullptr; }
    static Object* InSlot(std::uint32_t slot) { return table_[slot].object; }
    static int Count(); // living objects, for tests and the console

protected:
    Object(); // only inside Create<T>()
    ~Object() override;

    // Runs inside Create<T>() once the whole object stands, so that overrides are reached.
    virtual void Constructed() {}

    // Its twin: runs just before the object is deleted, while it is still whole and alive.
    virtual void Ending() {}

private:
    friend class Creation;
    void Leave(); // from here on, references read none
    struct Slot {
        Object* object;
        std::uint32_t generation; // odd while the slot is taken
    };
    static Slot* table_;
    ObjectId id_;
    bool ending_ = false;
};

// Makes objects: Create<T>() in Create.h is the way to use it.
class Creation {
public:
    static void Begin(); // lets exactly one Object constructor run
    static void Finish(Object* object) { object->Constructed(); }
    static void Delete(Object* object);
};

// Destroys before the next picture is drawn: when the late work of the frame is done, or at its very
// end. Until then the object works as before. An object that is gone, or none, is ignored.
void Destroy(Object* object);
void DestroyNow(Object* object);

// While one stands, what is destroyed is gone for everybody else but keeps its memory, so that a
// function which destroyed its own object can finish. Frames and notifications hold one.
class KeepMemory {
public:
    KeepMemory();
    ~KeepMemory();
    KeepMemory(const KeepMemory&) = delete;
};

// Destroys what Destroy() was asked for. The frame calls it; tests may.
void DestroyPending();

// Ends the world: destroys every object and forgets every PerWorld value. Tests start with it.
void DestroyEverything();

} // namespace engine

template <>
struct std::hash<engine::ObjectId> {
    std::size_t operator()(const engine::ObjectId& id) const noexcept {
        return std::size_t(id.slot) * 0x9E3779B97F4A7C15ull ^ id.generation;
    }
};
