#include "engine/base/Object.h"

#include "engine/base/Ending.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <vector>

namespace engine {

namespace {

// Slot 0 is never taken: the id of an empty Ref must find nobody.
constexpr std::uint32_t FirstCapacity = 1024;
std::uint32_t capacity = 0;
std::uint32_t used = 1;
int count = 0;
bool mayConstruct = false;

std::vector<std::uint32_t>& FreeSlots() {
    static std::vector<std::uint32_t> slots;
    return slots;
}

// By slot. Slots are taken again, so they don't tell who is younger.
std::vector<std::uint64_t>& Births() {
    static std::vector<std::uint64_t> births;
    return births;
}

std::vector<ObjectId>& Pending() {
    static std::vector<ObjectId> ids;
    return ids;
}

int keepers = 0;
std::vector<Described*>& Kept() {
    static std::vector<Described*> objects;
    return objects;
}

} // namespace

// A first slot that stands before anything is created, since empty references look at it.
static struct {
    Object* object;
    std::uint32_t generation;
} emptySlot = {nullptr, 1};
Object::Slot* Object::table_ = reinterpret_cast<Object::Slot*>(&emptySlot);

Object::Object() {
    if (!mayConstruct)
        throw Error("objects are made by Create<T>()");
    mayConstruct = false;
    std::uint32_t slot;
    if (!FreeSlots().empty()) {
        slot = FreeSlots().back();
        FreeSlots().pop_back();
    } else {
        if (used >= capacity) {
            std::uint32_t larger = capacity ? capacity * 2 : FirstCapacity;
            auto* table = static_cast<Slot*>(
                std::realloc(capacity ? table_ : nullptr, larger * sizeof(Slot)));
            if (!table)
                throw std::bad_alloc();
            if (!capacity)
                table[0] = {nullptr, 1};
            for (std::uint32_t i = capacity ? capacity : 1; i < larger; ++i)
                table[i] = {nullptr, 0};
            table_ = table;
            capacity = larger;
            Births().resize(capacity);
        }
        slot = used++;
    }
    table_[slot].object = this;
    id_ = {slot, ++table_[slot].generation};
    static std::uint64_t births = 0;
    Births()[slot] = ++births;
    ++count;
}

Object::~Object() {
    if (IsAlive(id_)) // a constructor threw
        Leave();
}

void Object::Leave() {
    Slot& slot = table_[id_.slot];
    slot.object = nullptr;
    ++slot.generation;
    FreeSlots().push_back(id_.slot);
    --count;
}

int Object::Count() { return count; }

void Creation::Begin() { mayConstruct = true; }

void Creation::Delete(Object* object) {
    if (object->ending_) // asks for its own end while it ends
        return;
    KeepMemory keep;
    object->ending_ = true;
    try {
        object->Ending();
    } catch (const std::exception& error) {
        Log::Error(std::string("while ending an object: ") + error.what());
    }
    object->Leave();
    Kept().push_back(object);
}

KeepMemory::KeepMemory() { ++keepers; }

KeepMemory::~KeepMemory() {
    while (keepers == 1 && !Kept().empty()) // destructors may destroy more
        for (Described* object : std::exchange(Kept(), {}))
            delete object;
    --keepers;
}

void Destroy(Object* object) {
    if (object)
        Pending().push_back(object->Id());
}

void DestroyNow(Object* object) {
    if (object)
        Creation::Delete(object);
}

void DestroyPending() {
    // What is destroyed may ask for more.
    for (std::size_t i = 0; i < Pending().size(); ++i)
        DestroyNow(Object::Find(Pending()[i]));
    Pending().clear();
}

static bool isEverythingEnding = false;
bool IsEverythingEnding() { return isEverythingEnding; }
void TellProgramEnds() { isEverythingEnding = true; }

static std::vector<ObjectId> YoungestFirst() {
    std::vector<ObjectId> ids;
    for (std::uint32_t slot = 1; slot < used; ++slot)
        if (const Object* object = Object::InSlot(slot))
            ids.push_back(object->Id());
    std::ranges::sort(ids, std::greater(), [](ObjectId id) { return Births()[id.slot]; });
    return ids;
}

void DestroyEverything() {
    if (keepers > 0)
        throw Error("the world can't end from inside a frame or a notification");
    DestroyPending();
    isEverythingEnding = true;
    // What was made later may lean on what was made before. An ending object may make a service
    // anew, so go on until nothing is left.
    for (int pass = 0; count > 0 && pass < 10; ++pass)
        for (ObjectId id : YoungestFirst())
            DestroyNow(Object::Find(id));
    isEverythingEnding = false;
    Pending().clear();
    PerWorldBase::ForgetAll();
    MainThread::Clear();
}

void ThrowEmptyReference(const std::type_info& type) {
    throw EmptyReference("an empty reference to " + ReadableName(type) + " was used");
}

} // namespace engine
