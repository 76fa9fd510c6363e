// UniversalMatchMono: what a match shows: the time that is left, and the ranking.
#pragma once

#include "games/match/UniversalMatchRankItem.h"

namespace engine {
class Button;
}

class UniversalMatchMono final : public Behaviour {
    DESCRIBED(UniversalMatchMono)

    void OpenRankList(const Shared<RankSyncHttp>& rankSync, TimeRankEnum timeRank);
    // `callback` is called when the time is over, not when it is stopped.
    void OpenTimeParent(bool isactive, float time, const Callback<>& callback = {});
    void StopTime();
    bool IsRankListOpen() const;

protected:
    void Created() override;
    void PerFrame() override;

private:
    void CloseRankList();
    int Left() const; // seconds
    void ShowTime();

    Ref<engine::Label> m_time_Text;
    Ref<Node> m_timeParent_Text, m_ranklist_Panel, m_parentItem_game, nobody;
    Ref<UniversalMatchRankItem> m_templateItem_game, m_univerItem; // the second is the user's own
    Ref<engine::Button> close_but, closebg_but;
    bool istimeParentactive = false;
    double ends_ = 0; // the time, in Clock::SinceStart()
    Callback<> endCallback;
};
