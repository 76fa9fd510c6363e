/*
 * Turns the game's messages into banners, cards and bars on the screen. Created ties each message
 * to one method, and nothing else starts them, so the order of the messages decides what is seen.
 * The identity card and the task bar's clock share readygameTimer: whichever starts later takes it
 * over, and hiding the card closes it. The card must therefore be hidden before the task bar is
 * shown, or its clock stops. The start banner and the card for a finished task have timers of
 * their own and can overlap with the rest.
 */
#include "games/spacewolf/panels/SKTipsPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/controls/Progress.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKModelRenderCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/meeting/SKVoteResultPlane.h"
#include "games/spacewolf/panels/SKAlarmplane.h"
#include "games/spacewolf/panels/SKModelInfo.h"
#include "games/spacewolf/panels/SKTipUserItem.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "games/werewolf/LRSCfg.h"
#include "games/werewolf/views/LRSTopView.h"
#include "net/Begun.h"

DESCRIBE(SKTipsPlane, Behaviour,
         FIELDS(_daojishiNode, _daojishiNums, starttipnode, startgood, startbad, othertalks,
                _identityNode, identitycard, _goodbg, _goodrole, _badbg, _badrole, goodname,
                badname, _iddes, daojishi, model1, gamepronode, gameprogoodname, gameprobadname,
                taskcard, gameproslider, gameprovalue, clock, timeleft, userItem, alarmplane,
                _skVoteResultPlane))

using M = SKmessages;

// The model was set under this panel as its key, so it has to be cleared when the panel goes.
void SKTipsPlane::Destroyed() { HideIdentity(); }

void SKTipsPlane::Created() {
    Hearing hears(this);
    hears(M::SKshowdaojishi, &SKTipsPlane::ShowDaoJiShi);
    hears(M::SKgamestart, &SKTipsPlane::ShowGameStart);
    hears(M::SKothertaskshow, &SKTipsPlane::ShowOtherTask);
    hears(M::SKshowidentity, &SKTipsPlane::ShowIdentity);
    hears(M::SKshowgamepronode, &SKTipsPlane::ShowGameProNode);
    hears(M::SKtaskallpro, &SKTipsPlane::SetTaskPro);
    hears(M::SKtaskforuserinfo, &SKTipsPlane::SetTaskUser);
    hears(M::SKshowbaogaoplane, &SKTipsPlane::ShowBaoGao);
    hears(M::SKshowvoteresult, &SKTipsPlane::ShowVoteResultPlane);
}

// Shows it on its way.
static engine::Tween Slide(const Ref<Node>& node, Vector2 from, Vector2 to, float seconds) {
    // The node is put at its starting point before it is switched on, so it isn't seen for a
    // moment where the last slide left it. The tween holds a reference to this rectangle and is
    // started on the node that owns it.
    auto& place = node->Rectangle();
    place.SetAnchoredPosition(from);
    node->SetActive(true);
    return engine::StartTween(node, seconds, [=, &place](float part) {
        place.SetAnchoredPosition(engine::Mix(from, to, part));
    });
}

// -- The game begins --------------------------------------------------------------------------------------------------

void SKTipsPlane::ShowDaoJiShi(int n) {
    // The value of n matters only as zero or not; which digit is seen depends on the number of
    // calls since the last zero. With three nodes, the calls 3, 2, 1 show entries 0, 1 and 2, and
    // a fourth leaves entry 2 on. Zero hides the whole node and starts again from entry 0.
    constexpr float Seconds = 0.5f;
    _daojishiNode->SetActive(n != 0);
    if (n == 0)
        timeindex = 0;
    if (n == 0 || timeindex >= int(_daojishiNums.size())) // the last one stays
        return;
    for (int i = 0; i < int(_daojishiNums.size()); ++i)
        _daojishiNums[i]->SetActive(i == timeindex);
    // The index moves on only after the loop has used it. The digit then grows from scale 0 to 1,
    // and the tween of the one before is ended first.
    const auto& digit = _daojishiNums[timeindex++];
    daojishitween.Kill();
    digit->SetLocalScale({0, 0, 1});
    daojishitween = engine::ScaleTo(digit, Vector3::One, Seconds);
}

void SKTipsPlane::ShowGameStart() {
    constexpr float Drop = 0.5f, Stays = 2;               // seconds
    constexpr Vector2 Above = {0, 200}, Here = {0, -350}; // below the tasks
    // Somebody without a selfUser has no side, so they get no banner.
    const auto user = SKUserCtr::Instance()->selfUser;
    if (!user)
        return;
    const bool isWolf = user->Identity == eSKIdentity::Bader;
    startgood->SetActive(isWolf); // despite its name, it is the wolves' banner
    startbad->SetActive(!isWolf);
    // A slide still running from an earlier start would pull the banner against the new one.
    engine::KillTweens(starttipnode);
    Slide(starttipnode, Above, Here, Drop).SetEase(engine::Ease::InOutBounce);
    // The timer starts together with the slide, so the drop is added: 0.5 + 2 = 2.5 seconds until
    // it is hidden, 2 of them at rest.
    bannerTimer_.Start(Drop + Stays, {this, [this] { starttipnode->SetActive(false); }});
}

void SKTipsPlane::ShowOtherTask(bool show) { othertalks->SetActive(show); }

// -- Who the user is --------------------------------------------------------------------------------------------------

void SKTipsPlane::ShowIdentity(eSKIdentity identity, const List<User>& players) {
    // A wait that isn't set, or is below 1, becomes 3 seconds. If the current event is the start,
    // the time is counted from when that event was created, not from when the card opens.
    int seconds = LRSCfg::SKWaitAfterStart > 0 ? LRSCfg::SKWaitAfterStart : 3;
    if (auto event = SKEventCtr::Instance()->curskevent;
        event && event->topic == eSKEvent::EventStart)
        seconds = Begun::At(event->createtime).Left(seconds);
    // Clears an earlier card, its timer, tweens and model before a new one. It also makes this
    // method the way to close the card: Def or an empty list stops right after it, and that check
    // keeps front() below from an empty list.
    HideIdentity();
    if (identity == eSKIdentity::Def || players.empty())
        return;
    const bool isWolf = identity == eSKIdentity::Bader;
    _identityNode->SetActive(true);
    ShowTranslated(_iddes, isWolf
                               ? "装作好人混淆视听，袭击落单村民，发动紧急任务破坏小镇，霸占村庄。"
                               : "快速完成任务，无特殊能力。主要靠推理分析找出狼人。");
    goodname->SetActive(!isWolf);
    badname->SetActive(isWolf);
    model1->SetInfo(players.front());
    SKModelRenderCtr::Instance()->SetRenderModel(this, players.front(), nullptr,
                                                 isWolf ? "space_wolf" : "space_role");
    ShowAni(isWolf);
    readygameTimer.CountDown(seconds, {this, &SKTipsPlane::ShowIdentityTime});
}

void SKTipsPlane::ShowIdentityTime(int left) {
    ShowTranslated(daojishi, "{0}秒之后进入游戏", {ToText(left)});
}

// The card in the colour of their side comes in from the left, and then its badge turns upright.
void SKTipsPlane::ShowAni(bool iswolf) {
    constexpr float SlideSeconds = 0.9f, TurnSeconds = 1;
    _goodbg->SetActive(!iswolf);
    _badbg->SetActive(iswolf);
    // Both badges go off first, so that one from an earlier card isn't seen during the slide.
    for (const auto& badge : {_goodrole, _badrole})
        badge->SetActive(false);
    const auto badge = iswolf ? _badrole : _goodrole;
    const float width = ThisNode().Rectangle().Width();
    // The card starts one panel width to the left: at a width of 1000 it goes from x = -1000 to 0.
    // The badge begins its turn when the slide is complete, so the whole takes 0.9 + 1 = 1.9
    // seconds. Both tweens are kept in fields so that HideIdentity can stop either.
    slide_ = Slide(identitycard, {-width, 0}, Vector2::Zero, SlideSeconds);
    slide_.OnComplete({this, [this, badge] {
                           badge->SetActive(true);
                           badge->SetLocalRotation(Quaternion::FromAngles({0, 0, 90}));
                           turn_ = engine::TurnLocalTo(badge, Quaternion::Identity, TurnSeconds);
                       }});
}

void SKTipsPlane::HideIdentity() {
    readygameTimer.Close();
    slide_.Kill();
    turn_.Kill();
    // This also runs from Destroyed, when the node may be gone already.
    if (_identityNode)
        _identityNode->SetActive(false);
    SKModelRenderCtr::Instance()->ClearModel(this);
}

// -- Tasks ------------------------------------------------------------------------------------------------------------

void SKTipsPlane::ShowGameProNode(eSKIdentity identity) {
    gamepronode->SetActive(identity != eSKIdentity::Def);
    // Ends the identity card's countdown or an earlier clock; both use this timer. It comes before
    // the return, so that Def stops the clock as well as hiding the bar.
    readygameTimer.Close();
    if (identity == eSKIdentity::Def)
        return;
    clock->SetActive(LRSCfg::SKDurationGame > 0);
    readygameTimer.CountDown(
        SKEventCtr::Instance()->SecondsLeft(),
        {this, [this](int left) { timeleft->SetText(LRSTopView::Clock(left)); }});
    const bool isWolf = identity == eSKIdentity::Bader;
    gameprogoodname->SetActive(!isWolf);
    gameprobadname->SetActive(isWolf);
    gameproslider->ThisNode().Find("Fill")->Get<engine::Picture>()->SetFill(isWolf ? "danger"
                                                                                   : "success");
    // Fills the bar from the count known now, without waiting for the next SKtaskallpro.
    SetTaskPro(SKTaskCtr::Instance()->curtaskFinishNum, LRSCfg::SKTaskFinishNum);
}

void SKTipsPlane::SetTaskPro(int curnum, int amount) {
    gameprovalue->SetText(Format("{0} / {1}", curnum, amount));
    // The check of amount prevents a division by zero. 3 of 12 gives 0.25; with nothing done yet,
    // the bar is put at 0 directly.
    if (curnum > 0 && amount > 0)
        gameproslider->SetValue(float(curnum) / float(amount));
    else
        gameproslider->SetValueAtOnce(0);
}

void SKTipsPlane::SetTaskUser(const User& user) {
    constexpr float Slides = 0.5f, Stays = 2; // seconds
    constexpr Vector2 Above = {0, 80};
    if (!user)
        return;
    // If a second user finishes while the card is still out, it starts again from above with the
    // new one.
    engine::KillTweens(taskcard);
    Slide(taskcard, Above, Vector2::Zero, Slides);
    userItem->SetInfo(user);
    // Here the slide is part of the time: of the 2 seconds, 0.5 go to coming in and 1.5 to
    // standing still.
    cardTimer_.Start(Stays, {this, [this] { taskcard->SetActive(false); }});
}

// -- Meetings ---------------------------------------------------------------------------------------------------------

void SKTipsPlane::ShowBaoGao(const std::string& userid, const List<std::string>& targets) {
    // An empty id is the message to close the panel, as a missing result is for the votes below.
    if (userid.empty())
        alarmplane->SetActive(false);
    else
        alarmplane->ShowPlane(userid, targets);
}

void SKTipsPlane::ShowVoteResultPlane(const Shared<Protos::SVoteResultPush>& result) {
    if (result)
        _skVoteResultPlane->ShowPlane(result);
    else
        _skVoteResultPlane->SetActive(false);
}
