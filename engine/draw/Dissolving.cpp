#include "engine/draw/Dissolving.h"

#include "engine/draw/DrawView.h"
#include "engine/draw/Renderer.h"

#include <algorithm>
#include <cmath>

namespace engine {

constexpr int Steps = 16; // as many as there are dots in a square of the pattern
enum Manner { Clear, GivesWay = Steps + 1, Roof };

std::optional<Box> Dissolving::Way(const DrawView& view) {
    constexpr float Around = 1; // metres around that way
    if (!view.watched)
        return std::nullopt;
    Box way;
    way.Add(view.eye);
    way.Add(*view.watched);
    return way.Grown(Around);
}

// Land stays, and so do houses but for the roofs that one looks down on: there is nothing behind them.
static Manner MannerOf(const Box& bounds, const DrawView& view) {
    constexpr float House = 8, Land = 20, Flat = 0.3f;
    Vector3 size = bounds.Size(), person = *view.watched;
    float wide = std::max(size.x, size.z);
    if (wide > Land || !Dissolving::Way(view)->Overlaps(bounds))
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
    Manner manner = MannerOf(bounds, view);
    return manner == GivesWay && !renderer.GivesWay() ? Clear : manner;
}

Vector4 Dissolving::Value(int number) {
    return number > Steps ? Vector4{1, float(number - Steps)}
                          : Vector4{1 - float(number) / Steps, 0};
}

} // namespace engine
