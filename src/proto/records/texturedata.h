// texturedata: another surface that users can give a part of their furniture.
#pragma once

class texturedata : public Record {
    DESCRIBED(texturedata)

    static constexpr const char* TakeOff = "-1"; // the id of none at all
    Text id, mapping_id, mapping_type_id, mapping_icon;
    Text mapping_url;                   // the name of its material
    Text mapping_jb, mapping_jb_origin; // coins, and before the discount
    Text mapping_zs, mapping_zs_origin; // diamonds
    int haved = 0;                      // 1: the user owns it
};
