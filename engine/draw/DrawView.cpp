#include "engine/draw/DrawView.h"

namespace engine {

// In view, x, y and z lie between -w and w, which gives a plane for each.
DrawView::DrawView(const Matrix4& view, Vector3 eye, Quaternion turn)
    : toView(view), eye(eye), forward(turn * Vector3::Forward), right(turn * Vector3::Right),
      up(turn * Vector3::Up) {
    const float* m = toView.m;
    enlarged = std::max(Vector3{m[1], m[5], m[9]}.Length(), 1e-6f);
    for (int i = 0; i < 6; ++i) {
        int row = i / 2;
        float sign = i % 2 ? -1.0f : 1.0f;
        planes[i] = {m[3] + sign * m[row], m[7] + sign * m[4 + row], m[11] + sign * m[8 + row],
                     m[15] + sign * m[12 + row]};
    }
}

} // namespace engine
