// HGObject: the base of the objects that users place.
#pragma once

class HGObject : public Behaviour {
    DESCRIBED(HGObject)

    void HideModel(bool hide);
    bool hide() const { return hide_; }

private:
    bool hide_ = false;
};
