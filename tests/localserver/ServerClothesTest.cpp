// Clothes that people paint: from the plain garment to somebody else who wears it.
#include "engine/data/Encode.h"
#include "engine/image/Image.h"
#include "tests/localserver/ServerTest.h"

namespace {

// Follows painted clothes from the empty bag to the shop and the wardrobe. Begin opens a bag for
// one fixed garment and Finish uploads a painting into it, so Finish needs the bag that Begin
// returned. The tests then look at the same piece as its maker, as a buyer and as somebody who
// comes too late.
class ServerClothesTest : public ServerTest {
protected:
    // A plain square of 8 by 8 pixels with four bytes each, 256 in all, packed as PNG and then as
    // Base64 to fit into a form field.
    static std::string Painting() {
        return engine::ToBase64(
            engine::Image(8, 8, std::vector<std::uint8_t>(8 * 8 * 4, 200)).ToPng().value());
    }
    // The empty bag_id asks for a new bag; the one returned is what later requests have to name.
    static std::string Begin(const Ref<Guest>& who) {
        return who
            ->Ask("element/elementUgcEnter",
                  {{"element_id", "fe_top023"}, {"bag_id", ""}})["bag_id"]
            .AsText();
    }
    static Json Finish(const Ref<Guest>& who, const std::string& bag, const Form& changes = {}) {
        Form form{{"bag_id", bag},
                  {"element_id", "fe_top023"},
                  {"element_icon", "icon.jpg"},
                  {"is_sell", "1"},
                  {"mapping_json", Painting()},
                  {"mapping_source", "1"},
                  {"element_jb", "50"},
                  {"element_zs", "0"},
                  {"sell_num", "1"},
                  {"style_id", "1"},
                  {"tag_id", "1,2"}};
        // Changes replace the defaults above, so a test names only what differs, as {{"is_sell",
        // "0"}} does for a piece that isn't for sale.
        for (const auto& [field, value] : changes)
            form[field] = value;
        return who->Ask("element/elementUgcUpload", form);
    }
};

} // namespace

TEST_F(ServerClothesTest, SomebodyElseBuysAndWearsWhatOnePainted) {
    auto ann = Come("Ann"), ben = Come("Ben");
    ASSERT_EQ(CodeOf(Finish(ann, Begin(ann))), "0");
    const Json goods = ben->Ask(
        "shop/shopGoodsList",
        {{"goods_name", "by Ann"}, {"page", "1"}, {"pageSize", "9"}})["goods_list"]["list"][0];
    EXPECT_EQ(goods["goods_jb"].AsText(), "50");
    const std::string id = goods["goods_id"].AsText(),
                      picture = goods["element"]["model_mapping"].AsText();
    // Guests get a short reference to the picture and not the painting itself, which would be sent
    // to everyone around.
    EXPECT_LT(picture.size(), 60u) << "it has to fit into a room's message";
    const std::string wear = Format(
        R"({"clothSave": [{"id": 2, "strValue": "fe_top023"}], "clothElementSave": [{"id": 2, "strValue": "{0}"}]})",
        id);
    // The same form is sent before and after the purchase, so only owning the piece can make the
    // difference.
    const Form dressed{{"mould_wear", wear}, {"mould_gender", "2"}};
    EXPECT_NE(CodeOf(ben->Ask("user/mouldSave", dressed)), "0") << "it isn't his yet";
    const std::string order = "[{\"goods_id\": \"" + id + "\", \"goods_num\": 1}]";
    EXPECT_EQ(CodeOf(ben->Ask("shop/shopGoodsBuy", {{"goods_list", order}})), "0");
    const Json sold =
        ann->Ask("message/messageSystemList", {{"type", "8"}})["message_list"]["list"][0];
    EXPECT_EQ(sold["content"], "Sold to Ben: " + goods["goods_name"].AsText());
    // One piece at 50 brings its maker the full 50 once she collects the reward.
    EXPECT_EQ(ann->Ask("message/messageRewardReceiveSingle",
                       {{"message_id", sold["message_id"].AsText()}})["ajb"],
              50);
    const Json look = ben->Ask("user/mouldSave", dressed)["mould_data"]["element_data"][0];
    EXPECT_EQ(look["element_id"].AsText(), id);
    // What is worn keeps the plain garment's model and takes only its surface from the painting.
    EXPECT_EQ(look["model_prefab"].AsText(), "fe_top023");
    EXPECT_EQ(look["model_mapping"].AsText(), picture);

    auto cat = Come("Cat");
    // Only one was offered, as sell_num is 1 by default, and Ben has it.
    EXPECT_EQ(CodeOf(cat->Ask("shop/shopGoodsBuy", {{"goods_list", order}})), "110146")
        << "sold out";
}

TEST_F(ServerClothesTest, WhatOneKeepsIsForNobodyElse) {
    auto ann = Come("Ann"), ben = Come("Ben");
    // Also a piece that isn't for sale gets an id, and with it Ben tries to buy it past the shop's
    // list.
    const std::string id = Finish(ann, Begin(ann), {{"is_sell", "0"}})["element_id"].AsText();
    const std::string order = "[{\"goods_id\": \"" + id + "\", \"goods_num\": 1}]";
    EXPECT_NE(CodeOf(ben->Ask("shop/shopGoodsBuy", {{"goods_list", order}})), "0");
    EXPECT_EQ(ben->Ask("user/userGoods", {{"uid", ann->id}})["goods_list"]["total"], 0);
    EXPECT_EQ(ann->Ask("shop/shopGoodsInfo", {{"goods_id", id}})["goods_info"]["haved"], 1);
    const Json tops = ann->Ask("user/mouldElementList",
                               {{"type_id", "4"}, {"type_sub_id", "2"}, {"gender", "2"}});
    EXPECT_EQ(tops["element"]["element_list"][0]["element_id"].AsText(), id)
        << "what one has painted can't be found in one's wardrobe";
}

TEST_F(ServerClothesTest, WhatOneBeganIsPaidFor) {
    auto ann = Come("Ann");
    auto made = [&] { return ann->Ask("element/elementUgcTimes")["ugc_times_now"].AsInt(); };
    // Tells three cases apart: a bag's id if the garment is begun, an empty text if it is listed
    // without one, and "not there" if the list lacks it.
    auto place = [&] { // as it is told to whoever comes back later
        for (const Json& cloth :
             ann->Ask("element/elementUgcSystem",
                      {{"page", "1"}, {"pageSize", "30"}})["element_list"]["list"]
                 .Items())
            if (cloth["element_id"] == "fe_top023")
                return cloth["bag_id"].AsText();
        return std::string("not there");
    };
    EXPECT_EQ(place(), "");
    const std::string bag = Begin(ann);
    EXPECT_EQ(place(), bag);
    ann->Ask("element/elementUgcEnter", {{"element_id", "fe_top023"}, {"bag_id", bag}});
    // Entering again with the bag's id goes on with the same piece, so the number stays at 1.
    EXPECT_EQ(made(), 1);
    Finish(ann, bag);
    EXPECT_EQ(place(), "") << "a finished one is begun anew";
}

TEST_F(ServerClothesTest, RefusesWhatMakesNoSense) {
    auto ann = Come("Ann");
    const std::string bag = Begin(ann);
    // Each form spoils one field and leaves the others valid, so a refusal can be put down to that
    // field. The name of the first field is printed if one gets through.
    for (const Form& wrong :
         {Form{{"element_jb", "-50"}}, Form{{"element_jb", "0"}}, Form{{"element_zs", "5"}},
          Form{{"sell_num", "0"}}, Form{{"mapping_json", "no picture"}}, Form{{"bag_id", "7"}}})
        EXPECT_NE(CodeOf(Finish(ann, bag, wrong)), "0") << wrong.begin()->first;
    // The bag survived all the refusals above and can still be finished.
    const Json made = Finish(ann, bag);
    EXPECT_EQ(CodeOf(made), "0");
    EXPECT_EQ(Finish(ann, bag)["element_id"], made["element_id"])
        << "a second tap made another one";
    // Repeating the same upload is harmless, but a finished piece can't get another price that
    // way.
    EXPECT_NE(CodeOf(Finish(ann, bag, {{"element_jb", "60"}})), "0");
    EXPECT_NE(CodeOf(ann->Ask("element/elementUgcEnter", {{"element_id", "fe_top006"}})), "0");
}
