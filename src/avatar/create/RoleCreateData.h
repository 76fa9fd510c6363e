// RoleCreateData: opens character creation; sent with Open_RoleCreateView.
#pragma once

#include "avatar/create/RoleCreateProxy.h"

struct RoleCreateData final : Record {
    bool isFirst = true; // a new user's own character, and not one more look of an old one
    Callback<Shared<MouldSystemCopyData>> OnCreateComplete; // gets that look
    Callback<> OnBack;                                      // the user has left it without one
};
