// DetailsPlayMateNode: the buttons that will ask play-mates along, on a scene's page.
#pragma once

namespace engine {
class Button;
}

class DetailsPlayMateNode final : public Behaviour {
    DESCRIBED(DetailsPlayMateNode)

    List<Ref<engine::Button>> friendjoins; // from the template

protected:
    void FirstRun() override;

private:
    void Click(int number); // from 1
};
