// UIPlayMateScene: where a team may go: the rooms where most are, and those where the user has been. A tap takes
// the team there.
#pragma once

#include "ui/lists/GrowingList.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class CollectSceneData;

class UIPlayMateSceneList final : public GrowingList {
    DESCRIBED(UIPlayMateSceneList)

    void Filter(const std::string& text); // shows the rooms whose name has it

protected:
    void Created() override;
    int Count() const override { return int(shown_.size()); }
    bool IsComplete() const override;
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    bool recent = false; // from the template
    void Sort();

    Ref<engine::Label> Why;
    std::string filter_;
    std::vector<Shared<CollectSceneData>> shown_;
};

class UIPlayMateSceneListItem final : public Behaviour {
    DESCRIBED(UIPlayMateSceneListItem)

    static std::string NameOf(const CollectSceneData& room); // as it is shown
    void SetData(const Shared<CollectSceneData>& room);
    void Select();

private:
    Shared<CollectSceneData> room_;
    Ref<engine::Picture> Icon;
    Ref<engine::Label> Nick, RenText, XinText;
};
