/*
 * Follows a node and makes avatars its children, so that they move along. The controller's own
 * node takes on place and heading, while mSonCollider below it takes the full turn and holds the
 * trigger volume. For the user, the trigger events decide who is in; others come and go through
 * SyncObjectSystemEnter and SyncObjectSystemExit, called from outside. mRoleObj lists those taken
 * in, and the user's mTrafficSystemId is kept in step with it, "0" meaning none.
 */
#include "components/rides/RoleInObjectSyncController.h"

#include "engine/draw/Mesh.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "player/PlayerController.h"

#include <algorithm>
#include <numbers>

DESCRIBE(RoleInObjectSyncController, Behaviour)

void RoleInObjectSyncController::InitObjectSync(const std::string& id, const Ref<Node>& follow,
                                                const std::string& shape, const Ref<Node>& room) {
    id_ = id;
    mFollow = follow;
    room_ = room;
    // Code alone moves it, not forces.
    ThisNode().Add<engine::RigidBody>()->SetKinematic(true);
    mSonCollider = Create<Node>("RoleInObjectSync", &ThisNode());
    // Goes to the thing before there is a volume, so that the trigger doesn't start out in the
    // wrong place.
    PerFrame();
    AddVolume(shape);
}

// A cylinder one high and two wide, on its foot.
static Ref<engine::Mesh> Cylinder() {
    constexpr int sides = 16;
    std::vector<Vector3> points;
    std::vector<std::uint32_t> triangles;
    for (std::uint32_t i = 0; i < sides; ++i) {
        float turn = float(i) * 2 * std::numbers::pi_v<float> / sides;
        for (float height : {0.f, 2.f})
            points.push_back({std::cos(turn), height, std::sin(turn)});
        // The last side joins up with the first: for i = 15, low is 30 and next is 0. Only the
        // wall is made; the convex hull in AddVolume closes the ends.
        std::uint32_t low = 2 * i, next = 2 * ((i + 1) % sides);
        triangles.insert(triangles.end(), {low, low + 1, next, next, low + 1, next + 1});
    }
    auto mesh = Create<engine::Mesh>("cylinder");
    mesh->SetPoints(points);
    mesh->SetTriangles(0, triangles);
    return mesh;
}

void RoleInObjectSyncController::AddVolume(const std::string& shape) {
    Vector3 size = (room_ ? room_ : mFollow)->Scale();
    // A name of nothing but blanks is a box as well.
    if (shape == "Box" || shape.find_first_not_of(" \t\n") == shape.npos) {
        auto box = mSonCollider->Add<engine::BoxCollider>();
        box->SetSize(size);
        box->SetTrigger(true);
    } else if (shape == "Sphere") {
        auto ball = mSonCollider->Add<engine::SphereCollider>();
        // Only the x size counts: 4 gives a radius of 2.
        ball->SetRadius(0.5f * size.x);
        ball->SetTrigger(true);
    } else if (shape == "Cylinder") {
        round_ = Cylinder();
        // The mesh reaches from 0 to 2, hence the half: a size of 3 in height scales it to 0 to 3,
        // and the shift of -1.5 centres it. With a room_, PerFrame sets the position instead.
        mSonCollider->SetLocalScale(size * 0.5f);
        mSonCollider->SetLocalPosition({0, -0.5f * size.y, 0});
        auto hull = mSonCollider->Add<engine::MeshCollider>();
        hull->SetConvex(true);
        hull->SetMesh(round_);
        hull->SetTrigger(true);
    }
}

void RoleInObjectSyncController::PerFrame() {
    if (!mFollow) // the thing is gone
        return Destroy(&ThisNode());
    ThisNode().SetPosition(mFollow->Position());
    ThisNode().SetAngles({0, mFollow->Angles().y, 0});
    mSonCollider->SetRotation(mFollow->Rotation());
    if (room_)
        mSonCollider->SetPosition(room_->Position());
}

// After a hold-up the thing may leap in a fixed step, see TweenComponent.
void RoleInObjectSyncController::FixedStep() {
    // Compares the place alone; a mere turn waits for PerFrame.
    if (mFollow && !(mFollow->Position() == ThisNode().Position()))
        PerFrame();
}

void RoleInObjectSyncController::Destroyed() {
    // Lets everybody off before the node goes, as they are its children.
    RoleOffObject();
    Destroy(round_);
}

// -- Who is in it ------------------------------------------------------------------------------------------------------

void RoleInObjectSyncController::SyncObjectSystemEnter(const Ref<Node>& avatar) {
    avatar->SetParent(&ThisNode(), Keep::WorldPlace);
    if (std::ranges::find(mRoleObj, avatar) == mRoleObj.end())
        mRoleObj.push_back(avatar);
}

void RoleInObjectSyncController::SyncObjectSystemExit(const Ref<Node>& avatar) {
    std::erase(mRoleObj, avatar);
    // Somebody who has been put below another node since is only struck off the list, and stays
    // there.
    if (!avatar || avatar->Parent() != Ref<Node>(&ThisNode()))
        return;
    const Vector3 size = avatar->LocalScale(); // kept, as avatars may be tiny for a while
    avatar->SetParent(nullptr, Keep::WorldPlace);
    avatar->Persist();
    avatar->SetLocalScale(size);
}

void RoleInObjectSyncController::RoleOffObject() {
    // Set first and not reset, so that no later trigger event takes the user in again.
    mIsDestory = true;
    // Goes through a copy, because each exit erases from mRoleObj.
    for (const auto& avatar : std::vector(mRoleObj))
        SyncObjectSystemExit(avatar);
    auto player = OwnPlayer();
    // The user may be in another carrier by now, whose id must stay.
    if (player && player->mTrafficSystemId == id_)
        player->mTrafficSystemId = "0";
}

// -- The user --------------------------------------------------------------------------------------------------------

bool RoleInObjectSyncController::IsUser(const Ref<engine::Collider>& other) const {
    auto player = OwnPlayer();
    return !mIsDestory && player && Ref<Node>(&player->ThisNode()) == Ref<Node>(&other->ThisNode());
}

// Whether the user has fallen overboard, though the box still feels them beside or below it.
bool RoleInObjectSyncController::IsUserInWater() const {
    auto player = OwnPlayer();
    // Being in water isn't enough: whoever is still above the lowest point of the volume stays
    // aboard.
    return player->isInWater &&
           player->ThisNode().Position().y < mSonCollider->Get<engine::Collider>()->Bounds().low.y;
}

// Takes in the user, unless they sit or ride on something there.
void RoleInObjectSyncController::OnTriggerStay(const Ref<engine::Collider>& other) {
    if (!IsUser(other))
        return;
    if (IsUserInWater())
        return OnTriggerExit(other);
    if (other->ThisNode().Parent())
        return;
    SyncObjectSystemEnter(&other->ThisNode());
    OwnPlayer()->mTrafficSystemId = id_;
}

void RoleInObjectSyncController::OnTriggerExit(const Ref<engine::Collider>& other) {
    // Leaving a volume that hadn't taken the user in must not reset the id another carrier has
    // set.
    if (!IsUser(other) ||
        std::ranges::find(mRoleObj, Ref<Node>(&other->ThisNode())) == mRoleObj.end())
        return;
    SyncObjectSystemExit(&other->ThisNode());
    OwnPlayer()->mTrafficSystemId = "0";
}
