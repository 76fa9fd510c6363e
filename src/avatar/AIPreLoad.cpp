/*
 * Turns what a room member sent of their look into an avatar under a root node with a collision
 * body. Load unpacks the look with LookOf, has CustomManager build it under the user's id and
 * hangs the result below the node from MakeRoot. roomUserInfo is also the state of the loading:
 * Load sets it, ClearLoad empties it, and a build that ends after that finds it null and calls
 * nobody.
 */
#include "avatar/AIPreLoad.h"

#include "avatar/CustomManager.h"
#include "config/account/Gender.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "server/NetworkController.h"

DESCRIBE(AIPreLoad, Record)

static const std::string& IdOf(const Protos::RoomUserInfo& user) { return user.UserInfo->UserId; }

// The look is packed twice: Ext is a message with a map, and its "UserMould" entry holds the bytes
// of a second message. A missing entry and bytes that can't be parsed both give none, so Load
// treats them alike.
std::optional<Protos::UserMould> AIPreLoad::LookOf(const Protos::RoomUserInfo& user) {
    auto ext = Protos::UserInfoExt::Parse(user.UserInfo->Ext);
    const std::string* bytes = ext ? ext->Values.Get("UserMould") : nullptr;
    if (!bytes)
        return std::nullopt;
    auto look = Protos::UserMould::Parse(*bytes);
    return look ? std::optional(std::move(*look)) : std::nullopt;
}

int AIPreLoad::GenderOf(const Protos::UserMould& look) {
    return Gender::BodyFor(int(look.MouldGerden));
}

void AIPreLoad::Load(const Shared<Protos::RoomUserInfo>& user, const Loaded& action) {
    roomUserInfo = user;
    auto self = Shared<AIPreLoad>(this);
    auto look = LookOf(*user);
    // This branch calls back before Load returns, so the caller must be ready for the node by
    // then.
    if (!look && IdOf(*user).contains("uid")) { // a bot without a look, which its game dresses
        auto root = MakeRoot();
        root->Add<engine::Animator>();
        root->Get<engine::CharacterController>()->SetEnabled(false);
        return action(root, self);
    }
    VantaClient::RoleBuild build{.combine = true, .clotheffect = false};
    std::string wear;
    if (look) {
        build.pieces = NetworkController::VirtualClothTo_(look->ElementData);
        if (look->MouldWear)
            wear = NetworkController::VirtualToString(*look->MouldWear);
    }
    // Somebody without a look gets a man's body and an empty `wear`. The overload with an id
    // passes that on as it is, whereas the one without an id would put on the user's own look
    // instead.
    CustomManager::Instance()->CreatePlayer(IdOf(*user), look ? GenderOf(*look) : Gender::Man,
                                            {this,
                                             [this, action](const Ref<Node>& avatar) {
                                                 if (!roomUserInfo) // they have left
                                                     return;
                                                 // A failed build is still reported, with an empty
                                                 // node, so the receiver has to test it.
                                                 if (!avatar)
                                                     return action({}, Shared<AIPreLoad>(this));
                                                 auto root = MakeRoot();
                                                 avatar->SetParent(root);
                                                 // Set after the parent, so that the zeros count from
                                                 // the root and the avatar stands exactly on it.
                                                 avatar->SetLocalPosition({0, 0, 0});
                                                 avatar->SetLocalAngles({0, 0, 0});
                                                 action(root, Shared<AIPreLoad>(this));
                                             }},
                                            wear, build);
}

// Others are as wide and high as the user, and stand in the way.
Ref<Node> AIPreLoad::MakeRoot() const {
    auto root = Create<Node>(IdOf(*roomUserInfo));
    root->SetLayer(engine::Layers::Number("AIPlayer"));
    auto body = root->Add<engine::CharacterController>();
    // The centre is half the height, 0.8 of 1.6, so the body reaches from the root's origin at the
    // feet up to 1.6. Change the two together, or it floats or sinks.
    body->SetCentre({0, 0.8f, 0});
    body->SetSize(0.26f, 1.6f);
    body->slopeLimit = 90;
    body->stepOffset = 0.1f;
    body->skinWidth = 0.0001f;
    body->minMoveDistance = 0.001f;
    return root;
}

void AIPreLoad::ClearLoad() {
    if (!roomUserInfo)
        return;
    // The id is the key of the running build, so the build is stopped before the record goes. A
    // second call finds null and does nothing.
    CustomManager::Instance()->ClearLoadingPlayer(IdOf(*roomUserInfo));
    roomUserInfo = nullptr;
}
