// The tables of avatars: which parts of a body and face can be shaped, and what the editor offers.
#pragma once

#include "config/tables/DataTable.h"

namespace VantaClient {

// What the rows of bodies and faces say alike.
struct ShapeRow {
    std::string Name;
    int Cengji = 0;   // the editor's level
    int IsActive = 0; // 0: the row doesn't count
    std::string Icon;
    int ButtonStyple = 0; // which control the editor shows
    int IsSendContent = 0, SendContent = 0, Receive = 0;
    float ScaleRangeMin = 0, ScaleRangeMax = 0;
    Vector3 ScaleChange, PositionChange, RotationChange; // 1 for each axis that takes part
    std::string BoneName;                                // several, with commas
    int ParentStyple = 0;                                // the editor's category
    bool IsBlend = false;                                // shapes of the mesh instead of bones
    std::string BiggerBlendName, SmallerBlendName;
    float DefaultBlendValue = 0;
    std::string BlendName; // one, two or four
    bool IsMirror = false;
};

class DRCustomBody : public DataRow, public ShapeRow {
    DESCRIBED(DRCustomBody)

    int Part = 0; // EditableBodyPart
    bool IsKeepChildrenScale = false;
};

// A row with the bone "Color" is a colour of that category, one with "Sprite" only the editor's.
class DRCustomFace : public DataRow, public ShapeRow {
    DESCRIBED(DRCustomFace)

    int ModifyType = 0;
};

// A piece that the editor offers: clothes and hair.
class DRHair : public DataRow {
    DESCRIBED(DRHair)

    std::string Name;
    int ParentStyple = 0, Cengji = 0, IsActive = 0;
    std::string Icon;
    int ButtonStyple = 0;
    std::string Prefab, Texture, Color;
};
class DRClothing : public DRHair {
    DESCRIBED(DRClothing)

    bool IsFollowShape = false;
};

// The editor's first pages.
class StypleRow : public DataRow {
    DESCRIBED(StypleRow)

    std::string Name;
    int Cengji = 0, IsActive = 0;
    std::string Icon, ButtonPushFun;
    int ButtonStyple = 0, IsSendContent = 0, SendContent = 0, Receive = 0, Part = 0;
    bool IsKeepChildrenScale = false, IsMirror = false;
    float ScaleRangeMin = 0, ScaleRangeMax = 0;
    int ModifyType = 0;
};
class DRCustomFaceStyple : public StypleRow {
    DESCRIBED(DRCustomFaceStyple)
};
class DRCustomHairStyple : public StypleRow {
    DESCRIBED(DRCustomHairStyple)
};
class DRCustomRole : public StypleRow {
    DESCRIBED(DRCustomRole)
};

} // namespace VantaClient
