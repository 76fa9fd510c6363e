// SKStudent: somebody in the class that the user teaches.
#pragma once

#include "player/RoleBase.h"

namespace engine {
class ModelOutline;
}

class SKStudent final : public RoleBase {
    DESCRIBED(SKStudent)

    void Init(Vector3 position, Vector3 angles);
    void PushHand(); // knows something, and may be tapped
    void HandOver(); // can't be tapped any more
    bool IsHand() const { return ishand; }
    void PlayAnswerAni(bool isanswer); // stands up, or sits down again
    void AnswerRight(bool isright);

protected:
    void Created() override;
    void FirstRun() override;

private:
    static std::string GetRandomSit();
    void AddCharacterController();
    void SetHand(bool up);
    void ShowOutLinable(bool show);

    bool ishand = false;
    Ref<engine::ModelOutline> outlinable;
};
