// SKKillAfterCtr: what becomes of who was put to sleep or sent away: they lie there until the next meeting, then an outline
// marks the place, and they themselves walk on as ghosts.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"

class RoleBase;
class SKDeathsilhouette;
class SKUser;
struct SKReset;

class SKKillAfterCtr final : public CSingletion<SKKillAfterCtr> {
    DESCRIBED(SKKillAfterCtr)
    SKKillAfterCtr();

    void Killed();                                      // the user
    void KilledByVote();                                // the user; what shows it comes
    void AfterKilledByVote(const Shared<SKUser>& user); // later. None: nobody was
    void Fall(const std::string& userid);               // somebody else
    void CreateAi(const std::string& userid);           // they can be seen from now on
    void CreateDeathsilhouette(const List<std::string>& userIds);
    // False: only those who fell in this round, until all meet.
    void ShowDeadPlayer(bool isshow);
    void GoToLobby(); // the user, to their seat
    void Reconnect();
    void Reset(const SKReset& reset);

private:
    void LoseControl();
    void LieDown();

    Map<std::string, Ref<SKDeathsilhouette>> sKDeathsilhouetteDic;
    Map<std::string, Ref<RoleBase>> lying_;            // and who is about to fall
    Map<std::string, std::pair<Vector3, float>> beds_; // where others fell, and their yaw
    StepTimers falling_;
};
