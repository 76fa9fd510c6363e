/*
 * Moves an insect along its saved points in a ring, with a hover and a startled loop on top.
 * InitComplete collects the points, Play notes the time of a tap, and PerFrame works out the place
 * from both. way_ holds the place on the path alone, so the insect comes back to it after the
 * loop.
 */
#include "inventory/garden/InsectComponent.h"

#include "components/framework/PAEditorComponentExtension.h"

#include <cmath>
#include <numbers>

DESCRIBE(InsectComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(InsectSaveData, ComponentData, FIELDS(CanMove, path))
}

static constexpr float Speed = 0.8f, Startled = 3; // metres a second; seconds

bool InsectComponent::InitObject(const SavedComponent& saved) {
    return saved.box && saved.icon &&
           PAEditorComponentExtension::InitObject<InsectComponent>(ComponentClass::InsectSave,
                                                                   saved);
}

void InsectComponent::InitComplete() {
    way_ = ThisNode().Position();
    path_.clear();
    next_ = 0;
    // As if startled long ago: at age 0 that is 3 seconds past, so it starts calm and can be
    // tapped at once.
    startledAt_ = -Startled;
    if (data->CanMove)
        for (const auto& point : data->path)
            if (point)
                path_.push_back(point->v3);
}

void InsectComponent::Play() {
    EnterClickTriggerExit(); // the next tap startles it again
    if (age_ - startledAt_ >= Startled)
        startledAt_ = age_;
}

void InsectComponent::PerFrame() {
    age_ += Clock::FrameTime();
    if (!path_.empty()) {
        Vector3 left = path_[next_] - way_;
        float step = Speed * Clock::FrameTime();
        if (left.Length() <= step)
            next_ = (next_ + 1) % path_.size();
        else
            way_ += left.Normalised() * step;
        // It turns level, without pitching up or down, and not when nearly there, where the
        // direction means little.
        if (left.y = 0; left.Length() > step)
            ThisNode().SetRotation(Quaternion::Slerp(ThisNode().Rotation(),
                                                     Quaternion::LookAlong(left),
                                                     std::min(1.f, 5 * Clock::FrameTime())));
    }
    Vector3 place = way_ + Vector3::Up * (0.06f * std::sin(4 * age_));
    if (float since = (age_ - startledAt_) / Startled; since < 1) {
        constexpr float turn = 2 * std::numbers::pi_v<float>, radius = 0.7f, height = 1;
        // Halfway through, out is 1: the insect is a metre up and has flown one of its two rounds.
        float out = std::sin(since * turn / 2); // and back again
        place += Vector3(std::sin(2 * turn * since) * radius, height,
                         std::cos(2 * turn * since) * radius) *
                 out;
    }
    ThisNode().SetPosition(place);
}
