// ShowAvatar: makes avatars that only the keys of a show move.
//
//   ShowAvatar::Make("Studio/P1", look, {this, &Studio::OnAvatar});
#pragma once

#include "avatar/body/CustomRoleCreater.h"

class ShowAvatar {
public:
    // `look` is the JSON of a SaveData; `done` gets none when it can't be had. Another one for the same `sign` takes
    // its place, and CustomManager::ClearLoadingPlayer stops it: then nobody hears of it.
    static void Make(const std::string& sign, const std::string& look,
                     const Callback<Ref<Node>>& done,
                     const VantaClient::RoleBuild& build = {.showload = true});
    static void Hold(const Ref<Node>& avatar); // it stands still from now on
    static void Place(const Ref<Node>& avatar, const Ref<Node>& place);
};
