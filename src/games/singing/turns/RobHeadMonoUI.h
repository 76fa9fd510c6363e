// RobHeadMonoUI: a seat of those who sing in turns: free, or somebody's head with their place among the others.
#pragma once

namespace engine {
class Label;
}

class RobHeadMonoUI final : public Behaviour {
    DESCRIBED(RobHeadMonoUI)

    void SetInfo(const std::string& userid, bool isMidwayJoin, bool isoffline, bool isGameStart);
    void SetRanking(int place);                        // from 1 on; 0 hides it
    const std::string& User() const { return userID; } // "" while it is free
    Listeners<Ref<RobHeadMonoUI>> tapped;

    void Tap() { tapped(this); } // for the template

private:
    Ref<Node> Ima1, Ima2, offLine, Rank;
    Ref<engine::Label> Place;
    std::string userID;
};
