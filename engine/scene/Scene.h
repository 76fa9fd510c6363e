// Scenes: named starting sets of nodes, templates of content/scenes. Loading one replaces the tree
// but for persisting nodes, or adds to it.
#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Node.h"

namespace engine {

class Scene {
public:
    const std::string& Name() const { return name_; }
    std::vector<Ref<Node>> TopNodes() const;

    static Scene& Current(); // new nodes without a parent stand here
    static void SetCurrent(Scene& scene);
    static Scene* Find(std::string_view name); // of those that are loaded

private:
    friend class SceneTree;
    std::string name_;
};

enum class LoadMode { Replace, Add };

// A load in steps. Held back, it waits at 0.9 until it may activate.
class SceneLoad : public Record {
    DESCRIBED(SceneLoad)
    float Progress() const { return progress_; }
    bool IsDone() const { return progress_ == 1; }
    bool mayActivate = true;
    Listeners<> completed;

private:
    friend class SceneTree;
    std::string name_;
    LoadMode mode_ = LoadMode::Replace;
    float progress_ = 0;
};

bool SceneExists(std::string_view name);
// At the frame's end. An unknown name is logged and changes nothing.
void LoadScene(std::string_view name, LoadMode mode = LoadMode::Replace);
// None for an unknown name. It can activate at the end of the next frame at the earliest.
Shared<SceneLoad> LoadSceneInSteps(std::string_view name, LoadMode mode = LoadMode::Replace);
void UnloadScene(std::string_view name); // at the frame's end

// A scene without a file, for tests and tools: `build` makes its nodes. Known until the world ends.
void AddScene(std::string_view name, std::function<void()> build);

} // namespace engine
