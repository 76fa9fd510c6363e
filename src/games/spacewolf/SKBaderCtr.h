// SKBaderCtr: a wolf's way through the ship's vents. JingGaiModel: one of them, which feels who stands there.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"
#include "games/spacewolf/SKOutline.h"
#include "games/spacewolf/SKTypes.h"

class JingGaiModel final : public Behaviour {
    DESCRIBED(JingGaiModel)

    void SetIn(bool isin);
    void PlayAni(); // its lid opens
    Vector3 pos() const { return ThisNode().Position(); }
    bool isin = false; // the user stands there

protected:
    void PerFrame() override;
    void Destroyed() override { outlinable.Around(nullptr); }

private:
    SKOutline outlinable;
};

class SKBaderCtr final : public CSingletion<SKBaderCtr> {
    DESCRIBED(SKBaderCtr)
    SKBaderCtr();

    void InitBader();                            // for a living wolf
    void ComeIn(const Ref<JingGaiModel>& vent);  // somebody came there, or went: see its isin
    void LookRound();                            // for who stood there before the round began
    void ClickCross();                           // in, or out again
    void ClickJump(const Ref<JingGaiModel>& to); // to another one
    void BaoGao();                               // a meeting ends the hiding
    void Dead();
    void Reset(const SKReset& reset);

    // Also on the way out. A lost link brings nobody out.
    bool IsInside() const { return where_ == Where::Inside || where_ == Where::ClimbingOut; }

private:
    enum class Where { Away, AtVent, Inside, ClimbingOut };

    void StandAt(const Ref<JingGaiModel>& vent);
    void ComeOut(); // of its reach; whoever is inside is still to Appear
    void ClimbIn();
    void ClimbOut();
    void Appear();
    Ref<JingGaiModel> Nearest(const Ref<JingGaiModel>& but) const; // to where the user is
    void ShowJingTou();
    void UpdateJianToupos();

    List<Ref<JingGaiModel>> jingGaiModels;                // none for the crew
    Ref<JingGaiModel> curjinggaiModel1, curjinggaiModel2; // where one can go from here
    Where where_ = Where::Away;
    Ref<JingGaiModel> origjinggaiModel; // the vent that where_ speaks of
    int round_ = 0;                     // in which the user climbed in
    StepTimer step_;                    // inside it turns the arrows, then it ends the climbing out
};
