// What games find in their scenes, and who may hide as what.
#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/LoadWatcher.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ModelOutline.h"
#include "engine/draw/Particles.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "inventory/garden/LandObject.h"
#include "player/PlayerController.h"
#include "player/hud/CheckShapeShiftTool.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "scene/LightSceneController.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"
#include "tests/World.h"

using Mox_HL::GameComponentManager;

namespace {

// Announces things to a manager as the scene's loader would, then checks what is found by tag or
// category, what rests at a distance and what players turn into when they hide. Place() makes a
// thing complete with its data and tag and only then announces it through LoadWatcher. The manager
// is a member, so it exists before a test places anything. The tests about hiding use the same
// things as the choice of disguises.
class GameComponentManagerTest : public World {
protected:
    // The tests call this before they add Player or Ai, so the animator is already in place when
    // those start.
    static void GiveBody(const Ref<Node>& person) {
        Create<Node>("body", person)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
    }
    // The data and the tag have to be there before the announcement, since listeners may read them
    // at once. Without a tag, the thing gets no TagComponent at all.
    Ref<SceneElement> Place(Vector3 place, const char* category, const char* tag = nullptr,
                            const char* args = "") {
        auto node = Create<Node>("thing");
        node->SetPosition(place);
        node->Add<engine::MeshRenderer>();
        auto element = node->Add<SceneElement>();
        element->elementData = Create<ElementData>();
        element->elementData->element_category = category;
        element->buildsData = Create<BuildsData>();
        if (tag) {
            auto component = node->Add<TagComponent>();
            component->Tag = tag;
            component->Value = args;
        }
        for (int i = 0; i < 2; ++i) // the second time doesn't count
            LoadWatcher::Dispatch(MessageTypes::SceneElementCreateOk, element, std::string("lake"));
        return element;
    }

    Ref<GameComponentManager> manager = Create<Node>("scene")->Add<GameComponentManager>();
};

} // namespace

TEST_F(GameComponentManagerTest, FindsThingsByTagAndCategory) {
    // Declared in one statement, yet made from left to right, so blue is the first one. A search
    // by tag alone has to return it.
    auto blue = Place({}, "10", "revivepoint", "blue"), red = Place({}, "10", "revivepoint", "red");
    Place({}, "121"); // a board has another category
    EXPECT_EQ(manager->GetComponentByTag("revivepoint", "red"), red->Get<TagComponent>());
    EXPECT_EQ(manager->GetComponentByTag("revivepoint"), blue->Get<TagComponent>());
    EXPECT_EQ(manager->GetComponentsByTag("revivepoint").size(), 2u);
    // Tags are compared with regard to case.
    EXPECT_EQ(manager->GetComponentByTag("Revivepoint"), nullptr);
    EXPECT_EQ(manager->GetComponentsByCategory("10").size(), 2u);
    Destroy(&blue->ThisNode());
    // Destroy() takes effect with the next frame. After that the search has to pass over blue and
    // find red.
    Run(0.04);
    EXPECT_EQ(manager->GetComponentByTag("revivepoint"), red->Get<TagComponent>());
    EXPECT_EQ(manager->GetComponentByCategory("10"), red);
}

// The server tells nothing of others' gardens.
TEST_F(GameComponentManagerTest, InTheirOwnHomeTheUserSeesWhatTheyHaveSown) {
    AllowErrors("resolve host");
    auto room = LightSceneController::GetInstance()->roomData = Create<RoomData>();
    // The same bed is announced in a foreign home and then in the user's own, and only the second
    // may get a LandObject. Its box has to stay solid in both.
    for (int isOwn : {0, 1}) {
        room->my_home = isOwn;
        auto node = Create<Node>("bed");
        Create<Node>("Plantpoint", node);
        auto box = node->Add<engine::BoxCollider>();
        auto bed = node->Add<SceneElement>();
        bed->elementData = Create<ElementData>();
        bed->buildsData = Create<BuildsData>();
        LoadWatcher::Dispatch(MessageTypes::SceneElementCreateOk, bed, std::string("home"));
        EXPECT_EQ(bool(node->Get<LandObject>()), isOwn);
        EXPECT_TRUE(box->IsEnabled()) << "people walk through it";
    }
}

TEST_F(GameComponentManagerTest, WhatIsFarAwayRests) {
    auto avatar = Create<Node>("avatar");
    avatar->Add<engine::CharacterController>();
    Create<Node>("body", avatar)->Add<engine::Animator>();
    engine::SetField(*PlayerController::GetInstance(), "_role", avatar->Add<Player>());
    struct Case {
        float distance;
        // Both limits exclude their own value: things are solid below 10 and show their effects
        // below 20. Hence 9.99 keeps both, 10 loses the collider, 19.9 still plays, and 20 has
        // neither.
        bool collides, plays;
    } cases[] = {{9.99f, true, true}, {10, false, true}, {19.9f, false, true}, {20, false, false}};
    std::vector<Ref<SceneElement>> things;
    for (const Case& c : cases) {
        things.push_back(Place({c.distance, 0, 0}, "10"));
        things.back()->ThisNode().Add<engine::BoxCollider>();
        things.back()->ThisNode().Add<engine::Particles>()->Play();
    }
    // The guest hangs under the farthest thing, whose own collider is switched off. Theirs must
    // stay on because they are on the players' layer.
    auto guest = Create<Node>("guest", &things.back()->ThisNode());
    guest->SetLayer(engine::Layers::Number("player"));
    guest->Add<engine::BoxCollider>();
    auto check = [&](float x) {
        avatar->SetPosition({x, 0, 0}); // put there each time, since it falls
        manager->CheckPlayerDis();
    };
    Run(0.4);
    check(0);
    for (std::size_t i = 0; i < things.size(); ++i) {
        EXPECT_EQ(things[i]->Get<engine::BoxCollider>()->IsEnabled(), cases[i].collides) << i;
        EXPECT_EQ(things[i]->Get<engine::Particles>()->IsPlaying(), cases[i].plays) << i;
    }
    EXPECT_TRUE(guest->Get<engine::BoxCollider>()->IsEnabled());
    check(10); // too soon after the last check
    // The avatar now stands right at this thing, but the check came too early and was skipped.
    // After another 0.4 seconds the same check switches the collider on.
    EXPECT_FALSE(things[1]->Get<engine::BoxCollider>()->IsEnabled());
    Run(0.4);
    check(10);
    EXPECT_TRUE(things[1]->Get<engine::BoxCollider>()->IsEnabled());
}

TEST_F(GameComponentManagerTest, TheNearestDisguiseWithinReachIsOutlined) {
    // From the start, the pot is 3.4 away and the bush 3.6. From x = -1 it is 4.4 against 2.6, so
    // the choice has to change. The board is nearer than both each time and must never be chosen.
    auto pot = Place({3.4f, 0, 0}, "10"), bush = Place({-3.6f, 0, 0}, "10");
    Place({1, 0, 0}, "121"); // nobody can hide as a board
    auto player = Create<Node>("player");
    auto tool = player->Add<CheckShapeShiftTool>();
    Run(0.3);
    EXPECT_EQ(tool->Current(), pot);
    player->SetPosition({-1, 0, 0});
    Run(0.3);
    EXPECT_EQ(tool->Current(), bush);
    player->SetPosition({0, 0, 9});
    Run(0.3);
    EXPECT_EQ(tool->Current(), nullptr);
    player->SetPosition({});
    Run(0.3);
    EXPECT_TRUE(pot->Get<engine::ModelOutline>());
    // The player still stands beside the pot, so a tool that went on searching would outline it
    // again.
    tool->Clear(); // the hiders are found, in a long frame
    Run(0.3, 0.3);
    EXPECT_FALSE(pot->Get<engine::ModelOutline>());
}

// Who hides takes the shape of a thing, but stays where they are.
TEST_F(GameComponentManagerTest, WhoHidesIsntPushedByTheDisguise) {
    Place({0, 0, 3}, "10")->ThisNode().Add<engine::BoxCollider>()->SetCentre({0, 0.5f, 0});
    auto floor = Create<Node>("floor")->Add<engine::BoxCollider>();
    floor->SetSize({20, 1, 20});
    floor->SetCentre({0, -0.5f, 0});
    auto node = Create<Node>("player");
    node->SetLayer(engine::Layers::Number("player"));
    auto body = node->Add<engine::CharacterController>();
    // With a height of 1.6 and its centre at 0.8, the body's lower end is at the node, right on
    // top of the floor.
    body->SetCentre({0, 0.8f, 0});
    body->SetSize(0.26f, 1.6f);
    GiveBody(node);
    auto player = node->Add<Player>();
    Run(0.5);
    player->ShapeShift("");
    Run(1);
    // The person's own body and the disguise. If the disguise were solid, the controller would
    // have been pushed away from it within that second.
    EXPECT_EQ(node->ChildCount(), 2);
    EXPECT_LT(node->Position().Length(), 0.1f) << ToText(node->Position());
}

// A thing that hangs would be in the ground as a disguise, where nobody finds it.
TEST_F(GameComponentManagerTest, WhoHidesAsWhatHangsIsSeen) {
    auto mesh = Create<engine::Mesh>("bulbs");
    // All points lie between y = -0.4 and 0, so the mesh hangs below its own origin. To stand on
    // the ground, the disguise has to be lifted by 0.4.
    mesh->SetPoints({{-1, -0.4f, 0}, {1, -0.4f, 0}, {0, 0, 0}});
    mesh->SetTriangles(0, {0, 1, 2});
    Place({0, 2.7f, 0}, "10")->Get<engine::MeshRenderer>()->SetMesh(mesh);
    DestroyNow(Place({}, "10")->Get<engine::MeshRenderer>()); // an area has no mesh to turn into
    auto node = Create<Node>("player");
    GiveBody(node);
    auto player = node->Add<Player>();
    player->ShapeShift("");
    // The latest disguise is the last child. It is looked up anew each time, because the second
    // change of shape makes another one.
    auto showing = [&] { return node->Child(node->ChildCount() - 1)->Get<engine::MeshRenderer>(); };
    auto shape = showing();
    ASSERT_TRUE(shape);
    EXPECT_NEAR(shape->Bounds().low.y, node->Position().y, 0.01f);
    EXPECT_TRUE(shape->GivesWay()) << "or it would betray them";
    // The same player now becomes the user, and has to change shape again for that to show.
    PlayerController::GetInstance()->SetRole(player);
    player->ShapeShift("");
    EXPECT_FALSE(showing()->GivesWay()) << "from behind, the user would see nothing of it";
}

TEST_F(GameComponentManagerTest, WhoseDisguiseDoesNotComeIsSeen) {
    auto node = Create<Node>("player");
    GiveBody(node);
    // Hiding switches off the person's own look. If no disguise comes, it has to stay on, or they
    // would be invisible.
    auto body = node->Child(0)->Add<engine::MeshRenderer>();
    auto player = node->Add<Player>();
    player->ShapeShift("lost");
    Run(0.1);
    EXPECT_TRUE(body->IsEnabled());
}

// Others are shown a moment later than they are there.
TEST_F(GameComponentManagerTest, WhoHidesOnTheRunIsWhatStandsBesideThem) {
    MainAccountData::Instance() = Create<MainAccountData>();
    Place({}, "10")->ThisNode().SetName("lamp");
    Place({0, 0, 3}, "10")->ThisNode().SetName("chair");
    auto node = Create<Node>("1002");
    GiveBody(node);
    auto guest = node->Add<Ai>();
    auto tell = [&](float z) {
        Protos::SyncUserPosition place;
        place.Z = z;
        guest->AddSyncState(place);
    };
    tell(0);
    Run(1);
    // These places are still waiting to be shown when the guest hides, so the avatar is drawn
    // before z = 1, near the lamp. The disguise must go by the last place told, z = 3, where the
    // chair stands.
    for (float z : {1.f, 2.f, 3.f})
        tell(z);
    guest->PlayerShapeShift(true, "");
    Run(0.04);
    EXPECT_LT(node->Position().z, 1);
    std::string parts;
    for (const Node* part : node->Children())
        parts += part->Name() + " ";
    EXPECT_TRUE(parts.contains("chair")) << parts;
}
