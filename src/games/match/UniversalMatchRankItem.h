// UniversalMatchRankItem: a row of a match's ranking.
#pragma once

#include "games/match/RankSyncHttp.h"

namespace engine {
class Label;
}

ENUM(TimeRankEnum, time, pos, sco) // which result counts

class UniversalMatchRankItem final : public Behaviour {
    DESCRIBED(UniversalMatchRankItem)

    static std::string ResultOf(const RankSyncHttp::RankSyncHttpItem& item, TimeRankEnum tRank);
    void SetData(const Shared<RankSyncHttp::RankSyncHttpItem>& dataitem, TimeRankEnum tRank);

    bool ischangeColor = true; // the first three have colours of their own

private:
    Ref<engine::Label> m_mingci_text, m_name_text, m_time_text;
};
