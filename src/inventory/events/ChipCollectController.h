// ChipCollectController: shows how many of the things that lie about in rooms the user has found, and sells the rest.
//
//   SendMessage(GameCustomEvent::ChipCollectView_Open, PiecesOpening{activityId, timeLeft});
#pragma once

#include "core/util/Latest.h"
#include "inventory/events/ChipCollectData.h"
#include "ui/mvc/BaseController.h"

class ChipCollectView;
struct PiecesOpening;
class RewardData;

class ChipCollectProxy {
public:
    static void GetPieceCollectEnter(const std::string& activityId,
                                     const Callback<Shared<ChipCollectData>>& callback);
    // All of what is missing. The reward is null after a lost answer; `refused` also hears when nobody knows.
    static void PieceCollectReward(const std::string& activityId,
                                   const Callback<Shared<RewardData>>& callback,
                                   const Callback<Json>& refused);
};

class ChipCollectController final : public brask::uikit::BaseController {
    DESCRIBED(ChipCollectController)

    void Init() override;

private:
    void OpenView(const Any& payload);
    void Show(const PiecesOpening& page, const Shared<ChipCollectData>& data);
    void CloseView();

    Ref<ChipCollectView> view;
    Latest asked_{this};
};
