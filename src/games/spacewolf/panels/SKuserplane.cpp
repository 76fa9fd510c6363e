/*
 * Passes messages about the meeting on to the rows of seats. Created makes ten rows in the order
 * of their seats, and SeatOf turns a seat number into its row for the handlers. A message without
 * a user is meant for all rows, where the handler allows it. Who may be chosen is kept by
 * PlayerChoice, and the rows are marked again whenever it reports a change.
 */
#include "games/spacewolf/panels/SKuserplane.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "games/spacewolf/panels/SKUserItem.h"
#include "games/table/PlayerChoice.h"
#include "player/others/Ai.h"

DESCRIBE(SKuserplane, Behaviour, FIELDS(plane, leftnode, rightnode, useritem))

using M = SKmessages;

void SKuserplane::Created() {
    Listen();
    for (int sit = 1; sit <= 2 * SKUserItem::InColumn; ++sit) {
        auto row = useritem->ThisNode().Copy(sit <= SKUserItem::InColumn ? leftnode : rightnode);
        row->SetActive(true);
        lRSUserItems.push_back(row->Get<SKUserItem>());
        // The row needs its number before anybody talks, as it decides which way to slide.
        lRSUserItems.back()->SetSitInit(sit);
    }
}

void SKuserplane::Listen() {
    Hearing hears(this);
    hears(M::SKshowuserplane, &SKuserplane::ShowPlane);
    hears(M::SKuserinfo, &SKuserplane::LRSUserInfo);
    hears(MessageTypes::AiCreatSure, &SKuserplane::OnAvatar);
    hears(M::SKsetIdentity, &SKuserplane::SetIdentity);
    hears(M::SKshowDeadOrOffine, &SKuserplane::SetDeadTip);
    hears(M::SKshowfayantip, &SKuserplane::SetYuYinTip);
    hears(M::SKshowtalktime, &SKuserplane::SetTalkTime);
    PlayerChoice::Instance()->changed.Add({this, &SKuserplane::ShowChoice});
}

Ref<SKUserItem> SKuserplane::SeatOf(int sit) const {
    // Seat 1 is index 0. Numbers outside 1 to 10 give null, and the callers then do nothing.
    return sit >= 1 && sit <= int(lRSUserItems.size()) ? lRSUserItems[sit - 1] : nullptr;
}

void SKuserplane::ShowPlane(bool show) { plane->SetActive(show); }

// -- Who sits there, and what one knows of them -----------------------------------------------------------------------

void SKuserplane::LRSUserInfo(const User& user, bool issit) {
    // The user is needed even when they leave, because their Sit tells which row becomes free.
    if (auto seat = SeatOf(user->Sit))
        seat->SetReady(issit ? user : nullptr);
}
void SKuserplane::OnAvatar(const Ref<Ai>&) { // who sat down before their record was here
    for (const auto& seat : lRSUserItems)
        seat->ShowHead();
}
void SKuserplane::SetIdentity(const User& user) {
    // Def for everybody takes the wolf marks off, so none is left from before.
    if (!user)
        for (const auto& seat : lRSUserItems)
            seat->SetIdentity(eSKIdentity::Def);
    else if (auto seat = SeatOf(user->Sit))
        seat->SetIdentity(user->Identity);
}
void SKuserplane::SetDeadTip(bool show, const User& user, int kind) {
    // Clears a single kind of mark on all rows: with Offline, the dead stay marked.
    if (!user)
        for (const auto& seat : lRSUserItems)
            seat->SetSiWangTip(false, SKSeatCover(kind));
    else if (auto seat = SeatOf(user->Sit))
        seat->SetSiWangTip(show, SKSeatCover(kind));
}
void SKuserplane::SetYuYinTip(bool show, int sit) {
    if (auto seat = SeatOf(sit))
        seat->SetYuYinTip(show);
}
void SKuserplane::SetTalkTime(int sit, int seconds) {
    if (auto seat = SeatOf(sit))
        seat->SetTalkTime(seconds);
}

// -- Choosing somebody ------------------------------------------------------------------------------------------------

void SKuserplane::ShowChoice() {
    auto choice = PlayerChoice::Instance();
    for (const auto& seat : lRSUserItems) {
        // A free seat can't be chosen, so it is never blue here.
        const bool may = seat->User() && choice->May(seat->User()->UserId);
        // While no choice is on, all rows can be clicked; during one, only those allowed.
        seat->SetClick(may || !choice->IsOn());
        seat->SetBg(may);
    }
}
