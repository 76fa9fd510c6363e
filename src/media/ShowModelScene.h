// ShowModelScene: a stage where the user's avatar stands alone, for photos and profiles.
#pragma once

class ShowModelScene final : public Behaviour {
    DESCRIBED(ShowModelScene)

    static Ref<ShowModelScene> instance() { return instance_; } // none while there is no stage

    void SpaceRote(float offset_x, float offset_y); // turns what is around it

    Ref<Node> modelpan;  // what it stands on
    Ref<Node> showrole;  // the avatar
    bool setpan = false; // it stands in a room instead

private:
    static inline Ref<ShowModelScene> instance_;
};
