/*
 * Shows ten seats with those who are ready, a line with the count, and one of two buttons. Created
 * subscribes first and then makes the cards, which stay for the life of the panel; messages only
 * fill or empty them. Whether the user has a seat is not stored here but read from SKUserCtr each
 * time.
 */
#include "games/spacewolf/panels/SKreadyplane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/panels/SKReadyItem.h"
#include "player/others/Ai.h"

DESCRIBE(SKreadyplane, Behaviour,
         FIELDS(un, leftnode, rightnode, readytrue, readyfalse, readyitem, readycount),
         METHODS(ReadyClick))

using M = SKmessages;

void SKreadyplane::Created() {
    Listen();
    CreateItmes();
    SetRoleCount("0 / 0");
}

void SKreadyplane::Listen() {
    Hearing hears(this);
    hears(M::SKReadyCount, &SKreadyplane::SetRoleCount);
    hears(M::SKshowreadyinfo, &SKreadyplane::ShowReady);
    hears(M::SKshowreadyplane, &SKreadyplane::ShowReadyPlane);
    hears(MessageTypes::AiCreatSure, &SKreadyplane::OnAvatar);
}

void SKreadyplane::CreateItmes() {
    constexpr int InColumn = 5;
    // Seats count from 1: 1 to 5 go left, 6 to 10 right. The order matters, because ShowReady
    // finds seat n at index n - 1.
    for (int sit = 1; sit <= 2 * InColumn; ++sit) {
        auto card = readyitem->ThisNode().Copy(sit <= InColumn ? leftnode : rightnode);
        card->SetActive(true);
        lRSUserItems.push_back(card->Get<SKReadyItem>());
        lRSUserItems.back()->Init(sit);
    }
}

void SKreadyplane::ShowReadyPlane(bool show) {
    un->SetActive(show);
    ShowReadyBtn();
}

void SKreadyplane::SetRoleCount(const std::string& count) {
    // Those who only watch read that instead of the count, whatever number arrives.
    readycount->SetText(SKUserCtr::Instance()->IsWatching()
                            ? Translated("这一局你旁观")
                            : Format("{0}... ({1})", Translated("等待玩家进入"), count));
}

void SKreadyplane::ShowReady(bool isready, const User& user) {
    // No user means everybody: all cards are emptied.
    if (!user) {
        for (const auto& card : lRSUserItems)
            card->SetInfo(nullptr);
        return;
    }
    // A user without a valid seat, such as 0 or 11, changes no card.
    if (user->Sit >= 1 && user->Sit <= int(lRSUserItems.size()))
        lRSUserItems[user->Sit - 1]->SetInfo(isready ? user : nullptr);
    if (user->isself)
        ShowReadyBtn();
}
void SKreadyplane::OnAvatar(const Ref<Ai>&) { // who sat down before their record was here
    for (const auto& card : lRSUserItems)
        card->ShowHead();
}

void SKreadyplane::ShowReadyBtn() {
    // ReadyClick asks the same question, so the button seen and what it does agree: without a seat
    // it sends true, with one false.
    const bool isSeated = bool(SKUserCtr::Instance()->selfUser);
    readytrue->SetActive(!isSeated);
    readyfalse->SetActive(isSeated);
}

void SKreadyplane::ReadyClick() {
    SKReadyGameCtr::Instance()->ReadyClick(!SKUserCtr::Instance()->selfUser);
}
