// RoadColorChange: the road below a song's track. It comes along with who hops, and its look changes with the background.
#pragma once

#include "core/util/Latest.h"

namespace engine {
class Animator;
class Material;
class Texture;
} // namespace engine

namespace GMEditor {

class RoadColorChange final : public Behaviour {
    DESCRIBED(RoadColorChange)

    void UpdateFun(float way, float songTime); // how far along the track, each frame

protected:
    void Created() override;
    void Destroyed() override;

private:
    // One of the road's two surfaces, and the same once more on top, where the next look comes through.
    struct Surface {
        Ref<engine::Material> now, next;
    };
    void Listen();
    void PicChange(const std::string& texturepathOne, const std::string& texturepathTwo,
                   const bool& needChange);
    void Load(Surface& surface, const std::string& picture);
    void AniPlay(const bool& shines);
    void Show(float part); // of the next look
    void EndChange();

    Ref<engine::Animator> ani;
    Surface surfaces_[2];                             // "road1" and "road2"
    Map<std::string, Ref<engine::Texture>> pictures_; // made here, by their names
    Latest change_{this};
    bool isChanging_ = false;
    std::optional<float> since_; // when in the song it began to
};

} // namespace GMEditor
