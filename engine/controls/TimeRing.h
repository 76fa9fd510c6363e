// TimeRing: a ring that shows how much is left or done, from the top round with the clock. By itself it
// runs out, as for a vote:
//
//   ring->RunOut(3);
//   ring->ended.Add({this, &VotingView::OnTimeUp});
#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Handler.h"
#include "engine/ui/Visual.h"

namespace engine {

class TimeRing final : public Visual {
    DESCRIBED(TimeRing)
    TimeRing();

    float Value() const { return value_; } // 0 to 1
    void SetValue(float value);            // ends a run

    // From full to empty. The seconds pass also while the client sleeps, as they do for servers and other people...
    void RunOut(float seconds);
    void RunOutInGame(float seconds); // ... or they rest with it: nobody else counts them
    void Stop();                      // where it is
    bool Runs() const { return ends_ > 0; }

    Listeners<> ended; // it ran out by itself

protected:
    void Draw(Paint& paint) override;
    void PerFrame() override;

private:
    void Show(float value);
    void Begin(float seconds);
    double Now() const;

    float value_ = 1;
    float width_;
    engine::Colour track_ = engine::Colour::Clear; // what is behind the ring
    Handler end_;
    bool restsWithGame_ = false;
    double ends_ = 0; // 0: it doesn't run
    float lasts_ = 0;
};

} // namespace engine
