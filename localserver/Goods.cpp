/*
 * Builds the shop's list once from goods.yaml, the furniture and the scenes. All puts the garments
 * that people painted at its end, anew whenever their number has changed; Find looks there first
 * and then among models. Prices, stock and makers are worked out on each call, from the account,
 * the clock and World. What somebody bought is in their kept data, to which CountOwned adds what
 * is given to everybody and what they wear.
 */
#include "localserver/Goods.h"

#include "engine/data/Yaml.h"
#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Manners.h"
#include "localserver/World.h"

using engine::Yaml;

static const Yaml& File() {
    static const Yaml file = Answers::File("goods.yaml");
    return file;
}

// As people read it whose client is in Chinese.
static std::string InChinese(const std::string& name) {
    static const Json names = [] {
        auto text = engine::Files::Read(engine::Files::ContentFolder() + "/languages/zh.json");
        auto file = text ? Json::Parse(*text) : engine::Failure(text.error());
        // Names can't be told without the file, so this throws; a static whose initializer throws
        // is tried again at the next call.
        if (!file)
            throw Error(file.error());
        return *file;
    }();
    return names[name].AsText();
}

// Dear things are rare.
static int LevelOf(const Goods& goods) {
    // A diamond weighs 20 coins: 300 coins and 10 diamonds make 500, which is level 2. From 1000
    // on the level is 4.
    return std::clamp((goods.coins + goods.diamonds * 20) / 250, 0, 4);
}

static Goods Read(const std::string& id, const Yaml& about, Goods::Kind kind) {
    auto text = [&](const char* key) { return about[key].AsText(); };
    auto number = [&](const char* key) { return engine::ToInt(about[key].AsText()); };
    Goods goods;
    goods.id = id;
    goods.name = text("name");
    goods.icon = about.Has("icon") ? text("icon") : "clothes/" + id + ".png";
    goods.about = text("about");
    goods.maker = text("maker");
    goods.kind = kind;
    goods.coins = number("coins");
    goods.diamonds = number("diamonds");
    goods.gender = text("for") == "him" ? 1 : text("for") == "her" ? 2 : 0;
    goods.slot = number("slot");
    goods.vip = number("vip");
    goods.stock = number("left");
    goods.hours = number("hours");
    goods.isForAdvert = about.Has("advert");
    goods.isSeveral = about.Has("several");
    goods.bagType = number("bag");
    goods.isGiven = about.Has("given");
    goods.isShown = text("shop") != "no" && !goods.isForAdvert;
    for (const Yaml& other : about["with"].Items())
        goods.with.push_back(other.AsText());
    // Clothes and hair use their id as the model unless the file names one; a thing has none then.
    goods.model = about.Has("model") ? text("model") : kind == Goods::Thing ? "" : id;
    goods.mapping = text("mapping");
    goods.modelId = text("model_id");
    return goods;
}

// Rooms that the makers sell; whoever buys one gets a copy.
static std::vector<Goods> Scenes() {
    std::vector<Goods> scenes;
    const Json file = Answers::Read("scene/sceneUgcSystem").value();
    for (const Json& scene : file["scene_list"]["list"].Items()) {
        Goods goods;
        goods.id = scene["goods_id"].AsText();
        goods.name = scene["goods_name"].AsText();
        goods.icon = scene["goods_icon"].AsText();
        goods.kind = Goods::Scene;
        goods.tab = 1;
        goods.tabName = "Rooms";
        goods.coins = scene["goods_jb"].AsInt();
        goods.diamonds = scene["goods_zs"].AsInt();
        goods.coinsOnce = scene["goods_jb_origin"].AsInt();
        goods.diamondsOnce = scene["goods_zs_origin"].AsInt();
        goods.isSeveral = true;
        goods.sceneId = scene["scene_id"].AsText();
        for (const Json& picture : scene["goods_banner"].Items())
            goods.banner.push_back(picture.AsText());
        scenes.push_back(goods);
    }
    return scenes;
}

static void SellForDiamonds(Goods& goods) {
    constexpr int coins = 20; // for one
    // std::exchange empties the coins as they are read, so nothing is charged in both. 500 coins
    // and 10 diamonds become 35 diamonds.
    goods.diamonds += std::exchange(goods.coins, 0) / coins;
    goods.diamondsOnce += std::exchange(goods.coinsOnce, 0) / coins;
}

const std::vector<Goods>& Goods::All() {
    static std::vector<Goods> all = [] {
        std::vector<Goods> goods;
        std::map<Kind, int> tabs;
        static const std::pair<const char*, Kind> kinds[] = {
            {"Clothes", Cloth}, {"Hair", Face}, {"Things", Thing}};
        for (const auto& [section, kind] : kinds)
            for (const auto& [tab, pieces] : File()[section].Members()) {
                ++tabs[kind];
                for (const auto& [id, about] : pieces.Members()) {
                    goods.push_back(Read(id, about, kind));
                    goods.back().tab = tabs[kind];
                    goods.back().tabName = tab;
                }
            }
        for (Goods piece : FurnitureForSale()) {
            // Furniture follows the tabs of things: after 3 of those, its tab 1 becomes 4.
            piece.tab += tabs[Thing];
            goods.push_back(piece);
        }
        for (const Goods& scene : Scenes())
            goods.push_back(scene);
        for (Goods& one : goods) {
            // Before the prices change: 259 coins are level 1, but as 12 diamonds they would weigh
            // 240 and be level 0.
            one.level = LevelOf(one);
            one.chinese = InChinese(one.name) + " " + File()["kinds"][one.tabName].AsText();
            if (Manners::AreStrange())
                SellForDiamonds(one);
        }
        return goods;
    }();
    // Taken at the first call, when no painted garments are in the list yet; whatever lies beyond
    // it is painted.
    static const std::size_t ofShop = all.size();
    if (all.size() - ofShop != World::Get().garments.size()) { // people have painted more since
        // Pointers into the list, such as those from Find, may not outlast this. PaintedGarments
        // has to give one for each garment, or the sizes never match and each call builds them
        // again.
        all.resize(ofShop);
        for (const Goods& painted : PaintedGarments(all))
            all.push_back(painted);
    }
    return all;
}

const Goods* Goods::Find(const std::string& id) {
    auto found = std::ranges::find(All(), id, &Goods::id);
    return found == All().end() ? ModelAsGoods(id) : &*found;
}

Shared<Room> RoomOf(const Goods& goods) { return World::RoomOfScene(goods.sceneId); }

// -- For whom, and for how much --------------------------------------------------------------------------------

bool HasVip(const Account& user) {
    constexpr int ever = -1;
    int end = user.user_base["vip_etime"].AsInt();
    return user.user_base["vip_level"].AsInt() > 0 && (end == ever || end >= Now());
}

Goods::Price Goods::PriceFor(const Account& user) const {
    // The percentage is long long, so the product is too and doesn't overflow an int. 250 coins at
    // 15 percent off are 21250 / 100, so 212: fractions are dropped.
    long long percent = HasVip(user) ? 100 - vip : 100;
    return {coins * percent / 100, diamonds * percent / 100};
}

bool Goods::Fits(const Account& user) const {
    return gender == 0 || gender == user.user_mould["mould_gender"].AsInt(2);
}

int Goods::Sold() const {
    const int* sold = World::Get().sold.Get(id);
    return sold ? *sold : 0;
}

// -1 tells a stock without a limit from one that is sold out, which gives 0.
int Goods::Left() const { return stock == 0 ? -1 : std::max(0, stock - Sold()); }

int Goods::SoldUntil() const {
    int period = hours * 3600;
    // The end of the current period: with 2 hours, so a period of 7200, the time 10000 gives (1 +
    // 1) * 7200 = 14400.
    return period == 0 ? 0 : (Now() / period + 1) * period;
}

// Scenes belong to who has their room.
std::string Goods::MakerId() const {
    if (!painterId.empty())
        return painterId;
    if (kind == Scene) {
        const Shared<Room> room = RoomOf(*this);
        return room ? std::string(room->user_id) : "";
    }
    auto person = maker.empty() ? nullptr : Accounts::ByName(maker);
    return person ? person->Id() : "";
}

// -- Who has what ------------------------------------------------------------------------------------------------

constexpr const char* Bought = "bought"; // how many, by their ids

int CountOwned(const Account& user, const std::string& id) {
    const Goods* goods = Goods::Find(id);
    int count = user.kept[Bought][id].AsInt() + int(goods && goods->isGiven);
    // Worn pieces count only when nothing else does, so a bought garment isn't counted twice while
    // it is on.
    for (const Json& piece : user.user_mould["element_data"].Items())
        if (count == 0 && piece["element_id"].AsText() == id)
            return 1;
    return count;
}

void KeepWorn(Account& user) {
    Json bought = user.kept[Bought].IsObject() ? user.kept[Bought] : Json::Object();
    // A count of 1 may come from wearing alone, and writing it down makes it last. Higher counts
    // are left, as 1 would lower them.
    for (const Json& piece : user.user_mould["element_data"].Items())
        if (const std::string id = piece["element_id"].AsText(); CountOwned(user, id) == 1)
            bought.Set(id, 1);
    user.kept.Set(Bought, bought);
}

void Own(Account& user, const Goods& goods, int number) {
    Json bought = user.kept[Bought].IsObject() ? user.kept[Bought] : Json::Object();
    user.kept.Set(Bought, bought.Set(goods.id, bought[goods.id].AsInt() + number));
    constexpr int isUsedUp = 1, lasts = 2;
    const Json thing = Json::Object(
        {{"bag_type", goods.bagType},
         {"item_id", goods.modelId},
         {"item_name", goods.name},
         {"item_icon", goods.icon},
         {"item_desc", goods.about},
         {"item_count_type", goods.isSeveral ? isUsedUp : lasts},
         {"elementData",
          Json::Object({{"model_id", goods.modelId}, {"model_prefab", goods.model}})}});
    // Each piece is put into the bag by itself: 3 of a thing are 3 calls. With a bagType of 0 none
    // is, though the count above still rises.
    for (int i = 0; goods.bagType != 0 && i < number; ++i)
        PutIntoBag(user, thing);
}
