// HorizonMangeScroll: the heads of those helpers of a room who were ticked, and the way to take their role.
#pragma once

#include "chat/managers/VerctorMangerScroll.h"

class HorizonMangeScroll final : public Behaviour {
    DESCRIBED(HorizonMangeScroll)
    using ManagerUserData = VerctorMangerScroll::VerticalUserSet;

    void Change(const ManagerUserData& user);     // ticked now, or no longer
    void CleatUSer();                             // nobody
    void RemoveUserLists(const Callback<>& done); // asks the server

private:
    void Show();

    std::vector<ManagerUserData> CommonList;
    Ref<Node> head; // the sample
};
