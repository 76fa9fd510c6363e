// Attention: tells the world when the phone shows another app, and when it shows the client again.
#pragma once

class Attention {
public:
    // True: it has just shown another one.
    bool AfterFrame(bool isInBackground);

private:
    bool isAway_ = false;
};
