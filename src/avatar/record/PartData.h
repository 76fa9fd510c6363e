// PartData: a part of a body or face that can be shaped, with how it is shaped now.
#pragma once

namespace VantaClient {

ENUM(EditableBodyPart, UpperArm, LowerArm, Hand, UpperLeg, LowerLeg, Foot, All, Neck, Clavicle,
     Shoulder, Chest, Pleural, Belly, UpperArmUp, UpperArmDown, UpperLegUp, UpperLegDown,
     LowerLegUp, LowerLegDown, Head, Acromion, Waist, Wrist, Crotch, Hips, Knee, Ankle, None)
ENUM(ModifyType, Length, Width, Thick, LengthWidthThick, Angle, UpDown, LeftRight, ForwardBehind)

class PartData final : public Record {
    DESCRIBED(PartData)
    PartData() = default;
    PartData(int id, EditableBodyPart part, ModifyType modifyType)
        : id(id), part(part), modifyType(modifyType), floatValue(1) {}

    int id = 0; // its row in the table
    EditableBodyPart part = EditableBodyPart::UpperArm;
    ModifyType modifyType = ModifyType::Length;
    float floatValue = 0; // a factor, an offset or an angle
    Vector3 vecValue;
    Text pathValue = "";
    List<std::string> bones; // which it moves; unset when it moves none
    Text biggerBlendName, smallerBlendName;
    bool useBlend = false; // shapes of the mesh instead of bones
    bool oneBlend = false;
    List<std::string> extraBones;
    bool keepChild = true;       // the bones below keep their size
    bool isMirror = false;       // the second bone turns the other way
    List<std::string> blendName; // one, two or four
    Vector2 blendValue;
    float minChangeValue = 0, maxChangeValue = 0;
    Vector3 scaleChange, positionChange, rotationChange; // 1 for each axis that takes part

    Shared<PartData> Copy() const;
};

} // namespace VantaClient
