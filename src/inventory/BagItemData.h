// BagItemData: so many of a thing, which scenes give, take and ask for.
#pragma once

class BagItemData final : public Record {
    DESCRIBED(BagItemData)
    int bag_type_id = 0;
    Text id = "";
    int num = 0;
    int enough = 0; // 1 in a reply: the user has as many

    // As servers take it, in a list.
    static std::string Write(int bagTypeId, const std::string& id, int num);
};
