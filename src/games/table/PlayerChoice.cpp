#include "games/table/PlayerChoice.h"

#include "ui/stack/AskedNow.h"

DESCRIBE(PlayerChoice, CSingletion<PlayerChoice>)

void PlayerChoice::Begin(const Offer& offer) {
    if (offer.act)
        AskedNow::ToAct();
    if (offer_.act) {
        last_ = offer_;
        lastChosen_ = chosen_;
    }
    // After a lost link the same offer comes again, and keeps what the user has chosen.
    const bool isSame = offer.act && offer.number == last_.number && offer.act == last_.act &&
                        offer.among == last_.among;
    offer_ = offer;
    Choose(isSame ? lastChosen_ : "");
}

void PlayerChoice::Choose(const std::string& userId) {
    if (!userId.empty() && !May(userId))
        return;
    chosen_ = userId;
    chosenIn_ = Clock::FrameCount();
    changed();
}

void PlayerChoice::Sure() {
    if (chosen_.empty() || chosenIn_ == Clock::FrameCount())
        // Chosen in this frame by the other thumb, while the button still named somebody else.
        return;
    const Act act = offer_.act;
    const std::string whom = chosen_;
    Choose("");
    act(whom);
    if (!IsOn())
        lastChosen_ = whom; // kept in case a lost link has to offer it again
}

void PlayerChoice::Left(const std::string& userId) {
    offer_.among.Remove(userId);
    Choose(chosen_ == userId ? "" : chosen_);
}
