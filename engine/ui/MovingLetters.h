// MovingLetters: the letters of the label beside it hop and shine one after the other, again and again with a rest in
// between. All names on the screen do it at the same time, so that the picture rests, too.
//
//   MovingLetters::Begin(name, {.colour = violet, .shine = white}, 60);
#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/text/TextLayout.h"

#include <limits>

namespace engine {

class Label;

class MovingLetters final : public Behaviour {
    DESCRIBED(MovingLetters)

    struct Look {
        Colour colour, shine; // at rest, and at the top
        float hop = 0.1f;     // in heights of the text
    };
    static constexpr double Always = std::numeric_limits<double>::infinity();

    // It ends after some seconds, and at once when the label gets another text.
    static void Begin(const Ref<Label>& label, const Look& look, double seconds = Always);
    static void End(const Ref<Label>& label);
    // A label with the same text does the same.
    static void Copy(const Ref<Label>& from, const Ref<Label>& to);
    static bool Moves(const Label& label);
    static float Progress(); // 0 to 1, and 0 while all rest

    // For Label: what it draws now.
    std::vector<TextQuad> Now(const TextLayout& layout);

protected:
    void PerFrame() override;

private:
    bool IsOver(const Label& label) const;

    Look look_;
    std::string text_;
    double end_ = 0;
    float shown_ = 0; // how far it was in the last picture
};

} // namespace engine
