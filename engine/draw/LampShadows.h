// LampShadows: the shadows of spots and points, in squares of one picture: one for a spot, six for
// a point, which looks in all directions. Part of the drawing.
#pragma once

#include "engine/draw/DrawList.h"
#include "engine/gfx/RenderTexture.h"

#include <memory>

namespace engine {

class Light;

class LampShadows {
public:
    // Gathers what casts them. Lamps for which there is no room any more cast none.
    void Prepare(const std::vector<const Light*>& lamps, DrawNumbers& numbers);
    bool HasAny() const { return used_ > 0; }

    // The first square of a lamp; -1 for none.
    int SquareOf(std::size_t lamp) const { return lamp < first_.size() ? first_[lamp] : -1; }
    const Matrix4& ToSquare(int square) const { return squares_[square]->toSquare; }
    int SquareCount() const { return used_; }

    void Draw(); // after the numbers were sent

private:
    struct Square {
        DrawList list;
        DrawView view;
        Matrix4 toSquare; // from the world to uv and depth in the whole picture
    };
    void Add(const Light& lamp, Quaternion turn, float angle, DrawNumbers& numbers);

    std::vector<std::unique_ptr<Square>> squares_;
    int used_ = 0;
    std::vector<int> first_;
    std::vector<int> found_;
    Ref<RenderTexture> map_;
};

} // namespace engine
