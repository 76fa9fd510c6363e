// ParkourSelectLevel: all levels of the parkour, eight on a page. A tap on an open one goes there.
#pragma once

class ParkourUserStageData;
class ParkourUserStagesData;
namespace engine {
class Button;
class Label;
} // namespace engine

// A level. Those that aren't open yet show a lock in place of stars.
class ParkourLevelButton final : public Behaviour {
    DESCRIBED(ParkourLevelButton)

    void Show(int stage, const Shared<ParkourUserStageData>& entry); // none: it isn't open
    void Choose();

private:
    int stage_ = 0;
    Ref<engine::Label> LevelNumber;
    Ref<Node> Stars, Lock, Outline; // the last round the one that is played
};

class ParkourSelectLevel final : public Behaviour {
    DESCRIBED(ParkourSelectLevel)

    // `opener`: the button that leads here; the page goes back into it.
    void Show(const Shared<ParkourUserStagesData>& stages, const Ref<Node>& opener);

    // -- For the template ------------------------------------------------------------------------------------------------
    void Pre() { ShowPage(curPage - 1); }
    void Next() { ShowPage(curPage + 1); }
    void Close();

private:
    void ShowPage(int page); // from 1 on

    Shared<ParkourUserStagesData> data;
    Ref<Node> opener_;
    int curPage = 1;
    Ref<Node> mBg, mContent, mBehind;
    Ref<engine::Button> mPre, mNext;
    Ref<engine::Label> mPage;
};
