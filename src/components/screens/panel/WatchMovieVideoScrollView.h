// WatchMovieVideoScrollView: the list of what a room's screen plays. A tap plays a film for everybody there.
#pragma once

#include "components/screens/ScreenVideoSelect.h"

namespace engine {
class Label;
class ListRow;
class ListView;
} // namespace engine

class WatchMovieVideoItem final : public Behaviour {
    DESCRIBED(WatchMovieVideoItem)

    void SetItemData(const Shared<AnimatorEditor::ScreenVideoSelect>& film);
    void OnTap();

protected:
    void PerFrame() override;

private:
    void ShowState();

    Shared<AnimatorEditor::ScreenVideoSelect> dataItem;
    std::string name_;         // the name that shows
    Ref<Node> PlayerImageGame; // shows in the row of what plays
    Ref<engine::Label> videoName;
};

class WatchMovieVideoScrollView final : public Behaviour {
    DESCRIBED(WatchMovieVideoScrollView)

    void AddItem(const List<Shared<AnimatorEditor::ScreenVideoSelect>>& films);
    void Refresh();

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    Ref<engine::ListView> mLoopListView;
    List<Shared<AnimatorEditor::ScreenVideoSelect>> CommonList;
};
