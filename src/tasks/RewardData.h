// RewardData: what the server has granted the user, for showing it: coins and diamonds are on the
// account already.
#pragma once

// Something of the catalogue, such as clothes or a vehicle.
class RewardElementData : public Record {
    DESCRIBED(RewardElementData)

    Text element_id, element_type_id, element_sub_type_id, element_third_type_id;
    Text element_name, element_desc, element_icon, element_count;
    Text model_id, model_prefab;
};

class RewardItemData : public Record {
    DESCRIBED(RewardItemData)

    Text item_id, item_type, item_name, item_icon, item_desc, item_count;
};

class RewardGiftData : public Record {
    DESCRIBED(RewardGiftData)

    Text gifts_id, gifts_name, gifts_icon, gifts_desc, gifts_count;
};

class RewardPetData : public Record {
    DESCRIBED(RewardPetData)

    Text pets_id, pets_name, pets_icon, pets_desc, pets_count;
};

class RewardData : public Record {
    DESCRIBED(RewardData)

    int reward_jb = 0; // coins
    int reward_zs = 0; // diamonds
    List<Shared<RewardElementData>> reward_element;
    List<Shared<RewardItemData>> reward_item;
    List<Shared<RewardGiftData>> reward_gifts;
    List<Shared<RewardPetData>> reward_pets;
};
