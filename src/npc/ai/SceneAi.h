// SceneAi: the ghost of somebody who walked through the scene: it goes their way again and again.
// Not in use yet: curstep.
#pragma once

#include "player/RoleBase.h"

class FigureClip;
namespace Protos {
struct PlayerPathRecord;
}

class SceneAi final : public RoleBase {
    DESCRIBED(SceneAi)

    void Init(const Shared<Protos::PlayerPathRecord>& path);
    int curstep() const { return step_; }

protected:
    void PerFrame() override;

private:
    void UpdateAction();
    void Interpolate();

    struct Pose {
        Vector3 place;
        Quaternion turn;
    };
    Pose PoseOf(int step) const;

    Ref<FigureClip> clip_;
    Shared<Protos::PlayerPathRecord> playerPathRecord;
    Pose before_, receive_;
    float syncpushInterval = 0.1f; // seconds between two places
    float since_ = 0;              // seconds since the last one
    int step_ = 0;
};
