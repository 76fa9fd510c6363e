// ContactHandler: implemented by behaviours that want to hear when something touches them:
//
//   class Door : public Behaviour, public ContactHandler {
//       DESCRIBED(Door)
//       void OnTriggerEnter(const Ref<Collider>& other) override { Open(); }
//   };
//
// Everything comes after the fixed step in which it happened. When one of the two colliders is
// switched off, the other one hears that it left; likewise when it is destroyed, but then at once, so
// that it can still be asked who it was.
#pragma once

#include "engine/math/Vector.h"
#include "engine/physics/Collider.h"

namespace engine {

// Two solid things that touch, as one of them sees it.
struct Contact {
    struct Point {
        Vector3 place, normal; // the normal points from the other one to this one
        Ref<Collider> own, other;
    };
    Ref<Node> node;         // of the other one: of its body, or of its collider if it has none
    Ref<RigidBody> body;    // its body, if any
    Ref<Collider> collider; // its first collider that touches
    std::vector<Point> points;
    Vector3 impulse;  // that the step gave to this one
    Vector3 velocity; // of the other one, seen from this one, before they met
};

class ContactHandler {
public:
    virtual ~ContactHandler() = default;

    // Something overlaps a trigger. Told to the nodes of both colliders and of their bodies. Two
    // colliders that both stand still, without a body or a character, don't notice each other.
    virtual void OnTriggerEnter(const Ref<Collider>&) {}
    virtual void OnTriggerStay(const Ref<Collider>&) {} // every fixed step
    virtual void OnTriggerExit(const Ref<Collider>&) {}

    // Two solid things touch, of which at least one moves by itself. Told to the nodes of their
    // bodies, or of the collider that has none.
    virtual void OnContactEnter(const Contact&) {}
    virtual void OnContactStay(const Contact&) {} // every fixed step
    virtual void OnContactExit(const Contact&) {} // its points are gone

    // Which of them a class overrides, as one bit each; DESCRIBE asks for it.
    enum Call : unsigned {
        TriggerEnter = 1,
        TriggerStay = 2,
        TriggerExit = 4,
        ContactEnter = 8,
        ContactStay = 16,
        ContactExit = 32
    };
    static constexpr int FirstBit = 8; // of Type::Notifications
    template <class T, class Access>
    static constexpr unsigned ContactsHeardBy() {
        unsigned calls = 0;
#define ENGINE_HEARD(Call_, Function_)                                                             \
    if constexpr (!requires {                                                                      \
                      requires std::is_same_v<decltype(&T::Function_),                             \
                                              decltype(&ContactHandler::Function_)>;               \
                  })                                                                               \
        calls |= Call_;
        ENGINE_HEARD(TriggerEnter, OnTriggerEnter)
        ENGINE_HEARD(TriggerStay, OnTriggerStay)
        ENGINE_HEARD(TriggerExit, OnTriggerExit)
        ENGINE_HEARD(ContactEnter, OnContactEnter)
        ENGINE_HEARD(ContactStay, OnContactStay)
        ENGINE_HEARD(ContactExit, OnContactExit)
#undef ENGINE_HEARD
        return calls << FirstBit;
    }
};

} // namespace engine
