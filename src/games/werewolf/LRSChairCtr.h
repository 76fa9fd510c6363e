// LRSChairCtr: the chairs round the fire, by their seats' numbers, and the way onto them and off.
#pragma once

#include "core/Singleton.h"
#include "games/werewolf/LRSChair.h"

class Ai;
class LRSUser;

class LRSChairCtr final : public CSingletion<LRSChairCtr> {
    DESCRIBED(LRSChairCtr)
    LRSChairCtr();

    void SetChairs(); // of the scene
    // In the order in which they stand.
    const Map<int, Ref<LRSChair>>& chairDic() const { return chairDic_; }
    Ref<LRSChair> GetChairById(int sit) const; // none in other rooms

    // -- What the user asks for --------------------------------------------------------------------------------------
    void ClickReady(); // the chair at which the avatar stands
    void ClickReadyByUi(int sit);
    void ClickLeave(bool isleave); // the answer to whether they want to get up

    // -- What comes of it --------------------------------------------------------------------------------------------
    void ReadyOk(int sit); // the stick asks whether to get up again, until GameStart
    void LevelOk();
    void Refused(bool isReady); // the user may ask again
    void OtherSited(int sit);
    void GameStart(); // nobody gets up any more
    void Reset(bool isdestory);

private:
    void TriggerChair(const Any& chair);
    void OfferSeat();
    void CheckLeave(float x, float y);
    void WatchStick(bool on);
    void OnSeat(const Shared<LRSUser>& user, bool isTaken);
    void OnAvatar(const Ref<Ai>& ai);

    Ref<LRSChair> curchair; // at which the user stands, or which they ask for
    Map<int, Ref<LRSChair>> chairDic_;
};
