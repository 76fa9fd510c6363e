/*
 * Adds avatars around the user one at a time, mostly copies of people in the room, and takes them
 * away again. AddModle picks whom to copy and Load builds the copy; avatars arrive through the
 * callback from Into, or directly for a mannequin, and Place puts them into `models_`. The number
 * `crowds_` tells late arrivals whether their crowd still exists.
 */
#include "scene/quality/TestCrowd.h"

#include "avatar/AIPreLoad.h"
#include "avatar/CustomManager.h"
#include "config/account/Gender.h"
#include "engine/templates/Template.h"
#include "player/PlayerController.h"
#include "player/hud/RefreshSceneView.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneController.h"
#include "server/NetworkController.h"
#include "util/GameTool.h"

DESCRIBE(TestCrowd, Behaviour, METHODS(AddModle, JianModel))

using RoleBuild = VantaClient::RoleBuild;

static constexpr RoleBuild Plain() { return {.combine = true, .clotheffect = false}; }

// An avatar that comes after its crowd has gone is dropped.
Callback<Ref<Node>> TestCrowd::Into() {
    // An avatar asked for under number 3 is destroyed on arrival if DelAll has raised the number
    // to 4, or if this object has gone.
    return [self = Ref<TestCrowd>(this), crowd = crowds_](const Ref<Node>& avatar) {
        if (self && self->crowds_ == crowd)
            self->Place(avatar);
        else if (avatar)
            Destroy(avatar);
    };
}

void TestCrowd::AddModle() {
    const auto& others = RoomSync::GetInstance()->ListRoomUserInfo;
    if (others.empty())
        CustomManager::Instance()->CreatePlayer(Into(), Plain());
    else
        Load(*others[GameTool::Random(0, int(others.size()))]);
}

void TestCrowd::Load(const Protos::RoomUserInfo& user) {
    const std::string& id = user.UserInfo->UserId;
    auto look = AIPreLoad::LookOf(user);
    // The mannequin is there at once, so it needs no callback.
    if (!look && id.contains("uid")) // robots have no look
        return Place(engine::BuildTemplate("Model/mannequin"));
    auto build = Plain();
    std::string wear;
    if (look) {
        build.pieces = NetworkController::VirtualClothTo_(look->ElementData);
        // A look without pieces adds nobody.
        if (build.pieces.empty())
            return;
        if (look->MouldWear)
            wear = NetworkController::VirtualToString(*look->MouldWear);
    }
    // With an id of its own: under the user's, it would replace the real one that may still be built.
    CustomManager::Instance()->CreatePlayer(
        "copy of " + id, look ? AIPreLoad::GenderOf(*look) : Gender::Man, Into(), wear, build);
}

void TestCrowd::Place(const Ref<Node>& avatar) {
    if (!avatar)
        return;
    // Called once for each axis, so the avatar lands up to 2 away on x and z, at the user's
    // height.
    auto aside = [] { return GameTool::Random(-2.f, 2.f); };
    avatar->SetLocalPosition(PlayerController::GetInstance()->GetRolePosition() +
                             Vector3{aside(), 0, aside()});
    models_.push_back(avatar);
    ShowCount();
}

void TestCrowd::JianModel() {
    // Cleared out first, so that the last entry is a living avatar and the count is right.
    std::erase(models_, nullptr); // with their scene
    if (models_.empty())
        return;
    Destroy(models_.back());
    models_.pop_back();
    ShowCount();
}

void TestCrowd::DelAll() {
    // Raised first, so that avatars still being built don't join the next crowd.
    ++crowds_;
    for (const auto& model : std::exchange(models_, {}))
        Destroy(model);
    ShowCount();
}

void TestCrowd::ShowCount() {
    if (const auto& page = RefreshSceneController::GetInstance()->refreshSceneView)
        page->SheZhiShuliang(int(models_.size()));
}

void TestCrowd::Destroyed() {
    // The number needn't rise here: callbacks still waiting find `self` empty and destroy their
    // avatars.
    for (const auto& model : models_)
        Destroy(model);
}
