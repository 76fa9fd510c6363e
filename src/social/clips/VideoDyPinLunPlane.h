// VideoDyPinLunPlane: what people say about a film of the film feed, which plays on above it.
#pragma once

#include "social/posts/PinLunPlane.h"

class VideoDyPinLunItem final : public SaidRow {
    DESCRIBED(VideoDyPinLunItem)

    void SetData(const Shared<CircleData>& post, const Shared<CommentData>& comment) {
        Show(post, comment);
    }

private:
    void Answer() override {} // answers are written on the post's own page
};

class VideoDyPinLunPlane final : public PinLunPlane {
    DESCRIBED(VideoDyPinLunPlane)

protected:
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;
};
