// FishingSaveData: what a fishing rod looks like and how it lies in the hand. A rod from the bag has it in its row of
// the table of things, a place to fish in its settings.
#pragma once

#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class FishingSegmentItem final : public Record {
    DESCRIBED(FishingSegmentItem)

    Text name, icon;  // for the editor
    Text desc;        // its bundle, with the tip "rodio" and the float "fupiao"
    int nodetype = 0; // 0: held in the left hand, else in the right one
    Vector3 localPosition, localRotate, localScale = Vector3::One;
};

class FishingSaveData final : public ComponentData {
    DESCRIBED(FishingSaveData)

    List<Shared<FishingSegmentItem>> fishingItems; // the first one counts

    // None for a text that describes no rod.
    static Shared<FishingSaveData> Read(const std::string& text);
};

} // namespace ObjComponentConfig
