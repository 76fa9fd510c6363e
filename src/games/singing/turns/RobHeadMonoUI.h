// RobHeadMonoUI: a seat of those who sing in turns: free, or somebody's head with their place among the others.
#pragma once

namespace engine {
class Label;
}

class RobHeadMonoUI final : public Behaviour {
    DESCRIBED(RobHeadMonoUI)

    struct Sitter {
        bool isMidwayJoin = false; // they sat there when the user came
        bool isOffLine = false;
        bool isGameStart = false; // the game is on
    };
    void SetInfo(const std::string& userid, const Sitter& sitter);
    void Free() { SetInfo("", {}); }
    void SetRanking(int place);                        // from 1 on; 0 hides it
    const std::string& User() const { return userID; } // "" while it is free
    Listeners<Ref<RobHeadMonoUI>> tapped;

    void Tap() { tapped(this); } // for the template

private:
    Ref<Node> Ima1, Ima2, offLine, Rank;
    Ref<engine::Label> Place;
    std::string userID;
};
