/*
 * Gives an avatar its gun, its arms and its states. The constructors fetch the controller of the
 * arms, and TryGetWeapon then makes the gun, sets up the states and raises the arms. After that
 * Change moves the state manager and the animator together, and Does reads the state back from the
 * manager. The three state classes only record which state was entered.
 */
#include "player/guns/DANTpsPlayer.h"

#include "assets/cache/ResourceManager.h"
#include "avatar/body/CustomRoleController.h"
#include "engine/animation/Animator.h"
#include "player/Player.h"
#include "player/guns/FpsPersonIKController.h"
#include "player/guns/TPSGameWeapon.h"
#include "player/others/Ai.h"

namespace Mox_HL {

DESCRIBE(DANTps_Beh_Idle, MoxState)
DESCRIBE(DANTps_Beh_ControlMove, MoxState)
DESCRIBE(DANTps_Beh_BeHit, MoxState)

void DANTps_Beh_Idle::Enter(const Any& args) {
    MoxState::Enter(args);
    // Set after the base's Enter, so this value stands whatever that one leaves behind.
    m_state = State::Idle;
}
void DANTps_Beh_ControlMove::Enter(const Any& args) {
    MoxState::Enter(args);
    m_state = State::ControlMove;
}
void DANTps_Beh_BeHit::Enter(const Any& args) {
    MoxState::Enter(args);
    m_state = State::BeHit;
}

} // namespace Mox_HL

namespace DANGame {

DESCRIBE(DANTpsPlayer, DANPlayer)

using FpsController::FpsPersonIKController, Mox_HL::State;

DANTpsPlayer::DANTpsPlayer(const Ref<Player>& avatar, const Shared<Mox_HL::GamePlayerData>& record)
    : DANPlayer(avatar, record) {
    TakeGraph();
}
DANTpsPlayer::DANTpsPlayer(const Ref<Ai>& avatar, const Shared<Mox_HL::GamePlayerData>& record)
    : DANPlayer(avatar, record) {
    TakeGraph();
}

void DANTpsPlayer::TakeGraph() {
    moves_ = FpsPersonIKController::Begin(getAnimator);
    // Begin may give nothing; ToState then has no effect, and OnClear has nothing to end.
    if (moves_)
        moves_->SetMianPlayer(bool(mplayer));
}

void DANTpsPlayer::OnClear() {
    DANPlayer::OnClear();
    if (mweapon)
        mweapon->Clear();
    if (auto moves = std::exchange(moves_, {}))
        moves->End();
}

void DANTpsPlayer::TryGetWeapon(const std::string& key, const Shared<TPSWeaponData>& data) {
    // When no model can be loaded, nothing changes: no gun is made and no states are set up.
    if (auto model = ResourceManager::GetInstance()->LoadPrefabByBundle(key))
        TryGetWeapon(model, data);
}
void DANTpsPlayer::TryGetWeapon(const Ref<Node>& model, const Shared<TPSWeaponData>& data) {
    // Has to be there before CreateTest, which is handed the record. The record is shared, so the
    // caller's copy changes as well.
    data->modeldata = *TPSWeaponConfig::tpsmodeldata;
    mweapon = TPSGameWeapon::CreateTest(model, playergobj(), data);
    ReadyBehavior();
    ToState(true);
}

void DANTpsPlayer::ReadyBehavior() {
    statemanager = playergobj()->Add<Mox_HL::DANBehaviorManager>();
    statemanager->BehaviorInit(this, MoxStateType::DANTps_Beh_);
}

void DANTpsPlayer::ToState(bool open) {
    if (moves_)
        moves_->SetArms(open);
}

// Idle also stands for a missing manager or one that has no state yet, so a caller who must tell
// these apart has to look at statemanager.
State DANTpsPlayer::Does() const {
    return statemanager && statemanager->mstate() ? statemanager->mstate()->getstate()
                                                  : State::Idle;
}
void DANTpsPlayer::Change(State state) {
    // FpsDie is the sign for staggering here, whatever its name says.
    if (getAnimator)
        // Any other state ends the staggering.
        getAnimator->SetBool("FpsDie", state == State::BeHit);
    if (statemanager)
        statemanager->ChangeState(state);
}

void DANTpsPlayer::SetHit(bool hit) {
    if (hit || Does() == State::BeHit) // not if they have walked on meanwhile
        Change(hit ? State::BeHit : State::Idle);
    if (!getAnimator)
        return;
    // Done at the start and at the end of a hit, even when the state was left as it was.
    VantaClient::CustomRoleController::PutOnFeet(getAnimator->ThisNode());
}

} // namespace DANGame
