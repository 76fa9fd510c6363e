// The small panels of UISugarView. What they show comes from its template.
#pragma once

#include "engine/scene/Tween.h"
#include "games/framework/StepTimer.h"

namespace engine {
class Label;
}

// SugarReadyPanel: how many have come, before the race begins.
class SugarReadyPanel final : public Behaviour {
    DESCRIBED(SugarReadyPanel)

protected:
    void Created() override;

private:
    void RefreshReadyCount(const int& cur, const int& total);

    Ref<engine::Label> ReadyText;
};

// SugarGameStartPopPanel: "3, 2, 1, go!".
class SugarGameStartPopPanel final : public Behaviour {
    DESCRIBED(SugarGameStartPopPanel)

    void Show(int seconds, const Callback<>& go);

private:
    void OpenPlay();

    Ref<Node> Med, PlayImg;
    Ref<engine::Label> Num;
    StepTimer count_;
};

// SugarPassPanel: tells the user whether they are through. It goes by itself.
class SugarPassPanel final : public Behaviour {
    DESCRIBED(SugarPassPanel)

    void Show(bool isSuccess);
    void Hide();

protected:
    void Destroyed() override;

private:
    void PlayPassEffect();

    Ref<Node> cross, fail;
    Ref<Node> passEffect; // over the user's avatar
    engine::Tween tween;
};
