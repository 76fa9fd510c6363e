/*
 * Feeds small tables to PersonViewConfig and checks the dictionaries it makes of them, whose keys
 * are the names of categories. The dictionaries are static, so each Init meets what the one before
 * has left. The first test therefore loads the same tables twice and then an empty object, and
 * goes on to cut a list into pages. The second loads its tables once and changes the language
 * afterwards, to see the keys change with it.
 */
#include "config/language/MultipleLanguageManager.h"
#include "media/PersonViewConfig.h"
#include "tests/OwnData.h"
#include "tests/World.h"

namespace {

// OwnData is the first base, so it is set up before World and is taken down after it.
class PhotoTablesTest : protected OwnData, public World {};

} // namespace

TEST(PersonViewConfig, SortsPicturesAndPosesByTheirCategories) {
    auto tables = Json::Parse(R"({
        "vantor_resource_photo": [{"id": "1", "type": "3", "type_name": "Plain"},
                                  {"id": "2", "type": "x", "type_name": "Plain"},
                                  {"id": "3", "type": "3", "type_name": "Plain"}],
        "vantor_resource_photo_effect": [{"id": "4", "type": "4", "type_name": "Filters"},
                                         {"id": "5", "type": "5", "type_name": "Hats"}],
        "vantor_action_type": [{"id": "1", "action_type_id": "1", "action_type_name": "Daily"},
                               {"id": "2", "action_type_id": "2", "action_type_name": "Faces"}]})");
    ASSERT_TRUE(tables);
    for (int round = 0; round < 2; ++round) { // the tables come anew with each update
        PersonViewConfig::Init(*tables);
        // Of three rows named Plain the one whose type is "x" is dropped. A second round that
        // added to the first would give 4.
        EXPECT_EQ(PersonViewConfig::photobgdic["Plain"].size(), 2u);
        EXPECT_EQ(PersonViewConfig::photoeffectdic.size(), 2u);
        EXPECT_FALSE(PersonViewConfig::savestyledic.Get("Filters"));
        EXPECT_TRUE(PersonViewConfig::savestyledic.Get("Hats"));
        EXPECT_EQ(PersonViewConfig::actiontypedic["Faces"], "2");
        EXPECT_FALSE(PersonViewConfig::actiondic.Get("Faces"));
    }
    PersonViewConfig::Init(Json::Object()); // changes nothing
    EXPECT_EQ(PersonViewConfig::photobgdic.size(), 1u);

    PersonViewConfig::Pictures ten;
    for (int i = 0; i < 10; ++i)
        ten.push_back(PersonViewConfig::photobgdic["Plain"][0]);
    // Pages count from 1. With 4 to a page, ten pictures fill page 1, leave 2 for page 3 and
    // nothing for page 4; page 0 is empty too.
    for (auto [page, size] : {std::pair(0, 0), {1, 4}, {3, 2}, {4, 0}})
        EXPECT_EQ(int(PersonViewConfig::GetPageBg(ten, page, 4).size()), size) << page;
}

// The stickers for clothes are found by their category's name, too.
TEST_F(PhotoTablesTest, CategoriesFollowTheLanguage) {
    PersonViewConfig::Init(*Json::Parse(R"({
        "vantor_resource_photo": [],
        "vantor_resource_photo_effect": [{"id": "5", "type": "5", "type_name": "贴图"}],
        "vantor_action_type": [{"action_type_id": "1", "action_type_name": "舞蹈"}]})"));
    // Init isn't called again between the languages. A size of 1 shows that the name in the former
    // language is gone, not joined by the new one.
    for (auto [language, dances] : {std::pair("zh", "舞蹈"), {"en", "Dances"}}) {
        MultipleLanguage::MultipleLanguageManager::GetInstance()->InitLoaclConfig(language, "", {});
        EXPECT_TRUE(PersonViewConfig::photoactiondic.Get(dances)) << language;
        EXPECT_EQ(PersonViewConfig::photoactiondic.size(), 1u);
        EXPECT_EQ(PersonViewConfig::Stickers().size(), 1u) << language;
    }
}
