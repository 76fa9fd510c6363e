// LRSMyCard: the user's own card at the lower left, and what they know by it; without one, that they only watch. A tap turns it
// over, since others look at the same phone. While one walks, the stick is in its place.
#pragma once

#include "games/werewolf/LRSmessages.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class LRSMyCard final : public Behaviour {
    DESCRIBED(LRSMyCard)

    void Turn();

protected:
    void Created() override;

private:
    void SetIdentity(const LRSmessages::User& user);
    void SetYuYanJiaResult(bool isgood, int sit);
    void ShowMoveHandle(bool walks);
    void Refresh();
    void ShowWatching();

    // From the template.
    Ref<Node> plate, face, back;
    Ref<engine::Picture> picture;
    Ref<engine::Label> title, more;

    bool isOpen_ = true, isWalking_ = false, hasBegun_ = false;
    std::string known_; // what the seer saw last
};
