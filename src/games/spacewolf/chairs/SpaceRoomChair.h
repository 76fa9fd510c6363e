// SpaceRoomChair: a chair that one takes to get ready. Its bar (ChairBar) has the button for it, while the user stands there.
#pragma once

#include "building/BuildObject.h"

class ChairBar;

class SpaceRoomChair final : public BuildObject {
    DESCRIBED(SpaceRoomChair)

    void OnAwake() override;
    void OnInit() override;
    void SetBar(const Ref<ChairBar>& bar, int index); // from 0
    void TriggerGObj(const Ref<Node>& object, const Ref<Collider>& collider) override;
    void OutTriggerGObj(const Ref<HGObject>& object, const Ref<Collider>& collider) override;

    void OnShowSit();
    void OnShowStand();
    int getchairindex() const { return chairindex; }

protected:
    void Destroyed() override;

private:
    void OnClickSitChair(const Ref<ChairBar>& bar);
    void ShowBar(bool show);
    void WatchStick(bool on);
    void CheckLeave(float x, float y);

    Ref<Node> chairtra; // where one sits
    Ref<ChairBar> chairbar;
    bool getsit = false; // the user sits here
    int chairindex = 0;
};
