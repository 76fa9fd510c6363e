/*
 * Plays an object's list of songs through a MusicLoopControl on the same node. Taps, triggers and
 * room messages end in Play or Stop, which turn the saved settings into the player's songs or
 * clear them. Mute and volume share are kept for the whole world and passed to each player, also
 * to those that come later.
 */
#include "components/music/MusicBinderComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/music/MusicLoopControl.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"

DESCRIBE(MusicBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(MusicSubitemData, Record,
         FIELDS(music_type_ID, musicName, musicDesc, musicIcon, delayTime))
DESCRIBE(MusicBinderSaveData, ComponentData,
         FIELDS(loopType, TriggerType, Music_2dOr3d, minVolume, maxVolume, volume, waitPlayEnd,
                BinderMusicData))
} // namespace ObjComponentConfig

bool MusicBinderComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    // Without a box, an icon or settings of the right type nothing is set up, and the caller gets
    // false.
    return saved.box && saved.icon && settings &&
           PAEditorComponentExtension::InitObject<MusicBinderComponent>(
               ComponentClass::MusicBinderSave, saved,
               {.type = TriggerType(settings->TriggerType)});
}

void MusicBinderComponent::Share() {
    SharedKeys::Hear<Protos::MusicRoomSync>("MusicRoomSync_", &MusicBinderComponent::NetSync);
}
void MusicBinderComponent::NetSync(const Protos::MusicRoomSync& message, const SharedBy&) {
    auto element = SceneElement::Find(message.Guid);
    // A message for an element that isn't here, or has no music, is passed over.
    if (auto music = element ? element->Get<MusicBinderComponent>() : nullptr)
        message.Isexecute ? music->Play() : music->Stop();
}

void MusicBinderComponent::InitComplete() {
    player_ = ThisNode().GetOrAdd<MusicLoopControl>();
    // The scene may have been muted or turned down before this object came, so the player takes
    // over both.
    player_->SetMuted(*isMuted_);
    player_->SetShare(share_->value_or(1));
}

// When the songs are over, a tap starts them again instead of ending them.
void MusicBinderComponent::ClickEventHandler(bool on) {
    // The tap arrives as "off" because the switch still counts as on after the last song. Only the
    // player knows that it is silent.
    const bool isAgain =
        !on && data->TriggerType == int(TriggerType::Click) && !player_->IsPlaying();
    // The trigger is told "on" as well, so that it agrees with what the base class gets below.
    if (isAgain)
        m_TriggerExtendComponent->ExecuteEvent(cEnumType, true);
    ComponentUniBase::ClickEventHandler(on || isAgain);
}

void MusicBinderComponent::Play() {
    // With waitPlayEnd a new start doesn't disturb songs that are still loading.
    if (data->waitPlayEnd && player_->IsLoading())
        return;
    std::vector<MusicLoopControl::Song> songs;
    for (const auto& song : data->BinderMusicData)
        if (song)
            songs.push_back({song->musicDesc, song->delayTime, std::clamp(data->volume, 0.f, 1.f),
                             float(data->Music_2dOr3d), data->minVolume, data->maxVolume});
    player_->AddClip(data->loopType, songs);
}
// Leaves the songs alone if they are to play to their end; EndPlay stops them in any case.
void MusicBinderComponent::Stop() {
    if (!data->waitPlayEnd)
        EndPlay();
}
void MusicBinderComponent::EndPlay() { player_->ClearAll(); }
// Uses EndPlay rather than Stop, so waitPlayEnd can't keep the music going here. Only songs of
// kind AtOnce start by themselves; the others wait for their trigger.
void MusicBinderComponent::SwitchKind(bool on) {
    if (on && data->TriggerType == int(TriggerType::AtOnce))
        Play();
    else
        EndPlay();
}

// -- All of the scene ------------------------------------------------------------------------------------------------

// Includes things that are switched off just now.
static void ForEachPlayer(const std::function<void(MusicLoopControl&)>& set) {
    // An object that is switched off would otherwise come back with the old mute or volume.
    for (const auto& music : Node::FindBehaviours<MusicBinderComponent>(Inactive::Include))
        // A thing may have a second player, see MusicController.
        for (const auto& player : music->ThisNode().GetAll<MusicLoopControl>())
            set(*player);
}

void MusicBinderComponent::BackGroundMusci(bool mute) {
    *isMuted_ = mute;
    // The flag is set before this, and the listeners are called last, when all players have
    // already changed.
    ForEachPlayer([=](MusicLoopControl& player) { player.SetMuted(mute); });
    (*muted)();
}
// The part counts only while isLower is true: (true, 0.3) plays everything at 0.3 of its own
// volume, (false, 0.3) goes back to 1.
void MusicBinderComponent::BackGroundMusciVolume(bool isLower, float part) {
    *share_ = isLower ? std::optional(part) : std::nullopt;
    ForEachPlayer([](MusicLoopControl& player) { player.SetShare(share_->value_or(1)); });
}
