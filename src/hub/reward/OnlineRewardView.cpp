/*
 * Shows the gift with a countdown to the next reward, or rocking when one is ready, and claims on
 * a tap. OnlineRewardController calls RefreshReward with the record; the countdown and the claim
 * write into that shared record, and Take hands it back to the controller, which works out the
 * next state.
 */
#include "hub/reward/OnlineRewardView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "hub/reward/OnlineRewardController.h"
#include "hub/reward/OnlineRewardProxy.h"
#include "net/http/SharedCall.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(OnlineRewardView, brask::uikit::BaseView)

void OnlineRewardView::OnCreate() {
    BaseView::OnCreate();
    auto button = Frame()->FindDeep("bg");
    gift_ = button->FindDeep("Gift");
    m_onlineRewardTime_text =
        Frame()->FindDeep("txtbg")->GetBelow<engine::Label>(Inactive::Include);
    button->Get<engine::Button>()->clicked.Add({this, &OnlineRewardView::OnlineTimeGetReward});
}

void OnlineRewardView::OnDestroy() {
    countdown_.Kill();
    BaseView::OnDestroy();
}

void OnlineRewardView::RefreshReward(const Shared<OnlineTimePVE>& record, bool isClaimable,
                                     int wait, const Shared<Step>& next) {
    pve = record;
    // Otherwise an old countdown would go on writing into the same label.
    countdown_.Kill();
    // A ready reward wins over the wait for the next one. With neither, the gift stays without
    // text, and `next` may be null, as CountDown isn't reached.
    if (isClaimable || wait == 0)
        return SetIsGetReward(isClaimable);
    SetIsGetReward(false);
    CountDown(Clock::SinceStart() + wait, next);
}

// A ready gift doesn't lie still.
void OnlineRewardView::SetIsGetReward(bool isThere) {
    IsGetReward = isThere;
    engine::KillTweens(gift_);
    gift_->SetLocalAngles({});
    m_onlineRewardTime_text->ThisNode().Parent()->SetActive(isThere);
    if (!isThere)
        return;
    ShowTranslated(m_onlineRewardTime_text, "领取");
    // With t from 0 to 1, the gift swings twice by up to 12 degrees in the first 0.64 of 1.6
    // seconds, then rests.
    auto rock = [gift = gift_](float t) {
        float swing = t < 0.4f ? std::sin(t / 0.4f * 4 * engine::Pi) : 0;
        gift->SetLocalAngles({0, 0, 12 * swing});
    };
    engine::StartTween(gift_, 1.6f, rock).SetEase(engine::Ease::Linear).SetLoops(-1);
}

void OnlineRewardView::CountDown(double end, const Shared<Step>& next) {
    // With 90 seconds left this gives 90, shown as 00:01:30, and the next call comes after 90 - 89
    // = 1 second. The 0.01 keeps a call that comes slightly early, at 89.004, from showing 90
    // again.
    int left = int(std::ceil(end - Clock::SinceStart() - 0.01));
    if (left <= 0) {
        next->status = 1; // kept for the next page that shows the gift
        return SetIsGetReward(true);
    }
    auto digits = [](int number) { return (number < 10 ? "0" : "") + ToText(number); };
    m_onlineRewardTime_text->ThisNode().Parent()->SetActive(true);
    m_onlineRewardTime_text->SetText(digits(left / 3600) + ":" + digits(left / 60 % 60) + ":" +
                                     digits(left % 60));
    countdown_ = engine::CallLater(this, float(end - Clock::SinceStart()) - float(left - 1),
                                   {this, [=, this] { CountDown(end, next); }});
}

// The user may have gone on to another page before the answer, and has the reward all the same.
void OnlineRewardView::OnlineTimeGetReward() {
    if (!IsGetReward)
        return;
    OnlineRewardProxy::UserOnlineReward(
        [page = Ref<OnlineRewardView>(this), record = pve](const bool& worked, const Json& reply) {
            if (!worked) {
                SharedCall::SayRefused(reply);
                return OnlineRewardController::Instance()->AskAnew();
            }
            // Cleared before Take, whose refresh may start a new countdown that has to stay.
            if (page) {
                page->countdown_.Kill();
                page->SetIsGetReward(false);
            }
            Take(record, reply);
        });
}

void OnlineRewardView::Take(const Shared<OnlineTimePVE>& pve, const Json& reply) {
    if (!reply.Has("online_id")) // an earlier answer got lost: asks what is left
        return OnlineRewardController::Instance()->AskAnew();
    pve->online_id = reply["online_id"].AsText();
    pve->online_time = reply["online_time"].AsInt();
    for (const Json& id : reply["online_ids"].Items())
        for (const auto& step : pve->online_list)
            if (step->online_id == id.AsText()) {
                // 2 is neither ready (1) nor still open (0) for OnlineTimeRefersh, so a claimed
                // step isn't offered again.
                step->status = 2;
                break;
            }
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward,
                      engine::FromJson<RewardData>(reply["reward"]), Callback<>());
    MainAccountData::Instance()->onlineTime = pve; // another record may have come meanwhile
    // Has to be set before the refresh, which adds the time since this stamp to online_time: a
    // stamp from 50 seconds ago would turn 600 into 650.
    MainAccountData::Instance()->onlineListTime = Clock::SinceStart();
    OnlineRewardController::Instance()->OnlineTimeRefersh(pve);
}
