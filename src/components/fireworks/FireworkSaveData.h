// FireworkSaveData: what a firework looks like, and what goes up with it, from its row of the table of things.
#pragma once

#include "components/framework/ComponentData.h"

struct CFG_Vantor_item;

namespace ObjComponentConfig {

class FireworkSaveData final : public ComponentData {
    DESCRIBED(FireworkSaveData)

    Text icon;
    Text desc;                // the bundle of the ball in the hand
    int cdtime = 0;           // seconds between two throws
    float distance = 0;       // kept, not used
    Text speft;               // what flies
    List<std::string> spefts; // what may go up where it lands: chance decides
    Text bonedata;            // "Hand_L": held in the left hand, else in the right one
    Vector3 localPosition, localRotate, localScale = Vector3::One;

    // None for a row that describes no firework.
    static Shared<FireworkSaveData> Read(const CFG_Vantor_item& row);
};

} // namespace ObjComponentConfig
