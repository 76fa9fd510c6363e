// RobSongSettlementItem: one of those who sang in turns, in the list of results.
#pragma once

namespace Protos {
struct GUser;
}
namespace engine {
class Label;
}
class FollowButton;

class RobSongSettlementItem final : public Behaviour {
    DESCRIBED(RobSongSettlementItem)

    void Enter(const Protos::GUser& user, int place);

private:
    Ref<Node> Person;
    Ref<engine::Label> Place, textName, robcount, relaysong, rateIcon;
    Ref<FollowButton> AttentionStation;
    std::string userId_;
};
