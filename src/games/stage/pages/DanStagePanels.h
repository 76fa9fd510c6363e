// The panels of DANGameForm.
#pragma once

#include "core/module/MoxForm.h"

#include <array>

namespace engine {
class Label;
}
namespace Mox_HL {
class GamePlayer;
}

// DanRaceView: how many are across, or in stages that one only leaves, how many are still in.
class DanRaceView final : public MoxForm {
    DESCRIBED(DanRaceView)

protected:
    void OnUpdate() override;

private:
    Ref<engine::Label> counttime;
    std::array<int, 3> shown_ = {-1}; // what its text says
};

// DanWatcherView: whoever is across or out looks at those who still play.
class DanWatcherView final : public MoxForm {
    DESCRIBED(DanWatcherView)

    void OpenForm() override;
    void InitWatcher() { OnClickLeft(); }
    void OnClickLeft() { Step(1); }
    void OnClickRight() { Step(-1); }

protected:
    void OnUpdate() override; // whoever is out isn't watched any more

private:
    void Step(int by);

    Ref<engine::Label> watchedname;
    Ref<Mox_HL::GamePlayer> watched_;
    int waterindex = -1;
};

// DanStageEventView: one of the banners for two seconds: the stage is over, the user is across, or out.
class DanStageEventView final : public MoxForm {
    DESCRIBED(DanStageEventView)

    enum Happened { Over, Across, Out };
    void ShowEent(Happened what, const Callback<>& action);

private:
    Routine Wait(Callback<> action);

    List<Ref<Node>> events; // from the template, in the order of Happened
};
