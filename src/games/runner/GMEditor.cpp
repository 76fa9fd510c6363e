/*
 * Describes the records of a music runner level by listing their fields by name.
 */
#include "games/runner/GMEditor.h"

namespace GMEditor {

// The names must match the members in the header letter for letter, odd spellings such as
// operationTyple included. A member added there needs an entry here to be described.
DESCRIBE(MusicTLData, Record,
         FIELDS(type, id, startTime, endTime, operationTyple, frontTime, posX, posY, posZ,
                mistakeTime, mistakeTyple, canMove, moveSpeed, actionName, startRun, endRun,
                modelName, effectName))
DESCRIBE(EffectData, Record,
         FIELDS(url, id, type, extraId, startTime, endTime, desc, x, y, z, lifeTime, fronttime))
DESCRIBE(CharacterData, Record, FIELDS(character, model, action, effect))
DESCRIBE(GameSettingData, Record, FIELDS(setting_name, setting_id, setting_num, setting_type))
DESCRIBE(GameSceneData_TwoD, Record, FIELDS(frontTime, id))
DESCRIBE(GameSceneData, Record, FIELDS(type, id, sceneData, gameSceneData_TwoDs))
DESCRIBE(MusicData, Record, FIELDS(musicpath, startTime, endTime))
DESCRIBE(ObjData, Record, FIELDS(type, id, objName, path, effect, action))

} // namespace GMEditor
