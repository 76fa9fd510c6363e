// UserClothElementData: a piece of the catalogue that avatars wear: clothes, hair, make-up.
#pragma once

namespace VantaClient {

class UserClothElementData : public Record {
    DESCRIBED(UserClothElementData)

    Text element_id, element_name, element_level, element_transshape, element_desc;
    Text element_type_id, element_sub_type_id, element_third_type_id;
    Text model_id, model_name, model_icon;
    Text model_prefab;       // the model that is worn
    Text model_mapping;      // its texture
    Text model_mapping_json; // how it is painted
    Text element_status, element_status_name;
    int haved = 0; // 1: the user owns it
    int isnew = 0;
    int useable = 0;
    Text model_mask; // what of the body it hides
    Text goods_id;
    Text element_jb, element_zs; // the price in coins and diamonds
    Text element_gender;         // see Gender.h
    Text element_adv;            // "0", unless it is had by watching an advertisement
    Text model_action;
};

} // namespace VantaClient
