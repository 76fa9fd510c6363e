/*
 * Shows one seat by switching the nodes of its template on and off. LRSuserplane calls the
 * setters; rSUser, set by SetReady, is what the head, the voice level and the taps go by. Most
 * marks are independent of each other and stay until their own setter is called again, so a seat
 * that becomes free has to clear some of them itself. Taps leave through Click, to LRSChairCtr or
 * LRSController.
 */
#include "games/werewolf/views/LRSUserItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/TimeRing.h"
#include "engine/scene/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SpriteAtlas.h"
#include "games/framework/PlayerNames.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSRole.h"
#include "util/ConstantUtils.h"

DESCRIBE(LRSUserItem, Behaviour,
         FIELDS(sitpos, btnclick, icon, yuyintip, identitytip, checkidentity, sit, deadtext, youtip,
                jingzhangtip, jingzhanghandtip, wolfkilltip, deadtip, haoren, langren, readyBtn,
                canclicktip, chosentip, green, red, guess, readygou),
         METHODS(Click))

// -- Who sits here -----------------------------------------------------------------------------------------------------

void LRSUserItem::SetReady(const Shared<LRSUser>& user) {
    // rSUser has to be set first, because ShowHead at the end reads it.
    rSUser = user;
    SetReadyGou(bool(user));
    youtip->SetActive(user && user->isself);
    if (!user) {
        // With nobody here the cover and the ring would otherwise stay for whoever sits down next;
        // the kind doesn't matter when the cover is taken off.
        SetSiWangTip(false, LRSSeatCover::Offline);
        SetCanClickTip(false, false);
    }
    ShowHead();
}

// Reads rSUser anew at each call, so it can simply be called again when a head arrives later.
void LRSUserItem::ShowHead() { PlayerNames::ShowHead(ThisNode(), rSUser ? rSUser->userid : ""); }

void LRSUserItem::ShowReadyBtn(bool show) { readyBtn->SetActive(show); }

// At most one mark is on: the one whose place in readygou equals kind. With show false all go off,
// whatever the kind.
void LRSUserItem::SetReadyGou(bool show, SelectGouGouType kind) {
    for (int i = 0; i < int(readygou.size()); ++i)
        readygou[i]->SetActive(show && i == int(kind));
}

// -- What the user knows of them ---------------------------------------------------------------------------------------

static void ShowSprite(const Ref<engine::Picture>& picture, const char* name) {
    if (auto pictures = ConstantUtils::LoadSpriteAtlas("UISpriteAtlas/lrs"))
        picture->SetSprite(pictures->GetSprite(name));
}

void LRSUserItem::SetIdentity(eLRSIdentity identity) {
    const LRSRole& role = LRSRole::Of(identity);
    // An unknown role hides the picture's node and leaves the old sprite in it, which is replaced
    // before it matters.
    identitytip->ThisNode().SetActive(role.IsKnown());
    if (role.IsKnown())
        ShowSprite(identitytip, role.picture);
}

// The index counts from 1, so 3 takes sprites[2], "ShenFen_Yu". 0, negative numbers and those
// above 10 mean no guess: they are stored as 0 and hide the mark. The order of the names must
// therefore stay as it is.
void LRSUserItem::SetCheckIdentity(int index) {
    static constexpr std::array sprites = {
        "ShenFen_Lang", "ShenFen_Ming",   "ShenFen_Yu",      "ShenFen_Nv",      "ShenFen_Lie",
        "ShenFen_Bai",  "ShenFen_HaoRen", "ShenFen_JinShui", "ShenFen_YinShui", "ShenFen_Shen"};
    const bool known = index > 0 && index <= int(sprites.size());
    checkidentityindex = known ? index : 0;
    guess->SetActive(known);
    if (known)
        ShowSprite(checkidentity, sprites[index - 1]);
}

// Switches one of the two on and the other off; calling it can't hide both.
void LRSUserItem::SetYuYanJiaResult(bool isgood) {
    haoren->SetActive(isgood);
    langren->SetActive(!isgood);
}

void LRSUserItem::SetWolfKillTip(bool show) { wolfkilltip->SetActive(show); }
void LRSUserItem::SetJingZhangHand(bool show) { jingzhanghandtip->SetActive(show); }
void LRSUserItem::SetJingZhangTuBiao(bool show) { jingzhangtip->SetActive(show); }

void LRSUserItem::SetSiWangTip(bool show, LRSSeatCover kind) {
    constexpr float Pale = 0.45f;
    deadtip->SetActive(show);
    icon->SetAlpha(show ? Pale : 1);
    if (show)
        ShowTranslated(deadtext, kind == LRSSeatCover::Offline ? "离线" : "出局");
}

// -- Their voice -------------------------------------------------------------------------------------------------------

void LRSUserItem::SetYuYinTip(bool talks) {
    // Only a real change gets past here, so each On is paired with one Off. Destroyed also comes
    // this way to stop listening, and yuyintip may be none.
    if (!yuyintip || yuyintip->ThisNode().IsSwitchedOn() == talks)
        return;
    yuyintip->ThisNode().SetActive(talks);
    yuyintip->SetValue(0);
    const Callback<std::string, float> hear{this, &LRSUserItem::SetYuYinVolume};
    if (talks)
        Watcher::On(LRSmessages::LRSyunyinvolume, hear);
    else
        Watcher::Off(LRSmessages::LRSyunyinvolume, hear);
}
void LRSUserItem::SetYuYinVolume(const std::string& userid, float volume) {
    // Every talking seat hears every volume message and picks out its own user's.
    if (rSUser && rSUser->userid == userid)
        yuyintip->SetValue(volume);
}

// -- Choosing them -----------------------------------------------------------------------------------------------------

void LRSUserItem::SetClick(bool can) { btnclick->SetInteractable(can); }

void LRSUserItem::SetCanClickTip(bool show, bool isgreen) {
    constexpr float Smallest = 0.94f, Seconds = 0.8f;
    // The colour is set before the early return, so it can change while the ring is already
    // showing.
    green->SetActive(isgreen);
    red->SetActive(!isgreen);
    if (canclicktip->IsSwitchedOn() == show)
        return;
    // Ends the pulse of the last time, so that none goes on after hiding and no two run on one
    // node. The new one swings the scale between 0.94 and 1.
    engine::KillTweens(canclicktip);
    canclicktip->SetActive(show);
    if (!show)
        return;
    engine::StartTween(canclicktip, Seconds, [ring = canclicktip](float part) {
        const float size = engine::Mix(Smallest, 1.f, part);
        ring->SetLocalScale({size, size, 1});
    }).SetLoops(-1, engine::TweenLoop::BackAndForth);
}

void LRSUserItem::SetChosen(bool ischosen) { chosentip->SetActive(ischosen); }

void LRSUserItem::Click() {
    // While "sit here" is shown a tap is for the chair, even if rSUser is set; a free seat without
    // that button ignores it.
    if (readyBtn->IsSwitchedOn())
        LRSChairCtr::Instance()->ClickReadyByUi(sitpos);
    else if (rSUser)
        LRSController::GetInstance()->BtnClick(rSUser);
}
