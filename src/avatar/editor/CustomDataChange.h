// CustomDataChange: for people who make looks: writes the weights of shapes that CustomManager::CopyToKeyborad copied into the
// log, tidy and without some of them.
#pragma once

class CustomDataChange final : public Behaviour {
    DESCRIBED(CustomDataChange)

    void Change();

protected:
    void FirstRun() override { Change(); }

private:
    std::string text;
    List<int> deleteId;
};
