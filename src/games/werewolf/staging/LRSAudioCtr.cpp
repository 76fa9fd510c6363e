/*
 * Plays each cue through a sound source of its own, kept in audiosourceDic under its file name
 * until it finishes or is stopped. Announcer sentences of type Fire go one by one: while sentence_
 * is still in that map, a new cue waits in nextSentence_, and the end of the first starts it.
 * Other cues may overlap, and music has one looping source apart from the map.
 */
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

static bool IsSpoken(const std::string& cue) {
    using Name = LRSAudioName;
    static constexpr std::string_view spoken[] = {
        Name::next_day_police, Name::seer_open, Name::seer_see,   Name::wellcom,
        Name::witch_open,      Name::wolf_kill, Name::wolf_open,  Name::self_identity,
        Name::people_win,      Name::wolf_win,  Name::vote_begin,
    };
    return std::ranges::find(spoken, cue) != std::end(spoken) ||
           (cue.starts_with("member_") && cue.ends_with("_speak"));
}
// Compares only the beginning, so that names with "_en" count, too.
static bool SaysWhoWins(const std::string& name) {
    return name.starts_with(LRSAudioName::people_win) || name.starts_with(LRSAudioName::wolf_win);
}

// What is spoken is there in English, too.
static std::string InLanguage(const std::string& name) {
    using MultipleLanguage::MultipleLanguageManager;
    const bool isEnglish = MultipleLanguageManager::GetInstance()->LanguageType() == "en";
    return isEnglish && IsSpoken(name) ? name + "_en" : name;
}

Ref<SoundClip> LRSAudioCtr::Clip(const std::string& name, int type) {
    return engine::FindAsset<SoundClip>((type == Fire ? "LRS/" : "SK/") + name).value_or(nullptr);
}

// The announcer ends a sentence before the next one. Of several that wait, the newest counts.
void LRSAudioCtr::PlayAudio(const std::string& cue, int type) {
    std::string name = InLanguage(cue);
    if (audiosourceDic.contains(name))
        return;
    const bool isSpoken = type == Fire && IsSpoken(cue);
    if (isSpoken && audiosourceDic.contains(sentence_)) {
        // Keeps the cue, not the file name, so the language is chosen when it is played. If
        // seer_open waits and witch_open comes, only witch_open follows.
        nextSentence_ = cue;
        return;
    }
    auto clip = Clip(name, type);
    // A missing sound leaves sentence_ untouched.
    if (!clip)
        return;
    if (isSpoken)
        sentence_ = name;
    auto source = ThisNode().Add<SoundSource>();
    audiosourceDic[name] = source;
    source->finished.Add({this, [this, name] {
                              // Has to come first: while the name is in the map, PlayAudio would
                              // take the sentence for unfinished and put the next one back to
                              // wait.
                              StopAudio(name);
                              if (name == sentence_ && !nextSentence_.empty())
                                  PlayAudio(std::exchange(nextSentence_, ""), Fire);
                          }});
    source->SetClip(clip);
    source->Play();
}

void LRSAudioCtr::PlayAudioForTalk(int sit, bool isself) {
    PlayAudio(isself ? "member_self_speak" : Format("member_{0}_speak", sit), Fire);
}

void LRSAudioCtr::StopAudio(const std::string& cue) {
    // Callers pass plain cues, but Reset and the end of a sound pass file names, so both forms are
    // tried.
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

// Who has won is said to the end, though the next game is prepared by then.
void LRSAudioCtr::Reset(bool isdestory) {
    auto stays = [=](const std::string& name) { return !isdestory && SaysWhoWins(name); };
    // Goes through a copy, as StopAudio erases from the map.
    for (const auto& [name, source] : Map(audiosourceDic))
        if (!stays(name))
            StopAudio(name);
    // A waiting cue about the winner goes through PlayAudio again, which plays it or lets it wait
    // for the sentence that stays.
    if (const std::string next = std::exchange(nextSentence_, ""); stays(next))
        PlayAudio(next, Fire);
    if (isdestory)
        Destroy(std::exchange(BGSource, nullptr));
}
