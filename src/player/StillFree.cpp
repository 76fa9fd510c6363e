#include "player/StillFree.h"

#include "components/CLoadComponent.h"

bool StillFree::operator()() const {
    // Outside rooms the last avatar is there, but switched off.
    return player_ && player_ == OwnPlayer() && player_->ThisNode().IsActive() &&
           !CLoadComponent::GetInstance()->IsInteraction_ing();
}
