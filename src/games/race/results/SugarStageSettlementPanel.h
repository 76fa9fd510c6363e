// SugarStageSettlementPanel: the end of a stage of the race: all who ran it stand side by side, those who got through cheer,
// and a sign stands in the place of the others. It leads on by itself.
#pragma once

#include "games/framework/StepTimer.h"

class SugarGame;
class SugarLoadData;
class SugarPodium;
namespace Protos {
struct MStageFinishPush;
}
namespace engine {
class Label;
}

class SugarStageSettlementPanel final : public Behaviour {
    DESCRIBED(SugarStageSettlementPanel)

    void Show(const Protos::MStageFinishPush& push);
    void Hide(); // it doesn't lead on then

protected:
    void Created() override;
    void Destroyed() override;

private:
    struct StageUserState {
        std::string userid;
        bool isThrough;
        unsigned place; // 0: nobody knows
        Ref<Node> model;
    };
    void Show1(const Protos::MStageFinishPush& push);
    void InitScene(const Protos::MStageFinishPush& push);
    void CreateName(const StageUserState& user, float height);
    void BanPlayer();
    void Report() const;
    void LeadOn(const char* text, void (SugarStageSettlementPanel::*then)());
    void ToNextScene();
    void ToFailSettlement();
    void OnLoading(const Shared<SugarLoadData>& course);

    Ref<Node> Dianshi, Result, fail, playername; // from the template
    Ref<engine::Label> PassText, Next;

    Ref<SugarGame> game;
    Ref<SugarPodium> podium_;
    List<StageUserState> users_; // from left to right
    bool isOut_ = false;         // the user
    StepTimer step_, poses_;
};
