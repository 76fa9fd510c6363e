// RTCCamraPhotoUI: takes the picture with which a model is published. The stick still moves the view.
#pragma once

namespace engine {
class Button;
class Texture;
} // namespace engine

class RTCCamraPhotoUI final : public Behaviour {
    DESCRIBED(RTCCamraPhotoUI)
    static inline PerWorld<Ref<RTCCamraPhotoUI>> Instance;

    // The picture as a JPEG file, and as a texture; or "" and none, if the user changed their mind.
    using Taken = Callback<std::string, Ref<engine::Texture>>;
    void Enter(const Taken& callback);
    void Exit();

protected:
    void Created() override;

private:
    void Shoot();
    void Finish(const std::string& bytes, const Ref<engine::Texture>& picture);

    Ref<engine::Button> m_cameraButton, Back;
    Ref<Node> Frame; // round what will be on it
    Taken callback_;
};
