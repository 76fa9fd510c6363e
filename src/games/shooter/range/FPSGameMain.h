// FPSGameMain: the shooting range. Who comes in waits a little for others, is counted in, and shoots for as long as they
// like: nobody counts, and nobody wins. Each client leads its own user; FPSGameForm is the page over it.
#pragma once

#include "core/events/Watcher.h"
#include "core/module/ManagerBase.h"
#include "core/util/Latest.h"

class RoomData;
namespace FPSGame {
class FPSWeaponData;
}
namespace Mox_HL {
class GameUserData;
class MoxGameStateManager;
enum class GameState;
} // namespace Mox_HL

class FPSGameMain final : public ManagerBase {
    DESCRIBED(FPSGameMain)

    static Ref<FPSGameMain> Instance() { return *instance; } // none outside the range
    static void InitEntity(const Shared<RoomData>& roomData, const Ref<Node>& gamenode);

    // -- The way to the first shot -----------------------------------------------------------------------------------
    void PlayerReady(); // the user
    void AiReady();     // names for the free places, one after the other
    void BeginGame();   // once all are ready
    void ChangeState(Mox_HL::GameState state);
    bool IsPlaying() const;
    int GetGameWaitTime() const { return int(testwaittime); }
    int GetGameCountTime() const { return int(testcounttime); }
    int CurPlayerCount() const { return int(curreadydata.size()); }

    // Into the user's hand.
    void TakeWeapon(const Shared<FPSGame::FPSWeaponData>& gun);

protected:
    void Listen(bool on) override;
    void OnClear() override;

private:
    void GameMainInit();
    void ClearSceneInfo() { Clear(); }
    Routine IReadyAI();
    void AddPlayerData();
    void OnShot(const Shared<FPSGame::FPSWeaponData>& gun);

    static inline PerWorld<Ref<FPSGameMain>> instance;
    float testwaittime = 10, testcounttime = 10; // seconds
    Ref<Mox_HL::MoxGameStateManager> mstatemanager;
    List<Shared<Mox_HL::GameUserData>> curreadydata; // the user first
    Latest gun_{this};
};
