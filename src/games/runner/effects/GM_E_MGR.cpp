/*
 * Each frame, takes the level and the song's time from RunBallMgr and makes or destroys effect
 * nodes until those on show are the ones due. A level other than the last one replaces the whole
 * list first. Whether an effect is due follows from the time alone, so the song may jump back as
 * well as forward.
 */
#include "games/runner/effects/GM_E_MGR.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/runner/RunBallMgr.h"
#include "util/ConstantUtils.h"

DESCRIBE(GM_E_MGR, Behaviour)
DESCRIBE(GM_E_Topic, Behaviour, FIELDS(text))

constexpr int Caption = 1; // a type

void GM_E_MGR::PerFrame() {
    auto game = GMEditor::RunBallMgr::Instance();
    if (!game || !game->Level())
        return;
    if (game->Level() != level_)
        SetEffectDatas(game->Level()->effectDatas);
    level_ = game->Level();
    const float songTime = game->SongTime();
    // Adds up the time for which the song has stood on the same moment; any movement, also
    // backwards, sets it to 0.
    rests_ = songTime == std::exchange(songTime_, songTime) ? rests_ + Clock::FrameTime() : 0;
    // At -1 no effect that starts at 0 or later is due, so a song at rest for over 0.1 seconds
    // clears them, and they return when it moves.
    UpdateFun(rests_ > 0.1f ? -1 : songTime); // the page has something else to say then
}

void GM_E_MGR::SetEffectDatas(const List<Shared<GMEditor::EffectData>>& effects) {
    for (const EffectTime& effect : effectTimes)
        Destroy(effect.obj);
    effectTimes.clear();
    for (const auto& effect : effects)
        effectTimes.push_back({effect});
}

// After a fall the song goes on from an earlier moment.
void GM_E_MGR::UpdateFun(float songTime) {
    for (EffectTime& effect : effectTimes) {
        const float since = songTime - effect.data->fronttime;
        // The end is exclusive: with fronttime 10 and lifeTime 3 it shows from 10 until just
        // before 13.
        const bool isDue = since >= 0 && since < effect.data->lifeTime && !effect.isMissing;
        if (isDue && !effect.obj) {
            effect.obj = CreateUI(*effect.data);
            // Remembers a template that failed to load, or the load would be tried again every
            // frame while the effect is due.
            effect.isMissing = !effect.obj;
        } else if (!isDue && effect.obj) {
            Destroy(std::exchange(effect.obj, {}));
        }
    }
}

Ref<Node> GM_E_MGR::CreateUI(const GMEditor::EffectData& effect) {
    // Captions share one template and `desc` is their text; for any other type `desc` is the
    // template's own name.
    const std::string name = effect.type == Caption ? "Caption" : std::string(effect.desc);
    auto made = ConstantUtils::LoadResouces<Node>("UI/MusicGame/Effects/" + name, &ThisNode());
    if (auto caption = made ? made->Get<GM_E_Topic>() : nullptr)
        caption->SetEffectData(effect);
    return made;
}

void GM_E_Topic::SetEffectData(const GMEditor::EffectData& effect) {
    ThisNode().Rectangle().SetAnchoredPosition({effect.x, effect.y});
    text->SetText(engine::PeersText(Translated(effect.desc)));
}
