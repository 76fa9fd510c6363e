// The parts of AniUi's lists: AniItemTop is the tab of a kind of actions, AniItemContent one action.
#pragma once

#include "player/actions/AniController.h"

class AniUi;
struct CFG_Vantor_Action_Type;
namespace engine {
class Label;
class Picture;
class Toggle;
} // namespace engine

class AniItemTop final : public Behaviour {
    DESCRIBED(AniItemTop)

    void SetData(const Shared<CFG_Vantor_Action_Type>& type, const Ref<AniUi>& panel);
    void RefreshData(AniType chosen);
    AniType Type() const { return aniType; }
    void Choose(bool on);

private:
    Ref<engine::Label> nameText;
    Ref<AniUi> aniUi;
    AniType aniType = AniType::none;
    Shared<CFG_Vantor_Action_Type> cFG_Vantor_Action_Type;
};

class AniItemContent final : public Behaviour {
    DESCRIBED(AniItemContent)

    void SetData(const Shared<Action_SysList::Action_Sys>& action);
    void Do();

private:
    Ref<engine::Label> nameText;
    Ref<engine::Picture> aniIcon;
    Shared<Action_SysList::Action_Sys> action_;
};
