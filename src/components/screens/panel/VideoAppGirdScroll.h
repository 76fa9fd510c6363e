// VideoAppGirdScroll: the films of a room's screen, two in a row, in ChatVideoPlay.
#pragma once

#include "components/screens/ScreenVideoSelect.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

class VideoDrItem final : public Behaviour {
    DESCRIBED(VideoDrItem)

    void SetItemData(const Shared<AnimatorEditor::ScreenVideoSelect>& film);
    void OnTap(); // plays it

protected:
    void PerFrame() override;

private:
    void ShowFrame() const;

    Shared<AnimatorEditor::ScreenVideoSelect> roomPlayingVideos;
    Ref<engine::Picture> VideoImage;
    Ref<engine::Label> videoName_text;
    Ref<Node> selectvideoImage; // the frame of what plays
    Ref<Node> noImage;          // in place of a cover
};

class VideoAppGirdScroll final : public Behaviour {
    DESCRIBED(VideoAppGirdScroll)

    void OnClick(const List<Shared<AnimatorEditor::ScreenVideoSelect>>& films);
    const List<Shared<AnimatorEditor::ScreenVideoSelect>>& Films() const { return CommonList; }

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int row);

    Ref<engine::ListView> mLoopListView;
    List<Shared<AnimatorEditor::ScreenVideoSelect>> CommonList;
};
