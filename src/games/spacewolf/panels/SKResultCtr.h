// SKResultCtr: the end of a game on the ship: who has won, who did what, and whom the user follows.
// Not in use yet: GetMvp.
#pragma once

#include "core/Singleton.h"
#include "games/spacewolf/SKUserCtr.h"

namespace Protos {
struct SGameFinishPush;
}

class SKfollowuserdata final : public Record {
    DESCRIBED(SKfollowuserdata)
    std::string user_id;
    int gender = 0; // see Gender.h
    int follow = 0; // as in MasterData
};

class SKResultCtr final : public CSingletion<SKResultCtr> {
    DESCRIBED(SKResultCtr)
    SKResultCtr();

    void GameResultPush(const Protos::SGameFinishPush& push);
    const List<Shared<SKUser>>& GetSortUsers() const { return sKUsers; } // the best first
    Shared<SKUser> GetMvp() const { return sKUsers.empty() ? nullptr : sKUsers.front(); }

    // Asks how the user and these people follow each other; `told` hears whether that is known now.
    void GetWebData(const List<Shared<SKUser>>& users, const Callback<bool>& told);
    Shared<SKfollowuserdata> GetFolloeData(const std::string& userid) const; // none: not known
    void Follow(const std::string& userid, const Callback<>& refused);

    void Reset(bool isdestory);

    const char* why = ""; // why the last game ended, not translated yet

private:
    void SortUser();
    void OpenResult();

    SKWinner state = SKWinner::None;
    Map<std::string, Shared<SKfollowuserdata>> sKfollowuserdatas;
    List<Shared<SKUser>> sKUsers;
};
