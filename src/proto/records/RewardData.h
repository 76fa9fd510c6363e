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

// Any of them, as pages list them.
class RewardThingData : public Record {
    DESCRIBED(RewardThingData)
    RewardThingData() = default;
    RewardThingData(Text id, Text name, Text icon, Text desc, Text count)
        : id(std::move(id)), name(std::move(name)), icon(std::move(icon)), desc(std::move(desc)),
          count(std::move(count)) {}

    Text id, name, icon, desc, count;
};

class RewardData : public Record {
    DESCRIBED(RewardData)

    int reward_jb = 0; // coins
    int reward_zs = 0; // diamonds
    List<Shared<RewardElementData>> reward_element;
    List<Shared<RewardItemData>> reward_item;
    List<Shared<RewardGiftData>> reward_gifts;
    List<Shared<RewardPetData>> reward_pets;

    List<Shared<RewardThingData>> GetRewardThingDatas() const; // all but the money
    bool IsValueReward() const { return reward_jb != 0 || reward_zs != 0; }
    bool IsNotEmpty() const { return IsValueReward() || !GetRewardThingDatas().empty(); }
};
