// GMEditor: what a level of the music runner is made of. Times are seconds of the song.
#pragma once

namespace GMEditor {

// A platform. The runner lands on it at `frontTime`.
class MusicTLData final : public Record {
    DESCRIBED(MusicTLData)
    int type = 0, id = 0;
    float startTime = 0, endTime = 0;
    int operationTyple = 0;
    float frontTime = 0;
    float posX = 0, posY = 0, posZ = 0;
    float mistakeTime = 0; // its size, and how far beside it a landing may be
    int mistakeTyple = 0;
    bool canMove = false; // sideways, with a tenth of `moveSpeed`
    float moveSpeed = 0;
    Text actionName;
    int startRun = 0, endRun = 0; // its lane, 1 to 4; -1: where the track begins
    Text modelName, effectName;
};

class EffectData final : public Record {
    DESCRIBED(EffectData)
    Text url;
    int id = 0;
    int type = 0; // 1: a caption
    int extraId = 0;
    float startTime = 0, endTime = 0;
    Text desc;
    float x = 0, y = 0, z = 0;
    float lifeTime = 0, fronttime = 0;
};

class CharacterData final : public Record {
    DESCRIBED(CharacterData)
    Text character, model, action;
    Text effect; // five names of bundles, with commas between
};

class GameSettingData final : public Record {
    DESCRIBED(GameSettingData)
    Text setting_name;
    int setting_id = 0;
    Text setting_num; // its value
    Text setting_type;
};

// A picture behind the track: a row of vantor_game_bg, and when it comes.
class GameSceneData_TwoD final : public Record {
    DESCRIBED(GameSceneData_TwoD)
    float frontTime = 0;
    Text id;
};
class GameSceneData final : public Record {
    DESCRIBED(GameSceneData)
    int type = 0;
    Text id, sceneData;
    List<Shared<GameSceneData_TwoD>> gameSceneData_TwoDs;
};

// The song, and a thing beside the track.
class MusicData final : public Record {
    DESCRIBED(MusicData)
    Text musicpath;
    long long startTime = 0, endTime = 0;
};
class ObjData final : public Record {
    DESCRIBED(ObjData)
    int type = 0;
    Text id, objName, path, effect, action;
};

} // namespace GMEditor
