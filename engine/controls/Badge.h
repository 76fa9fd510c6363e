// Badge: how many things are new: a number up to 99, then "99+", nothing at 0. Without a text, such
// as for a dot, it only shows or hides.
#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {

class Label;

class Badge final : public Behaviour {
    DESCRIBED(Badge)

    int Count() const { return count_; }
    void SetCount(int count); // switches the node on and off

protected:
    void Created() override;

private:
    int count_ = 0;
    Ref<Label> text_; // the first one below, unless set
};

} // namespace engine
