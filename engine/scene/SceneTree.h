// SceneTree: the nodes at the top of the world, and the scenes that they belong to.
#pragma once

#include "engine/scene/Scene.h"

namespace engine {

class SceneTree {
public:
    // Of all scenes, and those that persist.
    static std::vector<Node*>& Tops();
    // Another number once any node or behaviour has come, gone or moved below another one. Whoever looks through many
    // nodes in each frame keeps what they found while it stays the same.
    static unsigned Changes() { return changes_; }

    static Shared<SceneLoad> Load(std::string_view name, LoadMode mode, float progress);
    static void StepLoads(); // the frame calls it at its end

private:
    friend class Behaviour;
    friend class Node;
    friend class Scene;
    friend void UnloadScene(std::string_view name);
    friend void AddScene(std::string_view name, std::function<void()> build);
    friend bool SceneExists(std::string_view name);

    struct State;
    static State& Get();
    static void Activate(SceneLoad& load);
    static void Clear(const Scene& scene);

    static inline unsigned changes_ = 1;
};

} // namespace engine
