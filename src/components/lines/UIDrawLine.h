// UIDrawLine: the shapes that lines in charts are made of, and smooth ways between their points.
#pragma once

namespace engine {
class Paint;
}

class UIDrawLine {
public:
    // `size` is half the width. Nothing when the points are equal.
    static void DrawLine(engine::Paint& vh, Vector3 p1, Vector3 p2, float size, Colour color);

    // From `sp` to `ep`, bent by the points before and after them; where those are the same, it isn't. More `k`
    // bends less, more `smoothness` gives fewer points, but at least five.
    static void GetBezierList(std::vector<Vector3>& list, Vector3 sp, Vector3 ep, Vector3 before,
                              Vector3 after, float smoothness, float k);
    static void GetBezierList2(std::vector<Vector3>& list, Vector3 sp, Vector3 ep, int parts,
                               Vector3 p1, Vector3 p2);
    static Vector3 GetBezier2(float t, Vector3 sp, Vector3 p1, Vector3 p2, Vector3 ep);
};
