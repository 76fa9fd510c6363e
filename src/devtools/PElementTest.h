// PElementTest: lists the groups of elements whose cost PTController counts, one button for each.
#pragma once

namespace engine {
class Label;
}

class PTElementItemTest final : public Behaviour {
    DESCRIBED(PTElementItemTest)
    Ref<engine::Label> text;
    Ref<Node> mark; // the group is switched off

    void SetData(const std::string& name);
};

class PElementTest final : public Behaviour {
    DESCRIBED(PElementTest)
    Ref<Node> scrollRect; // the list's panel
    Ref<Node> par;        // holds the buttons
    Ref<PTElementItemTest> buttonorgn;

    void FirstRun() override;
    void Click(); // opens or closes the list

private:
    List<Ref<Node>> gameObjects;
};
