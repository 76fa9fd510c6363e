// What users build at the local server, and who finds it.
#include "engine/web/WebRequest.h"
#include "tests/localserver/ServerTest.h"

namespace {

// Plays people who buy, furnish, publish, visit and like scenes, each of them a guest who sends
// forms to the local server and reads JSON back. Buying gives a scene id, saving gives a room id,
// and a second guest then tries to enter, find or change the result. Refusals show in the code of
// a reply, and what was kept is read back by a later question. The helpers hold no state of their
// own: scenes, belongings and notices live in the server, so the order of calls within a test
// matters.
class ServerScenesTest : public ServerTest {
protected:
    // The scene that comes with these goods is the "Empty hall" that the buyer's drafts list shows
    // afterwards.
    static std::string Buy(const Ref<Guest>& who) {
        return who
            ->Ask("shop/shopGoodsBuy", {{"goods_list", R"([{"goods_id": "908"}])"}})["scene_id"]
            .AsText();
    }
    // A form for a scene with a sofa in it, and nothing else.
    static Form Built(const std::string& id, const Form& more = {}) {
        Form form = {{"scene_id", id},
                     {"element_ids", "sofa"},
                     {"scene_data", R"({"mbuilds": [[{"id": "sofa", "pos": "1,0,2"}]]})"},
                     {"scene_shard", R"({"maps": "deck_boards"})"}};
        // Values in more win over the defaults above, so a test can swap the sofa for other ids or
        // send element_ids empty.
        for (const auto& [key, value] : more)
            form[key] = value;
        return form;
    }
    static std::string Names(const Json& rows) {
        std::string names;
        for (const Json& row : rows.Items())
            names += (names.empty() ? "" : ", ") + row["scene_name"].AsText();
        return names;
    }
    // Source "0" lists the drafts, the unpublished home among them, and "1" what has been
    // published, even if it was made private later. The names come in the server's order, which
    // the tests compare too.
    static std::string OwnScenes(const Ref<Guest>& who, const std::string& source) {
        return Names(
            who->Ask("scene/sceneUgcUserList", {{"source", source}})["scene_list"]["list"]);
    }
    // Asks for a single page of 999 rooms, so false means that the room is not on that page.
    static bool Finds(const Ref<Guest>& who, const std::string& room) {
        const Json reply = who->Ask("room/roomList", {{"pageSize", "999"}, {"room_type", "43"}});
        for (const Json& row : reply["data"]["room_list"].Items())
            if (row["room_id"] == room)
                return true;
        return false;
    }
    // Its id. Where its picture should be there is any file.
    std::string PutUpModel(const Ref<Guest>& who, const char* price) {
        // The file goes in a web form that is posted directly and not through Ask, so the token
        // has to be added by hand.
        auto upload = engine::WebRequest::Post(
            Server().Api() + "upload/uploadElement",
            engine::WebForm().Add("token", who->token).AddFile("element", "a lamp", "lamp.obj"));
        // The next request needs the name that the server gives the file, so this one has to be
        // over first.
        upload->SendAndWait();
        const std::string file =
            Json::Parse(upload->Body()).value()["upload_info"]["element"].AsText();
        // Both calls in this file send is_sell "0" and differ in the price alone: others find the
        // model for 50 and don't find the one for 0.
        return who
            ->Ask("element/elementModelUpload",
                  {{"element_name", "Rocket lamp"},
                   {"element_icon", file},
                   {"element_prefab", file},
                   {"is_sell", "0"},
                   {"element_jb", price}})["element_info"]["element_id"]
            .AsText();
    }
    // Gives back the whole reply, so a caller can take either the scene or the code of a refusal
    // from it.
    static Json Entered(const Ref<Guest>& who, const std::string& room) {
        return who->Ask("room/roomScene", {{"room_id", room}});
    }
};

} // namespace

TEST_F(ServerScenesTest, OnlyItsMakerEntersADraftAndOthersWhatIsPublished) {
    auto ann = Come("Ann"), ben = Come("Ben");
    const std::string id = Buy(ann);
    EXPECT_EQ(OwnScenes(ann, "0"), "Ann's home, Empty hall");
    // Saving with is_open "0" gives the draft a room id already, and its maker can enter by it.
    Json saved = ann->Ask("scene/sceneMineSave", Built(id, {{"is_open", "0"}}))["save_return"];
    const std::string room = saved["room_id"].AsText();
    EXPECT_EQ(Entered(ann, room)["scene"]["my_scene"].AsInt(), 1);
    EXPECT_EQ(CodeOf(ben->Ask("room/roomData/", {{"room_id", room}})), "404");
    EXPECT_EQ(CodeOf(Entered(ben, room)), "404");
    // Ben knows the scene id and still can't save over the scene. This is 403, while looking at
    // the room gives 404, as if it didn't exist.
    EXPECT_EQ(CodeOf(ben->Ask("scene/sceneMineSave", Built(id))), "403");
    // A draft is missing from the room list even for Ann, who may enter it.
    EXPECT_FALSE(Finds(ann, room) || Finds(ben, room));

    // Publishing needs more than the flag: without name, icon and banner it is refused, and with
    // these three the next save goes through.
    EXPECT_EQ(CodeOf(ann->Ask("scene/sceneMineSave", Built(id, {{"is_open", "1"}}))), "400");
    ann->Ask("scene/sceneMineSave", Built(id, {{"is_open", "1"},
                                               {"scene_name", "One sofa"},
                                               {"scene_icon", "mine.jpg"},
                                               {"scene_banner", "a.jpg,b.jpg"}}));
    EXPECT_TRUE(Finds(ben, room));
    // The hall has moved from the drafts to the published scenes under its new name, and the home
    // has stayed where it was.
    EXPECT_EQ(OwnScenes(ann, "0") + "; " + OwnScenes(ann, "1"), "Ann's home; One sofa");
    Json seen = Entered(ben, room);
    // The default of -1 keeps a missing field from passing as the expected 0.
    EXPECT_EQ(seen["scene"]["my_scene"].AsInt(-1), 0);
    EXPECT_EQ(seen["scene"]["scene_data"]["mbuilds"][0][0]["pos"], "1,0,2");
    // The icon that was saved comes back as the background, and "a.jpg,b.jpg" comes back as a list
    // of two banners.
    EXPECT_EQ(seen["scene_info"]["scene_bg"], "mine.jpg");
    EXPECT_EQ(seen["scene_info"]["scene_banner"].Size(), 2u);
    // A visitor also needs the description of each thing that the scene names, so the sofa has to
    // be among the elements sent along.
    auto elements = seen["scene"]["element_data"].Items();
    EXPECT_TRUE(std::ranges::any_of(
        elements, [](const Json& element) { return element["element_id"] == "sofa"; }));
    // The shard comes back as the very text that was saved, unlike scene_data, which arrives as
    // JSON that can be walked through.
    EXPECT_EQ(ben->Ask("scene/sceneMineShard", {{"scene_id", id}})["scene_shard"],
              R"({"maps": "deck_boards"})");
}

TEST_F(ServerScenesTest, WhatIsMadePrivateKeepsWhatPeopleSaidAndLiked) {
    auto ann = Come("Ann"), ben = Come("Ben");
    const std::string id = Buy(ann);
    // Changes only who may come in. The scene's name and contents are not sent again.
    auto open = [&](const char* isPublic) {
        ann->Ask("scene/sceneMineOpen", {{"scene_id", id}, {"public", isPublic}});
    };
    open("1");
    ben->Ask("scene/sceneStar", {{"scene_id", id}, {"type", "1"}});
    ben->Ask("scene/sceneComment", {{"scene_id", id}, {"content", "So much room!"}});
    open("0");
    // The scene id serves as the room id here. Ben enters by the same id further down, so this 404
    // comes from the scene being private and not from a wrong id.
    EXPECT_EQ(CodeOf(Entered(ben, id)), "404");
    ann->Ask("scene/sceneComment", {{"scene_id", id}, {"content", "More to come"}});
    // Ann sees two comments, Ben's from before and her own from after the closing. Ben sees none
    // while the scene is private, not even his own.
    for (const auto& [who, comments] : {std::pair(ann, 2u), {ben, 0u}}) {
        const Json said = who->Ask("scene/sceneCommentList", {{"scene_id", id}});
        EXPECT_EQ(said["comment"]["list"].Size(), comments);
    }
    EXPECT_EQ(OwnScenes(ann, "1"), "Empty hall") << "it is no draft again";
    // The name is changed while nobody else can enter, and Ben has to meet the new one once the
    // scene is open again.
    ann->Ask("scene/sceneChangeName", {{"scene_id", id}, {"scene_name", "Full hall"}});
    open("1");
    Json about = Entered(ben, id)["scene_info"];
    EXPECT_EQ(about["scene_name"], "Full hall");
    // Ben's star was given before the scene was closed, so it has outlived both changes.
    EXPECT_EQ(about["zan_num"].AsInt(), 1);
}

TEST_F(ServerScenesTest, WhoMadeARoomHearsWhatOthersSayOfIt) {
    auto ann = Come("Ann"), ben = Come("Ben");
    const std::string id = Buy(ann);
    ann->Ask("scene/sceneMineOpen", {{"scene_id", id}, {"public", "1"}});
    // The second tap repeats the first: it must neither bring another notice nor raise the number
    // of likes.
    for (int taps = 0; taps < 2; ++taps)
        ben->Ask("scene/sceneStar", {{"scene_id", id}, {"type", "1"}});
    ben->Ask("scene/sceneComment", {{"scene_id", id}, {"content", "So much room!"}});
    ann->Ask("scene/sceneComment", {{"scene_id", id}, {"content", "Thanks"}});
    // Four deeds leave two notices, as the second star and Ann's own comment bring none. The
    // newest comes first, so the comment stands before the like.
    Json notices = ann->Ask("message/messageCircleList")["message_list"]["list"];
    ASSERT_EQ(notices.Size(), 2u);
    EXPECT_EQ(notices[0]["content"], "So much room!");
    EXPECT_EQ(notices[1]["type_desc"], "likes your room");
    // The field extend is JSON written as text inside the JSON reply, so it has to be parsed once
    // more to reach the room id.
    const std::string room = Json::Parse(notices[1]["extend"].AsText()).value()["room_id"].AsText();
    EXPECT_EQ(Entered(ben, room)["scene_info"]["zan_num"].AsInt(), 1);
}

TEST_F(ServerScenesTest, APartyBorrowsItsSceneAndNothingElse) {
    auto ann = Come("Ann"), ben = Come("Ben");
    // A home has two ids: "homescene-" and the guest's id for the scene, "home-" and the same id
    // for the room.
    const std::string home = "homescene-" + ann->id;
    auto party = [&](const std::string& scene) {
        return ann->Ask("room/roomPartyCreate", {{"party_name", "Cake"}, {"scene_id", scene}});
    };
    // The party has a room id of its own, yet what stands in it has to equal what stands in Ann's
    // home.
    const Json atHome = Entered(ann, party(home)["room_info"]["room_id"].AsText());
    EXPECT_EQ(atHome["scene"]["scene_data"],
              Entered(ann, "home-" + ann->id)["scene"]["scene_data"]);

    party("moon-garden");
    // Ann gives parties in both scenes, but stars for the scenes themselves must not reach her as
    // notices.
    for (const std::string& scene : {home, std::string("moon-garden")})
        ben->Ask("scene/sceneStar", {{"scene_id", scene}, {"type", "1"}});
    EXPECT_EQ(ann->Ask("message/messageCircleList")["message_list"]["list"].Size(), 0u);
    ben->Ask("scene/sceneMessageLeave", {{"scene_id", "moon-garden"}, {"message_content", "Hi!"}});
    const Json said = ann->Ask("scene/sceneMessageList", {{"scene_id", "moon-garden"}});
    // Giving a party in the garden doesn't make Ann its owner, so she can't delete what Ben wrote
    // there. The -1 tells a missing field from a real 0.
    EXPECT_EQ(said["message_list"]["list"][0]["can_del"].AsInt(-1), 0);
}

TEST_F(ServerScenesTest, APublishedHomeKeepsItsName) {
    auto ann = Come("Ann"), ben = Come("Ben");
    ann->Ask("user/userInfoSet", {{"nickname", "Anna"}});
    // A home that nobody has named follows the nickname, here from Ann to Anna.
    EXPECT_EQ(OwnScenes(ann, "0"), "Anna's home");
    const std::string scene = "homescene-" + ann->id;
    // From here on the home has a name that was chosen, and the later saves and nicknames are
    // tried against it.
    Form home = Built(scene, {{"is_open", "1"}, {"scene_name", "The nest"}, {"auto_open", "1"}});
    const std::string room =
        ann->Ask("scene/sceneMineSave", home)["save_return"]["room_id"].AsText();
    // A name as editors give it.
    home = Built(scene, {{"is_open", "1"}, {"scene_name", "Ann's Home"}});
    // This name is spelled like the one a home gets by itself, but for the capital H, and it must
    // not replace "The nest".
    ann->Ask("scene/sceneMineSave", home);
    // Going back to the old nickname would rename a home that still followed it.
    ann->Ask("user/userInfoSet", {{"nickname", "Ann"}});
    EXPECT_EQ(Entered(ben, room)["scene_info"]["scene_name"], "The nest");
}

TEST_F(ServerScenesTest, WhatHangsInOneHomeHangsInNoOther) {
    auto ann = Come("Ann"), ben = Come("Ben");
    auto home = [](const auto& whose) { return "homescene-" + whose->id; };
    ann->Ask("scene/scenePhotoUpload",
             {{"scene_id", home(ann)}, {"zujian_id", "home-1-7"}, {"album_url", "ann.png"}});
    ann->Ask("scene/sceneMessageLeave", {{"scene_id", home(ann)}, {"message_content", "Hello"}});
    // Ben looks at both homes with the same questions. Ann's shows one photo and one message, his
    // own shows none, so neither list may leave out the scene id when it is sifted.
    for (const auto& [whose, hang] : {std::pair(ann, 1u), {ben, 0u}}) {
        const Form about = {{"scene_id", home(whose)}};
        EXPECT_EQ(ben->Ask("scene/scenePhotoList", about)["photo_list"].Size(), hang);
        EXPECT_EQ(ben->Ask("scene/sceneMessageList", about)["message_list"]["list"].Size(), hang);
    }
}

TEST_F(ServerScenesTest, ANewSceneHasAFloorOfItsSize) {
    auto ann = Come("Ann");
    Form size = {{"scene_name", "Mine"}, {"scene_x", "20"}, {"scene_y", "20"}};
    const std::string id = ann->Ask("scene/sceneMineCreate", size)["scene_id"].AsText();
    Json scene = ann->Ask("scene/sceneMineData", {{"scene_id", id}})["scene"];
    // A size of 20 by 20 gives 7 * 7 = 49 pieces of floor, and with the entrance 50 things in the
    // first group.
    EXPECT_EQ(scene["scene_data"]["mbuilds"][0].Size(), 7u * 7 + 1) << "and an entrance";
    // One side that is too long is enough for a refusal, as scene_y is still 20.
    size["scene_x"] = "100000";
    EXPECT_EQ(CodeOf(ann->Ask("scene/sceneMineCreate", size)), "400");
}

TEST_F(ServerScenesTest, APreviewNamesWhatIsStillToBeBought) {
    auto ann = Come("Ann");
    Json preview = ann->Ask("scene/sceneMineSavePreview/",
                            {{"element_ids", "sofa,armchair,sofa,booth"},
                             {"mapping_ids", "mint_floor,sofa"}})["save_preview"];
    // Of the four ids the second sofa counts no more and the armchair drops out, which leaves the
    // sofa and the booth.
    EXPECT_EQ(preview["buy_element_list"].Size(), 2u) << "the armchair is everybody's";
    // The sofa is no surface, so among the mappings only the floor is left to buy.
    EXPECT_EQ(preview["buy_mapping_list"].Size(), 1u);
    // The sums cover furniture and surfaces together, with coins and diamonds kept apart.
    EXPECT_EQ(preview["use_jb"], "480");
    EXPECT_EQ(preview["use_zs"], "30");
}

// Trying furniture is free.
TEST_F(ServerScenesTest, WhoKeepsFurniturePaysForItOnce) {
    auto ann = Come("Ann");
    const std::string home = "homescene-" + ann->id;
    // The reply carries cjb, the coins taken, when something had to be paid, and lacks it when all
    // was owned.
    const auto save = [&](const std::string& scene, const char* things) {
        return ann->Ask("scene/sceneMineSave", Built(scene, {{"element_ids", things}}));
    };
    EXPECT_EQ(save(home, "sofa,armchair_sun")["cjb"].AsInt(), 420) << "the chair came with it";
    EXPECT_FALSE(save(home, "sofa,armchair_sun").Has("cjb"));
    // One sofa serves in several scenes: what counts is whether she owns it, not where she paid
    // for it.
    EXPECT_FALSE(save(Buy(ann), "sofa").Has("cjb")) << "she has one";
    const char* const dear = "sofa,bathtub,sofa_pink,garden_sofa,telescope,trampoline,attic_bed,"
                             "record_player,mirror_ball,surfboards,parasol_table,cabinet,show_seat";
    EXPECT_EQ(CodeOf(save(home, dear)), "888886");
    // The preview names the whole price even though the purse can't bear it, where saving refuses.
    EXPECT_EQ(ann->Ask("scene/sceneMineSavePreview/",
                       {{"element_ids", dear}, {"scene_id", home}})["save_preview"]["use_jb"],
              "5520");

    // The same furniture is still too dear, but now the save would also open an area. Both have to
    // fail together, so area 5 must not be among the open ones afterwards.
    const Json refusal = ann->Ask(
        "scene/sceneMineSave", Built(home, {{"element_ids", dear}, {"area_merge", "5#studio#0"}}));
    EXPECT_EQ(CodeOf(refusal), "888886");
    for (const Json& area : ann->Ask("family/familyAreaList")["family_area"]["area_open"].Items())
        EXPECT_NE(area, 5) << "it was opened, and the rest refused";
}

TEST_F(ServerScenesTest, WhoKeepsASurfacePaysForItOnce) {
    auto ann = Come("Ann");
    const auto save = [&](const char* materials) {
        // Doubled braces stand for single ones in the format, so {0} is the only place that is
        // filled in.
        const std::string scene = Format(
            R"({{"mbuilds": [[{{"id": "honey_floor"}}, {{"id": "mint_wall", "material": "{0}"}}]]}})",
            materials);
        // With element_ids empty the server can learn of the surfaces from scene_data alone.
        return ann->Ask("scene/sceneMineSave", Built("homescene-" + ann->id,
                                                     {{"element_ids", ""}, {"scene_data", scene}}));
    };
    EXPECT_FALSE(save(",peach_ribbons").Has("cjb")) << "her home came with it";
    EXPECT_EQ(save(",cloud_paper")["cjb"].AsInt(), 70);
    // This save takes the cloud paper off the wall again. The next one can then be free only
    // because the paper was kept as hers, not because it was still hanging.
    EXPECT_FALSE(save(",peach_ribbons").Has("cjb"));
    EXPECT_FALSE(save(",cloud_paper").Has("cjb")) << "it is hers";
}

TEST_F(ServerScenesTest, WhatCameWithAHomeHasNoPriceThere) {
    auto ann = Come("Ann");
    // Reads the first hit, so the name has to be narrow enough to bring the wanted thing to the
    // top.
    const auto isOwned = [&](const std::string& scene, const char* name) {
        return ann->Ask(
            "scene/sceneElementList",
            {{"search_content", name}, {"scene_id", scene}})["element"]["element_list"][0]["haved"];
    };
    EXPECT_EQ(isOwned("homescene-" + ann->id, "corner sofa"), 1);
    // The same sofa counts as owned in the home it came with and as not owned when no scene is
    // given.
    EXPECT_EQ(isOwned("", "corner sofa"), 0);
    EXPECT_EQ(isOwned("homescene-" + ann->id, "bathtub"), 0);
    // Surfaces are asked for without a scene, and here haved is true or false, not 1 or 0.
    const auto hasPaper = [&](const char* name) {
        return ann->Ask("family/familySceneMapping",
                        {{"search_content", name}})["mapping"][0]["mapping_list"][0]["haved"];
    };
    EXPECT_EQ(hasPaper("peach ribbons"), true);
    EXPECT_EQ(hasPaper("clouds"), false);
}

TEST_F(ServerScenesTest, OthersFindAndBuyTheModelsThatAreForSale) {
    auto ann = Come("Ann"), ben = Come("Ben");
    PutUpModel(ann, "0"); // she makes it for herself
    const std::string id = PutUpModel(ann, "50");
    // The search is in small letters while the model is called "Rocket lamp", so case must not
    // matter.
    auto found = [](const Ref<Guest>& who) {
        return who->Ask("scene/sceneElementList",
                        {{"search_content", "rocket lamp"}})["element"]["element_list"];
    };
    // The maker finds both of her models, the one without a price included.
    EXPECT_EQ(found(ann).Size(), 2u);
    const Json lamp = found(ben)[0];
    EXPECT_EQ(found(ben).Size(), 1u);
    EXPECT_EQ(lamp["element_id"], id);
    EXPECT_EQ(lamp["element_jb"], "50");
    EXPECT_EQ(lamp["haved"], 0);

    const std::string home = "homescene-" + ben->id;
    // Buying happens by saving a scene with the model in it. No shop is asked.
    ben->Ask("scene/sceneMineSave", Built(home, {{"is_open", "1"}, {"element_ids", id}}));
    EXPECT_EQ(found(ben)[0]["haved"], 1) << "who keeps it pays";
    // The seller gets the full price of 50 as a reward in her system messages.
    const Json sold = ann->Ask("message/messageSystemList", {{"type", "8"}})["message_list"];
    EXPECT_EQ(sold["list"][0]["reward"]["jb"], 50);
}

TEST_F(ServerScenesTest, PartiesCanBeLikedAndKept) {
    auto ann = Come("Ann");
    const std::string given =
        ann->Ask("room/roomPartyCreate",
                 {{"party_name", "Frogs"}, {"scene_id", "moon-garden"}})["room_info"]["room_id"]
            .AsText();
    // One party is there from the start and one is Ann's own. Both entries are made std::string
    // because a braced list in a loop needs one type.
    for (const std::string& party : {std::string("70001"), given}) {
        const Json before = Entered(ann, party)["scene_info"];
        // Marks go to the scene id that the room reports, not to the room id.
        for (const char* mark : {"scene/sceneStar", "scene/sceneCollect"})
            ann->Ask(mark, {{"scene_id", before["scene_id"].AsText()}, {"type", "1"}});
        const Json now = Entered(ann, party)["scene_info"];
        // Compared with the number before, as a party may have likes already.
        EXPECT_EQ(now["zan_num"].AsInt(), before["zan_num"].AsInt() + 1) << party;
        EXPECT_EQ(now["is_stared"].AsInt(), 1) << party;
        // The kept rooms are listed by room id, so a mark set on the scene has to lead back to
        // this very party.
        const Json kept = ann->Ask("room/roomList",
                                   {{"room_type", "9"}, {"room_collect", "1"}, {"pageSize", "20"}});
        EXPECT_TRUE(std::ranges::any_of(kept["data"]["room_list"].Items(), [&](const Json& room) {
            return room["room_id"] == party;
        })) << party;
    }
}
