// Behaviour: what a node does. Subclasses override the notifications they need; the engine calls
// only those.
#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"

namespace engine {

class Behaviour : public Object {
    DESCRIBED(Behaviour)
    Behaviour(); // throws outside Node::Add

    Node& ThisNode() const { return *node_; }

    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    // Enabled, on an active node.
    bool IsRunning() const { return running_; }

    // -- Notifications, in the order of a life ---------------------------------------------------
    virtual void Created() {}   // once, inside the adding call, or when the node first turns active
    virtual void Enabled() {}   // each time it starts running
    virtual void FirstRun() {}  // once, before its first frame
    virtual void FixedStep() {} // every 20 ms of game time
    virtual void PerFrame() {}
    virtual void LateFrame() {} // after animation, before layout and drawing
    virtual void Disabled() {}
    virtual void Destroyed() {} // only if Created ran

    virtual void AppFocused(bool) {}
    virtual void AppPaused(bool) {}
    virtual void AppQuitting() {}

    // -- Routines ----------------------------------------------------------------------------------
    // They end with this behaviour, and when its node is switched off. The first step runs now.
    Routine StartRoutine(Routine routine);
    // A described method of this behaviour that returns a Routine.
    Routine StartRoutine(std::string_view method, const Any& argument = {});
    void StopRoutine(const Routine& routine);
    void StopRoutine(std::string_view method); // all that run this method
    void StopAllRoutines();

    // Shortcuts to the node.
    template <class T>
    Ref<T> Get() const {
        return ThisNode().Get<T>();
    }

    // Which notifications a class overrides, as one bit each; DESCRIBE asks for it.
    enum Notification : unsigned {
        HearsFixedStep = 1,
        HearsPerFrame = 2,
        HearsLateFrame = 4,
        HearsFirstRun = 8,
        HearsApp = 16
    };
    template <class T, class Access>
    static constexpr unsigned OverriddenBy();

private:
    friend class Node;
    friend class Schedule;
    void Ending() override;
    void Follow(); // becomes what its node and its switch ask for
    void TellDestroyed();
    Routine StartNamed(Routine routine, std::string_view name);

    Node* node_;
    int listedAt_[3] = {-1, -1, -1}; // its places in the lists of Schedule
    bool enabled_ = true;
    bool running_ = false;
    bool created_ = false;
    bool firstRun_ = false;
    bool destroyed_ = false;
    bool hasRoutines_ = false;
    static inline Node* nextNode_ = nullptr;
};

template <class T, class Access>
constexpr unsigned Behaviour::OverriddenBy() {
    unsigned heard = 0;
// What can't be named from here was declared anew, out of reach.
#define ENGINE_HEARS(Bit_, Function_)                                                              \
    if constexpr (!requires {                                                                      \
                      requires std::is_same_v<decltype(&T::Function_),                             \
                                              decltype(&Behaviour::Function_)>;                    \
                  })                                                                               \
        heard |= Bit_;
    ENGINE_HEARS(HearsFixedStep, FixedStep)
    ENGINE_HEARS(HearsPerFrame, PerFrame)
    ENGINE_HEARS(HearsLateFrame, LateFrame)
    ENGINE_HEARS(HearsFirstRun, FirstRun)
    ENGINE_HEARS(HearsApp, AppFocused)
    ENGINE_HEARS(HearsApp, AppPaused)
    ENGINE_HEARS(HearsApp, AppQuitting)
#undef ENGINE_HEARS
    return heard;
}

} // namespace engine
