// ExpressionGridRect: the panel from which people pick an emoji for what they write.
//
//   ExpressionGridRect::LoadLayGirdEmo(1, {this, &ChatView::OnEmoji}); // "<sprite=13>"
//   ExpressionGridRect::LoadLayGirdEmo(0, {});
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Label;
class ListRow;
class ListView;
} // namespace engine

class ExpressionGridRect final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(ExpressionGridRect)

    // Shows it, or hides it with 0; `act` gets the text of each emoji that is picked.
    static Ref<ExpressionGridRect> LoadLayGirdEmo(int statue, const Callback<std::string>& act);

    static inline Ref<ExpressionGridRect> Instance;
    static inline Callback<std::string> sendClick;

    void Created() override;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int row);

    int mListItemTotalCount = 30;
    int mItemCountPerRow = 5;
    Ref<engine::ListView> mLoopListView;
};

// One emoji.
class ExpressionGridItem final : public Behaviour {
    DESCRIBED(ExpressionGridItem)

    void SetItemData(int index);
    void Created() override;

private:
    void OnClick();

    Ref<engine::Label> ThisText;
};

// A row of them.
class ExpressionGridTexts final : public Behaviour {
    DESCRIBED(ExpressionGridTexts)

    std::vector<Ref<ExpressionGridItem>> MatItems;

    void Created() override;
};
