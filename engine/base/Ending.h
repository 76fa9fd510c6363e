// Ending: whether the whole world ends just now. What an ending object would tidy up elsewhere may have gone before it.
#pragma once

namespace engine {

bool IsEverythingEnding();

} // namespace engine
