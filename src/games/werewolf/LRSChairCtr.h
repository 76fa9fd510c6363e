// LRSChairCtr: the chairs round the fire, by their seats' numbers, and the way onto them and off.
#pragma once

#include "core/Singleton.h"
#include "engine/physics/ContactHandler.h"
#include "games/table/GameChair.h"

class Ai;
class LRSUser;

class LRSChair final : public GameChair, public engine::ContactHandler {
    DESCRIBED(LRSChair)

    int Index = 0;           // of the seat; "chair7" has 7
    bool iscomeing = false;  // the user's avatar stands here
    bool ishavebody = false; // somebody sits there

    void SetLrsChairEnable(bool isenable); // feels who comes; not while somebody sits there
    void Reset();

    void OnTriggerEnter(const Ref<engine::Collider>& other) override { Feel(other, true); }
    void OnTriggerExit(const Ref<engine::Collider>& other) override { Feel(other, false); }

protected:
    void Created() override;

private:
    void Feel(const Ref<engine::Collider>& other, bool comes);

    Ref<engine::Collider> _collider;
};

class LRSChairCtr final : public CSingletion<LRSChairCtr> {
    DESCRIBED(LRSChairCtr)
    LRSChairCtr();

    void SetChairs(); // of the scene
    const Map<int, Ref<LRSChair>>& chairDic() const {
        return chairDic_;
    } // in the order in which they stand
    Ref<LRSChair> GetChairById(int sit) const; // none in other rooms
    void SetCurSitChair(const Ref<LRSChair>& chair) { curchair = chair; }

    // -- What the user asks for --------------------------------------------------------------------------------------
    void ClickReady(); // the chair at which the avatar stands
    void ClickReadyByUi(int sit);
    void ClickLeave(bool isleave); // the answer to whether they want to get up

    // -- What comes of it --------------------------------------------------------------------------------------------
    // On that chair, or without one on the one that was asked for, from which they may get up again.
    void ReadyOk(const Ref<LRSChair>& chair = {});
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
    Ref<LRSChair> seat_;    // on which they sit
    Map<int, Ref<LRSChair>> chairDic_;
};
