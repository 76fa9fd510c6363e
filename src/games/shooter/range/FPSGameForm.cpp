/*
 * Leads the user through the range's page as the game's state changes. Idle offers the guns and
 * reports the user ready, Start brings the avatar to the range, and Playing puts the chosen gun
 * into the hand. The two countdowns arrive as events of their own. A choice comes by
 * GetStartWeapon and waits in curweapondata until FPSGameMain is playing; ShowFireForm then swaps
 * the button for the firing controls.
 */
#include "games/shooter/range/FPSGameForm.h"

#include "components/framework/GameComponentManager.h"
#include "components/rules/TagComponent.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "engine/ui/Label.h"
#include "games/shooter/range/FPSGameMain.h"
#include "games/shooter/range/FPSWeaponView.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/guns/FPSGameWeapon.h"
#include "player/guns/FPSInputView.h"
#include "util/UtilTool.h"

DESCRIBE(FPSGameForm, MoxForm,
         FIELDS(toptip, getweaponbtn, counttimepan, gamewaittip, counttime, inputview, weaponview),
         METHODS(OnShowWeaponView))

using FPSGame::FPSWeaponData;
using Mox_HL::EventType, Mox_HL::GameState, Mox_HL::HEventMain;

// -- Its life --------------------------------------------------------------------------------------------------------

void FPSGameForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    m_gamemain = FPSGameMain::Instance();
}
void FPSGameForm::CloseForm() {
    inputview->HideForm();
    MoxForm::CloseForm();
}

void FPSGameForm::Listen(bool on) {
    using F = FPSGameForm;
    Hearing change(this, on);
    change(MoxEventType::ShowFireForm, &F::ShowInputView);
    change(EventType::ChangeGameState, &F::OnMoxGameState);
    change(EventType::GameWaitTime, &F::OnGameWaitTime);
    change(EventType::GameCountTime, &F::OnGameCountTime);
    change(EventType::GetStartWeapon, &F::OnGetStartWeapon);
}

// -- The way to the first shot ---------------------------------------------------------------------------------------

void FPSGameForm::OnMoxGameState(GameState state, const Any&) {
    if (!m_gamemain)
        return;
    if (state == GameState::Idle) {
        // PlayerReady already asks for the next state, so the button is offered before it.
        OfferGuns();
        m_gamemain->PlayerReady();
    } else if (state == GameState::Start) {
        OnGameStart();
    } else if (state == GameState::Playing) {
        OnGamePlaying();
    }
}

void FPSGameForm::OnGameWaitTime(int seconds) {
    gamewaittip->ThisNode().SetActive(true);
    gamewaittip->SetText(Translated("游戏开始倒计时:") + UtilTool::GetTimeTex(seconds));
}

void FPSGameForm::OnGameCountTime(int seconds) {
    // The count runs down to 0, and that last message hides the panel: 1 still shows, 0 doesn't.
    counttimepan->SetActive(seconds >= 1);
    counttime->SetText(ToText(seconds));
}

void FPSGameForm::OnGameStart() {
    gamewaittip->ThisNode().SetActive(false);
    weaponview->HideForm();
    auto scene = Mox_HL::GameComponentManager::Instance();
    auto place = scene ? scene->GetComponentByTag("bornpoint", "0") : nullptr;
    // Without a born point the avatar stays where it is, and the count goes on all the same.
    if (!place)
        return;
    auto player = PlayerController::GetInstance();
    player->EndUse();
    player->IsContorl = false; // also puts a gun away
    player->EnableCharacterController(false);
    player->SetRolePosition(&place->ThisNode());
    player->SetRoleRandomBornPosition(place->ThisNode().Position()); // others come there too
    player->EnableCharacterController(true);
    // Has to be back before Playing, since FPSGameMain::TakeWeapon gives no gun without it.
    player->IsContorl = true;
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera())
        camera->StartBehind(); // to look at the targets
}

void FPSGameForm::OnGamePlaying() {
    toptip->SetActive(false);
    // OnGameStart hid the choice but left its button alone, so it may have been opened again
    // during the count.
    weaponview->HideForm();
    TakeChosen();
}

// -- Guns ------------------------------------------------------------------------------------------------------------

// Shows the button to choose a gun unless the user has one: it may have come while they chose another.
void FPSGameForm::OfferGuns() { getweaponbtn->SetActive(!inputview->Visible()); }

void FPSGameForm::OnShowWeaponView() {
    getweaponbtn->SetActive(false);
    weaponview->OpenForm();
}

// Without a gun the user has changed their mind. One that is chosen before the range opens waits there.
void FPSGameForm::OnGetStartWeapon(const Shared<FPSWeaponData>& gun) {
    OfferGuns();
    // Null leaves an earlier choice in place: take one, open the list again and close it without a
    // gun, and the first still comes.
    if (gun) {
        curweapondata = gun;
        toptip->Find("Texts/Name")->Get<engine::Label>()->SetText(Translated(gun->name));
    }
    if (m_gamemain && m_gamemain->IsPlaying())
        TakeChosen();
}
void FPSGameForm::TakeChosen() {
    // Emptied as it is taken, so one choice goes into the hand once. Both callers have checked
    // m_gamemain before.
    if (auto gun = std::exchange(curweapondata, {}))
        m_gamemain->TakeWeapon(gun);
}

// For when a gun comes into the hand, or leaves it.
void FPSGameForm::ShowInputView(bool show) {
    getweaponbtn->SetActive(!show);
    show ? inputview->OpenForm() : inputview->HideForm();
}
