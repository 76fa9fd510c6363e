// StageBackdrop: stands behind somebody on a stage in place of its scenery: a sheet with a photo, or a studio
// of some material, both brought by the content server. Its node is off until it is there.
#pragma once

namespace engine {
class Material;
class Mesh;
class MeshRenderer;
class Texture;
} // namespace engine

class StageBackdrop final : public Behaviour {
    DESCRIBED(StageBackdrop)

    // What was asked for last counts, whatever comes when; "" brings the scenery back. `lost`: it can't be had.
    void ShowPhoto(const std::string& url, const Callback<>& lost = {});
    void ShowPhoto(const Ref<engine::Texture>& photo);
    void ShowStudio(const std::string& material, const Callback<>& lost = {});
    // `view`: how wide it looks, of its height. A narrower photo grows until it fills that, but for what is at `still`, so
    // far above its middle, of its height.
    void Fill(float view, float still = 0);

protected:
    void Destroyed() override;

private:
    Ref<engine::MeshRenderer> Sheet();
    void ShowSheet(bool isShown);
    void Lay(const Ref<engine::Texture>& photo);

    List<Ref<Node>> scenery; // hidden meanwhile
    float floor = 0;         // how far it comes forward below who stands there

    std::string wanted_;
    float shape_ = 1, view_ = 0, still_ = 0;
    Ref<engine::MeshRenderer> sheet_;
    Ref<engine::Mesh> mesh_;
    Ref<engine::Material> plain_;
};
