// PlayerSet: what an avatar holds and leans on: things in its hands, and targets for its limbs.
#pragma once

class PlayerSet final : public Behaviour {
    DESCRIBED(PlayerSet)

    void TriggerClear(); // lets go of all targets
    void ClearHold();
    void EndAction(); // gets up, and lets go of what it does with things
    void AddHnadLight(bool on); // a lamp in the hand, for shows
};
