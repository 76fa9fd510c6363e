// TweenRunner: the tweens that run, for Tween and the frame.
#pragma once

#include "engine/scene/Tween.h"

namespace engine {

class TweenRunner {
public:
    struct Running {
        unsigned number = 0;
        ObjectId target;
        std::function<void(float)> apply;
        double seconds = 0, delay = 0, elapsed = 0;
        int loops = 1;
        TweenLoop loop = TweenLoop::Restart;
        Ease ease = Ease::Unset;
        bool isRealTime = false, isPaused = false, hasEnded = false;
        long since = 0; // the frame it was started in, which doesn't count
        Callback<> onComplete;
    };

    static Tween Start(ObjectId target, float seconds, std::function<void(float)> apply);
    static Running* Find(Tween tween); // none when it has ended
    static void Run();
    static void Kill(Running& tween, Tween::End end);
    static void KillAll(ObjectId target, Tween::End end);
    static bool MovesAnything(); // that comes to rest by itself

private:
    struct State {
        unsigned last = 0;
        std::vector<std::unique_ptr<Running>> tweens; // by their numbers
    };
    static State& Get();
    static void Advance(Running& tween);
    static void Apply(Running& tween, double time);
};

} // namespace engine
