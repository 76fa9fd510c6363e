// SKUserHandIconCtr: follows the heads of the others on the ship, for their name tags (SKroleuserinfotip).
#pragma once

#include "core/Singleton.h"

class Ai;
namespace engine {
class Camera;
}

class SKUserHandIconCtr final : public CSingletion<SKUserHandIconCtr> {
    DESCRIBED(SKUserHandIconCtr)
    SKUserHandIconCtr();

    void CreateAi(const std::string& userId);
    void LevelAi(const std::string& userId);
    void UserFallDown(const std::string& userId);
    void Reset(bool isdestory);

private:
    void Update();
    static bool IsSeen(Vector3 head, float distance, const Ref<engine::Camera>& camera);
    void Follow(bool on);

    Map<std::string, Ref<Ai>> aidic;
};
