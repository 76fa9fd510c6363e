#include "games/werewolf/staging/LRSAudioCtr.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/scene/Assets.h"
#include "engine/sound/SoundSource.h"
#include "games/werewolf/LRSmessages.h"

DESCRIBE(LRSAudioCtr, Singleton<LRSAudioCtr>)

using engine::SoundClip;
using engine::SoundSource;

void LRSAudioCtr::Created() {
    Singleton::Created();
    Watcher::On(LRSmessages::LRSRESETDATA, {this, &LRSAudioCtr::Reset});
}
void LRSAudioCtr::Destroyed() {
    Watcher::Off(LRSmessages::LRSRESETDATA, {this, &LRSAudioCtr::Reset});
    Singleton::Destroyed();
}

// What is spoken is there in English, too.
static std::string InLanguage(const std::string& name) {
    using MultipleLanguage::MultipleLanguageManager;
    using Name = LRSAudioName;
    static constexpr std::string_view spoken[] = {
        Name::next_day_police, Name::seer_open, Name::seer_see,   Name::wellcom,
        Name::witch_open,      Name::wolf_kill, Name::wolf_open,  Name::self_identity,
        Name::people_win,      Name::wolf_win,  Name::vote_begin,
    };
    bool isSpoken = std::ranges::find(spoken, name) != std::end(spoken) ||
                    (name.starts_with("member_") && name.ends_with("_speak"));
    const bool isEnglish = MultipleLanguageManager::GetInstance()->LanguageType() == "en";
    return isEnglish && isSpoken ? name + "_en" : name;
}

Ref<SoundClip> LRSAudioCtr::Clip(const std::string& name, int type) {
    return engine::FindAsset<SoundClip>((type == Fire ? "LRS/" : "SK/") + name).value_or(nullptr);
}

void LRSAudioCtr::PlayAudio(const std::string& cue, int type) {
    std::string name = InLanguage(cue);
    auto clip = audiosourceDic.contains(name) ? nullptr : Clip(name, type);
    if (!clip)
        return;
    auto source = ThisNode().Add<SoundSource>();
    audiosourceDic[name] = source;
    source->finished.Add({this, [this, name] { StopAudio(name); }});
    source->SetClip(clip);
    source->Play();
}

void LRSAudioCtr::PlayAudioForTalk(int sit, bool isself) {
    PlayAudio(isself ? "member_self_speak" : Format("member_{0}_speak", sit), Fire);
}

void LRSAudioCtr::StopAudio(const std::string& cue) {
    for (const std::string& name : {cue, InLanguage(cue)})
        if (const auto* source = audiosourceDic.Get(name)) {
            Destroy(*source);
            audiosourceDic.erase(name);
        }
}

void LRSAudioCtr::PlayBgm(const std::string& name, int type) {
    auto clip = Clip(name, type);
    if (!BGSource)
        BGSource = ThisNode().Add<SoundSource>();
    if (!clip || BGSource->IsPlaying())
        return;
    BGSource->loops = true;
    BGSource->SetClip(clip);
    BGSource->Play();
}

void LRSAudioCtr::Reset(bool isdestory) {
    for (const auto& [name, source] : audiosourceDic)
        Destroy(source);
    audiosourceDic.clear();
    if (isdestory)
        Destroy(std::exchange(BGSource, nullptr));
}
