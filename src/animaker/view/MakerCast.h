// MakerCast: who is in the show: up to five avatars at the top of the maker, and the choice of a look for another one,
// or for the one that is edited.
#pragma once

#include "animaker/view/MakerModes.h"

namespace engine {
class DropDown;
class Label;
} // namespace engine
class AnimationControl;
class LookChoice;
class UIAnimationMaker;

class MakerCast final : public Behaviour {
    DESCRIBED(MakerCast)

    void Init(const Ref<UIAnimationMaker>& view);
    void PlayerListRefesh();
    void ChooseCharViewAppear(bool appears);

protected:
    void PerFrame() override;

private:
    AnimationControl& Stage() const;
    LookChoice& Looks() const;
    void ChangePlayerBtnFun(AniCharacter place);
    void OnAdd();
    void InitCopyDown(AniCharacter of); // none: somebody new
    void ShowCharViewStyple();
    void Browse(int by);
    void CreateNowShowPlayer();
    void OnCame(bool isThere);
    void DelectPlayerBtn_New();
    void ShowKeys(); // those of who is edited

    Ref<UIAnimationMaker> view_;
    std::vector<Ref<Node>> buttons_;
    std::vector<AniCharacter> models_; // whose moves a new one may have
    int shown_ = 0;                    // 0: the first look; then the saved ones

    Ref<Node> PlayerChange, CharacterItem, Add, ChooseChar, LastPlayerBtn, NextPlayerBtn, CopyDown,
        DelectPlayer, bottom, NowShowPic;
    Ref<engine::Label> PlayerNum;
};
