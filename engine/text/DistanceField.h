// DistanceField: turns an outline into a picture of distances to it, which stays sharp when it is
// drawn larger, smaller or between pixels, and from which outlines and shadows come for free.
#pragma once

#include "engine/math/Vector.h"

#include <cstdint>
#include <vector>

namespace engine {

class DistanceField {
public:
    struct Line {
        Vector2 from, to;
    };

    // Curves are cut into lines as they are added; y up, in pixels.
    void MoveTo(Vector2 point) { pen_ = point; }
    void LineTo(Vector2 point);
    void CurveTo(Vector2 control, Vector2 point);
    void CurveTo(Vector2 control1, Vector2 control2, Vector2 point);

    bool IsEmpty() const { return lines_.empty(); }
    Vector2 Low() const;
    Vector2 High() const;

    // Row by row from `origin`, the lower left corner. 0 and 255 are `reach` pixels outside and
    // inside the outline.
    std::vector<std::uint8_t> Draw(Vector2 origin, int width, int height, float reach) const;

private:
    std::vector<int> Windings(Vector2 origin, int width, int height) const;
    int WindingAt(Vector2 point) const;
    std::vector<Line> OuterLines() const;

    std::vector<Line> lines_;
    Vector2 pen_;
};

} // namespace engine
