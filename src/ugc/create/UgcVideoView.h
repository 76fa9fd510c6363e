// UgcVideoView: the create hub's tab with shows: those that the server recommends, and the user's own, which open in the
// animation maker again. The button makes a new one.
#pragma once

#include "core/module/MoxForm.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class RecommendVideoData;
namespace engine {
class Label;
class Picture;
class Toggle;
} // namespace engine

class UgcVideoView final : public MoxForm {
    DESCRIBED(UgcVideoView)

    void OpenForm() override;
    void CloseForm() override { HideForm(); }
    void Create() { Edit(""); }

    void Edit(const std::string& showId); // in the animation maker; without an id a new one
    static void VideoToAnimator();        // which covers all
    static void AnimatorToVideo();        // and back

protected:
    void OnAwake() override;

private:
    void ShowList();

    Ref<engine::Toggle> Mine;
};

class UgcVideoCell final : public Behaviour {
    DESCRIBED(UgcVideoCell)

    void Show(const Shared<RecommendVideoData>& show, bool isMine);
    void OnClick();

private:
    Ref<engine::Picture> videoicon, head;
    Ref<engine::Label> lovecount, name, desc;
    Shared<RecommendVideoData> data;
    bool isMine_ = false;
};

class UgcVideoList final : public GrowingList {
    DESCRIBED(UgcVideoList)

    void OpenList(bool isMine); // from the first page on

protected:
    int Count() const override { return int(pages_.rows.size() + 1) / 2; }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    bool isMine_ = false;
    ListPages<RecommendVideoData> pages_;
};
