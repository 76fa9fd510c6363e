// A frame of 2,000 UI elements: nothing changes, one changes, one moves, all change. One may cost a
// tenth of all at most. And long lists.
#include "engine/base/Type.h"
#include "engine/controls/ListView.h"
#include "engine/gfx/Paint.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/MovingLetters.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Visual.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

class Tile : public Visual {
    DESCRIBED(Tile)
protected:
    void Draw(Paint& paint) override {
        // The blurred shadow is added before the face of the tile, so that the face lies over it.
        paint.Add(
            {.area = Area().Moved({0, -6}), .colour = {0, 0, 0, 0.2f}, .radii = 20, .blur = 24});
        paint.Add({.area = Area(), .colour = Colour(), .radii = 20});
    }
};
DESCRIBE(Tile, Visual)

constexpr int Panels = 50, TilesInPanel = 40;

struct Page {
    std::vector<Ref<Tile>> tiles;
    Page() {
        DestroyEverything();
        auto top = Create<Node>("top");
        top->Add<Canvas>();
        for (int panel = 0; panel < Panels; ++panel) {
            auto node = Create<Node>("panel", top);
            node->AddRectangle();
            for (int tile = 0; tile < TilesInPanel; ++tile) {
                tiles.push_back(Create<Node>("tile", node)->Add<Tile>());
                // Ten tiles to a line, 110 apart, and four lines to a panel, 11 apart. Tile 37 of
                // panel 2 gets x = 7 * 110 = 770 and y = (8 + 3) * 11 = 121.
                tiles.back()->ThisNode().Rectangle().SetAnchoredPosition(
                    {float(tile % 10) * 110, float(panel * 4 + tile / 10) * 11});
            }
        }
        // Two frames before any timing, so that the first layout and drawing of 2,000 new elements
        // aren't part of what the benchmarks measure.
        RunFrame(0.02);
        RunFrame(0.02);
    }
};

// Two frames in a row never get the same colour, so each SetColour is a real change. After 100
// frames the colours start again.
Colour Shade(int frame) { return {float(frame % 100) / 100, 0.5f, 0.5f, 1}; }

void NothingChanges(benchmark::State& state) {
    // Not used again by name: its constructor clears the world and sets up the elements.
    Page page;
    for (auto _ : state)
        RunFrame(0.02);
}
BENCHMARK(NothingChanges);

void OneChanges(benchmark::State& state) {
    Page page;
    int frame = 0;
    for (auto _ : state) {
        // Tile 1000 is the first one of panel 25, in the middle of the page.
        page.tiles[1000]->SetColour(Shade(++frame));
        RunFrame(0.02);
    }
}
BENCHMARK(OneChanges);

void OneMoves(benchmark::State& state) {
    Page page;
    int frame = 0;
    for (auto _ : state) {
        page.tiles[1000]->ThisNode().Rectangle().SetAnchoredPosition({float(++frame % 100), 0});
        RunFrame(0.02);
    }
}
BENCHMARK(OneMoves);

void OneIsSwitched(benchmark::State& state) {
    Page page;
    int frame = 0;
    for (auto _ : state) {
        // Off in the first frame, on in the second and so on; half of the measured frames
        // therefore draw one tile less.
        page.tiles[1000]->ThisNode().SetActive(++frame % 2 == 0);
        RunFrame(0.02);
    }
}
BENCHMARK(OneIsSwitched);

void AllChange(benchmark::State& state) {
    Page page;
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (const auto& tile : page.tiles)
            tile->SetColour(Shade(frame));
        RunFrame(0.02);
    }
}
BENCHMARK(AllChange);

void AllMove(benchmark::State& state) {
    Page page;
    // The way up from a tile leads over its panel to the top node.
    Node& top = *page.tiles[0]->ThisNode().Parent()->Parent();
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        // Only the 50 panels are given a new position. The 2,000 tiles keep theirs within the
        // panel and are carried along by it.
        for (Node* panel : top.Children())
            panel->Rectangle().SetAnchoredPosition({float(frame % 100), 0});
        RunFrame(0.02);
    }
}
BENCHMARK(AllMove);

// While it scrolls, a list of 10,000 rows costs no more than one of 100.
void ScrollsAList(benchmark::State& state) {
    DestroyEverything();
    auto top = Create<Node>("top");
    top->Add<Canvas>();
    auto view = Create<Node>("list", top);
    view->AddRectangle().Stretch();
    auto content = Create<Node>("content", view);
    content->AddRectangle();
    // This row with its ten tiles is the pattern for all others: the function given to Start asks
    // for it by the name "row", so the two names have to agree.
    auto row = Create<Node>("row", content);
    for (int tile = 0; tile < 10; ++tile)
        Create<Node>("tile", row)->Add<Tile>();
    row->AddRectangle();
    auto list = view->Add<ListView>();
    // The length, 100 or 10,000, is the only difference between the two runs.
    list->Start(int(state.range(0)),
                [](const Ref<ListView>& view, int) { return view->NewRow("row"); });
    int frame = 0;
    for (auto _ : state) {
        // Moves on by 50 each frame and returns to 0 after 140 frames. Both lengths go through the
        // same offsets, so their times can be compared; the jump back from 6,950 is measured too.
        list->Scroll()->SetOffset({0, float(++frame * 50 % 7000)});
        RunFrame(0.02);
    }
}
BENCHMARK(ScrollsAList)->Arg(100)->Arg(10'000);

// 300 names, none or all of which have letters that move.
void NamesMove(benchmark::State& state) {
    DestroyEverything();
    auto top = Create<Node>("top");
    top->Add<Canvas>();
    for (int i = 0; i < 300; ++i) {
        auto name = Create<Node>("name", top)->Add<Label>();
        name->SetText("Lola Brandt");
        // The argument is 0 for still names and 1 for moving ones. The index gives neighbouring
        // names different colours.
        if (state.range(0))
            MovingLetters::Begin(name, {.colour = Shade(i), .shine = Colour::White});
    }
    for (auto _ : state)
        RunFrame(0.02);
}
BENCHMARK(NamesMove)->Arg(0)->Arg(1);

} // namespace
