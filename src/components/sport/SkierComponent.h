// SkierComponent: marks a collider as a slope. Whoever stands on one is on a board; CLoadComponent looks for that. It
// also shows the others on theirs.
#pragma once

class SceneElement;

class SkierComponent final : public Behaviour {
    DESCRIBED(SkierComponent)

    static void OnPlaced(SceneElement& element); // slopes are things of the category 117
    static void Share();
};
