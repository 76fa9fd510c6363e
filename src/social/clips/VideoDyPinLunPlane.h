// VideoDyPinLunPlane: what people say about a film of the film feed, which plays on above it.
#pragma once

#include "social/feed/SaidRow.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

class VideoDyInput;

class VideoDyPinLunItem final : public SaidRow {
    DESCRIBED(VideoDyPinLunItem)

    void SetData(const Shared<CircleData>& post, const Shared<CommentData>& comment) {
        Show(post, comment);
    }

private:
    void Answer() override {} // that is for the post's own page
};

class VideoDyPinLunPlane final : public GrowingList {
    DESCRIBED(VideoDyPinLunPlane)

    void OpenPinLun(const Shared<CircleData>& post);
    void ClosePinLun();
    void FaSongPinLun(const std::string& text);

protected:
    void Created() override;
    void Destroyed() override;
    int Count() const override { return int(pages_.rows.size()); }
    bool IsComplete() const override { return !post_ || pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    void ShowCount(const std::string& post_id, const int& comments);

    Shared<CircleData> post_;
    ListPages<CommentData> pages_;
    Ref<engine::Label> pinlunname;
    Ref<VideoDyInput> videoDyInput;
};
