/*
 * Hands a room's gifts and pooled things on to one GiftSystem, which System() makes at the first
 * call that needs it. ClearGiftSystem, which RoomLevel also runs, destroys it, and the next call
 * starts with a new one.
 */
#include "commerce/gifts/GiftCr.h"

#include "commerce/gifts/GiftPool.h"
#include "commerce/gifts/GiftSystem.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"

DESCRIBE(GiftCr, Singleton<GiftCr>)

GiftSystem& GiftCr::System() {
    if (!giftSystem)
        giftSystem = Create<Node>("Gift")->Add<GiftSystem>();
    return *giftSystem;
}

void GiftCr::CreatePrefab(const GiftMessage& message) { System().CreatePrefab(message); }

void GiftCr::ClearGiftSystem() {
    // The field is emptied before the node is destroyed, so nothing that runs meanwhile can reach
    // the old system through it.
    if (giftSystem)
        Destroy(&std::exchange(giftSystem, nullptr)->ThisNode());
}

void GiftCr::GetPrefab(const std::string& key, const std::string& bundle,
                       const Callback<Ref<Node>>& callback, DownType type) {
    System().pool->GetPrefab(key, bundle, callback, type);
}
void GiftCr::GetPrefab(const std::string& key, const Ref<Node>& model,
                       const Callback<Ref<Node>>& callback) {
    callback(System().pool->GetPrefab(key, model));
}
void GiftCr::EnterToPool(const std::string& key, const Ref<Node>& thing) {
    // This doesn't use System(), which would make a new system just to take in a leftover.
    if (giftSystem)
        giftSystem->pool->EnterToPool(key, thing);
    else if (thing)
        Destroy(thing);
}

static bool IsFree() {
    auto player = OwnPlayer();
    return player && PlayerController::GetInstance()->IsContorl && !player->IsMoving() &&
           player->curClipname == "idle";
}

void GiftCr::Act(const std::string& clip) {
    auto actions = AniController::GetInstance();
    if (!IsFree() || !actions)
        return;
    actions->GetAinRes(clip, [](const Shared<engine::Clip>& loaded) {
        // Asked a second time, since the avatar may have started to move while the clip was
        // loading.
        if (loaded && IsFree())
            PlayerController::GetInstance()->PlayerReserved(loaded);
    });
}
