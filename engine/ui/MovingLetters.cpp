/*
 * Sends a wave through a label's letters, which hop and shine in turn until the time is up or the
 * text changes. Label::Draw asks Moves, then takes its quads from Now, which notes the progress it
 * showed. PerFrame compares with that to redraw only a label that shows and has moved on, and ends
 * the wave when it is over.
 */
#include "engine/ui/MovingLetters.h"

#include "engine/base/Type.h"
#include "engine/scene/Clock.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Label.h"

#include <cmath>

namespace engine {

DESCRIBE(MovingLetters, Behaviour)

float MovingLetters::Progress() {
    constexpr double Wave = 1.4, WithRest = 4;
    // The wave takes 1.4 of every 4 seconds: at 5 s it is at 1 / 1.4 = 0.71, at 6 s it rests at 0.
    double done = std::fmod(Clock::SinceStart(), WithRest) / Wave;
    return done < 1 ? float(done) : 0;
}

void MovingLetters::Begin(const Ref<Label>& label, const Look& look, double seconds) {
    auto letters = label->ThisNode().GetOrAdd<MovingLetters>();
    letters->look_ = look;
    letters->text_ = label->Text();
    letters->end_ = Clock::SinceStart() + seconds;
    letters->SetEnabled(true);
    label->SetDirty();
}

void MovingLetters::End(const Ref<Label>& label) {
    auto letters = label->Get<MovingLetters>();
    if (!letters || !letters->IsEnabled())
        return;
    letters->SetEnabled(false);
    label->SetDirty();
}

void MovingLetters::Copy(const Ref<Label>& from, const Ref<Label>& to) {
    if (!Moves(*from) || to->Text() != from->Text())
        return End(to);
    auto letters = from->Get<MovingLetters>();
    // Hands on the time that is left, so that both end together.
    Begin(to, letters->look_, letters->end_ - Clock::SinceStart());
}

bool MovingLetters::Moves(const Label& label) {
    auto letters = label.Get<MovingLetters>();
    return letters && letters->IsEnabled() && !letters->IsOver(label);
}

bool MovingLetters::IsOver(const Label& label) const {
    return Clock::SinceStart() >= end_ || label.Text() != text_;
}

void MovingLetters::PerFrame() {
    auto label = Get<Label>();
    if (!label || IsOver(*label))
        return label ? End(label) : SetEnabled(false);
    if (Progress() != shown_ && CanvasPainter::Shows(*label))
        label->SetDirty();
}

std::vector<TextQuad> MovingLetters::Now(const TextLayout& layout) {
    constexpr float AtOnce = 4; // letters
    shown_ = Progress();
    std::vector<TextQuad> quads = layout.Quads();
    const float front = shown_ * (float(quads.size()) + AtOnce);
    const float height = look_.hop * layout.FittedSize();
    for (std::size_t i = 0; i < quads.size(); ++i) {
        // With 6 quads at progress 0.5, front is 5: quad 3 has part 0.5 and is at its highest,
        // quad 1 has landed and quad 5 has yet to start.
        float part = std::clamp((front - float(i)) / AtOnce, 0.f, 1.f);
        float up = 4 * part * (1 - part);
        quads[i].area.y += up * height;
        // Letters take the look's colour even at rest; only their alpha is kept.
        if (quads[i].kind == TextQuad::Kind::Glyph)
            quads[i].colour =
                Colour::Lerp(look_.colour, look_.shine, up).WithAlpha(quads[i].colour.a);
    }
    return quads;
}

} // namespace engine
