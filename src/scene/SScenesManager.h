// SScenesManager: replaces one engine scene by another. The old one stays in sight until whoever
// asked lets the new one in:
//
//   SScenesManager::GetInstance()->LoadScene("Game", {this, [this](const auto& load) {
//       load->completed.Add({this, &HomeController::OnScene});
//       load->mayActivate = true;
//   }});
#pragma once

#include "core/Singleton.h"
#include "engine/scene/Scene.h"

class SScenesManager final : public BaseManager<SScenesManager> {
    DESCRIBED(SScenesManager)

    using DelAfterLoadScene = Callback<Shared<engine::SceneLoad>>;

    void LoadScene(const std::string& sceneName); // at once
    void LoadScene(const std::string& sceneName, const DelAfterLoadScene& del,
                   engine::LoadMode loadSceneMode = engine::LoadMode::Replace);
    // As soon as it has loaded. Its own camera stays off, since people look with theirs.
    void OpenScene(const std::string& sceneName, const Callback<>& opened);
    void OpenGame(const Callback<>& opened); // the main scene, around which there is nothing
    // Brings the main scene back if another one has taken its place, or is on its way there. Then what was kept for the
    // visit that has ended goes, and `then` follows.
    void Return(const Callback<>& then);
    bool IsAway() const { return isAway_ || returning_; }

private:
    using Waiting = std::vector<Callback<>>;
    bool isAway_ = false;                // another scene was asked for after the main one
    std::shared_ptr<Waiting> returning_; // for the main scene, which is on its way
    Routine IELoadScene(std::string sceneName, DelAfterLoadScene del, engine::LoadMode mode);
};
