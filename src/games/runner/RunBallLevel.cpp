/*
 * Turns the server's reply into a level that can be played, or into an error. Read unpacks the
 * parts from their inner JSON texts and refuses a level whose platforms are too few or out of
 * order, so later code may count on both. Settings stay as name and text, and Word and Number look
 * them up when asked, with the caller's fallback.
 */
#include "games/runner/RunBallLevel.h"

#include "net/http/SharedCall.h"
#include "net/http/WithoutGaps.h"

DESCRIBE(RunBallLevel, Record)

using GMEditor::MusicTLData;

// Most members hold JSON once more, as a text.
static Json Inner(const Json& game, const char* name) {
    // A member that is missing or can't be parsed comes out empty; Read makes an error of that
    // only for the platforms.
    return WithoutGaps(Json::Parse(game[name].AsText("[]")).value_or(Json()));
}

Result<Shared<RunBallLevel>> RunBallLevel::Read(const Json& game) {
    auto level = Create<RunBallLevel>();
    level->music_url = game["music_url"].AsText();
    level->musicTLDatas = SharedCall::Rows<MusicTLData>(Inner(game, "music_data"));
    const auto& platforms = level->musicTLDatas;
    if (platforms.size() < 2)
        return engine::Failure("a level has nowhere to hop to");
    // Only the first time is compared with 0, as the others are no earlier. Equal times pass.
    if (!std::ranges::is_sorted(platforms, {}, [](const auto& one) { return one->frontTime; }) ||
        platforms.front()->frontTime < 0)
        return engine::Failure("a level's platforms are in no order");
    level->effectDatas = SharedCall::Rows<GMEditor::EffectData>(Inner(game, "effect_data"));
    level->gameSettingDatas = SharedCall::Rows<GMEditor::GameSettingData>(Inner(game, "setting"));
    level->ReadEffects(Inner(game, "char_data"));
    if (auto scene = Inner(game, "game_scene"); scene.IsObject())
        level->game_scene = engine::FromJson<GMEditor::GameSceneData>(scene);
    return level;
}

void RunBallLevel::ReadEffects(const Json& character) {
    const auto names = engine::Split(character["effect"].AsText(), ",");
    std::string* const effects[] = {&loadMatericalOne, &loadMatericalTwo, &floorEffect,
                                    &floorEffectTwo, &floorEffectThree};
    // The place in the list decides which effect is meant: "a,b" sets the first two and leaves the
    // other three as they were. Names beyond the fifth are ignored.
    for (std::size_t i = 0; i < std::min(names.size(), std::size(effects)); ++i)
        if (!names[i].empty())
            *effects[i] = names[i];
}

std::string RunBallLevel::Word(std::string_view setting, std::string_view usual) const {
    // The first setting of that name decides, and an empty value counts as none.
    for (const auto& one : gameSettingDatas)
        if (one->setting_name == setting)
            return one->setting_num.empty() ? std::string(usual) : std::string(one->setting_num);
    return std::string(usual);
}

float RunBallLevel::Number(std::string_view setting, float usual) const {
    return engine::ToFloat(Word(setting, ""), usual);
}
