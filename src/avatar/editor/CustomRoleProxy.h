// CustomRoleProxy: fetches looks that the server keeps, for the avatar editor.
#pragma once

#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class CustomRoleProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(CustomRoleProxy)

    // It is ElementModule's CustomData then. Nobody is called when there is no such look.
    static void UserMouldData(const std::string& mould_id, const Callback<>& completeCb);
};

class CustomRoleModel final : public brask::uikit::BaseModel {
    DESCRIBED(CustomRoleModel)

    Text mUserName = "";
};

// What UICharacterController would ask by itself goes through the avatar's own requests.
class UICharacterProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(UICharacterProxy)
};
