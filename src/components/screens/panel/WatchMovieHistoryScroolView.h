// WatchMovieHistoryScroolView: a shelf of ready-made films, three in a row. A tap adds one to the room's screen and
// plays it there.
#pragma once

#include "components/screens/ScreenVideoSelect.h"

namespace engine {
class Button;
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

class WatchMovieHistoryItem final : public Behaviour {
    DESCRIBED(WatchMovieHistoryItem)

    void SetItemData(const Shared<AnimatorEditor::ScreenVideoSelect>& film);
    void OnTap();

private:
    void SelectState(bool isOnScreen);

    Shared<AnimatorEditor::ScreenVideoSelect> dataItem;
    Ref<engine::Picture> m_icon;
    Ref<engine::Label> m_videoName_text;
    Ref<Node> m_selectEdGame; // it is on the screen's list already
    Ref<engine::Button> clickButton;
};

class WatchMovieHistoryScroolView final : public Behaviour {
    DESCRIBED(WatchMovieHistoryScroolView)

    void OnClick(const List<Shared<AnimatorEditor::ScreenVideoSelect>>& films);
    void Refresh();

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int row);

    Ref<engine::ListView> mLoopListView;
    List<Shared<AnimatorEditor::ScreenVideoSelect>> CommonList;
};
