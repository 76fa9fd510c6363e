// RolePreview: the small stage on which a new user sees the character that is being made.
// Not in use yet: ChangeClothWithParam, SwitchAni, LoopAnim.
#pragma once

#include "config/account/Gender.h"

namespace engine {
class Animator;
struct Clip;
} // namespace engine

class RolePreview final : public Object {
    DESCRIBED(RolePreview)

    // Builds the stage with two people who still wear nothing of their own. `ready` is called when both are
    // there or can't be had; at once, when there is such a stage already.
    void OpenSceneGo(const Callback<>& ready);
    void Release();
    void HandOver(); // the stage and the people are the avatar editor's from now on

    void ChangeCloth(); // shows the look that is chosen now
    void ChangeClothWithParam(const Ref<Node>& avatar, const std::string& mould_id,
                              const Callback<>& completion);

    void RotateModel(float offset_x, float offset_y);
    void SwitchAni(int gender); // another way to stand about
    void ResetCamera();         // sees more of the feet
    static Routine LoopAnim(Ref<engine::Animator> animator, Shared<engine::Clip> clip); // for ever
    Ref<Node> Avatar(int gender) const { return gender == Gender::Man ? man : women; }

private:
    void Take(int gender, const Ref<Node>& avatar);
    void ShowChosen(const Ref<Node>& avatar, const std::string& mould_id);
    static void TellFailure(const std::string& mould_id, const Json& reply);

    Ref<Node> renderScene, women, man;
    int awaited_ = 0; // people who are still being built
    Callback<> ready_;
    double startTime_ = 0;
    std::optional<std::pair<Vector3, Vector3>> cameraBefore_; // its place and angles
};
