// What the avatar editor is offered.
#include "tests/localserver/ServerTest.h"

// Checks which clothes the avatar editor lists, and how buying, wearing and saving looks change
// their marks. The tests change something through shop or look requests, then fetch the list anew
// and find one piece in it by its id. A page fetched earlier keeps its old marks, so each check
// after a change asks again.
class ServerWardrobeTest : public ServerTest {
protected:
    // Asks for the first twelve tops; entries in more are added or replace the usual ones, as
    // {"page", "2"} does for the second page.
    static Json Tops(const Ref<Guest>& guest, const Form& more = {}) {
        Form form{{"type_id", "4"}, {"type_sub_id", "2"}, {"gender", "2"}, {"pageSize", "12"}};
        for (const auto& [name, value] : more)
            form[name] = value;
        return guest->Ask("user/mouldElementList", form)["element"];
    }
    // Gives an empty Json if the piece isn't on this page; it doesn't look on further ones.
    static Json Find(const Json& page, const std::string& id) {
        for (const Json& piece : page["element_list"].Items())
            if (piece["element_id"].AsText() == id)
                return piece;
        return {};
    }
};

TEST_F(ServerWardrobeTest, ClothesComeInPagesAndRememberWhoseTheyAre) {
    auto ann = Come("Ann");
    Json first = Tops(ann), second = Tops(ann, {{"page", "2"}});
    EXPECT_EQ(first["element_list"].Size(), 12u);
    // The total counts all pages, and here two of them hold everything: 12 and the rest.
    EXPECT_EQ(int(12 + second["element_list"].Size()), first["total"].AsInt());
    EXPECT_EQ(Find(first, "fe_top025")["haved"].AsInt(), 0);
    ann->Ask("shop/shopGoodsBuy", {{"goods_list", R"([{"goods_id": "fe_top025"}])"}});
    EXPECT_EQ(Find(Tops(ann), "fe_top025")["haved"].AsInt(), 1);
    EXPECT_EQ(Find(Tops(ann), "fe_top025")["isnew"].AsInt(), 1);
    // Looking at the piece once takes away its mark as new, while it stays hers.
    ann->Ask("user/mouldElementClick", {{"element_id", "fe_top025"}});
    EXPECT_EQ(Find(Tops(ann), "fe_top025")["isnew"].AsInt(), 0);
    auto bob = Come("Bob"); // goes out in the new look at once
    bob->Ask("shop/shopGoodsBuy", {{"goods_list", R"([{"goods_id": "fe_top025"}])"}});
    // Wearing it does the same as a click: Bob never clicks, and the mark is gone.
    bob->Ask("user/mouldSave",
             {{"mould_wear", R"({"clothElementSave": [{"id": 2, "strValue": "fe_top025"}]})"}});
    EXPECT_EQ(Find(Tops(bob), "fe_top025")["isnew"].AsInt(), 0);
    for (const Json& piece : Tops(ann, {{"source", "1"}})["element_list"].Items())
        EXPECT_EQ(piece["haved"].AsInt(), 1) << "newcomers have no money for " << piece.Write();
}

// Its colour is a picture on a model that others share.
TEST_F(ServerWardrobeTest, ADyedPieceKeepsItsModel) {
    auto ann = Come("Ann");
    // The same slot 2 names the model in one list and the dyed piece in the other; the reply has
    // to bring both together.
    const std::string wear = R"({"gender": 2, "clothSave": [{"id": 2, "strValue": "fe_top022"}],
        "clothElementSave": [{"id": 2, "strValue": "fe_top022_sky"}]})";
    Json worn =
        ann->Ask("user/mouldSave",
                 {{"mould_wear", wear}, {"mould_gender", "2"}})["mould_data"]["element_data"][0];
    EXPECT_EQ(worn["model_prefab"].AsText(), "fe_top022");
    EXPECT_EQ(worn["model_mapping"].AsText(), "fe_top022_sky.png");
}

// Looks from before there were ids name some of their pieces by the model only.
TEST_F(ServerWardrobeTest, WhatIsWornStaysTheirsBesideSomethingNew) {
    auto ann = Come("Ann");
    // The top stands only in the list of models, while the list of ids has just the hat. It must
    // count as hers all the same.
    ann->Ask("user/mouldSave", {{"mould_gender", "2"}, {"mould_wear", R"({"gender": 2,
        "clothSave": [{"id": 2, "strValue": "fe_top006"}, {"id": 9, "strValue": "hat003"}],
        "clothElementSave": [{"id": 9, "strValue": "hat003"}]})"}});
    EXPECT_EQ(Find(Tops(ann), "fe_top006")["haved"].AsInt(), 1);
}

TEST_F(ServerWardrobeTest, WhatWasWornStaysTheirsInAnotherLook) {
    auto ann = Come("Ann");
    // Saves a look with nothing but this top.
    const auto dress = [&](const char* top) {
        ann->Ask("user/mouldSave",
                 {{"mould_wear",
                   Format(R"({"clothElementSave": [{"id": 2, "strValue": "{0}"}]})", top)}});
    };
    dress("fe_top006");
    dress("fe_top025"); // another look
    // Puts on the look with status "0", so that ownership is checked after a change of looks and
    // not just after saving.
    for (const Json& look : ann->Ask("user/mouldUser")["mould_list"].Items())
        if (look["mould_status"] == "0")
            ann->Ask("user/mouldUse", {{"mould_id", look["mould_id"].AsText()}});
    EXPECT_EQ(Find(Tops(ann), "fe_top025")["haved"].AsInt(), 1);
}
