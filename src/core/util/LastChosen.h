// LastChosen: of several pictures or recordings that are on their way to the server, whichever was chosen last of those
// that get there stays. One that fails leaves the one before it. The same for several answers to one question.
//
//   auto uploaded = [=, number = cards->Choose()](const Json& reply) {
//       if (!cards->Takes(number))
//           return; // a later one is there already
#pragma once

class LastChosen {
public:
    int Choose() { return ++chosen_; }
    bool Takes(int number) {
        if (number < taken_)
            return false;
        taken_ = number;
        return true;
    }

private:
    int chosen_ = 0, taken_ = 0;
};
