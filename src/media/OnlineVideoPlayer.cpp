#include "media/OnlineVideoPlayer.h"

DESCRIBE(OnlineVideoPlayer, Behaviour)

bool OnlineVideoPlayer::IsPauseRequested() const { return NotYetBuilt(); }
