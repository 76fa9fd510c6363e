// AvatarOf: the avatar of anybody in the room, also the user's own. None while it is being built.
#pragma once

#include "player/RoleBase.h"

Ref<RoleBase> AvatarOf(const std::string& userId);
