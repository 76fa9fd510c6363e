/*
 * Keeps one seat's row up to date: its user, the marks for dead, offline and wolf, and the ring
 * that follows their voice. SetSitInit has to come first, since the seat number decides which way
 * the row slides. While the user talks, the row listens to the volume messages; it stops when they
 * fall silent or the row is destroyed. A click passes the user's id on to PlayerChoice.
 */
#include "games/spacewolf/panels/SKUserItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/TimeRing.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/framework/PlayerNames.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSmessages.h"

DESCRIBE(SKUserItem, Behaviour,
         FIELDS(Face, bglan, identityhuai, deadtip, offlinetip, sit, _name, yuyintime, yuyinpro,
                icon, btnclick),
         METHODS(BtnClick))

// -- Who sits here ----------------------------------------------------------------------------------------------------

void SKUserItem::SetSitInit(int seat) {
    sitpos = seat;
    sit->SetText(ToText(seat));
}

void SKUserItem::SetReady(const Shared<SKUser>& user) {
    rSUser = user;
    // A freed seat loses its offline mark here; the mark for dead isn't touched.
    if (!user) // clears the mark of a lost link
        SetSiWangTip(false, SKSeatCover::Offline);
    ShowHead();
}

void SKUserItem::ShowHead() {
    const std::string userid = rSUser ? rSUser->UserId : "";
    PlayerNames::ShowHead(*Face, userid);
    _name->SetText(rSUser ? PlayerNames::NameOf(userid) : "");
}

// -- What the user knows of them --------------------------------------------------------------------------------------

void SKUserItem::SetIdentity(eSKIdentity identity) {
    identityhuai->SetActive(identity == eSKIdentity::Bader);
}

void SKUserItem::SetSiWangTip(bool show, SKSeatCover kind) {
    constexpr float Pale = 0.45f;
    // Showing one mark removes the other, but hiding one leaves the other as it is. So (true,
    // Dead) turns deadtip on and offlinetip off, while (false, Offline) changes offlinetip alone.
    // The row stays pale as long as either is on.
    if (show || kind == SKSeatCover::Dead)
        deadtip->SetActive(show && kind == SKSeatCover::Dead);
    if (show || kind == SKSeatCover::Offline)
        offlinetip->SetActive(show && kind != SKSeatCover::Dead);
    icon->SetAlpha(deadtip->IsSwitchedOn() || offlinetip->IsSwitchedOn() ? Pale : 1);
}

// -- Their voice ------------------------------------------------------------------------------------------------------

void SKUserItem::HearVolume(bool on) {
    talks_ = on;
    // Off has to name the same object and method as On to find what was added.
    const Callback<std::string, float> hear{this, &SKUserItem::SetYuYinVolume};
    if (on)
        Watcher::On(LRSmessages::LRSyunyinvolume, hear);
    else
        Watcher::Off(LRSmessages::LRSyunyinvolume, hear);
}

void SKUserItem::SetYuYinTip(bool talks) {
    constexpr float Forward = 70;
    // Without this, a repeated message would add the listener a second time.
    if (talks_ == talks)
        return;
    HearVolume(talks);
    yuyinpro->SetValue(0);
    yuyinpro->ThisNode().SetActive(talks);
    yuyintime->ThisNode().SetActive(talks);
    SetBg(talks);
    // Rows move towards the middle: seat 3 goes to 70, seat 8 to -70, and both return to 0 in
    // silence.
    SlideTo(!talks ? 0 : sitpos <= InColumn ? Forward : -Forward);
}

void SKUserItem::SlideTo(float x) {
    constexpr float Seconds = 0.3f;
    // The new slide starts from wherever the row is now, so one broken off halfway doesn't jump.
    yunyinmovetween.Kill();
    auto& place = btnclick->ThisNode().Rectangle();
    yunyinmovetween = engine::StartTween(
        &btnclick->ThisNode(), Seconds, [=, &place, from = place.AnchoredPosition().x](float part) {
            place.SetAnchoredPosition({engine::Mix(from, x, part), place.AnchoredPosition().y});
        });
}

void SKUserItem::SetTalkTime(int seconds) {
    yuyintime->SetText(ToText(seconds) + Translated("秒"));
}

void SKUserItem::SetYuYinVolume(const std::string& userid, float volume) {
    // The message comes for whoever talks, so other users' volumes are dropped here.
    if (rSUser && rSUser->UserId == userid)
        yuyinpro->SetValue(volume);
}

// -- Choosing them ----------------------------------------------------------------------------------------------------

void SKUserItem::SetClick(bool can) { btnclick->SetInteractable(can); }
void SKUserItem::SetBg(bool isblue) { bglan->SetActive(isblue); }

void SKUserItem::BtnClick() {
    if (rSUser)
        PlayerChoice::Instance()->Choose(rSUser->UserId);
}
