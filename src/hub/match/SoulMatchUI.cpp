/*
 * Asks again and again for somebody's room until one opens, then leads the user in. Created
 * fetches the day's tries; SetRanPre shows them and, if some are left, starts IETimer, which sends
 * requests through EnterHouse. Opens stops the routines and enters after a pause, while FailFun
 * gives a reason and closes the page once the rounds run out. isLinking and isCutOff_ carry the
 * state of the last request between these steps.
 */
#include "hub/match/SoulMatchUI.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/math/Quaternion.h"
#include "engine/scene/Resting.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/match/UISoulMatchCtr.h"
#include "hub/match/UISoulSettleMentCtr.h"
#include "hub/party/PartyProxy.h"
#include "hub/party/PartyRecords.h"
#include "hub/party/UIPartyNewCtr.h"
#include "proto/records/RoomData.h"
#include "scene/RefreshSceneController.h"
#include "social/friends/UserInfoData.h"
#include "ui/widgets/PictureLoader.h"
#include "util/CustomUtils.h"

DESCRIBE(SoulMatchUI, Behaviour,
         FIELDS(txt_time, Title, More, aniObj, circle, LingdangImg, iconList, Opened, Stop),
         METHODS(CloseFun))

void SoulMatchUI::Created() {
    // Stays hidden for good: circleFun shows copies of it.
    circle->SetActive(false);
    Opened->SetActive(false);
    for (const auto& icon : iconList)
        icon->ThisNode().SetActive(false);
    RefreshSceneController::GetInstance()->SceneToPortrait();
    PartyProxy::RoomPartyRandPre({this, &SoulMatchUI::SetRanPre},
                                 {this, [this](const Json&) { FailFun(); }});
}

void SoulMatchUI::SetRanPre(const Shared<Party_Rand>& record) {
    // With free_max 5 and free_use 3 there are 2 left. More used than allowed counts as 0.
    int tries = std::max(record->free_max - record->free_use, 0);
    ShowNum(tries);
    SwingBell();
    StartRoutine(engine::Resting(circleFun()));
    // The bell and the rings move even on a day without tries, but the return keeps IETimer from
    // starting, so nothing is requested.
    if (tries == 0) {
        Title->SetText(Translated("今天的机会用完了"));
        More->SetText(Translated("明天再来吧"));
        Stop->GetBelow<engine::Label>()->SetText(Translated("好的"));
        return;
    }
    // The shorter list sets the number; icons without a user stay hidden, as Created left them.
    for (std::size_t i = 0; i < std::min(iconList.size(), record->user_list.size()); ++i) {
        iconList[i]->ThisNode().SetActive(true);
        PictureLoader::ShowHead(iconList[i], record->user_list[i]->avatar);
    }
    StartRoutine(engine::Resting(IETimer()));
}
void SoulMatchUI::ShowNum(int tries) {
    txt_time->SetText(Translated("今天还剩{0}次机会!", {ToText(tries)}));
    txt_time->ThisNode().Parent()->SetActive(true);
}

// -- Ringing -------------------------------------------------------------------------------------------------------

Routine SoulMatchUI::IETimer() {
    constexpr double Patience = 10; // seconds for the last answer
    const auto& account = *MainAccountData::Instance();
    co_await Seconds(3);
    // A round in which the last request is still unanswered sends nothing, but counts. With 6
    // rounds of 5 seconds, requests may go out at 3, 8 and so on up to 28 seconds, and the loop
    // ends at 33.
    for (int i = 0; i < account.party_rand_max_times && isStill_(); ++i) {
        if (!isLinking)
            EnterHouse();
        co_await Seconds(account.party_rand_each_time);
    }
    // Gives a pending request up to 10 more seconds. If a room opens meanwhile, Opens stops this
    // routine and FailFun is not reached.
    co_await Until(
        [this, end = Clock::Now() + Patience] { return !isLinking || Clock::Now() > end; });
    FailFun();
}

void SoulMatchUI::EnterHouse() {
    isLinking = true;
    auto answered = [this](bool) { isLinking = isCutOff_ = false; };
    auto failed = [this](const Json& refusal) {
        isLinking = false;
        // A refusal without content is taken as a lost connection; FailFun chooses its words by
        // this.
        isCutOff_ = refusal.IsNull();
    };
    PartyProxy::GetPartyRanOne({this, answered}, {this, &SoulMatchUI::Opens},
                               {this, &SoulMatchUI::Greet}, {this, failed});
}

void SoulMatchUI::FailFun() {
    // A request still pending after the wait also counts as cut off.
    const bool isCutOff = isLinking || isCutOff_; // Asking::Regular doesn't tell it
    // Somebody who has moved on gets no message, but the page closes all the same.
    if (isStill_())
        CustomUtils::BobAlter(Translated(isCutOff ? "连不上网络" : "匹配失败") + "\n" +
                              Translated(isCutOff ? "请检查网络后重试" : "请稍后再试"));
    CloseFun();
}
void SoulMatchUI::CloseFun() { UISoulMatchCtr::GetInstance()->CloseView(); }

// -- Somebody opens ------------------------------------------------------------------------------------------------

void SoulMatchUI::Opens(const Shared<RoomData>& room) {
    if (!isStill_())
        return;
    // Ends IETimer as well as the rings, so that neither another request nor FailFun follows.
    StopAllRoutines();
    engine::KillTweens(LingdangImg);
    aniObj->SetActive(false);
    Stop->SetActive(false);
    Opened->SetActive(true);
    Title->SetText(Translated("有人开门了！"));
    More->SetText(Translated("这个房间只属于你们俩。"));
    auto walkIn = [=, this] {
        CloseFun();
        // Asked again because the user may have gone elsewhere during the 1.5 seconds.
        if (isStill_())
            UIPartyNewCtr::EnterToRoom(room);
    };
    // Not a routine, which would rest while something lies over this page: the other one waits.
    engine::CallLater(this, 1.5f, {this, walkIn});
}

void SoulMatchUI::Greet(const Shared<UserInfoData>& person) {
    UISoulSettleMentCtr::Model()->InitDate(person->nickname, person->avatar);
    Title->SetText(Translated("{0}在家！", {engine::PeersText(person->nickname)}));
}

// -- What moves ----------------------------------------------------------------------------------------------------

void SoulMatchUI::SwingBell() {
    constexpr float One = 1.7f;
    auto swing = [this] {
        engine::TurnLocalTo(LingdangImg, Quaternion::FromAngles({0, 0, -29}), One,
                            engine::Ease::Linear)
            .SetLoops(-1, engine::TweenLoop::BackAndForth);
    };
    // The first turn leads from the resting angle to 10 degrees, and from there the endless one
    // goes back and forth between 10 and -29. Started straight from rest, it would swing between
    // the resting angle and -29. Opens ends it with KillTweens.
    engine::TurnLocalTo(LingdangImg, Quaternion::FromAngles({0, 0, 10}), One, engine::Ease::Linear)
        .OnComplete({this, swing});
}

// A ring grows all the time, and fades once it is large.
Routine SoulMatchUI::circleFun() {
    // Life is 1 / 0.3 + 1, about 4.33 seconds: one second at full strength, then a fade that
    // reaches 0 just as the ring is destroyed at 2.3 times its size. The next ring starts after
    // 2.67 seconds, when this one is at about half strength, so at most two show at once.
    constexpr float Growth = 0.3f, Life = 1 / Growth + 1, Pause = 2.67f;
    for (;;) {
        auto ring = circle->Copy(aniObj);
        ring->SetActive(true);
        auto look = ring->Get<engine::CanvasGroup>();
        engine::StartTween(ring, Life, [=](float t) {
            float age = t * Life;
            ring->SetLocalScale({1 + Growth * age, 1 + Growth * age, 1});
            // The min holds the first second at 1, where the formula alone would start at 1.3.
            look->SetAlpha(std::min(1 - Growth * (age - 1), 1.0f));
        }).OnComplete([ring] { Destroy(ring); });
        co_await Seconds(Pause);
    }
}
