// OnlineRewardController: the gift for the time one is online, which floats over the hub and over rooms.
//
//   SendMessage(GameCustomEvent::OnlineRewardView_Open, MainAccountData::Instance()->onlineTime);
#pragma once

#include "ui/mvc/BaseController.h"

class OnlineRewardView;
class OnlineTimePVE;

class OnlineRewardController final : public brask::uikit::BaseController {
    DESCRIBED(OnlineRewardController)

    static Ref<OnlineRewardController> Instance() { return instance; }

    void Init() override;
    void OnlineTimeRefersh(const Shared<OnlineTimePVE>& record);
    void AskAnew(); // what there is by now

private:
    void OnpnViewVIEW(const Any& record);
    void Close();
    void OnLinked();
    void OnJoined();
    void LookAgain();

    static inline Ref<OnlineRewardController> instance;
    Ref<OnlineRewardView> view;
};
