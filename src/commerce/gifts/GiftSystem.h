// GiftSystem: shows the gifts of one room, which stand or fly there or fill the screen. It ends with the room. GiftCr is
// the way to it.
#pragma once

#include <deque>

class GifPrefab;
class GiftPool;
class UIGifPrefab;
struct CFG_Vantor_Gifts;
struct GiftMessage;

class GiftSystem final : public Behaviour {
    DESCRIBED(GiftSystem)

    void CreatePrefab(const GiftMessage& message);

    Ref<GiftPool> pool; // their effects come from there

protected:
    void Created() override;
    void Destroyed() override;

private:
    void ShowInRoom(const GiftMessage& message, const Shared<CFG_Vantor_Gifts>& gift);
    void ShowNextOnScreen();

    std::deque<Ref<GifPrefab>> shown_;             // the oldest comes first
    std::deque<Shared<CFG_Vantor_Gifts>> waiting_; // for the screen, which one fills at a time
    Ref<UIGifPrefab> onScreen_;
};
