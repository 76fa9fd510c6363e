/*
 * Passes what the messages say on to the seats they name. Created subscribes to them and to
 * PlayerChoice; the handlers find their seat through SeatOf, or through AtSeats where -1 stands
 * for all. The seats keep the state, such as the user and the guess, and this class reads it back
 * from them. ShowChoice redraws what can be tapped whenever the choice changes, and Sure carries
 * the choice out.
 */
#include "games/werewolf/views/LRSuserplane.h"

#include "chat/heads/VoiceUISet.h"
#include "chat/panel/CommonChatPushList.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSUser.h"
#include "games/werewolf/views/LRSUserItem.h"
#include "player/others/Ai.h"

DESCRIBE(LRSuserplane, Behaviour, FIELDS(lRSUserItems, sureBtn, sureText), METHODS(Sure))

void LRSuserplane::Destroyed() { VoiceUISet::Clear(); }

void LRSuserplane::Created() {
    Hearing hears(this);
    hears(LRSmessages::LRSreadyok, &LRSuserplane::LRSReadOk);
    hears(MessageTypes::AiCreatSure, &LRSuserplane::OnAvatar);
    hears(LRSmessages::LRSshowuireadybtn, &LRSuserplane::ShowReadyBtn);
    hears(LRSmessages::LRScloseallReadygou, &LRSuserplane::ShowGouGou);
    hears(LRSmessages::LRSsetIdentity, &LRSuserplane::SetIdentity);
    hears(LRSmessages::LRSshowcheckidentity, &LRSuserplane::SetCheckIdentity);
    hears(LRSmessages::LRSwolfkilltip, &LRSuserplane::SetWolfKillTip);
    hears(LRSmessages::LRSjingzhanghandtip, &LRSuserplane::SetJingZhangJushou);
    hears(LRSmessages::LRSshowjingzhangidentityicon, &LRSuserplane::SetJingZhangIdentity);
    hears(LRSmessages::LRSfayantip, &LRSuserplane::SetYuYinTip);
    hears(LRSmessages::LRSshowdeadtip, &LRSuserplane::SetDeadTip);
    hears(LRSmessages::LRSyuyanjiaresult, &LRSuserplane::SetYuYanJiaResult);
    PlayerChoice::Instance()->changed.Add({this, &LRSuserplane::ShowChoice});
}

// Seats count from 1, so 12 is found at index 11. 0, -1 and numbers past the end give none, which
// callers have to test.
Ref<LRSUserItem> LRSuserplane::SeatOf(int sit) const {
    return sit >= 1 && sit <= int(lRSUserItems.size()) ? lRSUserItems[sit - 1] : nullptr;
}
// SeatOf finds nothing for -1, so that case reaches the loop; other numbers without a seat change
// nothing.
void LRSuserplane::AtSeats(int sit, const std::function<void(LRSUserItem&)>& change) {
    if (auto seat = SeatOf(sit))
        change(*seat);
    else if (sit == -1)
        for (const auto& each : lRSUserItems)
            change(*each);
}

// -- Who sits there, and what one knows of them ------------------------------------------------------------------------

// Over the head of their avatar, once there is one.
static void ShowName(const std::string& userId) {
    auto person = Create<CommonChatPushList>();
    person->userid = userId;
    person->userName = PlayerNames::PlainNameOf(userId);
    // Without a name nothing is put up yet; OnAvatar tries again for everybody seated.
    if (!person->userName.empty())
        VoiceUISet::LoadVocie(person);
}

// Sitting down and getting up both come here. Whoever gets up is also taken out of PlayerChoice
// and loses the name over their avatar, even if their seat number isn't found.
void LRSuserplane::LRSReadOk(const User& user, bool seated) {
    if (auto seat = SeatOf(user->sit))
        seat->SetReady(seated ? user : nullptr);
    if (seated)
        return ShowName(user->userid);
    PlayerChoice::Instance()->Left(user->userid);
    VoiceUISet::DeVoiveItem(user->userid);
}
void LRSuserplane::OnAvatar(const Ref<Ai>&) { // who sat down before their record was here
    // Goes over all seats rather than looking for the one whose avatar came, so it can run any
    // number of times.
    for (const auto& seat : lRSUserItems) {
        seat->ShowHead();
        if (const auto& user = seat->User())
            ShowName(user->userid);
    }
}
void LRSuserplane::ShowReadyBtn(bool show, int sit, bool) {
    AtSeats(sit, [=](LRSUserItem& seat) { seat.ShowReadyBtn(show); });
}
void LRSuserplane::ShowGouGou(bool show, int sit, SelectGouGouType kind) {
    AtSeats(sit, [=](LRSUserItem& seat) { seat.SetReadyGou(show, kind); });
}
void LRSuserplane::SetIdentity(const User& user) {
    if (auto seat = SeatOf(user->sit))
        seat->SetIdentity(user->identity);
}
void LRSuserplane::SetCheckIdentity(int sit, int index) {
    if (auto seat = SeatOf(sit))
        seat->SetCheckIdentity(index);
}
// The guess is kept in the seat, so it is looked up by where the user sits; without such a seat
// the answer is 0.
int LRSuserplane::GetCheckIdentity(const Shared<LRSUser>& user) const {
    auto seat = SeatOf(user->sit);
    return seat ? seat->CheckIdentity() : 0;
}
void LRSuserplane::SetWolfKillTip(bool show, int sit) {
    // -1 can only clear: (true, -1) takes the mark off everywhere, while (true, 5) sets it at seat
    // 5 and leaves the others alone.
    AtSeats(sit, [=](LRSUserItem& seat) { seat.SetWolfKillTip(show && sit != -1); });
}
void LRSuserplane::SetJingZhangJushou(int sit) {
    // The number decides both where and what: 4 shows the hand at seat 4, and -1 takes it away at
    // all seats.
    AtSeats(sit, [=](LRSUserItem& seat) { seat.SetJingZhangHand(sit != -1); });
}
void LRSuserplane::SetJingZhangIdentity(int sit, bool show) {
    if (auto seat = SeatOf(sit))
        seat->SetJingZhangTuBiao(show);
}
// Uses SeatOf, not AtSeats, so -1 does nothing here; talking is switched seat by seat.
void LRSuserplane::SetYuYinTip(bool show, int sit) {
    if (auto seat = SeatOf(sit))
        seat->SetYuYinTip(show);
}
void LRSuserplane::SetDeadTip(bool show, int sit, int kind) {
    // The message carries the kind as a plain number, which must match the values of LRSSeatCover.
    if (auto seat = SeatOf(sit))
        seat->SetSiWangTip(show, LRSSeatCover(kind));
}
void LRSuserplane::SetYuYanJiaResult(bool isgood, int sit) {
    if (auto seat = SeatOf(sit))
        seat->SetYuYanJiaResult(isgood);
}

// -- Choosing somebody -------------------------------------------------------------------------------------------------

void LRSuserplane::ShowChoice() {
    auto choice = PlayerChoice::Instance();
    const std::string& chosen = choice->Chosen();
    for (const auto& seat : lRSUserItems) {
        const std::string userid = seat->User() ? seat->User()->userid : "";
        const bool may = choice->May(userid);
        // While a choice is on, only those who may be chosen can be tapped. When none is on every
        // seat can, so that taps still reach LRSUserItem::Click.
        seat->SetClick(may || !choice->IsOn());
        seat->SetCanClickTip(may, choice->Now().isGood);
        // The mark needs both, so a seat that may no longer be chosen loses it.
        seat->SetChosen(may && userid == chosen);
    }
    sureBtn->SetActive(!chosen.empty());
    // The wording belongs to the present choice and takes the chosen name as {0}; with nobody
    // chosen the button is hidden and its old text can stay.
    if (!chosen.empty())
        ShowTranslated(sureText, choice->Now().says, {PlayerNames::NameOf(chosen)});
}

void LRSuserplane::Sure() { PlayerChoice::Instance()->Sure(); }
