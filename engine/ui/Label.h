// Label: a text in a type style of the house look.
//
//   label->SetStyle("name");
//   label->SetText("Hello <b>Mia</b>"); // tags: see TextLayout.h
#pragma once

#include "engine/layout/LayoutGroup.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/ThemeValues.h"
#include "engine/ui/Visual.h"

namespace engine {

ENUM(TextOverflow, RunOut, Cut, Dots)

class Label final : public Visual, public Measured {
    DESCRIBED(Label)
    Label();

    const std::string& Text() const { return text_; }
    void SetText(std::string_view text);

    const TypeStyle& Style() const { return style_; }
    void SetStyle(const TypeStyle& style) { Change(style_, style); }
    engine::Align Align() const { return align_; }
    void SetAlign(engine::Align align) { Change(align_, align); }

    TextOverflow Overflow() const { return overflow_; }
    void SetOverflow(TextOverflow overflow) { Change(overflow_, overflow); }
    int MostLines() const { return lines_; } // 0: as many as fit
    void SetMostLines(int lines) { Change(lines_, lines); }
    // Above 0: shrinks the text to fit, down to this size.
    float LeastSize() const { return leastSize_; }
    void SetLeastSize(float size) { Change(leastSize_, size); }
    const engine::Outline& Outline() const { return outline_; }
    void SetOutline(const engine::Outline& outline) { Change(outline_, outline); }
    // False: tags show as they were written, as in what other people wrote.
    bool ReadsTags() const { return tags_; }
    void SetReadsTags(bool reads) { Change(tags_, reads); }

    float PreferredWidth() const;     // in one line
    float PreferredHeight() const;    // at the present width
    const TextLayout& Layout() const; // as it shows now; its box is the node's rectangle

    SizeWish Wish(Axis axis) const override;

protected:
    void Draw(Paint& paint) override;

private:
    template <class T>
    void Change(T& field, const std::type_identity_t<T>& value) {
        if (field == value)
            return;
        field = value;
        SetLayoutDirty();
    }
    void Prepare() const;

    std::string text_;
    TypeStyle style_;
    engine::Align align_ = engine::Align::Left;
    TextOverflow overflow_ = TextOverflow::Dots;
    int lines_ = 0;
    float leastSize_ = 0;
    engine::Outline outline_;
    bool tags_ = true;
    mutable TextLayout layout_;
};

// Shapes of a text that was laid out; `outline` goes around the letters.
void PaintText(Paint& paint, const TextLayout& layout, const Outline& outline = {});

} // namespace engine
