// HGObject: the base of the objects that users place.
#pragma once

class HGObject : public Behaviour {
    DESCRIBED(HGObject)
};
