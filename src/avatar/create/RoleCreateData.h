// RoleCreateData: opens character creation; sent with Open_RoleCreateView.
#pragma once

struct RoleCreateData final : Record {
    bool isFirst = true; // a new user's own character, and not another one for later
    Callback<> OnBack;   // the user has left it without one
};
