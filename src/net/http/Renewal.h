// Renewal: asks the server anew for what has changed, once for all that changes until its answer. So no older answer
// comes last.
#pragma once

class Renewal {
public:
    explicit Renewal(const Callback<>& ask) : ask_(ask) {}

    void Start() {
        asksAgain_ = isAsking_;
        if (!std::exchange(isAsking_, true))
            ask_();
    }
    void End() { // answered or refused
        isAsking_ = false;
        if (asksAgain_)
            Start();
    }

private:
    Callback<> ask_;
    bool isAsking_ = false, asksAgain_ = false;
};
