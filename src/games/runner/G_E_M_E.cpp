/*
 * Fills a level's platform and effect lists from the length of its song and writes the parts of
 * the level as JSON into a file each. Platforms and effects take their times from the same
 * Moments, so both lists share one even rhythm. Platforms are made on creation, effects on call,
 * and each making replaces the list it fills. The CreateFile methods write what the members hold
 * at that time, so they come after the making and after changes by hand.
 */
#include "games/runner/G_E_M_E.h"

#include "engine/files/Files.h"
#include "util/GameTool.h"

DESCRIBE(G_E_M_E, Behaviour,
         FIELDS(pathName, scene_id, audioClip, RanDataNumMin, RanDataNumMax, musicDatas,
                characterData, effectDatas, musicTLDatas, objDatas),
         METHODS(MakePlatforms, MakeEffects, CreateFileForMusicData, CreateFileForSceneIDData,
                 CreateFileFoCharacterData, CreateFileFoObjData, CreateFileFoEffectData,
                 CreateFileFoMusicTLDatas))

std::vector<float> G_E_M_E::Moments() const {
    // The song is cut into RanDataNumMax equal parts and the inner borders are taken, so neither
    // its start nor its end is a moment. With 15 parts and 30 seconds these are 2, 4 and so on up
    // to 28, 14 in all. Without a clip the list stays empty.
    std::vector<float> moments;
    if (audioClip && RanDataNumMax >= RanDataNumMin)
        for (int i = 1; i < RanDataNumMax; ++i)
            moments.push_back(audioClip->Length() / float(RanDataNumMax) * float(i));
    return moments;
}

void G_E_M_E::MakePlatforms() {
    musicTLDatas.clear();
    for (float moment : Moments()) {
        auto platform = Create<GMEditor::MusicTLData>();
        platform->id = int(musicTLDatas.size());
        platform->frontTime = moment;
        platform->modelName = "tqmm_model1";
        platform->actionName = "";
        platform->canMove = true;
        // RunBallGround::Init divides this by 10, so such a platform slides at most half a unit a
        // second.
        platform->moveSpeed = GameTool::Random(-5.0f, 5.0f);
        platform->mistakeTime = 1;
        musicTLDatas.push_back(platform);
    }
}

void G_E_M_E::MakeEffects() {
    effectDatas.clear();
    for (float moment : Moments()) {
        auto effect = Create<GMEditor::EffectData>();
        effect->fronttime = moment;
        effect->desc = "XXX";
        effect->endTime = 1;
        effect->lifeTime = 1;
        effect->type = 1;
        effect->extraId = 1;
        effectDatas.push_back(effect);
    }
}

void G_E_M_E::Write(const char* ending, const Json& json) const {
    // A path that can't be formed and a write that fails end alike, in the log; the caller isn't
    // told.
    auto path = engine::Files::Below(engine::Files::DataFolder(), pathName + ending);
    auto written = path ? engine::Files::Write(*path, json.Write() + "\n")
                        : Result<void>(engine::Failure(path.error()));
    if (!written)
        Log::Error(written.error());
}

template <class T>
static Json ListOf(const List<Shared<T>>& records) {
    Json list = Json::Array();
    for (const auto& record : records)
        list.Append(engine::ToJson(*record));
    return list;
}

// Levels hold these two as texts of JSON.
void G_E_M_E::CreateFileForMusicData() {
    Write("_music_D.txt", Json::Object({{"musicData", engine::ToJson(*musicDatas).Write()}}));
}
void G_E_M_E::CreateFileFoCharacterData() {
    Write("_char_D.txt", Json::Object({{"characterData", engine::ToJson(*characterData).Write()}}));
}
void G_E_M_E::CreateFileForSceneIDData() {
    Write("_sceneId_D.txt", Json::Object({{"scene", scene_id}}));
}
void G_E_M_E::CreateFileFoObjData() { Write("_obj_D.txt", ListOf(objDatas)); }
void G_E_M_E::CreateFileFoEffectData() { Write("_effect_D.txt", ListOf(effectDatas)); }
void G_E_M_E::CreateFileFoMusicTLDatas() { Write("_musicTLDatas_D.txt", ListOf(musicTLDatas)); }
