// Songs of things that come from the component editor's libraries: one player a thing, and things that switch others.
#include "components/framework/SceneElement.h"
#include "components/music/MusicController.h"
#include "components/music/MusicLoopControl.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "editor/components/ModelPointData.h"
#include "engine/sound/SoundSource.h"
#include "npc/ai/NPCSoundAction.h"
#include "scene/document/BuildsData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"

using namespace AnimatorEditor;

namespace {

// Plays songs on a harp node, with the song file coming from a local server, and checks its sound
// source. Songs start either directly through `LoadAudio` or by another thing through
// `LoadControl`, which relies on the bindings in the static `ModelPointData::MusicSet`. Loading
// takes time, so tests wait for `Plays()` after a start, while a stop is checked at once.
class ElementMusicTest : public UiRoots {
protected:
    ElementMusicTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web() + "/content";
        auto song = Create<PersonList>();
        song->guid = "harp";
        song->desc = "Homeward.mp3";
        song->info = "1";
        // Volume in hundredths: "40" arrives at the source as 0.4.
        song->pathUrl = "40";
        song->musicBoxExtend = 12;
        songs = {song};
        auto record = Create<BuildsData>();
        record->guid = "harp";
        harp = Create<Node>("harp");
        harp->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
    }
    // The source is missing until a song has been loaded, which counts as silence.
    bool Plays() const {
        auto source = harp->Get<engine::SoundSource>();
        return source && source->IsPlaying();
    }

    LocalServer server;
    List<Shared<PersonList>> songs;
    Ref<Node> harp;
};

} // namespace

TEST_F(ElementMusicTest, OnePlayerForAThing) {
    MusicController::LoadAudio("harp", harp, songs, true, MusicLoopControl::Once);
    Await([&] { return Plays(); });
    auto source = harp->Get<engine::SoundSource>();
    EXPECT_FLOAT_EQ(source->volume, 0.4f);
    EXPECT_EQ(source->space, 1);
    EXPECT_EQ(source->farthest, 12);
    auto other = Create<Node>("other");
    // The stop comes with a different node. The harp must fall silent all the same, and `other`
    // must not get a player.
    MusicController::LoadAudio("harp", other, songs, false, 0);
    EXPECT_FALSE(Plays());
    EXPECT_FALSE(other->Get<MusicLoopControl>());
}

// After sleep, or when a room takes its time, there is one long frame.
TEST_F(ElementMusicTest, ALongFrameIsNoSilence) {
    MusicController::LoadAudio("harp", harp, songs, true, MusicLoopControl::ForEver);
    Await([&] { return Plays(); });
    const double length = harp->Get<engine::SoundSource>()->Clip()->Length();
    // One frame a second longer than the song, so its end falls inside the frame; `ForEver` must
    // start it again.
    Run(length + 1, length + 1);
    Run(1);
    EXPECT_TRUE(Plays());
}

TEST_F(ElementMusicTest, OneThingSwitchesAnother) {
    auto switches = Create<PersonList>();
    switches->guid = "harp";
    switches->desc = "Homeward.mp3";
    auto bound = Create<MusicBinderData>();
    bound->BinderMusic = songs;
    (*ModelPointData::MusicSet)["harp"] = bound;
    // The empty entry at the front must be skipped, not end the list.
    MusicController::LoadControl({nullptr, switches}, true);
    Await([&] { return Plays(); });
    MusicController::LoadControl({switches}, false);
    EXPECT_FALSE(Plays());

    auto musician = Create<Node>("musician");
    auto task = Create<NPCSoundAction>();
    task->owner = musician;
    // Without a guid this must do nothing, and the later start must still work.
    task->OnStart(); // no thing is named yet
    task->guid = "harp";
    task->OnStart();
    Await([&] { return Plays(); });
    MusicController::LoadControl({switches}, false);

    switches->desc = "Lanterns.mp3"; // this song isn't bound there
    MusicController::LoadControl({switches}, true);
    EXPECT_FALSE(harp->Get<MusicLoopControl>()->IsPlaying());
    Watcher::Dispatch(MessageTypes::SceneQuit);
    // The bindings are static, so they would carry over into the next scene.
    EXPECT_TRUE(ModelPointData::MusicSet->empty());
}
