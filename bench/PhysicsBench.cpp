// Physics in a room of 2,000 placed objects: half of them boxes, a quarter meshes, a quarter triggers.
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Frame.h"

#include <benchmark/benchmark.h>

#include <random>

using namespace engine;

namespace {

// Measures rays, spheres and capsules in a crowded room, and fixed steps with characters or crates
// in it. MakeRoom empties the scene, restarts the dice and places the objects, so each benchmark
// that uses it meets the same room. Step adds characters and crates to that room and moves them in
// the timed loop. CompareWithEveryBox uses no physics at all and shows what a plain search through
// as many boxes costs.
constexpr int Objects = 2000;
constexpr float Width = 60;

// Shared by everything here. Braces evaluate their values from left to right, so positions written
// in them always draw x before z.
std::mt19937 dice(7);
float Random(float from, float to) { return std::uniform_real_distribution<float>(from, to)(dice); }

// A vase of some 800 triangles.
Ref<Mesh> Vase() {
    std::vector<Vector3> points;
    std::vector<std::uint32_t> triangles;
    constexpr std::uint32_t Rings = 20, Sides = 20;
    for (std::uint32_t ring = 0; ring <= Rings; ++ring)
        for (std::uint32_t side = 0; side < Sides; ++side) {
            // The radius swings between 0.2 and 0.4 from ring to ring, so the wall is not a plain
            // cylinder.
            float angle = float(side) * 2 * Pi / Sides,
                  radius = 0.3f + 0.1f * std::sin(float(ring));
            points.emplace_back(radius * std::cos(angle), float(ring) / Rings,
                                radius * std::sin(angle));
            // The last side closes the ring by going back to its first point: for ring 2 and side
            // 19, a is 59 and b is 40.
            std::uint32_t a = ring * Sides + side, b = ring * Sides + (side + 1) % Sides;
            // The topmost ring only supplies points, as there is no ring above it to connect to.
            if (ring < Rings)
                triangles.insert(triangles.end(), {a, a + Sides, b, b, a + Sides, b + Sides});
        }
    auto mesh = Create<Mesh>("vase");
    mesh->SetPoints(std::move(points));
    mesh->SetTriangles(0, std::move(triangles));
    return mesh;
}

std::vector<Ref<Node>> MakeRoom() {
    DestroyEverything();
    dice.seed(7);
    auto floor = Create<Node>("floor")->Add<BoxCollider>();
    floor->SetSize({Width, 1, Width});
    // Half the height down, so that the floor's upper face is at y = 0.
    floor->SetCentre({0, -0.5f, 0});
    Ref<Mesh> vase = Vase();
    std::vector<Ref<Node>> placed;
    for (int i = 0; i < Objects; ++i) {
        auto object = Create<Node>("object");
        // Halving gives -30 to 30, which is just the extent of the floor.
        object->SetPosition({Random(-Width, Width) / 2, 0, Random(-Width, Width) / 2});
        object->SetAngles({0, Random(0, 360), 0});
        // The collider sits on a child, so moving the object moves it only by way of its parent.
        auto shape = Create<Node>("shape", object);
        // Of each four objects the first is a vase, the second a trigger and the other two are
        // solid boxes.
        if (i % 4 == 0) {
            shape->Add<MeshCollider>()->SetMesh(vase);
        } else {
            auto box = shape->Add<BoxCollider>();
            box->SetSize({Random(0.2f, 1), Random(0.2f, 1.5f), Random(0.2f, 1)});
            box->SetTrigger(i % 4 == 1);
        }
        placed.push_back(object);
    }
    // Lets physics take in the new objects before anything is timed.
    RunFrame(0.02);
    return placed;
}

// -- A ray down from above, as for the ground below feet ---------------------------------------------------

void CastRayInRoom(benchmark::State& state) {
    MakeRoom();
    // From a height of 3 a ray of length 5 reaches down to -2, so it can get to the floor at 0.
    // Choosing the random place is part of the time.
    for (auto _ : state)
        benchmark::DoNotOptimize(
            Physics::CastRay({Random(-30, 30), 3, Random(-30, 30)}, Vector3::Down, 5));
    DestroyEverything();
}
BENCHMARK(CastRayInRoom);

// After each move of a node every collider is asked whether it has moved along.
void MoveAndCastRayInRoom(benchmark::State& state) {
    auto placed = MakeRoom();
    float x = 0;
    for (auto _ : state) {
        // The object moves a little in every round, so no ray can rely on what was worked out for
        // the one before.
        placed[0]->SetPosition({x += 0.001f, 0, 0});
        benchmark::DoNotOptimize(
            Physics::CastRay({Random(-30, 30), 3, Random(-30, 30)}, Vector3::Down, 5));
    }
    DestroyEverything();
}
BENCHMARK(MoveAndCastRayInRoom);

void CompareWithEveryBox(benchmark::State& state) {
    std::vector<Box> boxes;
    for (int i = 0; i < Objects; ++i)
        boxes.push_back(Box::Around({Random(-30, 30), 0, Random(-30, 30)}, {0.6f, 1, 0.6f}));
    for (auto _ : state) {
        // The top starts at 0, the ground, which stays the answer where no box is below the point.
        float x = Random(-30, 30), z = Random(-30, 30), top = 0;
        for (const Box& box : boxes)
            if (x > box.low.x && x < box.high.x && z > box.low.z && z < box.high.z)
                top = std::max(top, box.high.y);
        benchmark::DoNotOptimize(top);
    }
}
BENCHMARK(CompareWithEveryBox);

void CastSphereInRoom(benchmark::State& state) {
    MakeRoom();
    for (auto _ : state)
        benchmark::DoNotOptimize(
            Physics::CastSphere({Random(-30, 30), 3, Random(-30, 30)}, 0.25f, Vector3::Down, 5));
    DestroyEverything();
}
BENCHMARK(CastSphereInRoom);

void FindInCapsuleInRoom(benchmark::State& state) {
    MakeRoom();
    for (auto _ : state) {
        // The capsule stands upright on the floor, about as a person would.
        Vector3 feet{Random(-30, 30), 0, Random(-30, 30)};
        benchmark::DoNotOptimize(Physics::FindInCapsule(feet, feet + Vector3::Up * 2, 0.25f));
    }
    DestroyEverything();
}
BENCHMARK(FindInCapsuleInRoom);

// -- A fixed step ------------------------------------------------------------------------------------------

void Step(benchmark::State& state, int characters, int crates) {
    MakeRoom();
    std::vector<Ref<CharacterController>> people;
    for (int i = 0; i < characters; ++i) {
        auto node = Create<Node>("person");
        node->SetPosition({Random(-20, 20), 0.1f, Random(-20, 20)});
        people.push_back(node->Add<CharacterController>());
        people.back()->SetSize(0.26f, 1.6f);
        // Half of the height of 1.6, so the lower end is at the node, which starts just above the
        // floor.
        people.back()->SetCentre({0, 0.8f, 0});
    }
    for (int i = 0; i < crates; ++i) {
        auto node = Create<Node>("crate");
        // Crates start in the air, so the first steps measure falling and the later ones contact.
        node->SetPosition({Random(-20, 20), 4, Random(-20, 20)});
        node->Add<BoxCollider>()->SetSize({0.5f, 0.5f, 0.5f});
        node->Add<RigidBody>();
    }
    float angle = 0;
    for (auto _ : state) {
        angle += 0.01f;
        for (std::size_t i = 0; i < people.size(); ++i) {
            float way = angle + float(i);
            // 0.06 in a step of 0.02 seconds is 3 units a second. The move down is made
            // separately, so each character moves twice in a step.
            people[i]->Move(Vector3{std::cos(way), 0, std::sin(way)} * 0.06f);
            people[i]->Move({0, -0.04f, 0});
        }
        RunFrame(0.02);
    }
    DestroyEverything();
}
void StepEmptyRoom(benchmark::State& state) { Step(state, 0, 0); }
void StepWith30Characters(benchmark::State& state) { Step(state, 30, 0); }
void StepWith100Crates(benchmark::State& state) { Step(state, 0, 100); }
BENCHMARK(StepEmptyRoom)->Unit(benchmark::kMicrosecond);
BENCHMARK(StepWith30Characters)->Unit(benchmark::kMicrosecond);
// A fixed count, because the work changes as the crates fall and settle. 300 steps of 0.02 are
// always the same 6 seconds.
BENCHMARK(StepWith100Crates)->Unit(benchmark::kMicrosecond)->Iterations(300);

} // namespace
