// ElementModule: the avatar that the user has now, and what is known of the catalogue.
#pragma once

#include "avatar/record/UserMouldCustomData.h"

namespace VantaClient {

class ElementModule final : public Object {
    DESCRIBED(ElementModule)

    static Ref<ElementModule> Instance();

    Text CurMouldId = ""; // of the avatar that the user wears; "" until there is one
    Shared<UserMouldCustomData> CustomData;
    Map<std::string, Shared<UserClothElementData>> ClothDic; // by element id
};

} // namespace VantaClient
