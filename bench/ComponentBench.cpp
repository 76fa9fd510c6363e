// A room of 2,000 things that all have a trigger box and a way to move: setting them up, a frame while each of them
// moves, and leaving them.
#include "components/Classes.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Frame.h"
#include "scene/document/BuildsData.h"

#include <benchmark/benchmark.h>

namespace {

// Measures 2,000 scene elements through their life: made from records, moved frame by frame, and
// forgotten. Place builds the same grid for all three benchmarks and empties the scene first, so
// it can be called again and again.
constexpr int Things = 2'000;

// The start goes into the "triggerType" of each tween: TheyMove passes 2, the others 1.
void Place(int start) {
    engine::DestroyEverything();
    engine::Log::SetQuiet(true);
    RegisterComponentsClasses();
    MainAccountData::Instance() = Create<MainAccountData>();
    for (int i = 0; i < Things; ++i) {
        auto record = Create<BuildsData>();
        record->guid = ToText(i);
        // A grid 50 wide with steps of 3. Thing 123 gets column 23 and row 2, hence "69,0,6".
        record->pos = Format("{0},0,{1}", i % 50 * 3, i / 50 * 3);
        // The tween's target has the same x and z as the record but y = 2, so the thing moves
        // straight up.
        record->objcomponents = {
            R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 2, "y": 2, "z": 2}})",
            R"({"componentkey": "IconPositonSave"})",
            R"({"componentkey": "TweenBinderSave", "loopType": 2, "triggerType": )" +
                ToText(start) + R"(, "tweenSets": [{"RunTimes": 3, "Position": {"x": )" +
                ToText(i % 50 * 3) + R"(, "y": 2, "z": )" + ToText(i / 50 * 3) +
                R"(}, "Scale": {"x": 1, "y": 1, "z": 1}}]})"};
        auto node = Create<Node>("thing");
        node->Add<engine::BoxCollider>();
        node->Add<SceneElement>()->SetInfo(record, nullptr, false, true);
    }
}

void TheyAreSetUp(benchmark::State& state) {
    // From the second round on, the time includes destroying the things of the round before,
    // because Place begins with that.
    for (auto _ : state)
        Place(1);
    engine::DestroyEverything();
}
BENCHMARK(TheyAreSetUp)->Unit(benchmark::kMillisecond);

void TheyAreLeft(benchmark::State& state) {
    for (auto _ : state) {
        // Setting up again is needed in each round but must not count.
        state.PauseTiming();
        Place(1);
        state.ResumeTiming();
        SceneElement::ForgetAll();
        // The frame belongs to the measurement, so that work put off until then is counted as
        // well.
        engine::RunFrame(0.02);
    }
    engine::DestroyEverything();
}
BENCHMARK(TheyAreLeft)->Unit(benchmark::kMillisecond);

void TheyMove(benchmark::State& state) {
    Place(2);
    for (auto _ : state)
        engine::RunFrame(1 / 60.);
    engine::DestroyEverything();
}
BENCHMARK(TheyMove)->Unit(benchmark::kMillisecond);

} // namespace
