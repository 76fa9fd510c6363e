/*
 * Shows which actions are open in a round and passes taps on to the controllers. Messages switch
 * each button between its `on` and `off` faces, and those faces are also the state: May reads `on`
 * to decide whether a tap counts. Accepted taps go to SKKillCtr, SKTaskCtr or SKBaderCtr, and some
 * are also sent out as messages.
 */
#include "games/spacewolf/panels/SKOperaBtn.h"

#include "core/events/Hearing.h"
#include "engine/controls/TimeRing.h"
#include "engine/ui/Label.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKKillCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKStudentCtr.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(SKOperaBtn, Behaviour,
         FIELDS(_killbtn, _pohuaiBtn, _baogaoBtn, _shiyongBtn, _tongdaoBtn, waits, _killfill,
                _killdaojishi),
         METHODS(KillBtnClick, PoHuaiBtnClick, BaoGaoBtnClick, ShiYongBtnClick, TongDaoBtnClick))

using M = SKmessages;

void SKOperaBtn::Created() {
    Hearing hears(this);
    hears(M::SKshowkillbtn, &SKOperaBtn::ShowKillBtn);
    hears(M::SKkilldaojishi, &SKOperaBtn::ShowKillBtnPro);
    hears(M::SKshowbapgaobtn, &SKOperaBtn::ShowBaoGaobtn);
    hears(M::SKshowusebtn, &SKOperaBtn::ShowShiYongBtn);
    hears(M::SKshowtongdaobtn, &SKOperaBtn::ShowTongDaoBtn);
    hears(M::SKhidealloperabtn, &SKOperaBtn::HideAllBtn);
    hears(M::SKShiyongBtnClick, &SKOperaBtn::OnUsed);
}

// -- What can be done --------------------------------------------------------------------------------------------------------

void SKOperaBtn::SetActive(bool isshow, bool isgood) {
    ThisNode().SetActive(isshow);
    if (!isshow)
        return;
    // Killing and vents are for wolves; the other buttons don't depend on the side.
    _killbtn->SetActive(!isgood);
    _tongdaoBtn->SetActive(!isgood);
    _pohuaiBtn->SetActive(false);
    // Despite its name it hides no button: it turns them all to `off`, so a round starts with
    // nothing allowed until messages say otherwise.
    HideAllBtn();
}

static void ShowFace(const Ref<Node>& button, bool can) {
    button->Find("on")->SetActive(can);
    button->Find("off")->SetActive(!can);
}
void SKOperaBtn::ShowKillBtn(bool can) {
    // Either answer ends the countdown display, as `waits` lies over the button.
    waits->SetActive(false);
    ShowFace(_killbtn, can);
}
void SKOperaBtn::ShowPoHuaiBtn(bool can) { ShowFace(_pohuaiBtn, can); }
void SKOperaBtn::ShowBaoGaobtn(bool can) { ShowFace(_baogaoBtn, can); }
void SKOperaBtn::ShowShiYongBtn(bool can) { ShowFace(_shiyongBtn, can); }
void SKOperaBtn::ShowTongDaoBtn(bool can) { ShowFace(_tongdaoBtn, can); }

void SKOperaBtn::HideAllBtn() {
    ShowKillBtn(false);
    ShowPoHuaiBtn(false);
    ShowBaoGaobtn(false);
    ShowShiYongBtn(false);
    ShowTongDaoBtn(false);
}

void SKOperaBtn::ShowKillBtnPro(float t, float pro) {
    waits->SetActive(true);
    // Rounded up, so 2.1 seconds left reads 3 and the last fraction still reads 1, not 0.
    _killdaojishi->SetText(ToText(int(std::ceil(t))));
    _killfill->SetValue(std::clamp(pro, 0.f, 1.f));
}

// -- Taps: some timelines wait for them ----------------------------------------------------------------------------------------

// A second tap right after the first counts as the same one.
bool SKOperaBtn::May(const Ref<Node>& button, const char* whyNot) {
    constexpr double Twice = 0.5; // seconds
    const double now = Clock::Now();
    // Asks the child's own switch, which ShowFace sets.
    const bool can = button->Find("on")->IsSwitchedOn();
    // Only an accepted tap is remembered. If one at 10.0 turns the button off, another at 10.3 is
    // refused silently, and one at 10.6 gets the toast. A refused tap doesn't extend the half
    // second, and a tap on a different button gets its toast at once.
    if (can)
        used_ = {button, now};
    else if (button != used_.button || now > used_.since + Twice)
        Toast(whyNot, 1.5f);
    return can;
}

void SKOperaBtn::KillBtnClick() {
    if (!May(_killbtn, "无击杀操作"))
        return;
    SKKillCtr::Instance()->KillOther();
    Watcher::Dispatch(M::SKKillBtnClick);
}
void SKOperaBtn::PoHuaiBtnClick() { Watcher::Dispatch(M::SKPohuaiBtnClick); }
void SKOperaBtn::BaoGaoBtnClick() {
    if (!May(_baogaoBtn, "无报告操作"))
        return;
    SKKillCtr::Instance()->BaoGaoOther();
    Watcher::Dispatch(M::SKBaogaoBtnClick);
}
void SKOperaBtn::ShiYongBtnClick() {
    // Comes before May, since the button may be off by now and the tap would bring up a toast.
    if (SKStudentCtr::Instance()->HasClass()) // a second tap on the button that has begun it
        return;
    if (!May(_shiyongBtn, "无任务操作"))
        return;
    SKTaskCtr::Instance()->SureTask();
}
// Called for a tap on its marker, too.
void SKOperaBtn::OnUsed() { used_ = {_shiyongBtn, Clock::Now()}; }
void SKOperaBtn::TongDaoBtnClick() {
    if (!May(_tongdaoBtn, "附近无通道"))
        return;
    Log::Info("狼人穿越通道");
    SKBaderCtr::Instance()->ClickCross();
}
