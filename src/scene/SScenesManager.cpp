/*
 * Swaps engine scenes in steps and keeps track of whether the main one has been left. OpenGame
 * goes through OpenScene, which uses the stepwise LoadScene, and Return starts OpenGame when
 * needed. `isAway_` changes as soon as a scene is asked for, not when it stands.
 */
#include "scene/SScenesManager.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "engine/draw/Environment.h"
#include "util/GameTool.h"

DESCRIBE(SScenesManager, BaseManager<SScenesManager>)

static const std::string mainScene = "Game";

void SScenesManager::LoadScene(const std::string& sceneName) {
    engine::LoadScene(sceneName);
    GameTool::ClearMemory();
}

void SScenesManager::LoadScene(const std::string& sceneName, const DelAfterLoadScene& del,
                               engine::LoadMode loadSceneMode) {
    Watcher::Dispatch(MessageTypes::loadprogressdes, Translated("Scene loading..."));
    StartRoutine(IELoadScene(sceneName, del, loadSceneMode));
}

void SScenesManager::OpenScene(const std::string& sceneName, const Callback<>& opened) {
    isAway_ = sceneName != mainScene;
    auto open = [=] {
        for (const auto& top : engine::Scene::Current().TopNodes())
            if (top->Tag() == "MainCamera")
                top->SetActive(false);
        opened();
    };
    LoadScene(sceneName, [=](const Shared<engine::SceneLoad>& load) {
        // `open` is added before activation is allowed, so that the scene can't complete
        // unnoticed.
        load->completed.Add(open);
        load->mayActivate = true;
    });
}

void SScenesManager::OpenGame(const Callback<>& opened) {
    OpenScene(mainScene, [=] {
        engine::Environment::Now() = engine::Environment();
        opened();
    });
}

// OpenGame resets `isAway_` at once, so a second call during the load skips this branch and only
// joins the list. Two calls then cause one load, after which both callbacks run in the order they
// came.
void SScenesManager::Return(const Callback<>& then) {
    if (isAway_) {
        auto waiting = returning_ = std::make_shared<Waiting>();
        OpenGame({this, [=, this] {
                      // If a later Return has begun a newer list in the meantime, that one must
                      // stay.
                      if (returning_ == waiting)
                          returning_ = nullptr;
                      Visit::Empty();
                      for (const auto& next : *waiting)
                          next();
                  }});
    }
    if (returning_)
        return returning_->push_back(then);
    Visit::Empty();
    then();
}

// Name and callback are taken by value, since the routine goes on after the caller's arguments are
// gone.
Routine SScenesManager::IELoadScene(std::string sceneName, DelAfterLoadScene del,
                                    engine::LoadMode mode) {
    auto load = engine::LoadSceneInSteps(sceneName, mode);
    if (!load)
        co_return; // the log says so
    load->mayActivate = false;
    co_await NextFrame();
    del(load);
    GameTool::ClearMemory();
}
