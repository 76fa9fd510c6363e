/*
 * Lets a living wolf hide in vents and travel between them. Each JingGaiModel watches the user's
 * distance and reports changes to ComeIn, which offers the button; taps then lead where_ from
 * AtVent to Inside, to ClimbingOut and back to Away. While the user is inside, origjinggaiModel is
 * the vent they are in, and the arrows lead to the two nearest others. A meeting, death or reset
 * ends the hiding at once through BaoGao.
 */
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
    // Without an avatar the user counts as away, so a vent they stood at still reports their
    // going.
    const bool now = avatar && (avatar->ThisNode().Position() - pos()).Length() <= range;
    if (now == isin)
        return;
    SetIn(now);
    SKBaderCtr::Instance()->ComeIn(this);
}

// Changes the flag without telling SKBaderCtr. Clearing it while the user is near makes the next
// PerFrame see a change and report again.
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
    // Vents that survived a lost link are kept, not given a second component.
    if (!jingGaiModels.empty())
        return;
    for (const auto& vent : SKElementMag::GetInstance()->jinggaiobjs)
        if (vent)
            jingGaiModels.push_back(vent->Add<JingGaiModel>());
}

void SKBaderCtr::ComeIn(const Ref<JingGaiModel>& vent) {
    if (jingGaiModels.empty() || IsInside()) // whoever is inside comes out only by a tap
        return;
    // Where two ranges overlap, the vent entered last counts. Leaving the other changes nothing;
    // leaving this one makes LookRound search for a vent the user is still at.
    if (vent->isin)
        StandAt(vent);
    else if (where_ == Where::AtVent && vent == origjinggaiModel)
        LookRound();
}

void SKBaderCtr::LookRound() {
    // Still inside after a lost link: the new page needs its button.
    if (IsInside() && round_ == SKEventCtr::Instance()->GetRound())
        return Watcher::Dispatch(M::SKshowtongdaobtn, where_ == Where::Inside);
    // Reached also by a user still inside from an earlier round. Appear then clears that vent's
    // isin, so its own PerFrame offers it again rather than the search below.
    BaoGao(); // a meeting may have been missed
    auto vent = std::ranges::find_if(jingGaiModels, [](const auto& one) { return one->isin; });
    if (vent != jingGaiModels.end())
        StandAt(*vent);
}

void SKBaderCtr::StandAt(const Ref<JingGaiModel>& vent) {
    where_ = Where::AtVent;
    origjinggaiModel = vent;
    Watcher::Dispatch(M::SKshowtongdaobtn, true);
}

void SKBaderCtr::ComeOut() {
    // Somebody inside becomes ClimbingOut, not Away, so IsInside() stays true until Appear. BaoGao
    // relies on this.
    where_ = IsInside() ? Where::ClimbingOut : Where::Away;
    step_.Close();
    Watcher::Dispatch(M::SKshowtongdaobtn, false);
    // Hides both arrows.
    Watcher::Dispatch(M::SKshowjinggaibtn, false, 1, nullptr, Vector3(), Vector3());
}

// -- In and out -------------------------------------------------------------------------------------------------------

void SKBaderCtr::ClickCross() {
    // Taps while Away or ClimbingOut do nothing, so a second tap can't restart the climb.
    if (where_ == Where::AtVent)
        ClimbIn();
    else if (where_ == Where::Inside)
        ClimbOut();
}

void SKBaderCtr::ClimbIn() {
    Log::Info("进井盖");
    where_ = Where::Inside;
    // LookRound compares this after a lost link: in the same round the user stays hidden, in
    // another one they are brought out.
    round_ = SKEventCtr::Instance()->GetRound();
    SKTaskCtr::Instance()->ShowJianTou(false);
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    Watcher::Dispatch(M::SKshowmovehandle, false);
    if (auto avatar = OwnPlayer())
        avatar->isUnderground = true;
    PlayerController::GetInstance()->HidePlayer();
    // Brings the camera there, too.
    PlayerController::GetInstance()->SetRolePosition(origjinggaiModel->pos());
    ShowJingTou();
}

void SKBaderCtr::ClimbOut() {
    Log::Info("出井盖");
    origjinggaiModel->PlayAni();
    PlayerController::GetInstance()->SetRolePosition(origjinggaiModel->pos());
    // Must come before step_.Start, since it closes step_ and would cancel the wait.
    ComeOut();
    step_.Start(1.2f, {this, [this] {
                           Appear();
                           Watcher::Dispatch(M::SKshowmovehandle, true);
                           SKTaskCtr::Instance()->ShowJianTou(true);
                       }});
}

void SKBaderCtr::Appear() {
    where_ = Where::Away;
    if (origjinggaiModel)
        origjinggaiModel->SetIn(false); // so that it notices the user anew
    if (auto avatar = OwnPlayer()) {
        avatar->isUnderground = false;
        avatar->ThisNode().SetActive(true);
    }
}

// -- From one to another ----------------------------------------------------------------------------------------------

void SKBaderCtr::ClickJump(const Ref<JingGaiModel>& to) {
    if (!to || where_ != Where::Inside)
        return;
    Log::Info("点击跳转");
    // The old vent forgets the user before they are moved. Reports from either vent are ignored by
    // ComeIn while the user is inside.
    origjinggaiModel->SetIn(false);
    PlayerController::GetInstance()->SetRolePosition(to->pos());
    origjinggaiModel = to;
    ShowJingTou();
}

Ref<JingGaiModel> SKBaderCtr::Nearest(const Ref<JingGaiModel>& but) const {
    Ref<JingGaiModel> nearest;
    float least = 10000; // no way leads farther
    for (const auto& vent : jingGaiModels) {
        // Measured from the vent the user is in, not from but. With others at 4, 9 and 6, the
        // first call finds 4 and the second, leaving that one out, finds 6. Of two equally far,
        // the earlier in the list wins.
        const float distance = (vent->pos() - origjinggaiModel->pos()).Length();
        if (vent == origjinggaiModel || vent == but || distance >= least)
            continue;
        least = distance;
        nearest = vent;
    }
    return nearest;
}

void SKBaderCtr::ShowJingTou() {
    // Needs origjinggaiModel to be the current vent already. With only two vents in the ship the
    // second search finds none, and one arrow is shown.
    curjinggaiModel1 = Nearest(nullptr);
    if (!curjinggaiModel1)
        Log::Warning("找不到第一个井盖");
    curjinggaiModel2 = Nearest(curjinggaiModel1);
    if (!curjinggaiModel2)
        Log::Warning("找不到第二个井盖");
    step_.Repeat(0, {this, &SKBaderCtr::UpdateJianToupos}); // the camera turns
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
    ComeOut();
    // Cuts a climb short too: ComeOut has closed its timer, so Appear must be called here.
    if (IsInside())
        Appear();
}

void SKBaderCtr::Dead() { Reset({SKReset::Left}); }

void SKBaderCtr::Reset(const SKReset& reset) {
    // The hiding and its vents outlast a lost link. Dead passes Left instead, so it gets past this
    // check.
    if (reset.why == SKReset::LostLink && IsInside())
        return;
    BaoGao();
    // Comes after BaoGao, because Appear still uses the current vent.
    for (const auto& vent : std::exchange(jingGaiModels, {}))
        Destroy(vent);
}
