// Those who play in the party games: who they are, the clips that they play, and the things that are used again.
#include "player/playing/GamePlayer.h"
#include "app/Classes.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "player/guns/MoxPoolManager.h"
#include "player/others/Ai.h"
#include "player/playing/AnimatorManager.h"
#include "player/playing/GamePlayerManager.h"
#include "proto/clients.pb.h"
#include "tests/net/NetworkTest.h"

using namespace Mox_HL;

namespace {

// Sets up one other person, "1002", with a body, an animator and an entry in the manager, and
// sends that person clips, events and messages. Shown gives the animator's state and clip as one
// text, which is what the clip tests compare after a short Run. The tests of hiding and of the
// pool go by positions and by which nodes come back.
class GamePlayerTest : public NetworkTest {
protected:
    GamePlayerTest() {
        RegisterClasses();
        auto node = Create<Node>("1002");
        auto animator = Create<Node>("Body", node)->Add<engine::Animator>();
        animator->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        ai = node->Add<Ai>();
        ai->AiUserId = "1002";
        auto user = Create<GameUserData>();
        user->UserId = "1002";
        player = Create<GamePlayer>(ai, Create<GamePlayerData>(user));
        players->AddPlayer(player);
    }
    std::string Shown() const {
        // A state may have no clip, in which case the text ends with the space.
        auto now = ai->animator->Now();
        return std::string(now.state) + " " + (now.clip ? std::string(now.clip->name) : "");
    }

    Ref<GamePlayerManager> players = Create<GamePlayerManager>();
    Ref<Ai> ai;
    Ref<GamePlayer> player;
};

} // namespace

TEST_F(GamePlayerTest, OthersPlayWhatTheyAreToldTo) {
    Protos::MoxClipSync clip;
    clip.Userid = "1002";
    clip.Playkey = "playanimationclip";
    clip.Cliptag = "dmm_loop_next";
    clip.Clipkey = "run";
    // The 7 and the null are no events. The clip has to play in spite of them.
    clip.Clipevents = R"([{"at": 0.1, "call": "FootLanding"}, 7, null])";
    ai->UpDataMoxClip(clip);
    Run(0.1);
    EXPECT_EQ(Shown(), "dmm_loop_next run");
    clip.Playkey = "playclip";
    clip.Cliptag = "dmm_none";
    ai->UpDataMoxClip(clip);
    Run(0.1);
    EXPECT_EQ(Shown(), "dmm_none idle");

    HEventMain::Send(EventType::PlayerReady, false, std::string("1002")); // has left the game
    Run(0.1);
    // The reference is empty once the player is destroyed, and the manager no longer finds the id.
    EXPECT_FALSE(player);
    EXPECT_FALSE(players->Find("1002"));
    clip.Playkey = "playanimationclip";
    // The avatar is still there without its player, so the message arrives but must change
    // nothing.
    ai->UpDataMoxClip(clip);
    Run(0.1);
    EXPECT_EQ(Shown(), "dmm_none idle");
}

TEST_F(GamePlayerTest, AClipThatEndsIsFollowedByAnother) {
    const auto& clips = player->Clips();
    clips->playanimationclip("jumpfallnor", "dmm_once_next", 1, {}, "walk");
    Run(0.1);
    // The end of a clip is told to everybody by name. Only the name of the clip that plays may
    // bring on "walk".
    Watcher::Dispatch(MoxEventType::OnMoxClipEnd, "wave"); // somebody else's clip
    Run(0.1);
    EXPECT_EQ(Shown(), "dmm_once_next jumpfallnor");
    Watcher::Dispatch(MoxEventType::OnMoxClipEnd, "jumpfallnor");
    Run(0.1);
    EXPECT_EQ(Shown(), "dmm_once_next walk");
    // An unknown clip is reported as an error, which has to be announced before the call.
    ExpectError("cliperror:nothing");
    clips->playanimationclip("nothing", "dmm_once_next", 1);
}

TEST_F(GamePlayerTest, NobodyRunsIntoWhoIsHidden) {
    ai->ThisNode().Add<engine::CharacterController>();
    ai->ThisNode().SetPosition({0, 0, 2});
    auto runner = Create<Node>("runner")->Add<engine::CharacterController>();
    // The last round shows the model again, to see that it gets back in the way.
    for (bool isHidden : {false, true, false}) {
        player->HideModel(isHidden);
        runner->ThisNode().SetPosition({});
        Run(0.1);
        runner->Move({0, 0, 4});
        // The hidden one stands at 2 and the runner wants to go from 0 to 4. Past 3 means that
        // nothing stopped the runner.
        EXPECT_EQ(runner->ThisNode().Position().z > 3, isHidden);
    }
}

TEST_F(GamePlayerTest, APoolGivesEachThingOnce) {
    auto pool = Create<Node>("pool")->Add<MoxPoolManager>();
    auto model = Create<Node>("dart");
    model->SetPosition({1, 2, 3});
    auto first = pool->GetGameObject(model), second = pool->GetGameObject(model);
    pool->RecoverGameObject(first, false);
    pool->RecoverGameObject(first, false); // a dart that hit two things at once
    pool->RecoverGameObject(second, false);
    // The pool now holds one thing that was given back twice and is gone, and one that is fit for
    // use.
    DestroyNow(first);
    auto third = pool->GetGameObject(model), fourth = pool->GetGameObject(model);
    // The third request gets the dart that is left. The fourth must get a new one, not the same
    // dart again.
    EXPECT_EQ(third, second);
    EXPECT_NE(fourth, second);
    EXPECT_TRUE(third->IsActive());
    // A used thing is put where the model stands, not where it was given back.
    EXPECT_EQ(third->Position(), model->Position());
}
