// TakesRoom: while its node shows, a room's buttons that have a MakesRoom give way to it, and so do the signs of things and
// what people say.
//
//   /Card: {at: bottom-right, fill: card, TakesRoom: }
#pragma once

class TakesRoom final : public Behaviour {
    DESCRIBED(TakesRoom)

    void Created() override;

private:
    bool isEmpty = false; // from the template: nothing is seen there, and only buttons give way
};
