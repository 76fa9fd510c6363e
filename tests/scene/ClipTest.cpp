/*
 * Checks that a ClipPlayer moves nodes and fields along its curves, calls methods at set times and
 * reports mistakes in clips. The player sits on a button with an icon below it, and curves name
 * the node they change. A Heart offers fields of several kinds and a method, and records what
 * reaches it. Clips come from JSON through Play or from a template, and the clock is then run to
 * known times.
 */
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Theme.h"
#include "tests/TemplateText.h"
#include "tests/World.h"

using namespace engine;

namespace {

class Heart : public Behaviour {
    DESCRIBED(Heart)
    Colour colour = Colour::Black;
    int beats = 0;
    bool isOpen = false;
    std::string heard;
    // Counts how often the behaviour is told that its fields were changed.
    int changes = 0;
    void OnBeat(const std::string& text) { heard += text; }
    void FieldsChanged() override { ++changes; }
};
// Clips reach fields and methods by the names given here; heard and changes are left out and serve
// the tests alone.
DESCRIBE(Heart, Behaviour, FIELDS(colour, beats, isOpen), METHODS(OnBeat))

class ClipTest : public World {
protected:
    // The clip stays with the player afterwards, so a test can start it again by its name.
    void Play(const char* text) {
        auto json = Json::Parse(text);
        ASSERT_TRUE(json) << json.error();
        player->AddClip(FromJson<Clip>(*json));
        player->Play((*json)["name"].AsText());
    }
    Ref<Node> button = Create<Node>("button");
    Ref<Node> icon = Create<Node>("icon", button);
    Ref<Heart> heart = icon->Add<Heart>();
    Ref<ClipPlayer> player = button->Add<ClipPlayer>();
    std::string finished;
};

TEST_F(ClipTest, ChangesNodesAndFieldsOverTime) {
    player->finished.Add([&](const std::string& name) { finished += name; });
    Play(R"({"name": "like", "curves": [
        {"node": "icon", "field": "scale", "keys": [{"at": 0, "value": 1},
            {"at": 0.5, "value": 2, "ease": "Linear"}, {"at": 1, "value": [1, 2, 3]}]},
        {"node": "icon", "field": "Heart.colour", "keys": [{"at": 0, "value": "#000000"},
            {"at": 1, "value": "#FFFFFF", "ease": "Linear"}]},
        {"node": "icon", "field": "isOpen", "keys": [{"at": 0, "value": true}]},
        {"node": "icon", "field": "beats", "keys": [{"at": 0, "value": 0, "leave": 0},
            {"at": 1, "value": 8, "arrive": 0}]}]})");
    EXPECT_TRUE(heart->isOpen) << "the start shows at once";
    Run(0.25, 0.05);
    // After 0.25 of the 0.5 seconds from 1 to 2 the scale is 1.5. A single number in a key stands
    // for all three axes.
    EXPECT_NEAR(icon->LocalScale().y, 1.5f, 1e-4f);
    EXPECT_NEAR(heart->colour.g, 0.25f, 1e-4f);
    // A cubic that starts and ends level is at 3 · 0.25² − 2 · 0.25³ = 0.156 of the way here,
    // which is 1.25 of 8. A straight line would give 2.
    EXPECT_EQ(heart->beats, 1) << "slowly at first";
    EXPECT_GT(heart->changes, 0);
    EXPECT_TRUE(player->IsPlaying("like"));
    Run(0.8, 0.05);
    EXPECT_EQ(icon->LocalScale(), Vector3(1, 2, 3));
    EXPECT_EQ(heart->colour, Colour::White);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(finished, "like");

    // Playing sets the first keys at once, so beats falls from 8 to 0, and after Stop it has to
    // stay there.
    player->Play("like");
    player->Stop();
    Run(2, 0.5);
    EXPECT_EQ(heart->beats, 0);
    EXPECT_EQ(finished, "like") << "not when stopped";
}

TEST_F(ClipTest, CallsMethodsOnTheWay) {
    // Events call methods on the player's own node, so a Heart is needed there besides the one on
    // the icon.
    auto listener = button->Add<Heart>();
    Play(R"({"name": "beat", "length": 0.5, "loop": "Loop", "events": [
        {"at": 0, "call": "OnBeat", "argument": "a"}, {"at": 0.3, "call": "OnBeat", "argument": "b"}]})");
    Run(1.2, 0.05);
    // Rounds of 0.5 seconds call a at 0, b at 0.3, a at 0.5, b at 0.8 and a at 1.0; the next b
    // would come at 1.3.
    EXPECT_EQ(listener->heard, "ababa");
    player->finished.Add([&](const std::string& name) { finished += name; });
    button->SetActive(false);
    EXPECT_FALSE(player->IsPlaying());
    button->SetActive(true);

    ExpectError("calls OnBaet");
    Play(R"({"name": "typo", "events": [{"at": 0.1, "call": "OnBaet"}]})");
    Run(0.2);
    // A wrong name inside a clip is logged, while playing a clip that the player doesn't have
    // throws.
    ExpectError("can't change colour of \"icno\"");
    Play(R"({"name": "typos", "curves": [{"node": "icno", "field": "colour", "keys": []}]})");
    EXPECT_THROW(player->Play("none"), Error);
}

TEST_F(ClipTest, StandsInTemplates) {
    auto card = BuildText(R"(
ClipPlayer:
  clips:
    - name: like
      curves:
        - {node: Heart, field: scale, keys: [{at: 0, value: 1}, {at: 0.2, value: 1.3}]}
        - {node: Heart, field: Icon.colour, keys: [{value: ink}, {at: 0.1, value: accent}]}
        - {node: Heart, field: size, keys: [{value: [20, 30]}]}
/Heart: {icon: bell}
)");
    auto heart = card->Find("Heart");
    card->Get<ClipPlayer>()->Play("like");
    // No frame has run yet: this is the first key, which needs no "at" when it stands at 0.
    EXPECT_EQ(heart->Rectangle().Size(), Vector2(20, 30));
    EXPECT_EQ(heart->Get<Icon>()->Colour(), Theme::Current().colours["ink"]);
    Run(0.2);
    // The colour's last key is at 0.1 and holds while the scale goes on to 0.2.
    EXPECT_EQ(heart->Get<Icon>()->Colour(), Theme::Current().colours["accent"]);
    EXPECT_NEAR(heart->LocalScale().x, 1.3f, 1e-4f);
}

} // namespace
