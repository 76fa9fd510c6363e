/*
 * Puts a tool from the bag on the user's avatar and takes it off again, telling the server both
 * times. UseBagTool() hangs a node on a bone or on the avatar itself, and a BagToolPrefab on that
 * node does the rest, even filling the three clips kept here. Both UseBagTool() and UnUseBagTool()
 * go through Drop(), which destroys that node and forgets the clips.
 */
#include "inventory/tools/BagToolCtr.h"

#include "avatar/body/CustomRoleController.h"
#include "config/tables/CfgManager.h"
#include "engine/scene/Clip.h"
#include "inventory/tools/BagToolPrefab.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "proto/clients.pb.h"
#include "server/NetworkController.h"

DESCRIBE(BagToolCtr, Singleton<BagToolCtr>)

// "Hand_R|0,0.1,0|0,90,0|1,1,1": a bone, and the place, angles and size there, as far as they are told.
static Ref<Node> Holder(const Player& player, const CFG_Vantor_item& tool) {
    const Text anywhere = "5"; // of this kind, also for who lacks the bone
    auto parts = engine::Split(tool.item_skeleton, "|");
    auto body = player.ThisNode().GetBelow<VantaClient::CustomRoleController>();
    Ref<Node> bone = body && !parts[0].empty() ? body->GetBonePos(parts[0]) : Ref<Node>();
    if (!bone && !parts[0].empty() && tool.item_type != anywhere)
        return {};
    if (!bone)
        bone = &player.ThisNode();
    auto holder = Create<Node>("Item", bone);
    // "Hand_R|0,0.1,0" has two parts: the place is read from it, while angles and scale keep their
    // usual values.
    auto part = [&](std::size_t i, Vector3 usual) {
        return i < parts.size() ? Vector3::Parse(parts[i]).value_or(usual) : usual;
    };
    holder->SetLocalPosition(part(1, {}));
    holder->SetLocalAngles(part(2, {}));
    holder->SetLocalScale(part(3, Vector3::One));
    return holder;
}

void BagToolCtr::UseBagTool(const std::string& itemId, const std::string& type) {
    auto player = OwnPlayer();
    const auto* row = CfgManager::Instance().dic_vantor_item.Get(itemId);
    // The checks come before Drop(), so an unknown id or a row that is no tool leaves the present
    // one where it is.
    if (!player || !row || !BagToolPrefab::IsTool(**row))
        return;
    Drop();
    player->Get<PlayerSet>()->ClearHold();
    auto holder = Holder(*player, **row);
    if (!holder)
        return UnUseBagTool(); // also tells the others, who may still see the last tool
    held_ = holder->Add<BagToolPrefab>();
    held_->SetData(*row, type);
    Tell(itemId, type);
}

void BagToolCtr::UnUseBagTool() {
    Drop();
    Tell("", "0");
}

void BagToolCtr::FreeHand() {
    auto player = OwnPlayer();
    // A holder right under the avatar's own node occupies no bone, so such a tool stays.
    if (held_ && player && held_->ThisNode().Parent() != Ref<Node>(&player->ThisNode()))
        UnUseBagTool();
}

void BagToolCtr::EndForRace() {
    const auto* row = CfgManager::Instance().dic_vantor_item.Get(GetBagId());
    if (row && BagToolPrefab::MakesFaster(**row))
        UnUseBagTool();
}

void BagToolCtr::Drop() {
    // held_ is empty before the node is destroyed, so whatever runs meanwhile finds no tool here.
    if (auto tool = std::exchange(held_, nullptr))
        DestroyNow(&tool->ThisNode()); // at once: its effects end before the next tool's begin
    walkClip = runClip = idleClip = nullptr;
}

void BagToolCtr::Tell(const std::string& itemId, const std::string& type) {
    Protos::BagToolUseSync tool;
    tool.Toolid = itemId;
    tool.Type = type;
    NetworkController::GetInstance()->SetUserRequest("BagToolID", tool.Serialize());
}

void BagToolCtr::ChangeToolType(const std::string& type) {
    if (held_)
        held_->ChangeType(type);
}
std::string BagToolCtr::GetBagId() const { return held_ ? held_->ItemId() : ""; }

// One clip is enough. They come one by one from downloads, so the others may still be null.
bool BagToolCtr::NeedChangeAni() const { return held_ && (walkClip || runClip || idleClip); }
