// Drawing: how long the processor takes for pictures off screen, and what changed elements of a
// UI cost beside unchanged ones.
#include "engine/gfx/Graphics.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/PaintList.h"

#include <benchmark/benchmark.h>

#include <memory>

using namespace engine;

namespace {

// Measures two kinds of drawing: one large lit mesh sent through a shader, and a UI list in which
// few or all elements change between draws. The first starts graphics off screen, fills one buffer
// before the loop and draws it anew in each round. The second keeps its elements in Screenful and
// refills some of them before each draw, so its two cases show what a change costs.
constexpr const char* Lit = R"(
uniform mat4 toView;
#vertex
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
out float light;
void main() {
    gl_Position = toView * vec4(place, 1);
    light = max(dot(normalize(normal), normalize(vec3(1, 2, -1))), 0.2);
}
#fragment
in float light;
out vec4 colour;
void main() { colour = vec4(light * vec3(0.9, 0.6, 0.5), 1); }
)";

// Goes to the mesh buffer as raw bytes, so order and size matter: the place at byte 0 and the
// normal at byte 12, as the buffer's fields below and the shader's two locations expect.
struct Corner {
    Vector3 place, normal;
};

// 50,000 triangles in 50 balls that fill most of the picture, off screen at 960 x 540. Half of them
// face away, as in any scene.
void FiftyThousandTriangles(benchmark::State& state) {
    if (!Graphics::Start({Graphics::Kind::OffScreen, 960, 540, ""}))
        return state.SkipWithError("no picture off screen");
    // Each ball has 20 * 25 * 2 = 1,000 triangles.
    constexpr int Rings = 20, Sides = 25, Balls = 50;
    std::vector<Corner> corners;
    std::vector<std::uint32_t> indices;
    for (int ball = 0; ball < Balls; ++ball) {
        // Ten columns of 96 and five rows of 108 fill 960 x 540. Ball 23 has its centre at (336,
        // 270).
        Vector3 centre{96.0f * (ball % 10) + 48, 108.0f * (ball / 10) + 54, 0};
        auto start = std::uint32_t(corners.size());
        // Both loops include the end, so the first side is there twice, at 0 and at a full turn.
        // That way a + 1 needs no wrapping at the seam.
        for (int ring = 0; ring <= Rings; ++ring)
            for (int side = 0; side <= Sides; ++side) {
                float up = Pi * ring / Rings, around = 2 * Pi * side / Sides;
                Vector3 way{std::sin(up) * std::cos(around), std::cos(up),
                            std::sin(up) * std::sin(around)};
                // The direction has length 1, so it serves as the normal as well.
                corners.push_back({centre + way * 55, way});
            }
        for (int ring = 0; ring < Rings; ++ring)
            for (int side = 0; side < Sides; ++side) {
                // A ring has 26 points, so b is the point below a in the next ring. For ring 2 and
                // side 3 in the first ball, a is 55 and b is 81.
                std::uint32_t a = start + ring * (Sides + 1) + side, b = a + Sides + 1;
                indices.insert(indices.end(), {a, a + 1, b, b, a + 1, b + 1});
            }
    }
    MeshBuffer mesh({{0, 3, VertexField::Type::Float, 0}, {1, 3, VertexField::Type::Float, 12}},
                    sizeof(Corner));
    mesh.SetVertices(std::as_bytes(std::span(corners)));
    mesh.SetIndices(indices);
    auto material = Create<Material>(Create<Shader>("lit", Lit));
    for (auto _ : state) {
        Graphics::BeginFrame();
        Graphics::Clear({0.8f, 0.9f, 1, 1});
        Graphics::Shared().Set("toView", Graphics::PixelSpace());
        Graphics::Draw(mesh, *material);
        benchmark::DoNotOptimize(Graphics::Screen()->Read(0, 0, 1, 1)); // waits for the end
    }
    // Has to be read before graphics stop.
    state.counters["triangles"] = Graphics::FrameCounts().triangles;
    Graphics::Stop();
}
BENCHMARK(FiftyThousandTriangles)->Unit(benchmark::kMillisecond)->UseRealTime();

// 2,000 elements, each a card with a shadow and a word.
struct Screenful {
    static constexpr int Elements = 2'000;
    Ref<Texture> letters = Create<Texture>(TextureInfo{.format = TextureInfo::Format::R8});
    // The list is given plain pointers to these. Each paint is allocated by itself, so its address
    // stays the same while the vector grows.
    std::vector<std::unique_ptr<Paint>> paints;
    PaintList list;

    Screenful() {
        std::vector<Paint*> order;
        for (int i = 0; i < Elements; ++i) {
            order.push_back(paints.emplace_back(std::make_unique<Paint>()).get());
            Fill(*order.back());
            // Forty in a row, 25 apart, while a card is 100 wide, so neighbours overlap. Element
            // 85 is at (125, 80).
            order.back()->SetPlace(Matrix4::Place({float(i % 40) * 25, float(i / 40) * 40},
                                                  Quaternion::Identity, Vector3::One));
        }
        list.SetOrder(order);
    }
    // Clears first, or each call would add another ten shapes: a shadow, a card and eight letters.
    // The content is the same each time, so only the work of changing it differs between the
    // cases.
    void Fill(Paint& paint) const {
        paint.Clear();
        paint.AddShadow({0, 0, 100, 40}, 20, 6, 24, {0, 0, 0, 0.1f});
        paint.Add({.area = {0, 0, 100, 40}, .radii = 20});
        for (int letter = 0; letter < 8; ++letter)
            paint.Add({.area = {10 + letter * 10.0f, 10, 10, 20},
                       .colour = Colour::Black,
                       .texture = letters,
                       .edges = PaintShape::Edges::Hard});
    }
};

void PaintWithChanges(benchmark::State& state) {
    Screenful screen;
    int next = 0;
    for (auto _ : state) {
        // Goes on where the last round stopped, so with one change a round all elements get their
        // turn before the first comes again.
        for (int i = 0; i < state.range(0); ++i)
            screen.Fill(*screen.paints[next++ % Screenful::Elements]);
        screen.list.Draw(Graphics::PixelSpace());
    }
}
BENCHMARK(PaintWithChanges)->Arg(1)->Arg(Screenful::Elements)->Unit(benchmark::kMicrosecond);

} // namespace
