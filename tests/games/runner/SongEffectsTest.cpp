// What follows the landings and the song: points, captions, backgrounds.
#include "assets/cache/ResourceManager.h"
#include "config/tables/CfgManager.h"
#include "engine/draw/Environment.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/TextureImage.h"
#include "engine/image/Image.h"
#include "engine/ui/Label.h"
#include "games/runner/GMEditor.h"
#include "games/runner/GM_EventName.h"
#include "games/runner/backgrounds/MG_Bg_Mgr.h"
#include "games/runner/effects/GM_E_MGR.h"
#include "games/runner/effects/RunBallScore.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"

using engine::Environment, engine::Label;

namespace {

// These tests build single pieces of the game from short templates, without a server or a run. The
// points hear of landings through Watcher messages, while captions and backgrounds are told the
// time of the song by UpdateFun. So a test can jump to any moment, also backwards, and look at
// what shows there.
class SongEffects : public UiRoots {
protected:
    Ref<Node> Build(const char* text) { return BuildText(text, At("UGUI/UGUIRoot")); }
};

// Only the nodes that belong to the points, under the names they have on the real page. The first
// line puts RunBallScore on the root, where the test gets it.
constexpr auto Points = R"(
RunBallScore:
/totalTxt: {text: }
/scoreBar: {progress: 0}
/hit: {row: , /prefect: {}, /good: {}, /miss: {}, /scoreTxt: {text: }, /prefectDoubleTxt: {text: }}
)";

} // namespace

TEST_F(SongEffects, PerfectLandingsInARowCountUpAndChangeTheColours) {
    int colours = 0;
    Watcher::On(GM_EventName::ChangeCameraColor, [&] { ++colours; });
    auto page = Build(Points);
    auto score = page->Get<RunBallScore>();
    auto text = [&](const char* name) { return page->FindDeep(name)->Get<Label>()->Text(); };
    auto land = [](int points, EScoreType grade) {
        Watcher::Dispatch(GM_EventName::SetScore, points, grade);
    };
    auto shows = [&](const char* name) { return page->FindDeep(name)->IsActive(); };

    // The number of landings in a row shows from the second one on, and the colours change once,
    // at the eleventh. Until then the comparison with false expects 0.
    for (int i = 1; i <= 11; ++i) {
        land(100, EScoreType::Prefect);
        EXPECT_EQ(shows("prefectDoubleTxt"), i > 1);
        EXPECT_EQ(colours, i == 11);
    }
    EXPECT_EQ(text("prefectDoubleTxt"), "x11");
    land(70, EScoreType::Good);
    EXPECT_TRUE(shows("good") && !shows("prefect") && !shows("prefectDoubleTxt"));
    land(100, EScoreType::Prefect); // a new row of good landings
    EXPECT_EQ(colours, 1);
    // Eleven times 100, then 70 and 100: a long row doesn't multiply the points.
    EXPECT_EQ(score->GetScore(), 1270);
    EXPECT_EQ(text("totalTxt"), "1270");

    Run(0.5);
    land(55, EScoreType::Miss); // shows for a second of its own
    // The landing before was 0.5 s earlier. If its second still ran, it would hide this one after
    // 0.5 s. So each landing has to start the time anew.
    Run(0.9);
    EXPECT_TRUE(shows("miss"));
    Run(0.2);
    EXPECT_FALSE(shows("miss"));

    Watcher::Dispatch(GM_EventName::InitScore);
    EXPECT_EQ(score->GetScore(), 0);
}

TEST_F(SongEffects, CaptionsFollowTheSongAlsoBackwards) {
    auto page = Build("GM_E_MGR:");
    // Type 1 makes captions here; the effect of type 0 must show nothing, though it lasts through
    // nearly all the moments.
    auto effect = [](int type, const char* words, float from, float lasts) {
        auto made = Create<GMEditor::EffectData>();
        made->type = type;
        made->desc = words;
        made->fronttime = from;
        made->lifeTime = lasts;
        return made;
    };
    auto effects = page->Get<GM_E_MGR>();
    // The later caption comes first, so the order of the list must not matter.
    effects->SetEffectDatas(
        {effect(1, "late", 10, 2), effect(1, "early", 1, 2), effect(0, "no such thing", 1, 99)});
    // A caption shows from its beginning up to, but not at, its end: "early" is there at 1 and 2.9
    // and gone at 3. The times jump back as well, as after a fall.
    const struct {
        float songTime;
        const char* caption;
    } moments[] = {{0, ""},      {1, "early"}, {2.9f, "early"}, {3, ""},
                   {11, "late"}, {2, "early"}, {50, ""},        {10, "late"}};
    for (auto [songTime, caption] : moments) {
        effects->UpdateFun(songTime);
        // A frame for the label of the last moment to go and the new one to come.
        Run(0.02);
        auto shown = page->GetAllBelow<Label>();
        EXPECT_EQ(shown.empty() ? "" : shown[0]->Text(), caption) << songTime;
        EXPECT_LE(shown.size(), 1u);
    }
}

TEST_F(SongEffects, BackgroundsAndRoadsAreThoseOfTheMoment) {
    auto before = Environment::Now().sky;
    auto resources = ResourceManager::GetInstance();
    // The pictures are put in under their names beforehand, so that nothing has to be loaded for
    // the test.
    for (const char* name : {"a.png", "b.png", "r1", "r2", "r3", "r4"})
        resources->AddTexture(name, engine::MakeTexture(engine::Image(2, 1)), DownType::Texture);
    auto& rows = CfgManager::Instance().dicGaneBg;
    auto row = [&](const char* id, const char* picture, const char* roads) {
        rows[id] = Create<CFG_Vantor_Game_Bg>();
        rows[id]->pic_url = picture;
        rows[id]->pic_road_url = roads;
    };
    row("1", "a.png", "r1,r2");
    // The blank after the comma is meant: the name must come out as r4 without it.
    row("2", "b.png", "r3, r4");
    std::vector<std::string> roads;
    Watcher::On(GM_EventName::RoadTextureChange,
                [&](const std::string& one, const std::string& two, bool softly) {
                    roads.push_back(one + two + (softly ? " softly" : ""));
                });
    // The last scene names a row that the table doesn't have.
    auto scene = engine::FromJson<GMEditor::GameSceneData>(*Json::Parse(
        R"({"gameSceneData_TwoDs": [{"frontTime": 0, "id": "1"}, {"frontTime": 10, "id": "2"}, {"frontTime": 20, "id": "none"}]})"));
    auto backgrounds = Create<Node>("game")->Add<GMEditor::MG_Bg_Mgr>();
    std::vector<bool> loaded;
    backgrounds->SetData(scene, [&](bool shows) { loaded.push_back(shows); });
    Run(0.1);
    EXPECT_EQ(loaded, std::vector{true});
    EXPECT_EQ(roads, std::vector<std::string>{"r1r2"});

    // ofNext is how far the next picture has come in. It gains 0.6 a second: 0.3 at half a second
    // after the change at 10, and 0.6 at one second after that at 20. The scene without a row
    // keeps b.png. Going back to 9.9 shows a.png in full, as its own change is long over.
    const struct {
        float songTime, ofNext;
        const char* next;
    } moments[] = {{5, 1, "a.png"},
                   {10.5f, 0.3f, "b.png"},
                   {15, 1, "b.png"},
                   {21, 0.6f, "b.png"},
                   {9.9f, 1, "a.png"}}; // one has fallen
    for (auto [songTime, ofNext, next] : moments) {
        backgrounds->UpdateFun(songTime);
        auto sky = Environment::Now().sky;
        EXPECT_EQ(sky->GetTexture("_NextTex"), resources->LoadTexture2D(next)) << songTime;
        EXPECT_NEAR(sky->GetFloat("_Part"), ofNext, 0.01f) << songTime;
    }
    // The missing row changed no road, so there are three messages for four scenes passed. Only
    // the first one, at the start, isn't soft.
    EXPECT_EQ(roads, (std::vector<std::string>{"r1r2", "r3r4 softly", "r1r2 softly"}));
    backgrounds->InitBg();
    EXPECT_EQ(roads.back(), "r1r2");

    // A level without pictures says so, and the room's own sky is back.
    backgrounds->SetData(Create<GMEditor::GameSceneData>(),
                         [&](bool shows) { loaded.push_back(shows); });
    EXPECT_EQ(loaded, (std::vector{true, false}));
    // A later moment of the song must not bring the pictures back.
    backgrounds->UpdateFun(5);
    EXPECT_EQ(Environment::Now().sky, before);
}
