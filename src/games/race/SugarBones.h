// SugarBones: which bones of a racer have weight when it hangs limp, in what shape, and how far each turns.
#pragma once

#include "engine/physics/CapsuleCollider.h"

struct SugarBone {
    const char* name;
    const char* holder; // the bone that it hangs on; "" for the hips
    float share;        // of a push
    float weight;       // the lighter ones fly ahead, so that it tumbles

    struct {
        engine::CapsuleAxis along;
        float radius, height;
        float middle; // how far along the bone
    } shape;

    // Seen from its holder, in degrees.
    Vector3 rest;
    struct {
        float least, most; // about x: it nods or bends
        float twist, aside;
    } turns;
    float pivot = 0; // how far along the bone

    static const std::array<SugarBone, 13> All; // each after its holder
};
