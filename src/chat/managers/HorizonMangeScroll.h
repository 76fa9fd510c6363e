// HorizonMangeScroll: the heads of those helpers of a room who were ticked, and the way to take their role.
#pragma once

#include "chat/managers/VerctorMangerScroll.h"

class HorizonMangeScroll final : public Behaviour {
    DESCRIBED(HorizonMangeScroll)
    using ManagerUserData = VerctorMangerScroll::VerticalUserSet;

    void Change(const ManagerUserData& user); // ticked now, or no longer
    void CleatUSer();                         // nobody
    // Asks the server; `done` hears who doesn't help any more.
    void RemoveUserLists(const Callback<std::vector<std::string>>& done);

private:
    void Show();

    std::vector<ManagerUserData> CommonList;
    Ref<Node> head; // the sample
};
