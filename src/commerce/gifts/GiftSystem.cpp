/*
 * Shows gifts in the room or on the full screen. Those in the room come from the pool and run side
 * by side, up to a limit. Those for the screen wait in a queue, and each one that ends calls
 * ShowNextOnScreen for the next.
 */
#include "commerce/gifts/GiftSystem.h"

#include "commerce/gifts/GifPrefab.h"
#include "commerce/gifts/GiftMessage.h"
#include "commerce/gifts/GiftPool.h"
#include "commerce/gifts/UIGifPrefab.h"
#include "config/account/MainAccountData.h"
#include "config/tables/rows/ThingRows.h"

DESCRIBE(GiftSystem, Behaviour)

constexpr std::size_t MostWaiting = 5; // somebody may send any number
constexpr std::size_t MostInRoom = 20; // some gifts have no end of their own

void GiftSystem::Created() { pool = ThisNode().Add<GiftPool>(); }
void GiftSystem::Destroyed() {
    if (onScreen_)
        Destroy(&onScreen_->ThisNode());
}

void GiftSystem::CreatePrefab(const GiftMessage& message) {
    auto gift = message.Row();
    if (!gift)
        return;
    if (!message.FillsScreen())
        return ShowInRoom(message, gift);
    const std::string own = OwnId();
    // Only the giver and the receiver see it. Five may wait behind the one on screen; a further
    // one is dropped.
    if ((own != message.from.id && own != message.to.id) || waiting_.size() == MostWaiting)
        return;
    waiting_.push_back(gift);
    if (!onScreen_)
        ShowNextOnScreen();
}

void GiftSystem::ShowInRoom(const GiftMessage& message, const Shared<CFG_Vantor_Gifts>& gift) {
    auto came = [=, this](const Ref<Node>& thing) {
        auto effect = thing->GetOrAdd<GifPrefab>();
        // The pool may hand out a thing that is still listed from its last use. Its old entry
        // goes, or it would count twice and could be ended as the oldest.
        std::erase_if(shown_,
                      [&](const auto& one) { return !one || !one->IsRunning() || one == effect; });
        // With 20 still running, the oldest ends before the new one joins.
        if (shown_.size() == MostInRoom)
            shown_.front()->End();
        shown_.push_back(effect);
        effect->SetData(gift, message);
    };
    pool->GetPrefab(gift->gifts_fx, gift->gifts_fx, {this, came}, DownType::Fx);
}

void GiftSystem::ShowNextOnScreen() {
    onScreen_ = nullptr;
    if (waiting_.empty())
        return;
    auto gift = waiting_.front();
    waiting_.pop_front();
    onScreen_ = UIGifPrefab::Show(gift, {this, &GiftSystem::ShowNextOnScreen});
}
