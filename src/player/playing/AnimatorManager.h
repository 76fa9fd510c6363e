// AnimatorManager: plays clips by their names on an avatar of a game, in the few states that its animator has
// for them, and tells when one has ended.
// Not in use yet: crossfadeclip, ToIdle.
#pragma once

#include "engine/scene/Clip.h"

namespace engine {
class Animator;
class AnimatorGraph;
} // namespace engine

namespace Mox_HL {

class AnimatorManager final : public Object {
    DESCRIBED(AnimatorManager)
    using Clip = Shared<engine::Clip>;
    using Events = List<Shared<engine::ClipEvent>>;

    // Its animator's clips, and those of `clips`.
    AnimatorManager(const Ref<Node>& caller, const Callback<std::string>& clipplayback,
                    std::string defaultclip, Map<std::string, Clip> clips = {});

    void playclip(const std::string& motionname, float speed);
    void crossfadeclip(const std::string& motionname, float share, float speed);
    // The clip in that state. `endclip` follows one that ends; with `isidle` it is what it rests in.
    void playanimationclip(const std::string& clipname, const std::string& motionname, float speed,
                           const Events& events = {}, const std::string& endclip = "",
                           bool isidle = false);
    void crossanimationclip(const std::string& clipname, const std::string& motionname, float share,
                            float speed, const Events& events = {}, const std::string& endclip = "",
                            bool isidle = false);
    void ToIdle();
    void Clear(); // hears no more clips end
    void AddClips(const Map<std::string, Clip>& clips) {
        for (const auto& [name, clip] : clips)
            dicDic[name] = clip;
    }

    const Ref<engine::Animator>& GetAnimator() const { return manimtor; }
    Clip FindClip(const std::string& name);

private:
    void Start(const std::string& motionname, std::optional<float> share, float speed);
    void Start(const std::string& clipname, const std::string& motionname,
               std::optional<float> share, float speed, const Events& events,
               const std::string& endclip, bool isidle);
    void OnClipEnd(const std::string& clipname);

    Ref<engine::Animator> manimtor;
    Callback<std::string> clipplayback;
    std::string defaultclip, curanimationendclip, curclip, curmotion;
    Map<std::string, Clip> dicDic; // the animator's only once they were asked for
};

} // namespace Mox_HL
