// Ending: whether the whole world ends just now, or the program. What an ending object would tidy up elsewhere may have
// gone before it.
#pragma once

namespace engine {

bool IsEverythingEnding();
void TellProgramEnds(); // the last thing that it does

} // namespace engine
