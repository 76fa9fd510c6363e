// RunBallLevel: a level of the music runner as the server has it: its song, its platforms, and how one moves there.
#pragma once

#include "games/runner/GMEditor.h"

class RunBallLevel final : public Record {
    DESCRIBED(RunBallLevel)

    // From the reply's "game_data". One that nobody could play is an error.
    static Result<Shared<RunBallLevel>> Read(const Json& game);

    std::string music_url;
    // At least two: where one starts, and the first landing.
    List<Shared<GMEditor::MusicTLData>> musicTLDatas;
    List<Shared<GMEditor::EffectData>> effectDatas;
    Shared<GMEditor::GameSceneData> game_scene; // none: the room's own sky

    // What flies about the runner and below their feet, and the same once all colours have changed.
    std::string loadMatericalOne = "tqmm_002", loadMatericalTwo = "tqmm_003";
    std::string floorEffect = "tqmm_001", floorEffectTwo = "tqmm_004",
                floorEffectThree = "tqmm_005";

    // A setting, or `usual` when the level has none of that name.
    float Number(std::string_view setting, float usual) const;
    std::string Word(std::string_view setting, std::string_view usual) const;

private:
    void ReadEffects(const Json& character);
    List<Shared<GMEditor::GameSettingData>> gameSettingDatas;
};
