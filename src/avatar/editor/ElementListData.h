// ElementListData: one thing to choose in the avatar editor's lists: a garment, a part of a face, a suit, a
// background or a pose.
#pragma once

#include "avatar/record/MouldReplies.h"

namespace VantaClient {
enum class ECustomStyple;
}

class ElementListData final : public Record {
    DESCRIBED(ElementListData)

    int id = 0;
    int typeid_ = 0; // its kind: a ClothType for garments
    Text element_name, element_icon;
    bool isCustom = false;
    VantaClient::ECustomStyple type{};
    Text prefab_name;
    Text extradata = ""; // an expression, as ExpressionManager reads it
    Text element_id;
    bool isLocal = false; // the icon comes with the client
    Shared<VantaClient::UserClothElementData> elementdata;
    Shared<VantaClient::UserMouldImageData> moulddata;
    Shared<VantaClient::UserFaceData> facedata;
    int actionType = 0;
    bool isSelect = false;
    Text goods_id = ""; // the shop's; "" when it isn't sold
    bool haved = false;
    Text element_jb, element_zs, element_adv; // prices
};
