// ParkourRankingList: how far an endless run came, and who came farthest. The user goes on for a clip, or begins anew.
#pragma once

#include "net/http/UntilThere.h"

class RankSyncHttp;
namespace engine {
class Label;
}

class ParkourRankingList final : public Behaviour {
    DESCRIBED(ParkourRankingList)

    // -- For the template ------------------------------------------------------------------------------------------------
    void Again();
    void Revive(); // where the last run ended
    void Leave();
    void Share();

protected:
    void Created() override;
    void Enabled() override;

private:
    void OnRanking(const Shared<RankSyncHttp>& ranking);
    void OnAdvertClosed(bool isWatched);

    UntilThere best_{this};
    Ref<engine::Label> mScore;
    Ref<Node> mContent, mItem;
};
