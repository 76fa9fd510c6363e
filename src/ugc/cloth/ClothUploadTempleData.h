// ClothUploadTempleData: what somebody wants to do with the garment that they have painted.
#pragma once

class ClothUploadTempleData final : public Record {
    DESCRIBED(ClothUploadTempleData)
    int is_cell = 0;                    // 1: it is for sale
    int element_jb = 0, element_zs = 0; // the price in coins, or in diamonds
    int sell_num = 1;                   // how many are sold
    int style_id = -1;
    std::string tag_id; // with commas
};
