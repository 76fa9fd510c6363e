// SKTaskCtr: the tasks of the crew in a game of wolves in a spaceship.
#pragma once

class SKTaskCtr {
public:
    static int FinisNum(); // of those that are done
    static int TaskAmout();
};
