/*
 * Fills one row of a ranking with the rank, the name and the result that counts, and colours all
 * three by the rank.
 */
#include "games/match/UniversalMatchRankItem.h"

#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "games/parkour/ParkourLevelGame.h"
#include "games/parkour/pages/UIParkourGameView.h"
#include "util/ConstantUtils.h"

DESCRIBE(UniversalMatchRankItem, Behaviour,
         FIELDS(m_mingci_text, m_name_text, m_time_text, ischangeColor))

using Item = RankSyncHttp::RankSyncHttpItem;

std::string UniversalMatchRankItem::ResultOf(const Item& item, TimeRankEnum tRank) {
    switch (tRank) {
    case TimeRankEnum::pos: return ToText(item.user_pos);
    case TimeRankEnum::sco: return ToText(item.user_score);
    default:
        // In a running level the time is divided by 100, so 1234 goes on as 12.34; elsewhere the
        // number is passed on as it is.
        return ParkourLevelGame::Running()
                   ? UIParkourGameView::GetTimeString(float(item.user_time) / 100)
                   : ConstantUtils::ParseTimeSeconds(item.user_time);
    }
}

static Colour ColourOf(int rank) {
    switch (rank) {
    case 1: return {0.68f, 0.18f, 0.18f, 1};
    case 2: return {1, 0.72f, 0.3f, 1};
    case 3: return {0.3f, 0.37f, 1, 1};
    // White is set as well, not left out: rows are used again, and one that showed the first place
    // before would keep its red.
    default: return {1, 1, 1, 1};
    }
}

void UniversalMatchRankItem::SetData(const Shared<Item>& dataitem, TimeRankEnum tRank) {
    m_mingci_text->SetText(ToText(dataitem->user_rank));
    // An entry without a master gets an empty name, and its row still shows the rank and the
    // result.
    m_name_text->SetText(
        engine::PeersText(dataitem->master ? dataitem->master->nickname : Text("")));
    m_time_text->SetText(ResultOf(*dataitem, tRank));
    if (ischangeColor)
        for (const auto& label : {m_mingci_text, m_name_text, m_time_text})
            label->SetColour(ColourOf(dataitem->user_rank));
}
