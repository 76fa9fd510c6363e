// LRSChair: a chair at the fire, which feels when the user's avatar stands at it.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "games/table/GameChair.h"

class LRSChair final : public GameChair, public engine::ContactHandler {
    DESCRIBED(LRSChair)

    int Index = 0;           // of the seat; "chair7" has 7
    bool iscomeing = false;  // the user's avatar stands here
    bool ishavebody() const; // the seat is somebody's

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
