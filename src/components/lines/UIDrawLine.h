// UIDrawLine: the shapes that lines in charts are made of.
#pragma once

namespace engine {
class Paint;
}

class UIDrawLine {
public:
    // `size` is half the width. Nothing when the points are equal.
    static void DrawLine(engine::Paint& vh, Vector3 p1, Vector3 p2, float size, Colour color);
};
