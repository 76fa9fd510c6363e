// VipCells: cells of a layout, which are used again when their number changes. The sample is the first of them, or
// stands in another layout.
//
//   VipCells::Show(Packs, Packs->Child(0), packs, [](Node& cell, const auto& pack) { ... });
#pragma once

namespace VipCells {
template <class Rows, class Fill>
void Show(const Ref<Node>& parent, const Ref<Node>& sample, const Rows& rows, Fill fill) {
    while (parent->ChildCount() < int(rows.size()))
        sample->CopyAs(sample->Name() + ToText(parent->ChildCount() + 1), parent);
    for (int i = 0; i < parent->ChildCount(); ++i) {
        Node& cell = *parent->Child(i);
        cell.SetActive(i < int(rows.size()));
        if (i < int(rows.size()))
            fill(cell, rows[std::size_t(i)]);
    }
}
} // namespace VipCells
