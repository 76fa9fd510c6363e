// How late others are seen over a poor link, in seconds: the avatar of somebody who walks.
#include "engine/Classes.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Assets.h"
#include "player/Classes.h"
#include "tests/player/others/SeenWalk.h"

#include <benchmark/benchmark.h>

namespace {

// Sends one avatar on 100 walks and reports how late and how unevenly it is seen. Each round puts
// it back to the start and gives SeenWalk the next number. The lateness is averaged over the
// walks, while the jerk is the worst of all, so a single bad walk shows.
void OthersAreSeenLate(benchmark::State& state) {
    engine::DestroyEverything();
    engine::RegisterClasses();
    RegisterPlayerClasses();
    auto node = Create<Node>("Mia");
    Create<Node>("Body", node)
        ->Add<engine::Animator>()
        ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
    auto ai = node->Add<Ai>();
    float late = 0, jerk = 0;
    unsigned walks = 0;
    for (auto _ : state) {
        ai->PutTo({}, 0);
        const SeenWalk seen(*ai, 1 / 60., ++walks);
        late += seen.late;
        jerk = std::max(jerk, seen.jerk);
    }
    state.counters["late, s"] = late / float(walks);
    state.counters["jerk, m/s"] = jerk;
    state.SetLabel("aim: 0.4 s");
    engine::DestroyEverything();
}
BENCHMARK(OthersAreSeenLate)->Iterations(100)->Unit(benchmark::kMillisecond);

} // namespace
