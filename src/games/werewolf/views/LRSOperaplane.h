// LRSOperaplane: what the user may do now, at the lower right: want to be sheriff, use a card, vote, or end their turn. Whom
// it hits is chosen at the seats (LRSuserplane). The controllers open each part with its first second, count on in it, and
// close it by its event of LRSmessages.
#pragma once

#include "games/werewolf/LRSOperationCtr.h"

class LRSTopView;
class LRSVotePanel;
namespace engine {
class Button;
class Label;
class Picture;
class TimeRing;
} // namespace engine

class LRSOperaplane final : public Behaviour {
    DESCRIBED(LRSOperaplane)

    void ApplyPolice(); // who wants to be sheriff?
    void PoliceTime(int time);
    void JZVoteTime(int time);
    void FangZhuTime(int time);

    void WolfKillOpera(int time);
    void HideWolfGiveBtn(); // a choice is made

    void ShowNvPlane(const LRSOperationCtr::Offers& Operations, eLRSOpera inHand = {});
    void NvWuOpera(int time);

    void YuYanJiaOpera(int time);
    void HideYuyanjiaFangQiBtn();

    void LieRenOpera(int time);
    void LieRenHideGiveBtn();

    void JZTransfer(int time);
    void HideJZTransferGiveBtn();

    void ShowTalk(const std::string& usrl); // the user's own turn, with their picture
    void TalkTime(int time);

    // -- For the template ----------------------------------------------------------------------------------------------
    void RunForPolice();
    void DontRunForPolice();
    void GiveUpVote();
    void GiveUpExile();
    void GiveUpKill();
    void TakePoison();
    void TakeAntidote();
    void DoNothing(); // the witch
    void GiveUpLook();
    void GiveUpShot();
    void KeepBadge();
    void EndTalk();

protected:
    void Created() override;

private:
    // One part: its node, what gives the chance up, and what it is about.
    void Show(const Ref<Node>& plane, const Ref<Node>& giveUp, const char* title, int time);
    void Hide(const Ref<Node>& plane);

    void CloseApplyPolice() { Hide(policeplane); }
    void HideJZVotePlane();
    void HideFangZhuPlane();
    void HideWolfKillPlane() { Hide(wolfkillplane); }
    void HideNvPlane();
    void HideYuYanJiaPlane() { Hide(yuyanjiaplane); }
    void HideLieRenPlane() { Hide(lierenplane); }
    void Hidejztransferplane() { Hide(jztransferplane); }
    void HideTalkPlane();

    void TakePotion(eLRSOpera potion);
    void ShowPotions(eLRSOpera inHand); // how many are left
    void SetYuYinVolume(const std::string& userid, float volume);

    // From the template.
    Ref<LRSTopView> titleBar; // has the time
    Ref<LRSVotePanel> jzvoteplane, fangzhuplane;
    Ref<Node> policeplane, wolfkillplane, nvplane, yuyanjiaplane, talkplane, lierenplane,
        jztransferplane;
    Ref<Node> giveBtn, nvfangqiBtn, yuyanjiafangqiBnt, talkoverbtn, lierengivebtn,
        jztransfergiveBtn;
    Ref<engine::Button> nvduyaoBtn, nvjieyaoBtn;
    Ref<engine::Label> poisonLeft, antidoteLeft;
    Ref<engine::TimeRing> micpro, talkmicpro; // the microphone's level
    Ref<engine::Picture> talkusericon;
};
