/*
 * Describes the kinds of reward and turns them into one list for display. GetRewardThingDatas
 * copies the four typed lists into RewardThingData, and IsNotEmpty relies on it when there are no
 * coins or diamonds.
 */
#include "proto/records/RewardData.h"

DESCRIBE(RewardElementData, Record,
         FIELDS(element_id, element_type_id, element_sub_type_id, element_third_type_id,
                element_name, element_desc, element_icon, element_count, model_id, model_prefab))
DESCRIBE(RewardItemData, Record,
         FIELDS(item_id, item_type, item_name, item_icon, item_desc, item_count))
DESCRIBE(RewardGiftData, Record, FIELDS(gifts_id, gifts_name, gifts_icon, gifts_desc, gifts_count))
DESCRIBE(RewardPetData, Record, FIELDS(pets_id, pets_name, pets_icon, pets_desc, pets_count))
DESCRIBE(RewardThingData, Record, FIELDS(id, name, icon, desc, count))
DESCRIBE(RewardData, Record,
         FIELDS(reward_jb, reward_zs, reward_element, reward_item, reward_gifts, reward_pets))

List<Shared<RewardThingData>> RewardData::GetRewardThingDatas() const {
    auto things = List<Shared<RewardThingData>>::Empty();
    auto add = [&](const auto& all, auto... fields) {
        // Null entries are skipped, so the result can be shorter than the lists together.
        for (const auto& one : all)
            if (one)
                things.push_back(Create<RewardThingData>((*one).*fields...));
    };
    using E = RewardElementData;
    using I = RewardItemData;
    using G = RewardGiftData;
    using P = RewardPetData;
    // The members must come in the order of RewardThingData's constructor: id, name, icon, desc,
    // count. All are texts, so a swapped pair would still compile.
    add(reward_element, &E::element_id, &E::element_name, &E::element_icon, &E::element_desc,
        &E::element_count);
    add(reward_item, &I::item_id, &I::item_name, &I::item_icon, &I::item_desc, &I::item_count);
    add(reward_gifts, &G::gifts_id, &G::gifts_name, &G::gifts_icon, &G::gifts_desc,
        &G::gifts_count);
    add(reward_pets, &P::pets_id, &P::pets_name, &P::pets_icon, &P::pets_desc, &P::pets_count);
    // Elements come first, then items, gifts and pets: two elements, one of them null, and one pet
    // give two things.
    return things;
}
