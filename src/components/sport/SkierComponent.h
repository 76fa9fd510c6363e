// SkierComponent: marks a collider as a slope to ski on.
#pragma once

class SkierComponent final : public Behaviour {
    DESCRIBED(SkierComponent)
};
