// Util: where a finger is on a canvas, and nodes that dock to an edge of theirs.
#pragma once

namespace engine {
class Canvas;
}

class Util {
public:
    static Vector2 ScreenPointToLocalPointInRect(const Ref<engine::Canvas>& canvas);

    // To the middle of the left (1), right (2), bottom (3) or top (4) edge, `num` away from it, and
    // along it as in `pos`.
    static void SetUIEdge(const Ref<Node>& target, Vector3 pos, int type, float num);
};
