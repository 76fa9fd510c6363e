// LodExtendSet: on a thing with levels of detail. Seen from behind it makes do with its second best shape.
#pragma once

namespace engine {
class DetailLevels;
}

class LodExtendSet final : public Behaviour {
    DESCRIBED(LodExtendSet)

protected:
    void FirstRun() override;
    void PerFrame() override;

private:
    Ref<engine::DetailLevels> lodGroup;
    float angle = 40;      // degrees between the camera's way and the thing's
    float interval = 0.3f; // seconds from one look to the next
    float curTime = 0;
    bool inForce = false;
};
