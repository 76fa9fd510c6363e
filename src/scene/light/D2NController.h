// D2NController: on a scene's only sun: it goes round, and dims the sky and the light from around with it. A day is ten
// minutes long, of which two and a half are night.
#pragma once

namespace engine {
class Light;
class Material;
} // namespace engine

class D2NController final : public Behaviour {
    DESCRIBED(D2NController)

    float Getcolorc() const { return colorc; } // 0 night, 1 full daylight

protected:
    void FirstRun() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    Ref<engine::Light> sunlight;
    Ref<engine::Material> sky;
    float colorc = 1;
    float flag = -1;       // -1: it gets darker, 0: night, 1: brighter
    float eveningtime = 0; // seconds of night so far
    float ax = 90;         // degrees
};
