// GiftCr: the gifts that people give each other in a room, as everybody sees them there. It also keeps things that any
// feature needs again and again:
//
//   gifts->GetPrefab("dart", mDart, {this, &Bow::OnDart}); // one that rests, or a new one
//   gifts->EnterToPool("dart", dart);                      // for the next time
#pragma once

#include "assets/download/DownType.h"
#include "core/Singleton.h"
#include "room/RoomService.h"

class GiftSystem;
struct GiftMessage;

class GiftCr final : public Singleton<GiftCr>, public RoomService {
    DESCRIBED(GiftCr)

    void CreatePrefab(const GiftMessage& message); // its effect
    void ClearGiftSystem();
    void RoomLevel() override { ClearGiftSystem(); }

    // From a bundle, which may have to be downloaded. Nobody hears of one that isn't there.
    void GetPrefab(const std::string& key, const std::string& bundle,
                   const Callback<Ref<Node>>& callback, DownType type);
    void GetPrefab(const std::string& key, const Ref<Node>& model,
                   const Callback<Ref<Node>>& callback);
    void EnterToPool(const std::string& key, const Ref<Node>& thing);

    // The user's avatar does it, unless it is at something else.
    static void Act(const std::string& clip);

private:
    GiftSystem& System();

    Ref<GiftSystem> giftSystem; // of this room
};
