// componentitem: the tab of one part of a placed thing that can have a surface of its own.
#pragma once

class componentitem final : public Behaviour {
    DESCRIBED(componentitem)

    void Init(int index); // of the part, from 0
    void SetOn();
    int dataindex = 0;

    Listeners<int> chosen;

protected:
    void Created() override;
};
