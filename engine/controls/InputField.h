// InputField: a text that the user writes: with caret, selection, clipboard and input method.
//
//   name->ended.Add({this, &RoomView::OnNameEntered}); // when it loses the focus or enter is hit
#pragma once

#include "engine/base/Callback.h"
#include "engine/controls/Control.h"
#include "engine/controls/InputRules.h"
#include "engine/scene/Handler.h"

namespace engine {

class InputMarks;
class Label;

class InputField final : public Control {
    DESCRIBED(InputField)

    const std::string& Text() const { return text_; }
    void SetText(std::string_view text); // follows the rules; tells the listeners of a change
    void SetTextSilently(std::string_view text);
    InputRules Rules() const { return {kind_, lines_, limit_}; }
    void SetRules(const InputRules& rules);

    bool IsFocused() const { return focused_; }
    void Activate();   // takes the focus and shows the keyboard
    void Deactivate(); // gives it away

    // Positions are offsets in bytes, as in the std::string. The selection reaches from the anchor to
    // the caret.
    std::size_t Caret() const { return caret_; }
    std::size_t Anchor() const { return anchor_; }
    void SetSelection(std::size_t anchor, std::size_t caret);
    void SetCaret(std::size_t caret) { SetSelection(caret, caret); }
    void SelectAll() { SetSelection(0, text_.size()); }
    // In place of what is selected, as if typed.
    void Insert(std::string_view text);

    // A red outline and, where the template has one, a line that says how to mend it; none: all well.
    void SetWrong(std::string_view message);

    Listeners<std::string> changed;   // with every letter
    Listeners<std::string> ended;     // the focus went elsewhere, or enter was hit
    Listeners<std::string> submitted; // enter was hit
    Listeners<> activated;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnUpdateSelected() override;
    void OnKey(const InputEvent& event) override;

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    void Set(std::string_view text, bool tell);
    void Replace(std::size_t from, std::size_t to, std::string_view with);
    void OnKeyDown(const InputEvent& event);
    void OnShortcut(const InputEvent& event);
    void MoveTo(std::size_t position, bool selects);
    std::size_t SelectionStart() const { return std::min(caret_, anchor_); }
    std::size_t SelectionEnd() const { return std::max(caret_, anchor_); }
    std::size_t Step(std::size_t position, bool forward, bool byWord) const;
    std::size_t LineBeside(int lines) const;
    std::size_t PositionAt(const PointerEvent& event) const;
    void PlaceCaret(const PointerEvent& event);

    // The text as it shows has dots for a password and what the input method composes.
    std::string Shown() const;
    std::size_t ToShown(std::size_t position) const;
    std::size_t FromShown(std::size_t position) const;

    void Show();      // the text and what follows from it
    void ShowMarks(); // caret and selection
    void ScrollToCaret(const Rect& caret);
    void ShowFrame();

    std::string text_;
    InputKind kind_ = InputKind::Any;
    InputLines lines_ = InputLines::Single;
    int limit_ = 0;
    Handler change_, end_;
    Ref<Label> label_;    // shows the text; the first child "Text", unless set
    Ref<Node> hint_;      // shows while there is no text
    Ref<Node> clear_;     // a button that empties it; shows while one types
    bool search_ = false; // a search: `clear_` and what was found show until it is empty
    Ref<Node> wrongMark_; // shows while it is wrong
    Ref<Label> wrongText_;
    std::string unit_; // stands behind the text while nobody types

    std::size_t caret_ = 0, anchor_ = 0;
    std::string composed_;
    std::size_t composedCaret_ = 0;
    bool focused_ = false, wrong_ = false;
    bool isFresh_ = false; // no finger has been in it since it got the focus
    double blinkStart_ = 0;
    Fill ownFill_;
    Vector2 home_, scroll_; // of the label
    Ref<InputMarks> marks_;
};

} // namespace engine
