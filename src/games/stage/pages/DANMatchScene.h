// DANMatchScene: what shows behind the page on which somebody waits for a match: their avatar, falling through the sky,
// and the others who are ready around it.
#pragma once

#include "core/module/ManagerBase.h"

class Ai;
namespace Mox_HL {
class AnimatorManager;
}
namespace engine {
struct Clip;
}

class DANMatchScene final : public ManagerBase {
    DESCRIBED(DANMatchScene)

    static void InitEntity(); // nothing happens while there is one
    static Ref<DANMatchScene> Instance() { return *instance; }

protected:
    void OnInit() override;
    void Listen(bool on) override;
    void OnUpdate() override;
    void OnClear() override;

private:
    void OnComeInGame();
    void OnAvatar();
    Routine Fall();
    void OnClip(const Shared<engine::Clip>& clip);
    void OnReady(const bool& ready, const std::string& userId);
    void OnOther(const Ref<Ai>& ai);

    static inline PerWorld<Ref<DANMatchScene>> instance;
    Ref<Node> Faller, Passing; // from the template
    Ref<Mox_HL::AnimatorManager> animatormanager;
    std::vector<Ref<Ai>> others_; // each at their own place
    bool isWaiting_ = false;      // for the avatar
};
