/*
 * Writes a ranking into a board of text cells below a given node, from the top down, then puts the
 * user's own result into the last row.
 */
#include "games/match/RankBoard.h"

#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "games/match/UniversalMatchRankItem.h"

using Item = RankSyncHttp::RankSyncHttpItem;
constexpr int Rows = 10, Columns = 3;

static void Fill(const Node& cells, int row, const Item& item, TimeRankEnum result, bool isOwn) {
    const std::string texts[Columns] = {
        "#" + ToText(item.user_rank),
        engine::PeersText(item.master ? std::string(item.master->nickname) : ""),
        UniversalMatchRankItem::ResultOf(item, result)};
    for (int i = 0; i < Columns; ++i) {
        // Cells run row by row: the name in row 2 is child 2 * 3 + 1 = 7.
        auto label = cells.Child(row * Columns + i)->Get<engine::Label>();
        label->SetText(texts[i]);
        if (isOwn)
            label->SetColour({0.4f, 1, 0.9f, 1});
    }
}

void RankBoard::Show(const Node& thing, const RankSyncHttp& ranking, TimeRankEnum result) {
    auto board = thing.FindDeep("rank");
    auto cells = board ? board->Find("paihangbang") : nullptr;
    // Exactly 30 cells are required, so no index in Fill can miss.
    if (!cells || cells->ChildCount() != Rows * Columns)
        return;
    int row = 0;
    // Empty entries take up no row, and entries beyond the tenth are left out.
    for (const auto& item : ranking.rank_list)
        if (item && row < Rows)
            Fill(*cells, row++, *item, result, false);
    // A user placed 12th replaces the tenth entry.
    if (auto own = ranking.Own())
        Fill(*cells, Rows - 1, *own, result, true);
}
