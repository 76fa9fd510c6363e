// People who live in a scene: each comes in turn, whatever happens to those before.
#include "npc/people/NPCManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerController.h"
#include "scene/RefreshSceneController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tour/Guest.h"

namespace {

// Looks come from a local server for a newly made guest, whose token stands in the main account.
// The user is a bare avatar with an animator, put straight into the private field `_role`, so that
// the manager has somebody to measure distances from.
class NPCManagerTest : public NetworkTest {
protected:
    NPCManagerTest() {
        *PROTOCOLS::URL = local.Api();
        anna = Create<Guest>(local.Api(), "Anna");
        MainAccountData::Instance()->token = anna->token;
        auto avatar = Create<Node>("avatar");
        avatar->Add<engine::CharacterController>();
        Create<Node>("body", avatar)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        engine::SetField(*PlayerController::GetInstance(), "_role", avatar->Add<Player>());
    }
    static Ref<Node> Place(const std::string& look, Vector3 place, int gender = 1) {
        auto node = Create<Node>(look);
        node->SetPosition(place);
        auto data = Create<ObjComponentConfig::NpcBinderSaveData>();
        data->mould_id = look;
        data->gender = gender;
        NPCManager::GetInstance()->AddNpc(data, node);
        return node;
    }
    // A place counts as inhabited once the figure's controller hangs below it; the node itself
    // exists from the start and proves nothing.
    static bool IsThere(const Ref<Node>& place) {
        return bool(place->GetBelow<VantaClient::CustomRoleController>());
    }

    LocalServer local;
    Ref<Guest> anna;
};

} // namespace

TEST_F(NPCManagerTest, AMissingLookKeepsNobodyAway) {
    AllowErrors("code:404");
    // The look that can't be found is added first, so the others come only if its failure doesn't
    // block the queue. The far one stands 31 away from the user and has to wait.
    auto lost = Place("lost", {1, 0, 0}), far = Place("105", {0, 0, 31}),
         near = Place("103", {0, 0, 3});
    Await([&] { return IsThere(near); });
    EXPECT_FALSE(IsThere(lost));
    EXPECT_FALSE(IsThere(far));
    // This brings the far one from 31 to 26 away, which is near enough to be loaded.
    PlayerController::GetInstance()->roles()->ThisNode().SetPosition({0, 0, 5});
    Await([&] { return IsThere(far); });
}

TEST_F(NPCManagerTest, WhoHasNeitherClothesNorAGenderIsThereToo) {
    auto plain = Place(anna->id, {0, 0, 3}, -1);
    Await([&] { return IsThere(plain); });
}

TEST_F(NPCManagerTest, LooksAtWhoStandsBeforeThem) {
    auto place = Place("103", {}), other = Place("105", {9, 0, 0});
    Await([&] { return IsThere(place) && IsThere(other); });
    auto head = place->GetBelow<RoleHeadLookAt>();
    Node& user = PlayerController::GetInstance()->roles()->ThisNode();
    other->Child(0)->SetParent(&user); // the user gets a body with a head to look at
    struct Case {
        Vector3 place;
        bool looks;
    } cases[] = {
        {{0, 0, 3.9f}, true}, {{0, 0, 4.2f}, false}, {{2, 0, 1}, true}, {{3, 0, -0.1f}, false}};
    for (const Case& c : cases) {
        // A hundred steps of 0.02 give the weight two seconds to rise or fall past 0.5 from the
        // case before.
        for (int i = 0; i < 100; ++i) {
            user.SetPosition(c.place); // put there again and again, since it falls
            Run(0.02);
        }
        EXPECT_EQ(head->weight > 0.5f, c.looks) << c.place.x << " " << c.place.z;
    }
}

TEST_F(NPCManagerTest, WhoComesForTheLastSceneIsTooLate) {
    // Just the first answer is late, by 0.4 seconds, so the scene changes at 0.1 while the request
    // for the old person is still open.
    local.Make("user/mouldData", "delay=0.4&times=1");
    auto old = Place("103", {0, 0, 3});
    Run(0.1);
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    auto next = Place("105", {0, 0, 3});
    Await([&] { return IsThere(next); });
    // The deadline is fixed when the lambda is made. The extra second lets the late answer arrive,
    // otherwise its absence would prove nothing.
    Await([late = engine::Clock::SinceStart() + 1] { return engine::Clock::SinceStart() > late; });
    EXPECT_FALSE(IsThere(old));
    // Counting all figures also finds one that was put somewhere other than below `old`.
    EXPECT_EQ(Node::FindBehaviours<VantaClient::CustomRoleController>().size(), 1u);
}
