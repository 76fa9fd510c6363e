// CharacterTopFunctionDefine: one of the avatar editor's pages: face, clothes and so on.
#pragma once

ENUM(ECharacterTopFuntionType, Face, Cloth, Body, Create, MotionCapture, Scene, Motion,
     SpecialModel)

class CharacterTopFunctionDefine final : public Record {
    DESCRIBED(CharacterTopFunctionDefine)

    ECharacterTopFuntionType type{};
    Text icon; // a sprite's name
    Text name;
    bool isOn = false;
};
