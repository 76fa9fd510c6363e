// StandBack: who only watches steps out of the circle in which a game is played. They would hide somebody's face all along.
#pragma once

class StandBack {
public:
    static void From(const List<Ref<Node>>& seats); // which look into its middle
};
