/*
 * Edits text_ between a caret and an anchor, both counted in bytes of UTF-8. Keys and pasted text
 * go through Insert and Replace to Set, which stores, shows and tells; SetText joins at Set. The
 * label may show something else: dots for hidden text, or the text with an unfinished composition
 * at the caret, so ToShown and FromShown translate between the two. OnSelect starts the editing,
 * ShowMarks draws the caret, scrolls and keeps the window's text input going, and OnDeselect ends
 * it.
 */
#include "engine/controls/InputField.h"

#include "engine/base/Type.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputMarks.h"
#include "engine/gfx/Window.h"
#include "engine/input/Focus.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(InputField, Control,
         FIELDS(text_, kind_, lines_, limit_, change_, end_, label_, hint_, clear_, search_,
                wrongMark_, wrongText_, unit_),
         METHODS(SetText, Activate, Deactivate, SetWrong))

constexpr std::string_view Dot = "•";

// -- Life --------------------------------------------------------------------------------------------

void InputField::Created() {
    if (!label_)
        label_ = ThisNode().GetBelow<Label>(Inactive::Include);
    if (!label_)
        throw Error("the input field " + ThisNode().Name() + " has no label for its text");
    label_->SetReadsTags(false); // who writes sees all that they write
    // Hands the rules on to the label, which SetRules can't do before there is one.
    SetRules(Rules());
    marks_ = label_->ThisNode().Add<InputMarks>();
    marks_->SetTakesPointer(false);
    // ScrollToCaret counts from this place, so it is read before any scrolling moves the label.
    home_ = label_->ThisNode().Rectangle().AnchoredPosition();
    if (clear_)
        clear_->GetOrAdd<Button>()->clicked.Add({this, [this] {
                                                     // This tells the listeners, as typing does.
                                                     SetText("");
                                                     if (search_) // an emptied search is over
                                                         Deactivate();
                                                 }});
    if (Ref<Picture> shape = Shape())
        ownFill_ = shape->Fill();
}

void InputField::Enabled() {
    Control::Enabled();
    Show();
}

void InputField::Disabled() {
    Control::Disabled();
    // This clears focused_, so if giving up the focus below calls OnDeselect again, `ended` isn't
    // told twice.
    OnDeselect(); // nobody else tells a node that is switched off
    Deactivate();
}

void InputField::SetRules(const InputRules& rules) {
    kind_ = rules.kind;
    lines_ = rules.lines;
    limit_ = rules.limit;
    // Without a label the rules are only kept; Created passes them on later.
    if (!label_)
        return;
    label_->SetOverflow(TextOverflow::RunOut);
    label_->SetMostLines(lines_ == InputLines::Single ? 1 : 0);
}

void InputField::Activate() {
    if (IsInteractable())
        Focus::Set(&ThisNode());
}

void InputField::Deactivate() {
    if (Focus::Has(ThisNode()))
        Focus::Set({});
}

void InputField::OnSelect() {
    if (!IsInteractable())
        return;
    // Fresh means that no finger has placed the caret since the focus came. PlaceCaret ends it.
    focused_ = isFresh_ = true;
    blinkStart_ = Clock::SinceStart();
    Show();
    activated();
}

void InputField::OnDeselect() {
    if (!std::exchange(focused_, false))
        return;
    // Closes the text input that ShowMarks opened; a composition not yet committed is dropped, so
    // `ended` gets text_ without it.
    Window::StopTextInput();
    composed_.clear();
    Show();
    // A listener of `ended` may destroy the field, and end_ with it.
    Ref<InputField> self(this);
    ended(text_);
    if (self)
        end_(text_);
}

// -- Changes -----------------------------------------------------------------------------------------

void InputField::SetText(std::string_view text) { Set(Rules().Allowed(text, "", ""), true); }
void InputField::SetTextSilently(std::string_view text) {
    // The whole text is checked as if it were put into an empty field.
    Set(Rules().Allowed(text, "", ""), false);
}

void InputField::Set(std::string_view text, bool tell) {
    if (text == text_)
        return;
    text_ = text;
    // The caret keeps its byte position if it can. When "ab" with the caret at 2 becomes "aé",
    // byte 2 lies inside the é, so the caret moves on to 3.
    caret_ = std::min(caret_, text_.size());
    while (caret_ < text_.size() && (text_[caret_] & 0xC0) == 0x80) // within a character
        ++caret_;
    // Without the focus the caret waits at the end, where typing would go on.
    if (!focused_)
        caret_ = text_.size();
    // A new text ends the selection, whose other end might not fit it.
    anchor_ = caret_;
    Show();
    if (tell)
        Tell(changed, change_, text_);
}

void InputField::SetSelection(std::size_t anchor, std::size_t caret) {
    anchor_ = std::min(anchor, text_.size());
    caret_ = std::min(caret, text_.size());
    // Restarting the blink keeps the caret lit right after each move.
    blinkStart_ = Clock::SinceStart();
    ShowMarks();
}

void InputField::Insert(std::string_view text) {
    // Without a selection both ends are the caret, so nothing is removed.
    Replace(SelectionStart(), SelectionEnd(), text);
    if (label_) // also without the focus, when an emoji is picked
        ScrollToCaret(label_->Layout().CaretAt(ToShown(caret_)));
}

void InputField::Replace(std::size_t from, std::size_t to, std::string_view with) {
    // Copies, since Set overwrites text_. Replacing 1 to 3 of "hello" by "X" gives "h", "X" and
    // "lo", with the caret at 2.
    std::string before = text_.substr(0, from), after = text_.substr(to);
    // Only the new part is filtered, but the rules see what stands on both sides of it.
    std::string allowed = Rules().Allowed(with, before, after), whole = before + allowed + after;
    // Set before the text changes, because Set draws with this caret.
    caret_ = before.size() + allowed.size();
    Set(whole, true);
    // A listener may have changed the text, and without the focus the caret has gone to the end.
    if (text_.ends_with(after))
        SetCaret(text_.size() - after.size());
}

// -- Keys --------------------------------------------------------------------------------------------

void InputField::OnKey(const InputEvent& event) {
    if (!focused_)
        return;
    if (event.kind == InputEvent::Kind::Text) {
        // The composition must go first, or the committed text would show beside it.
        composed_.clear();
        Insert(event.text);
    } else if (event.kind == InputEvent::Kind::Composition) {
        composed_ = event.text;
        // The event counts characters, composedCaret_ bytes: 1 in "你好" becomes 3.
        composedCaret_ = 0;
        for (int i = 0; i < event.selectionStart && composedCaret_ < composed_.size(); ++i)
            NextCharacter(composed_, composedCaret_);
        Show();
    } else if (event.kind == InputEvent::Kind::KeyDown && composed_.empty()) {
        // Reached only without a composition, so Backspace can't cut text_ while one is being
        // typed.
        OnKeyDown(event);
    }
}

void InputField::OnKeyDown(const InputEvent& event) {
    bool selected = caret_ != anchor_;
    auto erase = [&](bool forward) {
        // With a selection its other end is the limit; without one, the next character or, with
        // control, the word.
        std::size_t other = selected ? anchor_ : Step(caret_, forward, event.control);
        Replace(std::min(caret_, other), std::max(caret_, other), "");
    };
    auto step = [&](bool forward) {
        // A plain arrow only ends the selection, at the side it points to; with shift or control
        // the caret steps on.
        if (selected && !event.shift && !event.control)
            MoveTo(forward ? SelectionEnd() : SelectionStart(), false);
        else
            MoveTo(Step(caret_, forward, event.control), event.shift);
    };
    switch (event.key) {
    case Key::Backspace: return erase(false);
    case Key::Delete: return erase(true);
    case Key::Left: return step(false);
    case Key::Right: return step(true);
    case Key::Up: return MoveTo(LineBeside(-1), event.shift);
    case Key::Down: return MoveTo(LineBeside(1), event.shift);
    case Key::Home: return MoveTo(0, event.shift);
    case Key::End: return MoveTo(text_.size(), event.shift);
    case Key::Escape:
    case Key::Back: return Deactivate();
    case Key::Enter: {
        if (lines_ == InputLines::Multi)
            return Insert("\n");
        // A listener of `submitted` may destroy the field, for instance by closing its form.
        Ref<InputField> self(this);
        submitted(text_);
        if (self)
            Deactivate();
        return;
    }
    default:
        if (event.control)
            OnShortcut(event);
    }
}

void InputField::OnShortcut(const InputEvent& event) {
    std::string selection = text_.substr(SelectionStart(), SelectionEnd() - SelectionStart());
    // Hidden text can't be copied or cut, while pasting and selecting still work.
    bool mayCopy = !selection.empty() && !Rules().IsHidden();
    if (event.key == Key::A)
        SelectAll();
    else if (event.key == Key::V)
        Insert(Window::Clipboard());
    else if ((event.key == Key::C || event.key == Key::X) && mayCopy) {
        Window::SetClipboard(selection);
        // Inserting nothing over the selection removes it and tells the listeners.
        if (event.key == Key::X)
            Insert("");
    }
}

void InputField::MoveTo(std::size_t position, bool selects) {
    // When selecting, the anchor stays and only the caret moves; otherwise both go to the new
    // position.
    SetSelection(selects ? anchor_ : position, position);
}

std::size_t InputField::Step(std::size_t position, bool forward, bool byWord) const {
    const TextLayout& layout = label_->Layout();
    std::size_t shown = ToShown(position);
    // Hidden text moves by single characters even with control, since its dots have no words. No
    // translation is needed here: keys come only without a composition, so shown and stored
    // positions are the same.
    if (byWord && !Rules().IsHidden()) {
        std::size_t beside = forward ? layout.Next(shown) : layout.Previous(shown);
        auto [from, to] = layout.WordAt(forward ? shown : beside);
        // Goes at least one character, even if the word ends where the caret already is.
        return forward ? std::max(to, beside) : std::min(from, beside);
    }
    return FromShown(forward ? layout.Next(shown) : layout.Previous(shown));
}

std::size_t InputField::LineBeside(int lines) const {
    const TextLayout& layout = label_->Layout();
    Rect caret = layout.CaretAt(ToShown(caret_));
    // Aims one caret height above or below the caret's centre; y grows upwards, so -1 is the line
    // above.
    return FromShown(layout.PositionAt(caret.Centre() - Vector2{0, lines * caret.height}));
}

// -- Fingers -----------------------------------------------------------------------------------------

std::size_t InputField::PositionAt(const PointerEvent& event) const {
    return FromShown(label_->Layout().PositionAt(event.PositionIn(label_->ThisNode())));
}

void InputField::OnPointerDown(const PointerEvent& event) {
    if (focused_)
        PlaceCaret(event);
}

// In a page that scrolls, it gets the focus only with the click.
void InputField::OnPointerClick(const PointerEvent& event) {
    // If the press already placed the caret, isFresh_ is off and the click leaves it alone.
    if (focused_ && isFresh_)
        PlaceCaret(event);
}

void InputField::PlaceCaret(const PointerEvent& event) {
    // A composition is shown at caret_, so the caret can't move under it.
    if (!IsInteractable() || !composed_.empty())
        return;
    if (std::exchange(isFresh_, false) && kind_ == InputKind::Decimal)
        return SelectAll(); // numbers are replaced, not mended
    std::size_t position = PositionAt(event);
    if (event.clickCount == 2 && !Rules().IsHidden()) {
        auto [from, to] = label_->Layout().WordAt(position);
        return SetSelection(from, to);
    }
    SetCaret(position);
}

void InputField::OnDrag(const PointerEvent& event) {
    // The anchor stays where the press put it; the finger moves the other end.
    if (focused_ && composed_.empty())
        SetSelection(anchor_, PositionAt(event));
}

// -- What shows --------------------------------------------------------------------------------------

std::string InputField::Shown() const {
    if (!Rules().IsHidden())
        return std::string(text_).insert(caret_, composed_);
    std::string dots;
    for (std::size_t at = 0; at < text_.size(); NextCharacter(text_, at))
        dots += Dot;
    return dots;
}

std::size_t InputField::ToShown(std::size_t position) const {
    // With "x" composed at 1 in "ab" the label shows "axb": position 2 becomes 3, while the caret
    // stays at 1, before the composition.
    if (!Rules().IsHidden())
        return position > caret_ ? position + composed_.size() : position;
    std::size_t dots = 0;
    // Each character before the position counts as one dot of 3 bytes: the end of "né", byte 3, is
    // 6 in the dots.
    for (std::size_t at = 0; at < position; NextCharacter(text_, at))
        dots += Dot.size();
    return dots;
}

std::size_t InputField::FromShown(std::size_t position) const {
    // A composition isn't subtracted here, so fingers and keys ask only while there is none.
    if (!Rules().IsHidden())
        return std::min(position, text_.size());
    std::size_t at = 0;
    for (std::size_t dots = 0; dots < position && at < text_.size(); dots += Dot.size())
        NextCharacter(text_, at);
    return at;
}

void InputField::Show() {
    if (!marks_ || !label_) // at the end of a world it may go first
        return;
    // The unit shows only outside editing, so the caret never gets into it.
    label_->SetText(focused_ || text_.empty() ? Shown() : Shown() + unit_);
    bool isEmpty = text_.empty() && composed_.empty();
    if (hint_)
        hint_->SetActive(isEmpty);
    // A search keeps its clear button without the focus, as long as there is text.
    if (clear_)
        clear_->SetActive((focused_ || search_) && !isEmpty);
    ShowFrame();
    ShowMarks();
}

void InputField::ShowFrame() {
    if (wrongMark_)
        wrongMark_->SetActive(wrong_ && !(clear_ && clear_->IsActive())); // they share a place
    if (wrongText_)
        wrongText_->ThisNode().SetActive(wrong_);
    Ref<Picture> shape = Shape();
    // While the control is off, its fill belongs to the look that Control shows.
    if (!shape || !IsInteractable())
        return;
    shape->SetFill(wrong_ || focused_ ? Fill("card") : ownFill_);
    // Wrong wins over focused.
    shape->SetOutline(wrong_ ? Outline("danger") : focused_ ? Outline("second") : Outline());
}

void InputField::SetWrong(std::string_view message) {
    // An empty message takes the mark away again.
    wrong_ = !message.empty();
    if (wrongText_)
        wrongText_->SetText(message);
    Show();
}

void InputField::ShowMarks() {
    if (!marks_)
        return;
    if (!focused_)
        return marks_->Show({}, {}, {});
    const TextLayout& layout = label_->Layout();
    std::size_t start = ToShown(caret_);
    // composedCaret_ keeps its old value after a composition ends, so it counts only during one.
    Rect caret = layout.CaretAt(start + composedCaret_ * !composed_.empty());
    std::vector<Rect> selection, underlines;
    if (caret_ != anchor_)
        selection = layout.AreasOf(ToShown(SelectionStart()), ToShown(SelectionEnd()));
    if (!composed_.empty())
        underlines = layout.AreasOf(start, start + composed_.size());
    constexpr double Blink = 0.53;
    // Lit for 0.53 seconds, then dark for as long: at 0.6 the division gives 1, dark; at 1.1 it
    // gives 2, lit.
    bool isLit = int((Clock::SinceStart() - blinkStart_) / Blink) % 2 == 0;
    marks_->Show(std::move(selection), std::move(underlines),
                 isLit && caret_ == anchor_ ? std::optional(caret) : std::nullopt);
    ScrollToCaret(caret);
    if (Ref<Canvas> canvas = marks_->Canvas()) {
        Vector2 low = canvas->ToPixel(label_->ThisNode(), caret.Low());
        Vector2 high = canvas->ToPixel(label_->ThisNode(), caret.High());
        Rect place = Rect::FromCorners(low, high);
        // The window is asked only when it takes no text yet or the caret has moved, not at every
        // blink.
        if (!Window::TakesText() || Window::Caret() != place)
            Window::StartTextInput(place);
    }
}

// The clock is read anew at each call, which makes the caret blink and keeps its place in the
// window up to date.
void InputField::OnUpdateSelected() { ShowMarks(); }

// Moves the text under its mask so that the caret can be seen.
void InputField::ScrollToCaret(const Rect& caret) {
    const Rect area = label_->Layout().Box(), text = label_->Layout().Area();
    auto bring = [](float scroll, float from, float to, float room, float length) {
        if (length <= room)
            return 0.0f;
        // Scrolls no further than needed. With room for 100 of 300 and the caret at 250, scroll
        // goes from 0 to 150; back at 160 the caret is still in view and nothing moves.
        scroll = std::clamp(scroll, to - room, from);
        // Keeps the text from leaving a gap at either end, as after deleting.
        return std::clamp(scroll, 0.0f, std::max(0.0f, length - room));
    };
    bool single = lines_ == InputLines::Single;
    float x = caret.x - area.x, y = area.Top() - caret.Top();
    scroll_ = {single ? bring(scroll_.x, x, x, area.width, text.width) : 0,
               single ? 0 : bring(scroll_.y, y, y + caret.height, area.height, text.height)};
    // A scroll to the right moves the label left, a scroll down moves it up.
    label_->ThisNode().Rectangle().SetAnchoredPosition(home_ + Vector2{-scroll_.x, scroll_.y});
}

} // namespace engine
