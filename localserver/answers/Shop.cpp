// The shop: its titles and rows, lists to leaf through, search and sift. What there is stands in goods.yaml; single
// goods are in Wares.cpp, and Buying.cpp sells them.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

// Answers the shop's questions by walking through all goods each time, and keeps nothing between
// them. This table decides which kinds appear as titles and in which order. The tabs below them
// are not written down anywhere here but gathered from the goods, for the first page, the tab
// lists and the choices for sifting alike. A list of goods is filtered by the question and the
// sift, sorted, and only then cut into pages. The ids in the sift are those that ListConditions
// hands out.
static const std::pair<Goods::Kind, const char*> titles[] = {{Goods::Cloth, "Clothes"},
                                                             {Goods::Thing, "Things"},
                                                             {Goods::Scene, "Rooms"},
                                                             {Goods::Face, "Hair"}};

// What is special, and some more.
static bool IsRecommended(const Goods& goods) {
    // The length of the name picks the extra ones, so the choice stays the same with each request:
    // "Lamp" with 4 letters is in, "Chair" with 5 needs another reason.
    return goods.vip || goods.stock || goods.hours || !goods.with.empty() ||
           engine::ToLower(goods.name).size() % 4 == 0;
}

static Json ListTitles(const Question&) {
    Json list = Json::Array();
    for (const auto& [kind, name] : titles)
        for (const Goods& goods : Goods::All())
            if (goods.kind == kind) { // the picture of the first one stands for all
                // The number of the kind serves as the id of the title and of the type. A kind
                // without goods gets no title.
                list.Append(Json::Object({{"title_id", ToText(int(kind))},
                                          {"title_name", name},
                                          {"title_icon", goods.icon},
                                          {"goods_type_id", ToText(int(kind))}}));
                break;
            }
    return Json::Object({{"title_list", list}});
}

// Unlike ListTitles, this names the kinds that have no goods too.
static Json ListKinds(const Question&) {
    Json list = Json::Array();
    for (const auto& [kind, name] : titles)
        list.Append(
            Json::Object({{"goods_type_id", ToText(int(kind))}, {"goods_type_name", name}}));
    return Json::Object({{"tab_type", list}});
}

// The second-level kinds of one kind, or of all with 0.
static std::vector<Json> Tabs(int wanted, bool isRecommended) {
    std::vector<Json> tabs;
    // Holds kind and tab together, as two kinds may use the same tab number. Adding to it must
    // stay the last test below: otherwise goods that are hidden or not recommended would use up
    // the tab, and it would be missing from the list.
    std::set<std::pair<int, int>> known;
    for (const auto& [kind, title] : titles)
        for (const Goods& goods : Goods::All())
            if (goods.kind == kind && goods.isShown && (wanted == 0 || wanted == kind) &&
                (!isRecommended || IsRecommended(goods)) && known.emplace(kind, goods.tab).second)
                tabs.push_back(Json::Object({{"goods_sub_type_id", ToText(goods.tab)},
                                             {"goods_type_id", ToText(int(kind))},
                                             {"goods_type_name", title},
                                             {"goods_sub_type_name", goods.tabName},
                                             {"goods_recommend", isRecommended ? "1" : "0"},
                                             {"goods_source", "1"}}));
    return tabs;
}

static Json ListTabs(const Question& question) {
    Json list = Json::Array();
    for (const Json& tab : Tabs(engine::ToInt(question["type_id"]), false))
        list.Append(tab);
    return Json::Object({{"tab_list", list}, {"activity", Json::Array()}});
}

// The rows of the first page: a few recommended ones, and then those of each title.
static Json ListRows(const Question&) {
    Json list = Json::Array();
    // Only tabs numbered up to 2 get a recommended row. The same tab can come again further down,
    // then with goods_recommend "0".
    for (const Json& tab : Tabs(0, true))
        if (tab["goods_sub_type_id"].AsInt() <= 2)
            list.Append(tab);
    for (const Json& tab : Tabs(0, false))
        list.Append(tab);
    return Json::Object({{"tab_list", list}, {"activity", Json::Array({AboutOffer()})}});
}

// -- Lists -----------------------------------------------------------------------------------------------------

static bool Matches(const Goods& goods, const std::string& text) {
    // The text must already be in lower case, since only the side of the goods is changed here. An
    // empty text matches everything.
    return engine::ToLower(goods.name + " " + goods.tabName + " " + goods.chinese).contains(text);
}

// The numbers are the order_id values that ListConditions counts out, so both must keep the same
// sequence.
enum Order { Newest = 1, Cheapest, Dearest, Favourite };
// Likewise tied to the money_id values, with coins as 1.
enum Currency { Coins = 1, Diamonds };
// Region n goes from entry n - 1 up to, but not including, entry n. A price of 200 is thus in
// region 2, and 1000 in region 4.
constexpr int regions[] = {0, 200, 500, 1000, 1'000'000'000}; // prices, from region 1

// Tells whether goods meet all the chosen conditions at once. An id of 0 for gender, type or tab
// sets no condition, and goods of gender 0 suit everybody.
static bool IsSifted(const Goods& goods, const Json& sift) {
    int money = sift["money_type"]["money_id"].AsInt(),
        region = sift["money_region"]["region_id"].AsInt(),
        gender = sift["gender"]["gender_id"].AsInt(), price = goods.coins + goods.diamonds;
    const Json& kind = sift["goods_types"];
    int type = kind["goods_type_id"].AsInt(), tab = kind["goods_sub_type_id"].AsInt();
    // With five limits there are regions 1 to 4, and any other number lets all prices through. A
    // price of 500 fails region 2, as it is not below 500, and passes region 3.
    bool isInRegion = region < 1 || region >= int(std::size(regions)) ||
                      (price >= regions[region - 1] && price < regions[region]);
    return isInRegion && (money != Coins || goods.coins > 0) &&
           (money != Diamonds || goods.diamonds > 0) &&
           (gender == 0 || goods.gender == 0 || goods.gender == gender) &&
           (type == 0 || type == goods.kind) && (tab == 0 || tab == goods.tab);
}

static std::vector<const Goods*> Sorted(std::vector<const Goods*> list, int order) {
    // For sorting, a diamond weighs as much as ten coins: 30 diamonds count as 300 and come above
    // 250 coins. The price regions in IsSifted add both amounts without this weight.
    auto price = [](const Goods* goods) { return goods->coins + goods->diamonds * 10; };
    // The goods have no date here: those further down in the list count as newer. An order outside
    // the four leaves the list as it came.
    if (order == Newest)
        std::ranges::reverse(list);
    // The negative price turns "greatest first" into cheapest first: -100 is greater than -300.
    if (order == Cheapest)
        return GreatestFirst(list, [&](const Goods* goods) { return -price(goods); });
    if (order == Dearest)
        return GreatestFirst(list, price);
    if (order == Favourite)
        return GreatestFirst(list, [](const Goods* goods) { return goods->Sold(); });
    return list;
}

static Json ListGoods(const Question& question) {
    const Account& user = *question.account;
    // A sift that is missing or does not parse becomes a null Json, so the list is still answered.
    const Json sift = Json::Parse(question["sift"]).value_or(Json());
    // Lower case is what Matches expects, and the trimming keeps stray spaces around the words
    // from spoiling the search.
    const std::string text = engine::ToLower(std::string(engine::Trim(question["goods_name"])));
    int kind = engine::ToInt(question["type_id"]), tab = engine::ToInt(question["sub_type_id"]);
    // Points into the list of all goods, so that sorting moves no goods. Below, 0 or less for kind
    // or tab means all of them, and goods with exactly 0 left are dropped.
    std::vector<const Goods*> found;
    for (const Goods& goods : Goods::All())
        if (goods.isShown && goods.Left() != 0 && (kind <= 0 || kind == goods.kind) &&
            (tab <= 0 || tab == goods.tab) &&
            (question["recommend"] != "1" || IsRecommended(goods)) && Matches(goods, text) &&
            IsSifted(goods, sift))
            found.push_back(&goods);
    // Sorts twice: first by the chosen order, then with the goods that fit the user in front. The
    // chosen order survives among equals only as long as GreatestFirst keeps equal ones in their
    // sequence.
    found = GreatestFirst(Sorted(found, sift["order_type"]["order_id"].AsInt()),
                          [&](const Goods* goods) { return goods->Fits(user); });
    // Page gets the full count and a function, so it can ask for the description of goods by their
    // place in the sorted list.
    return Json::Object({{"goods_list", Page(question, int(found.size()),
                                             [&](int i) { return AboutGoods(*found[i], user); })}});
}

// One of each kind.
static Json Recommend(const Question& question) {
    constexpr std::size_t most = 12;
    Json list = Json::Array();
    // A kind here is the pair of type and tab, and the first suitable goods stand for it. The pair
    // is added in the last test, so goods that do not fit the user leave the place to later ones.
    std::set<std::pair<int, int>> kinds;
    for (const Goods& goods : Goods::All())
        if (list.Size() < most && goods.isShown && goods.Left() != 0 && IsRecommended(goods) &&
            goods.Fits(*question.account) && kinds.emplace(goods.kind, goods.tab).second)
            list.Append(AboutGoods(goods, *question.account));
    return Json::Object({{"goods_list", list}});
}

static Json ListConditions(const Question&) {
    // Numbers the names from 1 by their place, and IsSifted and Sorted read these numbers back.
    // "Lowest price" gets 2, which is Cheapest, so moving a name means moving its constant too.
    auto choices = [](const char* id, const char* name, std::initializer_list<const char*> names,
                      int number = 1) {
        Json list = Json::Array();
        for (const char* one : names)
            list.Append(Json::Object({{id, number++}, {name, one}}));
        return list;
    };
    Json kinds = Json::Array();
    for (const auto& [kind, title] : titles) {
        // A kind without shown goods stays in the tree, with an empty list of children.
        Json children = Json::Array();
        for (Json tab : Tabs(kind, false))
            children.Append(tab.Set("goods_sub_type_desc", "").Set("childrens", Json::Array()));
        kinds.Append(Json::Object({{"goods_type_id", ToText(int(kind))},
                                   {"goods_type_name", title},
                                   {"goods_type_desc", ""},
                                   {"childrens", children}}));
    }
    // The names of the regions repeat the limits in "regions" as words, so a change to one needs a
    // change to the other.
    Json condition = Json::Object(
        {{"order_type", choices("order_id", "order_name",
                                {"Newest", "Lowest price", "Highest price", "Favourites"})},
         {"money_type", choices("money_id", "money_name", {"Coins", "Diamonds"})},
         {"platform", 0},
         {"money_region", choices("region_id", "region_name",
                                  {"Under 200", "200 to 500", "500 to 1,000", "Over 1,000"})},
         {"gender", choices("gender_id", "gender_name", {"For him", "For her"})},
         {"goods_types", kinds}});
    return Json::Object({{"condition", condition}});
}

const Answers::List shopAnswers = {
    {"shop/shopTitle", &ListTitles},
    {"shop/shopTab", &ListRows},
    {"shop/shopGoodsTab", &ListTabs},
    {"shop/shopGoodsTabTypes", &ListKinds},
    {"shop/shopGoodsRecommend", &Recommend},
    {"shop/shopGoodsList", &ListGoods},
    {"shop/shopGoodsCondition", &ListConditions},
};
