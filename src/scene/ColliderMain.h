// ColliderMain: which placed object a collider belongs to.
#pragma once

class HGObject;

class ColliderMain {
public:
    static void SetGobj(const Ref<HGObject>& gobj); // all colliders at and below it
};
