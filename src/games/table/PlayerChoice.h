// PlayerChoice: whom the user may choose at a table just now, for a vote or with a card, whom they have chosen, and what then
// happens. One at a time. Panels show it, and hear each change:
//
//   PlayerChoice::Instance()->Begin({push.Targets, {this, &SKVoteCtr::Vote}, push.VoteId});
#pragma once

#include "core/Singleton.h"

class PlayerChoice final : public CSingletion<PlayerChoice> {
    DESCRIBED(PlayerChoice)
    using Act = Callback<std::string>; // hears whom

    struct Offer {
        List<std::string> among;
        Act act;
        std::int64_t number = 0;      // by which the server knows the vote
        const char* says = "选择{0}"; // the button that does it
        bool isGood = false;          // for them
    };

    void Begin(const Offer& offer); // in place of the one before
    void End() { Begin({}); }

    bool IsOn() const { return bool(offer_.act); }
    bool May(const std::string& userId) const { return offer_.among.Contains(userId); }
    const Offer& Now() const { return offer_; }
    const std::string& Chosen() const { return chosen_; } // "" for nobody

    void Choose(const std::string& userId); // does nothing for who isn't among them; "" for nobody
    void Sure();                            // does it to them
    void Left(const std::string& userId);   // is no longer among them

    Listeners<> changed;

private:
    Offer offer_, last_; // last_: the one before
    std::string chosen_, lastChosen_;
    long chosenIn_ = -1; // frame
};
