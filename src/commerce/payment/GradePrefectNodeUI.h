// GradePrefectNodeUI: two pictures at a time, of which the user taps the nicer one. All pairs together bring coins.
#pragma once

#include "commerce/payment/PaymentMoneyNodeUIBase.h"

namespace engine {
class CanvasGroup;
class Label;
class Picture;
} // namespace engine

class GradePrefectNodeUI final : public PaymentMoneyNodeUIBase {
    DESCRIBED(GradePrefectNodeUI)

    void Open(const Json& reply) override; // that of circle/randCircleJbPost
    void Close() override;
    void SelectData(int type); // 0 the upper one, 1 the lower one

private:
    void GradeIndex(int index);
    Routine IENext(int index);
    int Pairs() const { return int(posts_.Size()) / 2; }

    Json posts_;
    int indexPhoto = 0;
    bool isSelevting = false; // until the next pair is there

    // From the template. The upper one comes first.
    Ref<engine::Label> Count;
    Ref<engine::CanvasGroup> Pair;
    std::vector<Ref<engine::Picture>> photos;
    std::vector<Ref<Node>> marks;
};
