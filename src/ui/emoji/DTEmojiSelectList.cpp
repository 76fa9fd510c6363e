/*
 * Fills a panel with emoji in rows of eight. SetShow() keeps the callback and starts the list
 * view, which then asks for its rows by index. A row hands consecutive numbers to its cells, and a
 * clicked cell climbs to the list, whose Pick() gives the cell's text to the callback.
 */
#include "ui/emoji/DTEmojiSelectList.h"

#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"

DESCRIBE(DTEmojiSelectList, Behaviour, FIELDS(first))
DESCRIBE(DTEmojiSelectItems, Behaviour)
DESCRIBE(DTEmojiSelectItem, Behaviour, FIELDS(emojitext), METHODS(ClickEmoji))

constexpr int Emoji = 30, EmojiInRow = 8;

void DTEmojiSelectList::SetActive(bool isshow) { ThisNode().SetActive(isshow); }

void DTEmojiSelectList::SetShow(const Callback<std::string>& callback) {
    action = callback;
    auto list = Get<engine::ListView>();
    // A later call only changes the callback. 30 emoji at 8 to a row make (30 + 7) / 8 = 4 rows.
    if (!list->IsStarted())
        list->Start((Emoji + EmojiInRow - 1) / EmojiInRow, this,
                    &DTEmojiSelectList::OnGetItemByIndex);
}

Ref<engine::ListRow> DTEmojiSelectList::OnGetItemByIndex(const Ref<engine::ListView>& list,
                                                         int index) {
    auto row = list->NewRow("EmojiItem1");
    row->Get<DTEmojiSelectItems>()->SetData(first + index * EmojiInRow, first + Emoji);
    return row;
}

void DTEmojiSelectItems::SetData(int first, int end) {
    for (Node* cell : ThisNode().Children()) {
        // With `first` 0 the last row begins at 24: its cells show 24 to 29, and those from 30 on
        // are hidden.
        cell->SetActive(first < end);
        cell->Get<DTEmojiSelectItem>()->SetData(first++);
    }
}

void DTEmojiSelectItem::SetData(int index) { emojitext->SetText(Format("<sprite={0}>", index)); }

void DTEmojiSelectItem::ClickEmoji() {
    ThisNode().GetAbove<DTEmojiSelectList>()->Pick(emojitext->Text());
}
