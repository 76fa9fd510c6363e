// SoulSettleMentUI: after meeting a stranger: whom, for how long, how it was, and whether to ring again.
#pragma once

#include "net/http/UntilThere.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine
class RoomPartyRandTimes;

class SoulSettleMentUI final : public Behaviour {
    DESCRIBED(SoulSettleMentUI)

    void CloseFun(); // to the hub
    void ContinueMatch();
    void CommentGood() { Comment(true); }
    void CommentBad() { Comment(false); }

    void Created() override;
    void Destroyed() override;

private:
    void ShowBoth();           // in the picture
    void Comment(bool isGood); // once
    void MatchTimesTextChange(const Shared<RoomPartyRandTimes>& times);

    bool isRated_ = false;
    UntilThere times_{this};

    // From the template.
    Ref<Node> House;
    Ref<engine::Button> GoodButton, BadButton;
    Ref<engine::Picture> icon;
    Ref<engine::Label> charname, hasTimeText, matchTimes;
};
