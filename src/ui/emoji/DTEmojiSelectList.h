// DTEmojiSelectList: the panel from which people pick emoji for what they write; see UI/Common/EmojiList.
//
//   list->SetActive(true);
//   list->SetShow({this, &CommentBar::OnEmoji}); // "<sprite=12>"
#pragma once

namespace engine {
class Label;
class ListRow;
class ListView;
} // namespace engine

class DTEmojiSelectList final : public Behaviour {
    DESCRIBED(DTEmojiSelectList)

    void SetActive(bool isshow);
    void SetShow(const Callback<std::string>& callback); // takes the place of the one before
    void Pick(const std::string& emoji) const { action(emoji); }

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    Callback<std::string> action;
    int first = 0; // of the 30 emoji that it has
};

// A row of them.
class DTEmojiSelectItems final : public Behaviour {
    DESCRIBED(DTEmojiSelectItems)

    void SetData(int first, int end); // those from `first` on that come before `end`
};

// One emoji.
class DTEmojiSelectItem final : public Behaviour {
    DESCRIBED(DTEmojiSelectItem)

    void SetData(int index);
    void ClickEmoji();

private:
    Ref<engine::Label> emojitext;
};
