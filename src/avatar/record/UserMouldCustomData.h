// UserMouldCustomData: how an avatar looks, as the API keeps it.
#pragma once

#include "avatar/record/UserClothElementData.h"

namespace VantaClient {

class UserMouldCustomData : public Record {
    DESCRIBED(UserMouldCustomData)

    int mould_gender = 0;                            // 1 male, 2 female
    Text mould_face, mould_body;                     // as the editor chose them
    Text mould_wear;                                 // JSON of the whole look
    List<Shared<UserClothElementData>> element_data; // what it wears
};

} // namespace VantaClient
