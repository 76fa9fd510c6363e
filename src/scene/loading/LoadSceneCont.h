// LoadSceneCont: a scene to look at while another one loads: a road that goes on until somebody says that
// loading is done, and then comes to its end.
#pragma once

namespace engine {
class Camera;
class Timeline;
} // namespace engine

class LoadSceneCont final : public Behaviour {
    DESCRIBED(LoadSceneCont)

    static Ref<LoadSceneCont> GetInstance() { return _instance; } // none outside that scene
    void SetLoadOk(const Callback<>& action);                     // `action` runs at the end

    Ref<engine::Camera> mLoadCamera;
    Ref<engine::Timeline> mloadroad, mloadloop, mloadend;

protected:
    void Created() override;
    void Destroyed() override;

private:
    Routine IERun();

    static inline Ref<LoadSceneCont> _instance;
    bool mLoadOk = false;
    Callback<> actionCall;
};
