/*
 * Hands the buffs that arrive as Watcher events to a BuffMain, runs that in each update, and
 * leaves the check for touched objects to the late part of the frame. Both helpers exist only
 * between OnInit and OnClear, so whatever uses them tests for null first, and a buff event outside
 * that time does nothing.
 */
#include "player/PlayerGameComponentManager.h"

#include "components/framework/GObjRayCheckComponent.h"
#include "components/rules/BuffMain.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "player/Player.h"

DESCRIBE(PlayerGameComponentManager, ManagerBase)

void PlayerGameComponentManager::OnAwake() {
    ManagerBase::OnAwake();
    instance_ = this;
}

// `player` must hold a Ref<Player> that isn't null: its node is used at once.
void PlayerGameComponentManager::OnInit(const Any& player) {
    ManagerBase::OnInit(player);
    mplayer = player.As<Ref<Player>>();
    componentcheck = Create<GObjRayCheckComponent>(&mplayer->ThisNode());
    buffMain = Create<MoxBuff::BuffMain>(mplayer);
}

using Buff = Shared<MoxBuff::bufferdata>;

void PlayerGameComponentManager::OnRegEvent() {
    ManagerBase::OnRegEvent();
    Watcher::On<Buff>(MoxEventType::AddComponentBuff,
                      {this, &PlayerGameComponentManager::OnAddBuff});
    Watcher::On(MoxEventType::RemoveComponentBuff,
                {this, &PlayerGameComponentManager::OnRemoveBuff});
}
// Takes off the same pairs of event and method that OnRegEvent puts on; a change to one needs the
// other.
void PlayerGameComponentManager::OnDisRegEvent() {
    ManagerBase::OnDisRegEvent();
    Watcher::Off<Buff>(MoxEventType::AddComponentBuff,
                       {this, &PlayerGameComponentManager::OnAddBuff});
    Watcher::Off(MoxEventType::RemoveComponentBuff,
                 {this, &PlayerGameComponentManager::OnRemoveBuff});
}

void PlayerGameComponentManager::OnAddBuff(const Buff& buff) {
    if (buffMain)
        buffMain->AddBuffer(buff);
}
void PlayerGameComponentManager::OnRemoveBuff(int id) {
    if (buffMain)
        buffMain->RemoveBuffer(id);
}

void PlayerGameComponentManager::OnUpdate() {
    ManagerBase::OnUpdate();
    if (buffMain)
        buffMain->Loop();
}

// Without a body the avatar lets go of what it touched, and feels again only if the node right
// above it is itself an avatar. After OnClear `mplayer` is still set, so it is the null
// `componentcheck` that ends this.
void PlayerGameComponentManager::LateFrame() {
    if (!componentcheck || !mplayer)
        return;
    if (mplayer->HasBody())
        return componentcheck->Loop();
    componentcheck->LetGo();
    if (auto above = mplayer->ThisNode().Parent(); above && above->Get<RoleBase>())
        componentcheck->FeelWhileLed();
}

void PlayerGameComponentManager::OnClear() {
    ManagerBase::OnClear();
    componentcheck = nullptr;
    // The member is already empty while Clear runs, so a buff event raised from in there finds no
    // BuffMain to change.
    if (auto buffs = std::exchange(buffMain, nullptr))
        buffs->Clear();
}
