// Schedule: the behaviours that hear of a stage of the frame, in the order in which they began to
// run. Part of the frame; behaviours join and leave it by themselves.
#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/scene/Frame.h"

namespace engine {

class Schedule {
public:
    static void Add(Behaviour& behaviour);
    static void Remove(Behaviour& behaviour);

    // Each first calls FirstRun on those that have not run yet.
    static void FixedStep();
    static void PerFrame();
    static void LateFrame();

    // Calls a notification; what it throws is logged with the name of the class.
    template <class... A>
    static void Notify(Behaviour& behaviour, std::string_view name,
                       void (Behaviour::*notification)(A...), A... arguments) {
        KeepMemory keep;
        try {
            (behaviour.*notification)(arguments...);
        } catch (...) {
            LogCaught(NameOf(behaviour, name));
        }
    }

private:
    struct List {
        std::vector<Behaviour*> items; // none where one has left
        bool hasGaps = false;
    };
    static std::string NameOf(const Behaviour& behaviour, std::string_view notification);
    static void FirstRuns();
    template <auto Notification>
    static void Run(int list, std::string_view name);

    static List lists_[3];
    static std::vector<Ref<Behaviour>> firstRuns_;
};

} // namespace engine
