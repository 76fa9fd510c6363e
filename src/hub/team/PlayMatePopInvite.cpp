#include "hub/team/PlayMatePopInvite.h"

DESCRIBE(PlayMatePopInvite, Record,
         FIELDS(TeamId, RoomId, RoomType, SceneId, SceneName, SceneIcon, userNickName, num, numMax))
