/*
 * Keeps the loaded scenes, the current one and the top nodes, and carries out loads and unloads.
 * Requests only queue up in the State; StepLoads works them off, unloads first, and Activate
 * builds a scene from its registered builder or its file. Nodes refer to their scene by a plain
 * pointer, so a scene's nodes are destroyed before the scene is freed.
 */
#include "engine/scene/Scene.h"

#include "engine/base/Log.h"
#include "engine/base/Map.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneTree.h"
#include "engine/templates/Template.h"

namespace engine {

DESCRIBE(SceneLoad, Record, FIELDS(mayActivate))

struct SceneTree::State {
    std::vector<std::unique_ptr<Scene>> scenes;
    Scene* current;
    Map<std::string, std::function<void()>> builders;
    std::vector<Shared<SceneLoad>> loads;
    std::vector<std::string> unloads;

    // One scene stands there from the start, so current has something to point at before the first
    // load.
    State() { current = &Add(""); }
    Scene& Add(std::string_view name) {
        // Held by pointer, so a Scene keeps its address when the vector grows.
        Scene& scene = *scenes.emplace_back(std::make_unique<Scene>());
        scene.name_ = name;
        return scene;
    }
};

SceneTree::State& SceneTree::Get() {
    static PerWorld<State> state;
    return *state;
}

std::vector<Node*>& SceneTree::Tops() {
    static std::vector<Node*> tops;
    return tops;
}

// -- Scenes ------------------------------------------------------------------------------------------

std::vector<Ref<Node>> Scene::TopNodes() const {
    std::vector<Ref<Node>> nodes;
    for (Node* node : SceneTree::Tops())
        if (node->scene_ == this)
            nodes.emplace_back(node);
    return nodes;
}

Scene& Scene::Current() { return *SceneTree::Get().current; }
void Scene::SetCurrent(Scene& scene) { SceneTree::Get().current = &scene; }

Scene* Scene::Find(std::string_view name) {
    for (const auto& scene : SceneTree::Get().scenes)
        if (scene->Name() == name)
            return scene.get();
    return nullptr;
}

// -- Loading -----------------------------------------------------------------------------------------

bool SceneExists(std::string_view name) {
    return SceneTree::Get().builders.contains(name) || SceneFileExists(name);
}

void AddScene(std::string_view name, std::function<void()> build) {
    SceneTree::Get().builders[std::string(name)] = std::move(build);
}

// Starting at 0.9 lets the next StepLoads activate it. LoadSceneInSteps starts at 0, which costs
// one more pass.
void LoadScene(std::string_view name, LoadMode mode) { SceneTree::Load(name, mode, 0.9f); }

Shared<SceneLoad> LoadSceneInSteps(std::string_view name, LoadMode mode) {
    return SceneTree::Load(name, mode, 0);
}

void UnloadScene(std::string_view name) { SceneTree::Get().unloads.emplace_back(name); }

Shared<SceneLoad> SceneTree::Load(std::string_view name, LoadMode mode, float progress) {
    if (!SceneExists(name)) {
        Log::Error("there is no scene \"" + std::string(name) + "\"");
        return {};
    }
    auto load = Create<SceneLoad>();
    load->name_ = name;
    load->mode_ = mode;
    load->progress_ = progress;
    Get().loads.push_back(load);
    return load;
}

void SceneTree::StepLoads() {
    // The queue is taken out first, so a request made while nodes are destroyed waits for the next
    // pass.
    for (const std::string& name : std::exchange(Get().unloads, {}))
        if (Scene* scene = Scene::Find(name)) {
            Clear(*scene);
            auto& scenes = Get().scenes;
            std::erase_if(scenes, [&](const auto& one) { return one.get() == scene; });
            // The current scene may be the one that went. Then the last one loaded takes over, or
            // a new one if none is left.
            if (Get().current == scene)
                Get().current = scenes.empty() ? &Get().Add("") : scenes.back().get();
        }

    for (const auto& load : std::exchange(Get().loads, {})) {
        if (load->progress_ >= 0.9f && load->mayActivate) {
            Activate(*load);
        } else {
            load->progress_ = 0.9f;
            // Goes into the fresh queue, not the one being looped over. A load held back by
            // mayActivate comes round like this in each pass.
            Get().loads.push_back(load);
        }
    }
}

void SceneTree::Activate(SceneLoad& load) {
    std::vector<std::unique_ptr<Scene>> old;
    Scene* current = Get().current;
    if (load.mode_ == LoadMode::Replace)
        old = std::exchange(Get().scenes, {});
    Scene& scene = Get().Add(load.name_);
    Get().current = &scene; // also for nodes that are made while the old ones go
    for (const auto& one : old)
        Clear(*one);

    Guarded("loading the scene " + load.name_, [&] {
        // A registered builder goes before a file of the same name.
        if (auto* build = Get().builders.Get(load.name_))
            (*build)();
        else if (auto built = BuildScene(load.name_); !built)
            throw Error(built.error());
    });
    // An added scene is current only while it is built, so that its nodes land in it.
    if (load.mode_ == LoadMode::Add)
        Get().current = current;
    // Set before the listeners are called, so that they find IsDone true.
    load.progress_ = 1;
    Guarded("after loading the scene " + load.name_, [&] { load.completed(); });
}

void SceneTree::Clear(const Scene& scene) {
    // TopNodes returns a list of its own, so nodes can leave Tops during the loop.
    for (const auto& node : scene.TopNodes())
        DestroyNow(node);
}

} // namespace engine
