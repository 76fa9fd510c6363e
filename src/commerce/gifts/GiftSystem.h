// GiftSystem: the gifts of one room: those that stand or fly there, those that fill the screen, and what rests until it
// is needed again. It ends with the room. GiftCr is the way to it.
#pragma once

#include "assets/download/DownType.h"

#include <deque>
#include <set>

class GifPrefab;
class UIGifPrefab;
struct CFG_Vantor_Gifts;
struct GiftMessage;

class GiftSystem final : public Behaviour {
    DESCRIBED(GiftSystem)

    void Show(const GiftMessage& message);

    void Take(const std::string& key, const std::string& bundle, DownType type,
              const Callback<Ref<Node>>& callback);
    Ref<Node> Take(const std::string& key, const Ref<Node>& model);
    void PutBack(const std::string& key, const Ref<Node>& thing);

protected:
    void Created() override;
    void Destroyed() override;

private:
    void ShowInRoom(const GiftMessage& message, const Shared<CFG_Vantor_Gifts>& gift);
    void ShowNextOnScreen();

    Ref<Node> models_;                             // what copies are made of, by their keys
    std::set<std::string> keys_;                   // of all that may rest
    std::deque<Ref<GifPrefab>> shown_;             // the oldest comes first
    std::deque<Shared<CFG_Vantor_Gifts>> waiting_; // for the screen, which one fills at a time
    Ref<UIGifPrefab> onScreen_;
};
