/*
 * Keeps sounds by number, each with a player of its own. Start plays one that is loaded; otherwise
 * it loads it first and then calls itself again. Unload destroys the player, drops the entry and
 * answers a load still waiting with false. Since an effect may be gone or replaced before its
 * player calls back, the callbacks look it up anew.
 */
#include "engine/voice/SoundEffects.h"

#include "engine/base/Type.h"

namespace engine {

DESCRIBE(SoundEffects, Object)

void SoundEffects::Ending() {
    // Dropped first, so that Unload doesn't answer them while all this ends.
    for (auto& [id, effect] : effects_)
        effect.loaded = {};
    // Goes through a copy of the numbers, since Unload erases from effects_.
    for (int id : All())
        Unload(id);
}

std::vector<int> SoundEffects::All() const {
    std::vector<int> ids;
    for (const auto& [id, effect] : effects_)
        ids.push_back(id);
    return ids;
}

void SoundEffects::Load(int id, const std::string& path, const Callback<bool>& done) {
    // Whoever still waits for the old one under this number hears false here.
    Unload(id);
    Effect& effect = effects_[id];
    effect.path = path;
    effect.loaded = done;
    Ref player = effect.player = Create<MusicPlayer>();
    // One that was replaced works to the end of the frame.
    auto find = [=, this] {
        // The number alone isn't enough: a later Load may have put another player under it.
        Effect* found = effects_.Get(id);
        return found && found->player == player ? found : nullptr;
    };
    player->ended.Add({this, [=, this] {
                           if (Effect* ended = find())
                               OnEnd(id, *ended);
                       }});
    player->Load(path, {this, [=, this](const Result<void>& loaded) {
                            Effect* there = find();
                            if (!there)
                                return;
                            // Unload also tells `done` that it failed.
                            if (!loaded)
                                return void(Unload(id));
                            // Set before the callback, since Start may be called from there and
                            // would otherwise load it again.
                            there->isThere = true;
                            // Taken out before it is called, so that a later Unload doesn't answer
                            // a second time.
                            std::exchange(there->loaded, {})(true);
                        }});
}

void SoundEffects::Start(int id, const std::string& path, const Way& way,
                         const Callback<bool>& done) {
    Effect* effect = effects_.Get(id);
    // An empty path accepts whatever is loaded under this number.
    if (!effect || !effect->isThere || (!path.empty() && effect->path != path)) {
        Load(id, path, {this, [=, this](bool isThere) {
                            if (isThere)
                                Start(id, path, way, done);
                            else
                                done(false);
                        }});
        // After Load, which makes a new entry. Stop uses it to call off a start that still waits
        // for its file.
        effects_[id].starts = true;
        return;
    }
    MusicPlayer& player = *effect->player;
    player.Stop();
    player.SetPitch(way.pitch);
    player.SetPan(way.pan);
    player.SetVolume(way.volume);
    if (way.isShared)
        voice_->Mix(player.Source());
    else
        voice_->Unmix(player.Source());
    // Even 0 plays once. With 3, OnEnd counts down to 2 and 1, playing again each time, and at 0
    // tells that it ended.
    effect->left = std::max(way.count, 1);
    effect->isPaused = false;
    player.Play();
    done(true);
    changed(id, Change::Started);
}

void SoundEffects::OnEnd(int id, Effect& effect) {
    if (--effect.left > 0)
        effect.player->Play();
    else
        changed(id, Change::Ended);
}

void SoundEffects::SetVolume(int id, float volume) {
    if (Effect* effect = effects_.Get(id))
        effect->player->SetVolume(volume);
}

bool SoundEffects::Pause(int id) {
    Effect* effect = effects_.Get(id);
    if (effect && effect->player->IsPlaying()) {
        effect->player->Pause();
        effect->isPaused = true;
    }
    return effect;
}
bool SoundEffects::Resume(int id) {
    Effect* effect = effects_.Get(id);
    // Does nothing to an effect that wasn't paused, but still tells that it exists.
    if (effect && std::exchange(effect->isPaused, false))
        effect->player->Play();
    return effect;
}
bool SoundEffects::Stop(int id) {
    Effect* effect = effects_.Get(id);
    // Without this, it would begin to play once its file is there.
    if (effect && !effect->isThere && effect->starts)
        return Unload(id);
    if (effect)
        effect->player->Stop();
    return effect;
}
bool SoundEffects::Unload(int id) {
    Effect* effect = effects_.Get(id);
    if (!effect)
        return false;
    if (effect->player) {
        if (voice_)
            voice_->Unmix(effect->player->Source());
        Destroy(effect->player);
    }
    // Taken out and called only after the entry is gone, so that the callback may load the same
    // number again.
    auto loaded = std::exchange(effect->loaded, {});
    effects_.erase(id);
    loaded(false);
    return true;
}

} // namespace engine
