// RigColliderCheck: tells whether a thing that is edited stands in another one. Floors are to be stood on.
//
//   thing->Add<RigColliderCheck>()->TriggerCb = {this, &BuildObject::OnCheckCollider};
#pragma once

class RigColliderCheck final : public Behaviour {
    DESCRIBED(RigColliderCheck)

    Callback<bool> TriggerCb; // with each change
    bool Overlaps() const;    // now

protected:
    void Created() override;
    void LateFrame() override;

private:
    Vector3 size_; // at a scale of 1
    bool triggerenter = false;
};
