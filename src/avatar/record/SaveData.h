// SaveData: everything that an avatar is rebuilt from. It is kept and sent as JSON.
#pragma once

#include "config/account/Gender.h"
#include "proto/records/UserClothElementData.h"

namespace VantaClient {

class SaveDataBase : public Record {
    DESCRIBED(SaveDataBase)

    int id = 0; // a part of the body, or a slot
    float floatValue = 0, floatValue1 = 0;
    Text strValue = "";
};

class ColorSaveData : public Record {
    DESCRIBED(ColorSaveData)

    int id = 0;
    Vector4 color;
};

class SaveData : public Record {
    DESCRIBED(SaveData)

    List<Shared<SaveDataBase>> bodySave, faceSave; // how each part is shaped
    List<Shared<SaveDataBase>> clothSave;          // the model worn in each slot
    List<Shared<SaveDataBase>> clothElementSave;   // and its id in the catalogue
    List<Shared<SaveDataBase>> spriteSave;         // the pictures of the face
    List<Shared<ColorSaveData>> colorSave;
    Text headSave = "", hairSave = "";
    Text hairExtra = ""; // where the hair sits: "pos:0,1,0|rot:0,90,0"
    int gender = Gender::Woman;
    int style = 0;

    // Of somebody else's look: what they say of its clothes, which isn't kept with it.
    List<Shared<UserClothElementData>> pieces;
};

// Whether this can be the name of a garment or picture. Looks come from other people too, and what they
// name becomes files and addresses.
bool IsAssetName(const std::string& name);

} // namespace VantaClient
