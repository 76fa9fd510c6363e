// FigureClip: what somebody is at, by the name of a clip. Their figure may come later, and a clip that it lacks is
// fetched; then it goes on until there is something else to do.
#pragma once

namespace engine {
class Animator;
struct Clip;
} // namespace engine

class FigureClip final : public Behaviour {
    DESCRIBED(FigureClip)

    void Play(const std::string& name);                 // nothing if they are at it, or for ""
    const std::string& Name() const { return mCurAni; } // "" until there is a figure

private:
    void OnClip(const Shared<engine::Clip>& clip);

    Ref<engine::Animator> mRoleAiAni;
    std::string mCurAni;
};
