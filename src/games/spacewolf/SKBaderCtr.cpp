#include "games/spacewolf/SKBaderCtr.h"

#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "games/spacewolf/SKElementMag.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "player/PlayerController.h"

#include <algorithm>

DESCRIBE(JingGaiModel, Behaviour)
DESCRIBE(SKBaderCtr, CSingletion<SKBaderCtr>)

using M = SKmessages;

// -- A vent -----------------------------------------------------------------------------------------------------------

void JingGaiModel::PerFrame() {
    constexpr float range = 2;
    auto avatar = OwnPlayer();
    const bool now = avatar && (avatar->ThisNode().Position() - pos()).Length() <= range;
    if (now == isin)
        return;
    SetIn(now);
    SKBaderCtr::Instance()->ComeIn(this);
}

void JingGaiModel::SetIn(bool now) {
    isin = now;
    outlinable.Around(now ? &ThisNode() : nullptr);
}

void JingGaiModel::PlayAni() {
    if (auto animator = ThisNode().GetBelow<engine::Animator>())
        animator->Play("jinggai", 0, 0);
}

// -- Before one -------------------------------------------------------------------------------------------------------

SKBaderCtr::SKBaderCtr() { Watcher::On(M::SKRESETDATA, {this, &SKBaderCtr::Reset}); }

void SKBaderCtr::InitBader() {
    auto user = SKUserCtr::Instance()->selfUser;
    if (!user || !user->IsLivingWolf())
        return Dead(); // the user may have been put to sleep while the link was lost
    if (!jingGaiModels.empty())
        return;
    for (const auto& vent : SKElementMag::GetInstance()->jinggaiobjs)
        if (vent)
            jingGaiModels.push_back(vent->Add<JingGaiModel>());
}

void SKBaderCtr::ComeIn(const Ref<JingGaiModel>& vent) {
    if (jingGaiModels.empty() || clickjinggaiModel) // whoever is inside comes out only by a tap
        return;
    if (vent->isin)
        StandAt(vent);
    else if (vent == origjinggaiModel)
        LookRound();
}

void SKBaderCtr::LookRound() {
    // Still inside after a lost link: the new page needs its button.
    if (IsInside() && round_ == SKEventCtr::Instance()->GetRound())
        return Watcher::Dispatch(M::SKshowtongdaobtn, bool(origjinggaiModel));
    if (IsInside()) // a meeting was missed, which ends the hiding
        BaoGao();
    auto vent = std::ranges::find_if(jingGaiModels, [](const auto& one) { return one->isin; });
    vent == jingGaiModels.end() ? ComeOut() : StandAt(*vent);
}

void SKBaderCtr::StandAt(const Ref<JingGaiModel>& vent) {
    origjinggaiModel = vent;
    Watcher::Dispatch(M::SKshowtongdaobtn, true);
}

void SKBaderCtr::ComeOut() {
    readygameTimer.Close();
    origjinggaiModel = curjinggaiModel1 = curjinggaiModel2 = nullptr;
    Watcher::Dispatch(M::SKshowtongdaobtn, false);
    Watcher::Dispatch(M::SKshowjinggaibtn, false, 1, nullptr, Vector3(), Vector3());
}

// -- In and out -------------------------------------------------------------------------------------------------------

void SKBaderCtr::ClickCross() {
    if (origjinggaiModel) // not while the user is climbing out
        clickjinggaiModel ? ClimbOut() : ClimbIn();
}

void SKBaderCtr::ClimbIn() {
    Log::Info("进井盖");
    clickjinggaiModel = origjinggaiModel;
    round_ = SKEventCtr::Instance()->GetRound();
    SKTaskCtr::Instance()->ShowJianTou(false);
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    Watcher::Dispatch(M::SKshowmovehandle, false);
    if (auto avatar = OwnPlayer())
        avatar->isUnderground = true;
    PlayerController::GetInstance()->HidePlayer();
    // Brings the camera there, too.
    PlayerController::GetInstance()->SetRolePosition(clickjinggaiModel->pos());
    ShowJingTou();
}

void SKBaderCtr::ClimbOut() {
    Log::Info("出井盖");
    clickjinggaiModel->PlayAni();
    PlayerController::GetInstance()->SetRolePosition(clickjinggaiModel->pos());
    ComeOut();
    oncetimer.Start(1.2f, {this, [this] {
                               Appear();
                               Watcher::Dispatch(M::SKshowmovehandle, true);
                               SKTaskCtr::Instance()->ShowJianTou(true);
                           }});
}

void SKBaderCtr::Appear() {
    if (auto vent = std::exchange(clickjinggaiModel, nullptr))
        vent->SetIn(false); // so that it notices the user anew
    if (auto avatar = OwnPlayer()) {
        avatar->isUnderground = false;
        avatar->ThisNode().SetActive(true);
    }
}

// -- From one to another ----------------------------------------------------------------------------------------------

void SKBaderCtr::ClickJump(const Ref<JingGaiModel>& to) {
    if (!to || !origjinggaiModel || !clickjinggaiModel)
        return;
    Log::Info("点击跳转");
    origjinggaiModel->SetIn(false);
    PlayerController::GetInstance()->SetRolePosition(to->pos());
    origjinggaiModel = clickjinggaiModel = to;
    ShowJingTou();
}

Ref<JingGaiModel> SKBaderCtr::Nearest(const Ref<JingGaiModel>& but) const {
    Ref<JingGaiModel> nearest;
    float least = 10000;
    for (const auto& vent : jingGaiModels) {
        const float distance = (vent->pos() - origjinggaiModel->pos()).Length();
        if (vent == origjinggaiModel || vent == but || distance >= least)
            continue;
        least = distance;
        nearest = vent;
    }
    return nearest;
}

void SKBaderCtr::ShowJingTou() {
    curjinggaiModel1 = Nearest(nullptr);
    if (!curjinggaiModel1)
        Log::Warning("找不到第一个井盖");
    curjinggaiModel2 = Nearest(curjinggaiModel1);
    if (!curjinggaiModel2)
        Log::Warning("找不到第二个井盖");
    readygameTimer.Repeat(0, {this, &SKBaderCtr::UpdateJianToupos}); // the camera turns
    UpdateJianToupos();
}

void SKBaderCtr::UpdateJianToupos() {
    for (int i : {1, 2})
        if (const auto& vent = i == 1 ? curjinggaiModel1 : curjinggaiModel2)
            Watcher::Dispatch(M::SKshowjinggaibtn, true, i, vent, origjinggaiModel->pos(),
                              vent->pos());
}

// -- The end ----------------------------------------------------------------------------------------------------------

void SKBaderCtr::BaoGao() {
    oncetimer.Close();
    ComeOut();
    if (clickjinggaiModel)
        Appear();
}

void SKBaderCtr::Dead() { Reset({SKReset::Left}); }

void SKBaderCtr::Reset(const SKReset& reset) {
    if (reset.why == SKReset::LostLink && IsInside())
        return;
    BaoGao();
    for (const auto& vent : std::exchange(jingGaiModels, {}))
        Destroy(vent);
}
