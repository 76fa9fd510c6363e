// WorldCover: on a page that leaves nothing of the world to be seen: the room's camera rests while it is there.
#pragma once

namespace engine {
class Camera;
}

class WorldCover final : public Behaviour {
    DESCRIBED(WorldCover)

protected:
    void Enabled() override;
    void Disabled() override { Cover(-1); }

private:
    void Cover(int more);

    static inline PerWorld<int> covers_; // the next page may come before the last one goes
    Ref<engine::Camera> camera_;
};
