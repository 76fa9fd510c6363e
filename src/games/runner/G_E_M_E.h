// G_E_M_E: makes up a level of the music runner for a song and writes it into files, for its editor.
#pragma once

#include "engine/sound/SoundClip.h"
#include "games/runner/GMEditor.h"

class G_E_M_E final : public Behaviour {
    DESCRIBED(G_E_M_E)

    Text pathName; // of the files, before "_music_D.txt" and the like; in the data folder
    Text scene_id = "1";
    Ref<engine::SoundClip> audioClip;
    // The platforms lie evenly over the song; there are none when fewer are wanted than the least.
    int RanDataNumMin = 5, RanDataNumMax = 15;

    Shared<GMEditor::MusicData> musicDatas = Create<GMEditor::MusicData>();
    Shared<GMEditor::CharacterData> characterData = Create<GMEditor::CharacterData>();
    List<Shared<GMEditor::EffectData>> effectDatas;
    List<Shared<GMEditor::MusicTLData>> musicTLDatas;
    List<Shared<GMEditor::ObjData>> objDatas;

    void Created() override { MakePlatforms(); }
    void MakePlatforms();
    void MakeEffects();

    void CreateFileForMusicData();
    void CreateFileForSceneIDData();
    void CreateFileFoCharacterData();
    void CreateFileFoObjData();
    void CreateFileFoEffectData();
    void CreateFileFoMusicTLDatas();

private:
    std::vector<float> Moments() const;
    void Write(const char* ending, const Json& json) const;
};
