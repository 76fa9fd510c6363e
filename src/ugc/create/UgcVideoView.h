// UgcVideoView: the create hub's tab with shows that the server recommends; the button makes a new one.
#pragma once

#include "core/module/MoxForm.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class RecommendVideoData;
namespace engine {
class Label;
class Picture;
} // namespace engine

class UgcVideoView final : public MoxForm {
    DESCRIBED(UgcVideoView)

    void OpenForm() override;
    void CloseForm() override { HideForm(); }
    void Create();

    static void VideoToAnimator(); // into the animation maker, which covers all
    static void AnimatorToVideo(); // and back
};

class UgcVideoCell final : public Behaviour {
    DESCRIBED(UgcVideoCell)

    void Show(const Shared<RecommendVideoData>& show);
    void OnClick();

private:
    Ref<engine::Picture> videoicon, head;
    Ref<engine::Label> lovecount, name, desc;
    Shared<RecommendVideoData> data;
};

class UgcVideoList final : public GrowingList {
    DESCRIBED(UgcVideoList)

    void OpenList(); // from the first page on

protected:
    int Count() const override { return int(pages_.rows.size() + 1) / 2; }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    ListPages<RecommendVideoData> pages_;
};
