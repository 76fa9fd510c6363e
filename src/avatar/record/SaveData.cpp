/*
 * Describes how a look is written as JSON and decides which asset names are accepted.
 */
#include "avatar/record/SaveData.h"

namespace VantaClient {

DESCRIBE(SaveDataBase, Record, FIELDS(id, floatValue, floatValue1, strValue))
DESCRIBE(ColorSaveData, Record, FIELDS(id, color))
DESCRIBE(SaveData, Record,
         FIELDS(bodySave, faceSave, clothSave, clothElementSave, spriteSave, colorSave, headSave,
                hairSave, hairExtra, gender, style))

bool IsAssetName(const std::string& name) {
    // "hair_01" passes; "a/b", "..", an empty name and one of 129 bytes don't.
    return !name.empty() && name.size() <= 128 && name[0] != '.' &&
           name.find_first_of("/\\:?#%&") == std::string::npos;
}

} // namespace VantaClient
