// VoiceCard: what somebody says on their page, as a sound file of the server.
#pragma once

#include "core/events/Watcher.h"

namespace engine {
class MusicPlayer;
}

namespace VoiceCard {

constexpr float Shortest = 10, Longest = 30; // seconds

// On Watcher, when the server has it: the file of the user's own card.
inline constexpr Event<std::string> Changed{"VoiceCardChanged"};

// `done` hears whether the player has it and knows its length.
void Load(const Ref<engine::MusicPlayer>& player, const std::string& voice,
          const Callback<bool>& done);
void Play(const Ref<engine::MusicPlayer>& player); // from its start; see ui/widgets/HeardAlone.h
std::string TimeText(float seconds);               // "0:14"

std::string Own(); // the user's, "" without one
// Makes a recording the user's card. `done` hears whether the server has taken it.
void Send(const std::string& recording, const Callback<bool>& done);

} // namespace VoiceCard
