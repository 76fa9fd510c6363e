// AddPersonLayout: over somebody's head on the plaza: their name, and what they say if they say something.
#pragma once

class FruendList;
namespace engine {
class Label;
}

class AddPersonLayout final : public Behaviour {
    DESCRIBED(AddPersonLayout)

    void SetData(const Shared<FruendList>& person);
    void Follow(const Ref<Node>& head); // hidden without one, and while it isn't in sight

private:
    Ref<Node> Quiet, Speech; // one of them shows
    Ref<engine::Label> NameTip, Name, Says;
};
