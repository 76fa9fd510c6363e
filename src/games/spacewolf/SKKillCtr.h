// SKKillCtr: whom a wolf can put to sleep, whom one can report, and the red button that calls everybody.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"
#include "games/spacewolf/SKOutline.h"
#include "games/spacewolf/SKTypes.h"

class SKChair;
class SKEvent;

class SKKillCtr final : public CSingletion<SKKillCtr> {
    DESCRIBED(SKKillCtr)
    SKKillCtr();

    // -- What happens ------------------------------------------------------------------------------------------------------
    void RoundStart(int round); // a wolf waits a while first
    // Back in the middle of one: what is left of that wait is in the user's record.
    void RecontentRoundStart(const List<std::string>& bodies);
    void EventKill(const Shared<SKEvent>& event);
    void KillResult(bool isok);
    void BaoGoaResult(bool isok);
    void InitBaoGaoChair();
    void BaoGaoNorResult(bool isin); // at the red button, or no longer
    void OutGame();                  // of the round: nobody can do anything
    void Reset(bool isdestory);

    // -- What the user does ------------------------------------------------------------------------------------------------
    void KillOther();
    void BaoGaoOther();

private:
    void StartCheckKill(int seconds); // of the wait that are left
    void DaoJiShiUpdate();
    void AiUpdate();
    void RestAfterBite();
    void StartCheckBaoGao();
    void BaoGaoUpdate();
    bool CanAlarm() const;

    int maxDuration = 1;             // of the wait, in seconds
    double ready_ = 0;               // when it is over
    std::string inkilled, inbaogao;  // whom the user can put to sleep now, and report
    bool inbaogaoAuto = false;       // the user can call all to a meeting
    List<std::string> baogaouserids; // who fell in this round
    StepTimer looptimekill, looptimebaogao;
    SKOutline killoutline, baogaooutline;

    struct Bite {
        std::string victim;
        bool hasFallen; // all were told before the wolf got its answer
    };
    std::optional<Bite> unanswered_; // the server was asked for it

    Ref<SKChair> kChair;
    bool isAtChair_ = false;
    SKAlarmType asked_ = SKAlarmType::Body; // how the user has called the others last
};
