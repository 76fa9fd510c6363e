#include "games/race/SugarBones.h"

using enum engine::CapsuleAxis;

// Bones lie along their y, and z is the figure's front.
const std::array<SugarBone, 13> SugarBone::All{{
    {"Pelvis", "", 1, 3.6f, {X, 0.1f, 0.32f, 0.02f}, {}, {}},
    {"Thigh_L", "Pelvis", 0.8f, 2.5f, {Y, 0.06f, 0.29f, 0.14f}, {0, 0, 180}, {-100, 25, 25, 30}},
    {"Calf_L", "Thigh_L", 0.72f, 1.9f, {Y, 0.055f, 0.28f, 0.13f}, {}, {-130, 0, 0, 0}},
    {"Foot_L", "Calf_L", 0.6f, 1.4f, {Y, 0.045f, 0.2f, 0.06f}, {52, 0, 0}, {-25, 25, 10, 10}},
    {"Thigh_R", "Pelvis", 0.8f, 2.5f, {Y, 0.06f, 0.29f, 0.14f}, {0, 0, 180}, {-100, 25, 25, 30}},
    {"Calf_R", "Thigh_R", 0.72f, 1.9f, {Y, 0.055f, 0.28f, 0.13f}, {}, {-130, 0, 0, 0}},
    {"Foot_R", "Calf_R", 0.6f, 1.4f, {Y, 0.045f, 0.2f, 0.06f}, {52, 0, 0}, {-25, 25, 10, 10}},
    {"Spine_01", "Pelvis", 1, 3.6f, {Y, 0.11f, 0.36f, 0.17f}, {}, {-20, 50, 30, 25}},
    {"UpperArm_L", "Spine_01", 0.8f, 2, {Y, 0.05f, 0.2f, 0.1f}, {0, 0, 132}, {-80, 80, 60, 70}},
    {"Forearm_L", "UpperArm_L", 0.72f, 1.7f, {Y, 0.045f, 0.26f, 0.13f}, {}, {0, 130, 0, 0}},
    {"UpperArm_R", "Spine_01", 0.8f, 2, {Y, 0.05f, 0.2f, 0.1f}, {0, 0, -132}, {-80, 80, 60, 70}},
    {"Forearm_R", "UpperArm_R", 0.72f, 1.7f, {Y, 0.045f, 0.26f, 0.13f}, {}, {0, 130, 0, 0}},
    // Its bone is in the middle of the head, which nods at the neck.
    {"Head", "Spine_01", 0.8f, 2.9f, {X, 0.28f, 0.62f, 0.07f}, {}, {-35, 40, 50, 30}, -0.28f},
}};
