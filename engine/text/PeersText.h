// PeersText: makes what other people wrote safe inside a text with tags: theirs show as letters, except
// for emoji and the size that the chat sends them in. Nor can they turn the words after theirs round.
//
//   label->SetText("<color=#ff5a00>" + PeersText(name) + "</color> " + PeersText(message));
//
// Whoever shortens the text does so before; whoever wants smaller emoji replaces "<size=2.4em>" after.
#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string PeersText(std::string_view text);

} // namespace engine
