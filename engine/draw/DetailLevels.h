// DetailLevels: shows one of several shapes of a thing, the finer ones only while it is large in
// the picture. Smaller than the last one asks for, nothing of it is shown.
#pragma once

#include "engine/base/Create.h"
#include "engine/draw/Renderer.h"

namespace engine {

class Camera;

struct DetailLevel : Record {
    DESCRIBED(DetailLevel)
    float height = 0; // the smallest part of the picture's height that it is for
    std::vector<Ref<Renderer>> renderers;
};

class DetailLevels final : public Behaviour {
    DESCRIBED(DetailLevels)

    std::vector<Shared<DetailLevel>> levels; // the finest first

    // The ball that is measured, in this node's space. Without a size it is that around the first
    // level.
    Vector3 centre;
    float size = 0;

    // Shows this one whatever its size; -1 lets it choose again.
    void Force(int level) { forced_ = level; }

    // How high it is in a camera's picture, and the level for that: the last one when it is smaller
    // than all ask for.
    float HeightIn(const Camera& camera) const;
    int LevelIn(const Camera& camera) const;

    bool IsNew() const { return turns_ == 0; } // nothing was chosen since it was switched on
    void Choose(const Camera* camera);         // for the drawing, in each frame

protected:
    void Enabled() override;
    void Disabled() override;

private:
    struct Ball {
        Vector3 centre;
        float size = 0;
    };
    Ball Measure() const;             // that around the first level, in this node's space
    int LevelFor(float height) const; // -1 when it is smaller than all ask for

    int forced_ = -1;
    int shown_ = -1, turns_ = 0;
    mutable Ball measured_;
    // The turn of that; it is seldom done anew, as people breathe but don't grow.
    mutable int measuredIn_ = 0;
};

} // namespace engine
