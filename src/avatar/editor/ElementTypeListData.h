// ElementTypeListData: a tab of the avatar editor's strip: a kind of things to choose.
#pragma once

#include "avatar/body/Slots.h"
#include "avatar/record/MouldReplies.h"

class ElementTypeListData final : public Record {
    DESCRIBED(ElementTypeListData)

    Text icon; // a sprite's name if it comes with the client, else a picture's address
    VantaClient::ECustomStyple type{};
    int typeid_ = 0; // its kind: a ClothType for garments
    Text typeName;
    bool isLocal = false;
    bool isCustom = false, isColor = false; // whether it can be shaped, and coloured
    Text type_third_id = "";                // only this part of the kind; "" is all of it
    Shared<VantaClient::UserElementSubTypeData> elementdata; // of kinds that the server names

    // A part of a kind of clothes.
    static Shared<ElementTypeListData> Part(const Shared<ElementTypeListData>& kind,
                                            const std::string& third_id);
};
