// MusicBoxBar3D: the keys that float above a music box while the user stands near it.
#pragma once

namespace engine {
class Collider;
}

namespace Mox_HL {

class MusicBoxObject;

class MusicBoxBar3D final : public Behaviour {
    DESCRIBED(MusicBoxBar3D)

    // A copy of that template of UI/HL_UI; none when it is missing.
    static Ref<MusicBoxBar3D> GetBar(const std::string& name, const Ref<Node>& parent);
    void InitBuild(const Ref<MusicBoxObject>& build);

    bool RaClickCheck(Vector2 checkpos); // whether a key is there
    void OnClickBar(const Ref<engine::Collider>& collider);

protected:
    void PerFrame() override;

private:
    void Show(); // what the keys say
    void FaceViewer();

    Ref<engine::Collider> playcollider, leftcollider, rightcollider, audiocollider, listcollider;
    Ref<Node> barpan;
    Ref<MusicBoxObject> musicbox;
};

} // namespace Mox_HL
