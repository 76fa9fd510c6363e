// DecorTypeMatsScrollList: the paints that are offered for a part, in a row for each kind: all, or the user's own.
#pragma once

#include "core/Singleton.h"

class MatInfo;
class MatsSubItem;
namespace engine {
class Label;
class ScrollView;
} // namespace engine

class DecorTypeItem final : public Behaviour {
    DESCRIBED(DecorTypeItem)

    void Init(const std::string& content, const List<Shared<MatInfo>>& mats);

private:
    Ref<Node> Layout; // of the cells, the first of which is copied
    Ref<engine::Label> tip;
};

class DecorTypeMatsScrollList final : public AnimatorEditor::SingleModel<DecorTypeMatsScrollList> {
    DESCRIBED(DecorTypeMatsScrollList)
    using Decors = Map<std::string, List<Shared<MatInfo>>>;

    void AddMatList(const Decors& decors);
    void CheckHaved(); // shows them anew, from the top
    void Clear();
    void Renew(); // their prices: something was bought
    void AddBugEvent(int jb, int zs);

    int jbCost = 0, zsCost = 0; // spent from here

private:
    void Fill();
    void InitItem(const Decors& decors);

    Ref<engine::ScrollView> Rect;
    Decors AllDecorsMats;
};
