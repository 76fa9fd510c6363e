// BorrowedFigure: has a figure play clips for a while, and then do again what it did before.
//
//   BorrowedFigure figure(npc->GetBelow<Animator>());
//   figure.Play(wave);
//   figure.Restore();
#pragma once

namespace engine {
class Animator;
struct Clip;
} // namespace engine

class BorrowedFigure {
public:
    BorrowedFigure() = default;
    explicit BorrowedFigure(const Ref<engine::Animator>& animator);

    void Play(const Shared<engine::Clip>& clip);
    void Restore();

private:
    Ref<engine::Animator> animator_;
    std::string state_;         // before the first clip
    Shared<engine::Clip> clip_; // the clip that it showed, if it was one of these
    bool hasPlayed_ = false;
};
