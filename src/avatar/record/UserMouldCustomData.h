// UserMouldCustomData: how an avatar looks, as the API keeps it.
#pragma once

#include "config/account/Gender.h"
#include "proto/records/UserClothElementData.h"

namespace VantaClient {

class UserMouldCustomData : public Record {
    DESCRIBED(UserMouldCustomData)

    int mould_gender = Gender::Both;
    Text mould_face, mould_body;                     // as the editor chose them
    Text mould_wear;                                 // JSON of the whole look
    List<Shared<UserClothElementData>> element_data; // what it wears
};

} // namespace VantaClient
