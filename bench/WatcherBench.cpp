/*
 * Compares sending an event through Watcher with calling the same ten methods through
 * std::function. Both benchmarks create ten counters, pass the same id and number in each round
 * and read a sum at the end, so the additions can't be dropped. The counters are destroyed at the
 * end of each benchmark, those of the broadcast after they have been taken off the event.
 */
#include "core/events/Watcher.h"

#include <benchmark/benchmark.h>

// A broadcast to ten listeners beside ten functions called from a list.

namespace {

constexpr Event<int, float> Moved{"bench-moved"};

class Counter final : public Object {
    DESCRIBED(Counter)
    void OnMoved(int id, float way) { sum += id * way; }
    double sum = 0;
};
DESCRIBE(Counter, Object)

void BroadcastToTen(benchmark::State& state) {
    std::vector<Ref<Counter>> counters;
    for (int i = 0; i < 10; ++i) {
        counters.push_back(Create<Counter>());
        Watcher::On(Moved, {counters.back(), &Counter::OnMoved});
    }
    for (auto _ : state)
        Watcher::Dispatch(Moved, 7, 0.5f);
    benchmark::DoNotOptimize(counters.front()->sum);
    for (const auto& counter : counters) {
        // Taken off with the same object and method as in On, and before the object is destroyed,
        // so the event isn't left with a listener that is gone.
        Watcher::Off(Moved, {counter, &Counter::OnMoved});
        DestroyNow(counter);
    }
}
BENCHMARK(BroadcastToTen);

void CallTenFunctions(benchmark::State& state) {
    std::vector<Ref<Counter>> counters;
    std::vector<std::function<void(int, float)>> functions;
    for (int i = 0; i < 10; ++i) {
        counters.push_back(Create<Counter>());
        // Holds a bare pointer, which is good as long as the counters live; they are destroyed
        // only after the last call.
        functions.push_back([counter = counters.back().Get()](int id, float way) {
            counter->OnMoved(id, way);
        });
    }
    for (auto _ : state) {
        for (const auto& function : functions)
            function(7, 0.5f);
        // Makes the compiler write the sums to memory in each round instead of joining the
        // additions of several rounds.
        benchmark::ClobberMemory();
    }
    benchmark::DoNotOptimize(counters.front()->sum);
    for (const auto& counter : counters)
        DestroyNow(counter);
}
BENCHMARK(CallTenFunctions);

} // namespace
