// RoleCreateDataModel: what has been chosen for the character that is being made. It stays when the server
// can't take it, and for the next one.
#pragma once

#include "config/account/Gender.h"
#include "ui/mvc/BaseModel.h"

class RoleCreateDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(RoleCreateDataModel)

    static Ref<RoleCreateDataModel> Instance();

    std::string mould_id;             // of the look
    int mould_gender = Gender::Woman; // its body
    int gender = Gender::Woman;       // of the user
    std::string nick_name;
    std::string birth; // "2001-03-09"
    int age = 0;
    std::string interest; // ids of tags, with commas
    std::string avatar;   // the head picture
};
