// Loom: gives other threads' work back to the main thread, and starts such threads. Nothing uses it yet: new code takes
// engine::Worker.
//
//   Loom::RunAsync([picture] {                          // touches no object of the world
//       auto text = Decode(picture);
//       Loom::QueueOnMainThread([text] { Show(text); }); // in the next frame
//   });
#pragma once

class Loom final : public Behaviour {
    DESCRIBED(Loom)
    using Action = std::function<void()>;

    // From any thread. `time` counts seconds of the game's clock; what waits then ends with the scene.
    // While something waits under a name, nothing else of that name is taken.
    static void QueueOnMainThread(const Action& action, float time = 0,
                                  const std::string& name = "");
    static void RunAsync(const Action& a);

    static Ref<Loom> Current(); // for the main thread

    void Created() override;
    void PerFrame() override;

private:
    struct DelayedQueueItem {
        double time;
        Action action;
        std::string name;
    };
    void Add(const Action& action, float time, const std::string& name);

    static inline Ref<Loom> _current;
    std::vector<DelayedQueueItem> _delayed;
};
