/*
 * Fills the page's three panels: the identity card, the short rising messages and the list of
 * results. The card keeps the identity it shows, and hiding it passes that on once as GetIdentity,
 * unless it was forgotten first. Message bars are copies of a template node that live until their
 * tween ends or the panel is hidden. The results are built anew from the game's finish data at
 * each opening, and the choices made there go to DMMGameMain.
 */
#include "games/hiding/pages/DMMGamePanels.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/framework/PlayerNames.h"
#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMGameModel.h"
#include "games/module/MoxGameStateManager.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "util/UtilTool.h"

#include <algorithm>

namespace DMMGame {

DESCRIBE(DMMIdentityCard, MoxForm, FIELDS(identitytext, identitydesc, Left, Ok, Out, sprites),
         METHODS(HideForm, Leave))
DESCRIBE(DMMRadioPan, MoxForm, FIELDS(radiobar))
DESCRIBE(DMMSettlement, MoxForm, FIELDS(Players, Row, Title),
         METHODS(OnClickClose, OnClickPlayAgain))

using Mox_HL::EventType, Mox_HL::HEventMain;

// -- The card ----------------------------------------------------------------------------------------------------------

void DMMIdentityCard::ShowInfor(const Shared<IdentityData>& card) {
    curidentitydata = card;
    ShowTranslated(identitytext, card->identityname);
    ShowTranslated(identitydesc, card->identitydesc);
    // Identities count from 1 and the list from 0: identity 2 shows sprites[1] and hides the rest.
    for (std::size_t i = 0; i < sprites.size(); ++i)
        sprites[i]->SetActive(int(i) + 1 == card->identity);
    const bool isHidingOver =
        DMMGameMain::Instance()->GetStateManager()->StateAskedFor() == Mox_HL::GameState::Playing;
    // Decided once, as the card is shown. A hider may close it at once; a seeker sees the time
    // left and the way out instead, until Playing has been asked for.
    const bool mayClose = card->identity == Hider || isHidingOver;
    Ok->SetActive(mayClose);
    Out->SetActive(!mayClose);
    Left->ThisNode().SetActive(!mayClose);
}

void DMMIdentityCard::ShowLeft(int seconds) {
    Left->SetText(Translated("躲藏时间还剩{0}", {UtilTool::GetTimeTex(seconds)}));
}

void DMMIdentityCard::Leave() {
    LeaveQuestion::AskInGame([] {
        // Looked up when the question is answered, since the game may have ended while it stood
        // open.
        if (auto game = DMMGameMain::Instance())
            game->GameQuit();
    });
}

void DMMIdentityCard::HideForm() {
    MoxForm::HideForm();
    // The field is emptied before the event goes out, so hiding the card twice, even from within a
    // listener, sends it just once.
    if (auto card = std::exchange(curidentitydata, {}))
        HEventMain::Send(EventType::GetIdentity, card);
}

// -- Short words -------------------------------------------------------------------------------------------------------

void DMMRadioPan::Listen(bool on) { Hearing(this, on)("AddDMMRadio", &DMMRadioPan::AddBar); }
void DMMRadioPan::HideForm() {
    MoxForm::HideForm();
    ClearBars();
}

void DMMRadioPan::AddBar(const std::string& message, const float& seconds) {
    constexpr float Low = -100, Rises = 250;
    // Bars whose tween has ended leave empty references behind; dropping them here keeps the list
    // from growing.
    std::erase_if(m_bars, [](const auto& bar) { return !bar; });
    auto bar = radiobar->Copy(&ThisNode());
    bar->SetActive(true);
    bar->GetBelow<engine::Label>(Inactive::Include)->SetText(message); // maybe behind a page
    m_bars.push_back(bar);
    engine::StartTween(bar, seconds, [bar](float part) {
        // Rises from -100 at the start through 25 halfway to 150 at the end.
        bar->Rectangle().SetAnchoredPosition({0, Low + Rises * part});
    }).OnComplete({bar, [bar] { Destroy(bar); }});
}
void DMMRadioPan::ClearBars() {
    // The list is emptied first; bars that are already gone are skipped.
    for (const auto& bar : std::exchange(m_bars, {}))
        if (bar)
            Destroy(bar);
}

// -- How it ended ------------------------------------------------------------------------------------------------------

void DMMSettlement::OpenForm() {
    MoxForm::OpenForm();
    // The loop ends only if each child is gone at once, hence DestroyNow.
    while (Players->ChildCount() > 0)
        DestroyNow(Players->Child(0));
    const auto& finish = DMMGameMain::Instance()->finish;
    ShowTranslated(Title, finish.Winner == Seeker ? "追捕者获胜！" : "伪装者获胜！");
    auto users = finish.Users;
    std::ranges::sort(users, {},
                      [&](const auto& user) { // who won comes first, then who wasn't found
                          // False sorts before true, so winners lead. If the seekers win, they
                          // come first, then hiders with Status 0, then the found ones with Status
                          // 1, each group by Sit.
                          return std::tuple(user.Identity != finish.Winner, user.Status, user.Sit);
                      });
    for (const auto& user : users) {
        auto row = Row->Copy(Players);
        row->SetActive(true);
        row->Find("Own")->SetActive(PlayerNames::IsOwn(user.UserId));
        PlayerNames::ShowHead(*row, user.UserId);
        row->Find("Name")->Get<engine::Label>()->SetText(PlayerNames::NameOf(user.UserId));
        // The order of tests matters: a seeker is named as such whatever their Status, and one who
        // is neither seeker, found nor hider gets an empty text.
        ShowTranslated(row->Find("Was")->Get<engine::Label>(), user.Identity == Seeker  ? "追捕者"
                                                               : user.Status == 1       ? "被找到"
                                                               : user.Identity == Hider ? "没被找到"
                                                                                        : "");
    }
}

void DMMSettlement::OnClickClose() { DMMGameMain::Instance()->GameQuit(); }
// The panel isn't hidden here; DMMGameForm does that once the state becomes Ready.
void DMMSettlement::OnClickPlayAgain() { DMMGameMain::Instance()->PlayerReady(true); }

} // namespace DMMGame
