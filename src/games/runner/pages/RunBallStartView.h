// RunBallStartView: the songs that one can hop to. The chosen one plays, and its record turns.
#pragma once

#include "engine/controls/ControlLook.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Button;
class Icon;
class Label;
class Picture;
} // namespace engine
class MusicLoopControl;
class RunBallListData;

class RunBall_SongItem final : public Behaviour {
    DESCRIBED(RunBall_SongItem)

    void SetData(const Shared<RunBallListData>& song, bool isChosen);
    void ChooseFun();

private:
    Shared<RunBallListData> runBallListData;
    engine::ControlLook look_; // while it is chosen

    // From the template.
    Ref<engine::Picture> songIcon;
    Ref<engine::Label> txt_songName, txt_ownName, txt_dianZan;
    Ref<Node> Stars;
    List<Ref<Node>> earned;
};

class RunBallStartView final : public GrowingList {
    DESCRIBED(RunBallStartView)

    void Choose(const Shared<RunBallListData>& song);

    // -- Its buttons -----------------------------------------------------------------------------------------------------
    void MusicPlayOrStop();
    void DianZan(); // likes it, or no longer
    void PinLunOpen();
    void OpenAchieveMent();
    void PlayFun();
    void BackFun();

protected:
    void Created() override;
    void PerFrame() override;
    int Count() const override { return int(pages_.rows.size()); }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    const Shared<RunBallListData>& FirstChoice() const;
    void BringIntoSight(); // the chosen one
    void PinLunNumShow(const int& comments);
    void ShowLikes();
    void Play();

    ListPages<RunBallListData> pages_;
    Shared<RunBallListData> runBallListData; // the chosen one
    std::string played_;                     // the song from which one comes back
    Ref<MusicLoopControl> audioSource;

    // From the template.
    Ref<engine::Picture> rawImage_songIcon, rawImage_ownIcon, rawImage_bgIcon;
    Ref<engine::Label> txt_songName, txt_ownName, txt_dianzan, txt_hot, txt_pass, txt_pinLun;
    Ref<engine::Icon> playIcon, likeIcon;
    Ref<engine::Button> Start, Won;
    Ref<Node> tran_song, song; // the record, and all that is about the chosen one
};
