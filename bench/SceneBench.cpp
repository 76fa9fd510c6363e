// The scene tree, each beside the bare alternative. An interval is one frame or one whole piece of
// work.
#include "engine/base/Type.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// -- 10,000 behaviours a frame -----------------------------------------------------------------------

constexpr int Behaviours = 10'000;

class Spinner : public Behaviour {
    DESCRIBED(Spinner)
    float angle = 0;
    // The same addition as in PlainSpinner, so a difference between the two benchmarks comes from
    // how the call is reached.
    void PerFrame() override { angle += 0.1f; }
};
DESCRIBE(Spinner, Behaviour)

struct PlainBase {
    virtual ~PlainBase() = default;
    virtual void Update() = 0;
};
struct PlainSpinner : PlainBase {
    float angle = 0;
    void Update() override { angle += 0.1f; }
};

void FrameOfBehaviours(benchmark::State& state) {
    DestroyEverything();
    for (int i = 0; i < Behaviours; ++i)
        Create<Node>()->Add<Spinner>();
    // One frame before the timing, so that whatever is done just once for new behaviours isn't
    // counted.
    RunFrame(0.001);
    for (auto _ : state)
        RunFrame(0.001);
    DestroyEverything();
}
BENCHMARK(FrameOfBehaviours)->Unit(benchmark::kMicrosecond);

void PlainVirtualCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<PlainBase>> all;
    std::vector<std::string> between; // as far apart as behaviours are
    for (int i = 0; i < Behaviours; ++i) {
        all.push_back(std::make_unique<PlainSpinner>());
        // Longer than a string's own small buffer, so each one takes a block of the heap between
        // two spinners. The vector has to live through the loop to keep those blocks taken.
        between.emplace_back(sizeof(Node) + 100, 'x');
    }
    for (auto _ : state)
        for (const auto& one : all)
            one->Update();
}
BENCHMARK(PlainVirtualCalls)->Unit(benchmark::kMicrosecond);

// -- The parent of 100,000 nodes moves ---------------------------------------------------------------

constexpr int Placed = 100'000;

void MoveParentAndReadAll(benchmark::State& state) {
    DestroyEverything();
    auto parent = Create<Node>("parent");
    for (int i = 0; i < Placed; ++i)
        Create<Node>("child", parent)->SetLocalPosition({float(i), 0, 0});
    float x = 0, sum = 0;
    for (auto _ : state) {
        // x grows by one each round, so the parent really moves and no world matrix from the round
        // before is still right for a child.
        parent->SetPosition({x += 1, 0, 0});
        for (const Node* child : parent->Children())
            sum += child->ToWorld().m[12];
        benchmark::DoNotOptimize(sum);
    }
    DestroyEverything();
}
BENCHMARK(MoveParentAndReadAll)->Unit(benchmark::kMicrosecond);

void MultiplyMatrices(benchmark::State& state) {
    // Flat arrays with the same 100,000 offsets as the children in MoveParentAndReadAll: what is
    // left is one multiplication for each, without nodes, parents or a check for what is out of
    // date.
    std::vector<Matrix4> local(Placed), world(Placed);
    for (int i = 0; i < Placed; ++i)
        local[i] = Matrix4::Place({float(i), 0, 0}, {}, {1, 1, 1});
    Matrix4 parent;
    float sum = 0;
    for (auto _ : state) {
        parent.m[12] += 1;
        for (int i = 0; i < Placed; ++i) {
            world[i] = parent * local[i];
            sum += world[i].m[12];
        }
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(MultiplyMatrices)->Unit(benchmark::kMicrosecond);

// -- 1,000 copies of a template of 20 nodes ----------------------------------------------------------

class Part : public Behaviour {
    DESCRIBED(Part)
    int number = 1;
    float size = 2;
    // 27 characters are more than the common standard libraries keep inside a string, so each copy
    // has to allocate.
    std::string label = "a label of a certain length";
    Ref<Node> other;
};
DESCRIBE(Part, Behaviour, FIELDS(number, size, label, other))

struct PlainNode {
    std::string name;
    Matrix4 place;
    std::unique_ptr<std::pair<int, std::string>> part;
    std::vector<std::unique_ptr<PlainNode>> children;
    // Copies depth first, a node before its children. The part is dereferenced without a check, so
    // every node in the tree must have one; CopyPlainStructs gives one to the root and to each
    // child.
    std::unique_ptr<PlainNode> Copy() const {
        auto copy = std::make_unique<PlainNode>();
        copy->name = name;
        copy->place = place;
        copy->part = std::make_unique<std::pair<int, std::string>>(*part);
        for (const auto& child : children)
            copy->children.push_back(child->Copy());
        return copy;
    }
};

void CopyTemplate(benchmark::State& state) {
    DestroyEverything();
    auto original = Create<Node>("original");
    original->Add<Part>();
    // Nineteen nodes join the root. Every third goes under the root's latest child instead of the
    // root: 1 and 2 are children of the root, 3 stands under 2, then 4 and 5 are children again
    // and 6 stands under 5. The first one never takes that way, so back() always finds a child.
    // Each added part refers to the root, which gives the copies references inside the template to
    // deal with.
    for (int i = 1; i < 20; ++i)
        Create<Node>("a node", i % 3 == 0 ? Ref<Node>(original->Children().back()) : original)
            ->Add<Part>()
            ->other = original;
    for (auto _ : state) {
        // All copies of a round hang under one holder, so a single DestroyNow removes them. That
        // happens while the timing is paused; without it the world would grow by 20,000 nodes a
        // round and later rounds would be measured in a fuller one.
        auto holder = Create<Node>("holder");
        for (int i = 0; i < 1000; ++i)
            original->Copy(holder);
        state.PauseTiming();
        DestroyNow(holder);
        state.ResumeTiming();
    }
    DestroyEverything();
}

void CopyPlainStructs(benchmark::State& state) {
    PlainNode original{
        "original",
        {},
        std::make_unique<std::pair<int, std::string>>(1, "a label of a certain length"),
        {}};
    // Also 20 nodes, but flat: all 19 stand directly under the root. Their names stay empty, while
    // each part brings a string that has to allocate.
    for (int i = 1; i < 20; ++i) {
        auto child = std::make_unique<PlainNode>();
        child->part = std::make_unique<std::pair<int, std::string>>(*original.part);
        original.children.push_back(std::move(child));
    }
    for (auto _ : state) {
        std::vector<std::unique_ptr<PlainNode>> copies;
        for (int i = 0; i < 1000; ++i)
            copies.push_back(original.Copy());
        // Freeing the 1,000 trees is left out of the time, as DestroyNow is in CopyTemplate.
        state.PauseTiming();
        copies.clear();
        state.ResumeTiming();
    }
}
BENCHMARK(CopyTemplate)->Unit(benchmark::kMillisecond);
BENCHMARK(CopyPlainStructs)->Unit(benchmark::kMillisecond);

} // namespace
