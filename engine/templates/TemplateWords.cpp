/*
 * Ties each short word of a template to a field of one or more behaviour classes, and rewrites
 * values from the template's notation into the JSON that the field takes. The table names the
 * classes, the field and, where needed, one of the converters, which build on the functions that
 * read numbers, sides and enum names. A value of the wrong shape throws an Error instead of
 * turning into a default.
 */
#include "engine/templates/TemplateWords.h"

#include "engine/base/Type.h"
#include "engine/base/ValueNames.h"
#include "engine/controls/Badge.h"
#include "engine/controls/Button.h"
#include "engine/controls/Dots.h"
#include "engine/controls/ItemStops.h"
#include "engine/controls/PageDots.h"
#include "engine/controls/Progress.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TimeRing.h"
#include "engine/controls/Toggle.h"
#include "engine/layout/GridLayout.h"
#include "engine/layout/RowLayout.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/LatePicture.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Picture.h"

namespace engine {

// The reader of float fields does the work, through the value's JSON, so what such a field accepts
// is accepted here too. Lists and maps are turned away before it is asked.
float TemplateNumber(const Yaml& value) {
    float number = 0;
    if (!value.IsText() || !ValueTypeOf<float>().Read(&number, value.ToJson()))
        throw Error("expected a number or a length of the theme, not \"" + value.AsText() + "\"");
    return number;
}

// With two items, right repeats left and bottom repeats top: [8, 4] gives left 8, top 4, right 8,
// bottom 4. An empty list, or one of one or three items, throws.
Vector4 TemplateSides(const Yaml& value) {
    const auto& items = value.Items();
    if (!value.IsList()) {
        float all = TemplateNumber(value);
        return {all, all, all, all};
    }
    if (items.size() != 2 && items.size() != 4)
        throw Error("expected one length, [across, down] or [left, top, right, bottom]");
    float left = TemplateNumber(items[0]), top = TemplateNumber(items[1]);
    return {left, top, items.size() == 4 ? TemplateNumber(items[2]) : left,
            items.size() == 4 ? TemplateNumber(items[3]) : top};
}

std::string TemplateEnumName(std::string_view name) {
    std::string result;
    bool start = true;
    for (char letter : name) {
        // Hyphens are dropped and only raise the letter after them; other letters keep their case.
        // The cast is needed because toupper is undefined for negative chars.
        if (letter != '-')
            result += start ? char(std::toupper(static_cast<unsigned char>(letter))) : letter;
        start = letter == '-';
    }
    return result;
}

namespace {

// LayoutGroup's padding is in another order.
Json Padding(const Yaml& value) {
    // Gives left, bottom, right, top: [1, 2, 3, 4] becomes [1, 4, 3, 2].
    Vector4 sides = TemplateSides(value);
    return Json::Array({sides.x, sides.w, sides.z, sides.y});
}

// One for both, or two.
Json Pair(const Yaml& value) {
    // A gap of 8 becomes [8, 8]; a list goes through as it is, its length unchecked here.
    return value.IsList() ? value.ToJson() : Json::Array({value.ToJson(), value.ToJson()});
}

// The word "fill" counts only as the first item: [fill, 40] becomes [0, 40].
Json Cell(const Yaml& value) {
    const bool fills = value.IsList() && value.Items().front().AsText() == "fill";
    return fills ? Json::Array({Json(0), value.Items().back().ToJson()}) : Pair(value);
}

Json Enum(const Yaml& value) { return Json(TemplateEnumName(value.AsText())); }

// The template names a text style, and only the size of that style reaches the field.
Json SizeOfStyle(const Yaml& value) { return Json(TypeStyle::Named(value.AsText()).size); }

template <class... T>
std::vector<const Type*> Classes() {
    return {&T::StaticType()...};
}

} // namespace

const std::vector<TemplateWord>& TemplateWords() {
    // Built at the first call and kept to the end, so pointers to its rows stay valid. Members are
    // filled in order, which is why a row that sets `adds` to false has to spell out the
    // converter, even as nullptr.
    static const std::vector<TemplateWord> words = {
        // Shapes and pictures
        {"texture", Classes<TexturePicture>(), "sprite"},
        {"picture", Classes<Picture>(), "sprite"},
        {"late-picture", Classes<LatePicture>(), "name"},
        {"fill", Classes<Picture>(), "fill"},
        {"radius", Classes<Picture>(), "radius"},
        {"shadow", Classes<Picture>(), "shadow"},
        {"outline", Classes<Picture, Label>(), "outline"},
        {"ring", Classes<Picture>(), "ring"},
        {"fit", Classes<Picture>(), "fit", Enum},
        // Texts and icons
        {"icon", Classes<Icon>(), "icon"},
        {"text", Classes<Label>(), "text"},
        {"style", Classes<Label>(), "style"},
        {"lines", Classes<Label>(), "lines"},
        {"shrink-to", Classes<Label>(), "leastSize", SizeOfStyle},
        {"colour", Classes<Label, Icon, Dots, PageDots, TimeRing, Picture>(), "colour", nullptr,
         false},
        // Layouts
        {"row", Classes<RowLayout>(), "gap"},
        {"column", Classes<ColumnLayout>(), "gap"},
        {"grid", Classes<GridLayout>(), "gap", Pair},
        {"columns", Classes<GridLayout>(), "columns"},
        {"cell", Classes<GridLayout>(), "cellSize", Cell},
        {"padding", Classes<LayoutGroup>(), "padding", Padding, false},
        {"align", Classes<LayoutGroup, Label>(), "align", Enum, false},
        {"mask", Classes<Mask>(), "radius"},
        {"alpha", Classes<CanvasGroup>(), "alpha"},
        // What they do
        {"click", Classes<Button>(), "click"},
        {"change", Classes<Toggle, Slider, ItemStops>(), "change", nullptr, false},
        {"on", Classes<Toggle>(), "on"},
        {"value", Classes<Slider, Progress, TimeRing>(), "value", nullptr, false},
        {"count", Classes<Badge, PageDots>(), "count"},
    };
    return words;
}

// Words are compared exactly, and an unknown one gives null.
const TemplateWord* FindTemplateWord(std::string_view word) {
    for (const TemplateWord& one : TemplateWords())
        if (one.word == word)
            return &one;
    return nullptr;
}

} // namespace engine
