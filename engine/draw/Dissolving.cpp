#include "engine/draw/Dissolving.h"

#include "engine/draw/DrawView.h"
#include "engine/draw/Renderer.h"

#include <algorithm>
#include <cmath>

namespace engine {

constexpr int Steps = 16; // as many as there are dots in a square of the pattern
enum Way { Clear, GivesWay = Steps + 1, Roof };

// Land stays, and so do houses but for the roofs that one looks down on: there is nothing behind them.
static Way WayOf(const Box& bounds, const DrawView& view) {
    constexpr float House = 8, Land = 20, Flat = 0.3f, Around = 1; // of the way and of the camera
    Vector3 size = bounds.Size(), person = *view.watched;
    float wide = std::max(size.x, size.z);
    Box way;
    way.Add(view.eye);
    way.Add(person);
    if (wide > Land || !way.Grown(Around).Overlaps(bounds))
        return Clear;
    if (wide < House)
        return size.y > Flat ? GivesWay : Clear;
    bool isAbove = bounds.high.y > person.y + 1 && bounds.high.y < view.eye.y;
    return isAbove && bounds.Contains({person.x, bounds.high.y, person.z}) ? Roof : Clear;
}

// People dissolve as a whole, or not at all.
int Dissolving::Of(const Renderer& renderer, const Box& bounds, bool isSkinned,
                   const DrawView& view) {
    int missing = Steps - int(std::lround(std::clamp(renderer.Shown(), 0.0f, 1.0f) * Steps));
    if (missing || isSkinned || !view.watched)
        return missing;
    Way way = WayOf(bounds, view);
    return way == GivesWay && !renderer.GivesWay() ? Clear : way;
}

Vector4 Dissolving::Value(int number) {
    return number > Steps ? Vector4{1, float(number - Steps)}
                          : Vector4{1 - float(number) / Steps, 0};
}

} // namespace engine
