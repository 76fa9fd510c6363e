// What the API tells of goods.
#include "engine/data/Checksum.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

// Clothes are type "4" and all else is "3"; the slot goes out as both the sub type and the third
// type.
static Json Element(const Goods& goods, const Account& user) {
    constexpr const char* worn = "4";
    // A thing with a model but no model id gets its element by its id instead, as its own fields
    // would leave model_id empty.
    if (goods.kind == Goods::Thing && !goods.model.empty() && goods.modelId.empty())
        return ElementOf(goods.id, user);
    return Json::Object({{"element_id", goods.id},
                         {"element_name", goods.name},
                         {"element_type_id", goods.kind == Goods::Cloth ? worn : "3"},
                         {"element_sub_type_id", ToText(goods.slot)},
                         {"element_third_type_id", ToText(goods.slot)},
                         {"element_gender", ToText(goods.gender)},
                         {"model_id", goods.modelId},
                         {"model_name", goods.name},
                         {"model_icon", goods.icon},
                         {"model_prefab", goods.model},
                         {"model_mapping", goods.mapping}});
}

// Hair is a part of the face.
static Json FaceOf(const Goods& goods) {
    constexpr const char* hair = "1";
    // The prefab has the type in front: the model "bob" becomes "1:bob".
    return Json::Object({{"face_id", goods.id},
                         {"face_name", goods.name},
                         {"face_icon", goods.icon},
                         {"face_prefab", Format("{0}:{1}", hair, goods.model)},
                         {"face_type_id", hair}});
}

static Json MakerOf(const Goods& goods) {
    // MakerId gives "" for the shop's own goods. When no account is found, the reply still gets a
    // maker, named Shop and with an empty id.
    auto maker = Accounts::ById(goods.MakerId());
    return maker ? Accounts::About(*maker, {})
                 : Json::Object({{"user_id", ""}, {"nickname", "Shop"}, {"avatar", ""}});
}

Json AboutGoods(const Goods& goods, const Account& user) {
    auto price = goods.PriceFor(user);
    // Drawn from the id, so it is the same at each request, and below 200. Painted garments start
    // at 0, so their buy_num is just what was sold. With a seed of 120 and 3 sold, buy_num is 123,
    // and a scene's zan_num is 60.
    int seed = goods.painterId.empty() ? int(engine::Checksum(goods.id) % 200) : 0;
    Json banner = Json::Array();
    for (const std::string& picture : goods.banner)
        banner.Append(picture);
    bool isWished = false;
    for (const Json& wish : user.kept["wishes"].Items())
        isWished |= wish["goods_id"].AsText() == goods.id;
    // The origin is the price before any discount: 200 coins, once 260, at 10 percent off give
    // "180" and "260"; without an earlier price the origin is "200". For goods that one can have
    // several of, haved stays 0 while goods_num counts them. The -1 of Left, for no limit, goes
    // out as 0.
    Json about =
        Json::Object({{"goods_id", goods.id},
                      {"goods_name", goods.name},
                      {"goods_icon", goods.icon},
                      {"goods_desc", goods.about},
                      {"goods_source", MakerOf(goods)["nickname"]},
                      {"goods_jb", ToText(price.coins)},
                      {"goods_jb_origin", ToText(std::max(goods.coins, goods.coinsOnce))},
                      {"goods_zs", ToText(price.diamonds)},
                      {"goods_zs_origin", ToText(std::max(goods.diamonds, goods.diamondsOnce))},
                      {"goods_adv", goods.isForAdvert ? "1" : "0"},
                      {"goods_stackable", goods.isSeveral ? "1" : "0"},
                      {"goods_num", CountOwned(user, goods.id)},
                      {"haved", int(!goods.isSeveral && CountOwned(user, goods.id) > 0)},
                      {"wish", int(isWished)},
                      {"buy_num", seed + goods.Sold()},
                      {"goods_banner", banner},
                      {"goods_type_id", ToText(int(goods.kind))},
                      {"goods_sub_type_id", ToText(goods.tab)},
                      {"master", MakerOf(goods)},
                      {"goods_camera", ""},
                      {"goods_gender", ToText(goods.gender)},
                      {"goods_level", ToText(goods.level)},
                      {"goods_sell_edate", goods.SoldUntil()},
                      {"left_num", std::max(0, goods.Left())},
                      {"goods_discount_vip", HasVip(user) ? goods.vip : 0}});
    // Hair gets a face, clothes and things an element. The last branch also asks for the room, so
    // a scene whose room isn't found is told without scene_id, zan_num and scene.
    if (goods.kind == Goods::Face)
        about.Set("face", FaceOf(goods));
    else if (goods.kind != Goods::Scene)
        about.Set("element", Element(goods, user));
    else if (const Shared<Room> room = RoomOf(goods))
        about.Set("scene_id", goods.sceneId)
            .Set("zan_num", seed / 2)
            .Set("scene", Json::Object({{"scene_id", goods.sceneId}, {"room_id", room->room_id}}));
    return about;
}

Json AboutRack(const Goods& goods, const Account& user) {
    auto price = goods.PriceFor(user);
    // The element with price and ownership on top. Unlike in AboutGoods, haved is also 1 for goods
    // that one can have several of.
    Json about = Element(goods, user);
    return about.Set("element_jb", ToText(price.coins))
        .Set("element_zs", ToText(price.diamonds))
        .Set("element_adv", goods.isForAdvert ? "1" : "0")
        .Set("goods_id", goods.id)
        .Set("haved", int(CountOwned(user, goods.id) > 0));
}

// Clients offer to drive what is a vehicle.
static std::string SubTypeOf(const Goods& goods) {
    // Vehicles are known by their place in the bag, and their slot isn't sent.
    return goods.bagType == InBag::Vehicles ? "9" : ToText(goods.slot);
}

Json RewardOf(const GoodsLines& all) {
    Json elements = Json::Array();
    // One element for each line, with its number inside: two of a thing are one element with the
    // count "2". The pointers must not be null.
    for (const auto& [goods, number] : all)
        elements.Append(Json::Object({{"element_id", goods->id},
                                      {"element_type_id", goods->kind == Goods::Cloth ? "4" : "3"},
                                      {"element_sub_type_id", SubTypeOf(*goods)},
                                      {"element_name", goods->name},
                                      {"element_desc", goods->about},
                                      {"element_icon", goods->icon},
                                      {"element_count", ToText(number)},
                                      {"model_id", goods->modelId},
                                      {"model_prefab", goods->model}}));
    // Coins and diamonds are 0, since the lines hold only goods.
    return Json::Object({{"reward_jb", 0}, {"reward_zs", 0}, {"reward_element", elements}});
}
