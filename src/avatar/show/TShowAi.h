// TShowAi: walks down the catwalk in a look, poses, and goes back. It stands on the node that carries the avatar.
#pragma once

namespace engine {
class Animator;
struct Clip;
} // namespace engine
struct CFG_Vantor_Runway_Setting;

class TShowAi final : public Behaviour {
    DESCRIBED(TShowAi)

    void Born(const Shared<CFG_Vantor_Runway_Setting>& runway, const std::string& walkname,
              const std::string& possname);

    Listeners<std::string> Arrived; // at a point of the runway
    Listeners<> Finished;

private:
    Routine Walk(Shared<CFG_Vantor_Runway_Setting> runway, std::string walkname,
                 std::string possname);
    bool StepTo(Vector3 target, float speed); // true: it is there
    float Play(const std::string& clip);      // its length
    Ref<engine::Animator> Figure();

    std::string curaniname;
};
