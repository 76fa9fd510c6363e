// MusicGameTaskViewCtr: what the user has achieved in the songs that are listed.
//
//   SendMessage(GameCustomEvent::Open_MusicGameTask, songs); // a List<Shared<RunBallListData>>
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine
class RunBallListData;

// One row: a song's picture, name, best score and stars. It reads the song while it is filled and
// keeps no reference to it.
class MusicGameTaskItem final : public Behaviour {
    DESCRIBED(MusicGameTaskItem)

    void SetData(const RunBallListData& song);

private:
    // From the template.
    Ref<engine::Picture> songIcon;
    Ref<engine::Label> txt_songName, txt_best;
    // In order: the first pass_star of them are switched on.
    List<Ref<Node>> earned;
};

// What the page holds: the sum of stars and the list. The controller looks it up on the view's
// frame.
class MusicGaneTask final : public Behaviour {
    DESCRIBED(MusicGaneTask)

    void SetData(const List<Shared<RunBallListData>>& songs);
    void CloseView();

private:
    // The list calls this for a row; the result is empty if there is no such song.
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    // Kept after SetData, because rows are made from it later, when the list asks.
    List<Shared<RunBallListData>> songs_;

    // From the template.
    Ref<engine::ListView> list;
    Ref<engine::Label> txt_stars;
};

class MusicGameTaskView final : public brask::uikit::BaseView {
    DESCRIBED(MusicGameTaskView)
    MusicGameTaskView()
        : BaseView({.mPrefabPath = "MusicGameTask/MusicGameTaskView",
                    .mRootNodeLayer = UILayer::Popup}) {}
};

// Ties the message that opens the page to the view, and is the one place that closes it.
class MusicGameTaskViewCtr final : public brask::uikit::BaseController {
    DESCRIBED(MusicGameTaskViewCtr)

    static Ref<MusicGameTaskViewCtr> Instance() { return instance; }
    void Init() override;
    void CloseView();

private:
    void OpenView(const Any& songs);

    // Empty until Init has run.
    static inline Ref<MusicGameTaskViewCtr> instance;
    // Empty before the first opening, so CloseView checks it.
    Ref<MusicGameTaskView> musicGameTaskView;
};
