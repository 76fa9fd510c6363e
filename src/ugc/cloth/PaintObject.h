// PaintObject: a garment that somebody has painted. It stands on the garment's node.
#pragma once

namespace engine {
class Texture;
}

class PaintObject final : public Behaviour {
    DESCRIBED(PaintObject)

    // Shows a painting that was saved: a picture file in Base64.
    void Reload(const std::string& painting);

protected:
    void Destroyed() override;

private:
    Ref<engine::Texture> PaintTexture;
    std::string shown_;
};
