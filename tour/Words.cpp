/*
 * Collects the labels that can be seen, with their plain text, the pixel at their middle and
 * whether a tap there would reach them. A label passes the cheap checks of text, canvas and screen
 * first; then the pointers are asked what lies at its middle, and the painter whether it shows
 * there.
 */
#include "tour/Words.h"

#include "engine/gfx/Graphics.h"
#include "engine/input/PointerCalls.h"
#include "engine/input/Pointers.h"
#include "engine/text/RichText.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

using engine::Label;

static std::string Plain(const Label& label) {
    using engine::RichText;
    const RichText rich(label.Text(),
                        label.ReadsTags() ? RichText::Tags::Read : RichText::Tags::Show);
    std::string plain;
    // `places` points into the text with its tags, so what is copied skips them: "<b>Hi</b>", a
    // line break and "you" become "Hi you". Sprites are left out.
    for (std::size_t i = 0; i < rich.characters.size(); ++i)
        if (rich.characters[i] == '\n')
            plain += ' ';
        else if (rich.characters[i] != RichText::SpriteCharacter)
            plain.append(label.Text(), rich.places[i].start,
                         rich.places[i].end - rich.places[i].start);
    return std::string(engine::Trim(plain));
}

// Words let fingers through, so they are felt for. Where all of their page does, as in a toast, nothing can be said.
static bool IsOpen(Label& label, Vector2 middle) {
    const bool takesPointer = label.TakesPointer();
    // Switched on just for the question, since a label that takes no pointer wouldn't be among the
    // hits, and then put back as it was.
    label.SetTakesPointer(true);
    const auto all = engine::Pointers::AllAt(middle);
    label.SetTakesPointer(takesPointer);
    const Ref<Node> own = &label.ThisNode();
    auto clicked = [](const Ref<Node>& node) {
        return engine::FindHandler(node, engine::PointerHandler::Click);
    };
    // Open means that the foremost hit and the label lead to the same click handler, as a button's
    // picture and its words do. A label that isn't hit at all counts as open.
    return std::ranges::find(all, own) == all.end() || clicked(all.front()) == clicked(own);
}

std::vector<Words> Words::OnScreen() {
    using engine::Graphics;
    const engine::Rect screen{0, 0, float(Graphics::Width()), float(Graphics::Height())};
    std::vector<Words> all;
    for (const Ref<Label>& label : Node::FindBehaviours<Label>()) {
        const Node& node = label->ThisNode();
        const std::string text = Plain(*label);
        if (text.empty() || !node.HasRectangle() || !engine::Canvas::Of(node))
            continue;
        const Vector2 middle = engine::Canvas::ToPixel(node, label->Layout().Area().Centre());
        if (!screen.Contains(middle))
            continue;
        const bool isOpen = IsOpen(*label, middle);
        if (label->Colour().a > 0.05f && engine::CanvasPainter::IsSeenAt(*label, middle))
            all.push_back({text, middle, isOpen});
    }
    // Heights count from below, so they are negated: (300, 900), (100, 900) and (50, 200) come as
    // 100, 300, 50.
    std::ranges::sort(
        all, {}, [](const Words& words) { return std::pair(-words.middle.y, words.middle.x); });
    return all;
}

std::string Words::OfToast() {
    auto toast = Node::FindInWorld("UniversalHnit");
    auto group = toast ? toast->Get<engine::CanvasGroup>() : nullptr;
    // A toast may stay in the world while faded, so its opacity decides; at half or less there is
    // none.
    return group && group->Alpha() > 0.5f ? toast->GetBelow<engine::Label>()->Text()
                                          : std::string();
}
