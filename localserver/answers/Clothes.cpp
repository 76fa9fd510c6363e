// Clothes that users paint: what there is to paint on, what it takes to begin, and the garments that come of it. These have
// ids of their own, and a picture that lies with the uploads.
#include "engine/data/Checksum.h"
#include "engine/data/Encode.h"
#include "engine/image/Image.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Daily.h"
#include "localserver/Goods.h"
#include "localserver/Uploads.h"
#include "localserver/World.h"

// Of one piece, with a picture in which one can read.
static const char* const plain[] = {"fe_top023", "fe_top024", "fe_dr024", "ma_top017", "ma_top018"};

// Every new painting counts as one, and the first five of a day cost nothing. From the sixth on,
// each takes 20 coins, see Enter.
constexpr int FreeToday = 5, PriceOfMore = 20;
// Both ends of each range are allowed. Enter sends the price limits to the user and WhyNotSell
// checks against the same constants, so the two can't drift apart.
constexpr int CoinsMin = 10, CoinsMax = 2000, DiamondsMin = 1, DiamondsMax = 100, CopiesMax = 999;

static bool IsPlain(const std::string& id) {
    return std::ranges::find(plain, id) != std::end(plain);
}

// Also what neighbours have painted, to go on from there.
static bool CanBePaintedOn(const Goods& goods) {
    // The model decides, not the id, so goods with another id pass as long as they use one of the
    // plain models. A painterId keeps out what PaintedGarments adds, since it fills that in from
    // the garment's user.
    return goods.kind == Goods::Cloth && goods.painterId.empty() && IsPlain(goods.model);
}

// An entry lives from Enter, which adds it, to Upload, which removes it once the garment is kept.
constexpr const char* Begun =
    "clothes_begun"; // what is painted on, by the ids of their places in the bag

static std::string WhereBegun(const Account& user, const std::string& element) {
    // The map runs from place to element, so this looks through the values. If the same element
    // was begun twice, the first place found wins; empty means that nothing is begun on it.
    for (const auto& [bag, begun] : user.kept[Begun].Members())
        if (begun.AsText() == element)
            return std::string(bag);
    return "";
}

// -- What there is to paint on -----------------------------------------------------------------------------------

static Json ListOf(const Question& question, bool paintedFirst) {
    const Account& user = *question.account;
    // Zero or less in the question means no wish, and everything fits. With 3 in a field, goods of
    // slot 3 alone remain.
    auto fits = [&](const char* field, int value) {
        const int wanted = engine::ToInt(question[field]);
        return wanted <= 0 || wanted == value;
    };
    std::vector<const Goods*> found;
    for (const Goods& goods : Goods::All())
        if (CanBePaintedOn(goods) && fits("element_sub_type_id", goods.slot) &&
            fits("element_third_type_id", goods.slot))
            found.push_back(&goods);
    // Pairs compare by their first part, so what suits the user leads, and the second part only
    // orders goods that are equal in that. With paintedFirst false, plain ids give true and come
    // first; with paintedFirst true it is the others.
    found = GreatestFirst(found, [&](const Goods* goods) {
        return std::pair(goods->Fits(user), IsPlain(goods->id) != paintedFirst);
    });
    // A bag_id that isn't empty can be handed to Enter to go on with that painting without paying.
    return Json::Object({{"element_list", Page(question, int(found.size()), [&](int i) {
                              return AboutRack(*found[i], user)
                                  .Set("element_desc", found[i]->maker)
                                  .Set("bag_id", WhereBegun(user, found[i]->id));
                          })}});
}
// Both lists hold the same goods and differ in order alone.
static Json ListPlain(const Question& question) { return ListOf(question, false); }
static Json ListWorks(const Question& question) { return ListOf(question, true); }

static Json Times(const Question& question) {
    // This is the counter that Enter raises. After four beginnings need_jb is still 0, after five
    // it is 20, which is what Enter will take for the next one.
    const int now = Daily::Count(*question.account, "clothes");
    return Json::Object({{"ugc_times_now", now},
                         {"ugc_times_max", FreeToday},
                         {"need_jb", now < FreeToday ? 0 : PriceOfMore},
                         {"need_zs", 0}});
}

// -- Making one ----------------------------------------------------------------------------------------------------

// Whoever comes back to what they began pays nothing.
static Json Enter(const Question& question) {
    Account& user = *question.account;
    const std::string element = question["element_id"];
    if (const Goods* base = Goods::Find(element); !base || !CanBePaintedOn(*base))
        return Refuse("404", "That can't be painted on");
    Json reply = Json::Object({{"element_id", element}}), begun = user.kept[Begun];
    std::string bag = question["bag_id"];
    // The place counts only if it was begun for this very element. Anything else is a new
    // beginning and gets a new id, whatever bag_id was sent.
    if (begun[bag].AsText() != element) {
        // The count is tested first, so free beginnings never reach Take. If Take fails, its reply
        // goes back at once: nothing is counted and nothing is begun.
        if (Daily::Count(user, "clothes") >= FreeToday && !user.Take(reply, PriceOfMore, 0))
            return reply;
        Daily::Note(user, "clothes");
        bag = World::Get().NewId();
        user.kept.Set(Begun, begun.Set(bag, element));
    }
    // The count is read after Note, so a new beginning is already in it.
    return reply.Set("bag_id", bag)
        .Set("ugc_time_now", Daily::Count(user, "clothes"))
        .Set("price", Json::Object({{"jb_min", CoinsMin},
                                    {"jb_max", CoinsMax},
                                    {"zs_min", DiamondsMin},
                                    {"zs_max", DiamondsMax}}));
}

static Json WhyNotSell(const Question& question) {
    // What can't be read as a number becomes -1. That lies outside all the ranges below and isn't
    // 0 either, so a missing field leads to a refusal.
    auto number = [&](const char* field) { return engine::ToInt(question[field], -1); };
    const int coins = number("element_jb"), diamonds = number("element_zs");
    auto isIn = [](int value, int low, int high) { return value >= low && value <= high; };
    // A price is in one currency, and the other must be exactly 0. 50 coins with 0 diamonds pass,
    // 50 with 5 don't, and neither do 0 and 0, as both ranges begin above zero.
    if (!(diamonds == 0 && isIn(coins, CoinsMin, CoinsMax)) &&
        !(coins == 0 && isIn(diamonds, DiamondsMin, DiamondsMax)))
        return Refuse("400", "That price isn't allowed");
    if (!isIn(number("sell_num"), 1, CopiesMax))
        return Refuse("400", "Nobody sells so many");
    // A null Json means no objection; Upload tests for that.
    return {};
}

// "Your own tee" is "Tee by Juno" for others.
static std::string NameFor(const Goods& base, const Account& user) {
    // Without its beginning the name is left as "tee", which is why the first letter is raised
    // afterwards. A name that lacks those words merely gets its maker added.
    std::string name = engine::Replace(base.name, "Your own ", "");
    name[0] = char(std::toupper(name[0]));
    return Format("{0} by {1}", name, user.user_base["nickname"].AsText());
}

// The same one again, from whoever didn't hear that it was taken.
static std::string Taken(const Question& question, const std::string& order) {
    // The user is compared as well as the order, so that nobody is handed the garment of somebody
    // else.
    for (const auto& [id, about] : World::Get().garments)
        if (about["order"].AsText() == order && about["user_id"].AsText() == question.account->Id())
            return id;
    return "";
}

static Json Upload(const Question& question) {
    Account& user = *question.account;
    const std::string bag = question["bag_id"], element = question["element_id"];
    Json begun = user.kept[Begun];
    // The order is the place in the bag followed by a checksum of each field below. The same
    // upload sent twice gives the same text, while another picture or price gives a different one.
    std::string order = bag;
    for (const char* field : {"mapping_json", "is_sell", "element_jb", "element_zs", "sell_num"})
        order += Format(" {0}", engine::Checksum(question[field]));
    // This has to come before the look into begun: the first upload removed its place there, so a
    // repeated one would be refused instead of hearing the id again.
    if (const std::string id = Taken(question, order); !id.empty())
        return Json::Object({{"element_id", id}});
    const Goods* base = Goods::Find(element);
    if (!base || begun[bag].AsText() != element)
        return Refuse("404", "Nothing was begun there, or it is finished");
    // If the text can't be decoded, picture becomes a failure too, so one test below covers both,
    // and bytes is sure to hold something where it is kept.
    auto bytes = engine::FromBase64(question["mapping_json"]);
    auto picture = bytes ? engine::Image::Decode(*bytes) : engine::Failure("");
    if (!picture || picture->Width() > 2048 || picture->Height() > 2048)
        return Refuse("400", "This is no painting");
    const bool isForSale = question["is_sell"] == "1";
    // The price matters only for what is for sale. Otherwise the numbers are stored as they came,
    // unchecked.
    if (Json objection = isForSale ? WhyNotSell(question) : Json(); !objection.IsNull())
        return objection;

    // All refusals lie above. Picture, garment and bag change only from here on, so a refused
    // upload leaves the begun place for another try.
    const std::string id = "own" + World::Get().NewId();
    World::Get().garments[id] = Json::Object({{"element_id", element},
                                              {"model", base->model},
                                              {"mapping", Uploads::Keep(element + ".png", *bytes)},
                                              {"name", NameFor(*base, user)},
                                              {"icon", question["element_icon"]},
                                              {"user_id", user.Id()},
                                              {"order", order},
                                              {"source", question["mapping_source"]},
                                              {"is_sell", int(isForSale)},
                                              {"element_jb", engine::ToInt(question["element_jb"])},
                                              {"element_zs", engine::ToInt(question["element_zs"])},
                                              {"sell_num", engine::ToInt(question["sell_num"])},
                                              {"style_id", question["style_id"]},
                                              {"tag_id", question["tag_id"]}});
    // With its place gone, this beginning can't be finished a second time.
    begun.Remove(bag);
    user.kept.Set(Begun, begun);
    // Find has to come up with the new garment, so it must be in World's garments before this
    // line.
    Own(user, *Goods::Find(id), 1); // its maker has the first one
    return Json::Object({{"element_id", id}});
}

// As the shop has them; see Goods::All.
std::vector<Goods> PaintedGarments(const std::vector<Goods>& shop) {
    std::vector<Goods> all;
    for (const auto& [id, about] : World::Get().garments) {
        // Each garment's element must be among the goods of the shop, as the result is used
        // without a test; Upload stores only elements that Goods::Find knew. Whatever isn't set
        // below, such as kind, slot and model, stays as that element has it.
        Goods goods = *std::ranges::find(shop, about["element_id"].AsText(), &Goods::id);
        goods.id = id;
        goods.name = about["name"].AsText();
        goods.icon = about["icon"].AsText();
        // This is what tells a garment from the shop's own goods, and why CanBePaintedOn turns it
        // down.
        goods.painterId = about["user_id"].AsText();
        goods.mapping = about["mapping"].AsText();
        goods.coins = about["element_jb"].AsInt();
        goods.diamonds = about["element_zs"].AsInt();
        goods.isShown = about["is_sell"].AsInt() == 1;
        goods.stock = goods.isShown ? about["sell_num"].AsInt() : -1; // none for others
        all.push_back(goods);
    }
    return all;
}

const Answers::List clothAnswers = {
    {"element/elementUgcSystem", &ListWorks}, {"element/elementUgcList", &ListPlain},
    {"element/elementUgcTimes", &Times},      {"element/elementUgcEnter", &Enter},
    {"element/elementUgcUpload", &Upload},
};
