/*
 * Turns a template's words for size and position into settings of a node. Read stores one word at
 * a time in optional fields, so that Apply can tell what wasn't written. Apply then either places
 * the node freely by anchors or passes size wishes to the line layout that holds it; in a grid
 * without `at` it changes nothing. It looks at the node's parent, icon, label, control and layout
 * group, so these must be there before it runs.
 */
#include "engine/templates/TemplatePlace.h"

#include "engine/base/Numbers.h"
#include "engine/controls/Control.h"
#include "engine/layout/GridLayout.h"
#include "engine/layout/LayoutSize.h"
#include "engine/layout/RowLayout.h"
#include "engine/layout/SizeFitter.h"
#include "engine/layout/WidePlace.h"
#include "engine/templates/TemplateWords.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

namespace engine {

// Read passes over a word it doesn't know without an error, so a new word needs both an entry here
// and a branch there.
bool TemplatePlace::IsWord(std::string_view word) {
    static constexpr std::string_view Words[] = {"at",     "size", "width", "height",
                                                 "margin", "move", "pivot", "wide"};
    return std::ranges::find(Words, word) != std::end(Words);
}

TemplatePlace::Length TemplatePlace::ReadLength(const Yaml& value) {
    if (value.AsText() == "fill")
        return {Length::Kind::Fill};
    if (value.AsText() == "fit")
        return {Length::Kind::Fit};
    return {Length::Kind::Number, TemplateNumber(value)};
}

static Align ReadAlign(const Yaml& value) {
    if (auto align = ParseEnum<Align>(TemplateEnumName(value.AsText())))
        return *align;
    throw Error("expected a place such as top-left or centre, not \"" + value.AsText() + "\"");
}

void TemplatePlace::Read(std::string_view word, const Yaml& value) {
    if (word == "at") {
        // `at: fill` is kept as two Fill sizes without at_. It therefore overwrites an earlier
        // width or height, a later one changes it again, and in a row or column the node stays in
        // the line.
        at_.reset();
        if (value.AsText() == "fill")
            size_[0] = size_[1] = Length{Length::Kind::Fill};
        else
            at_ = ReadAlign(value);
    } else if (word == "pivot") {
        pivot_ = ReadAlign(value);
    } else if (word == "width") {
        size_[0] = ReadLength(value);
    } else if (word == "height") {
        size_[1] = ReadLength(value);
    } else if (word == "margin") {
        margin_ = TemplateSides(value);
    } else if (word == "size") {
        const auto& items = value.Items();
        if (value.IsList() && items.size() != 2)
            throw Error("expected one size, or width and height");
        // A single value counts for both axes: `size: 40` is 40 by 40.
        size_[0] = ReadLength(value.IsList() ? items[0] : value);
        size_[1] = ReadLength(value.IsList() ? items[1] : value);
    } else if (word == "move") {
        if (value.Items().size() != 2)
            throw Error("expected two numbers: to the right and up");
        move_ = {TemplateNumber(value.Items()[0]), TemplateNumber(value.Items()[1])};
    } else if (word == "wide") {
        wide_ = std::make_shared<TemplatePlace>();
        for (const Yaml::Member& member : value.Members()) {
            if (member.key == "wide" || !IsWord(member.key))
                throw Error("\"" + member.key + "\" is no word for a place");
            wide_->Read(member.key, member.value);
        }
    }
}

// Needs wide_ to be set. Width 200 and height 40 with a wide width of 400 give 400 by 40. An unset
// field can't clear an ordinary one: a wide `at: fill` keeps the ordinary at_ and works through
// its Fill sizes.
TemplatePlace TemplatePlace::OnWideScreens() const {
    TemplatePlace result = *this;
    auto take = [](auto& to, const auto& from) {
        if (from)
            to = from;
    };
    take(result.at_, wide_->at_);
    take(result.size_[0], wide_->size_[0]);
    take(result.size_[1], wide_->size_[1]);
    take(result.pivot_, wide_->pivot_);
    take(result.margin_, wide_->margin_);
    take(result.move_, wide_->move_);
    return result;
}

// 0, 0.5 or 1 from the left and from the bottom.
static Vector2 PartOf(Align align) {
    // Relies on Align counting row by row from the top left: 0 gives (0, 1), 4 gives (0.5, 0.5)
    // and 5 gives (1, 0.5).
    return {float(int(align) % 3) / 2, 1 - float(int(align) / 3) / 2};
}

void TemplatePlace::Apply(Node& node) const {
    Ref<Node> parent = node.Parent();
    Ref<LineLayout> line = parent ? parent->Get<LineLayout>() : nullptr;
    if (at_ || (parent && !line && !parent->Get<GridLayout>())) {
        // With `at`, the node is placed here and not by its parent's layout.
        if (line || (parent && parent->Get<GridLayout>()))
            node.GetOrAdd<LayoutSize>()->SetIgnored(true);
        if (wide_) {
            // The order matters: Take runs while the node has the wide place, and the ordinary one
            // then replaces it.
            OnWideScreens().ApplyFree(node);
            node.GetOrAdd<WidePlace>()->Take();
            // ApplyFree doesn't touch the fitter when neither axis is Fit, so a Fit from the wide
            // place would otherwise stay on an ordinary width of 200.
            if (auto fitter = node.Get<SizeFitter>()) {
                fitter->SetWidth(Fit::Free);
                fitter->SetHeight(Fit::Free);
            }
        }
        ApplyFree(node);
    } else if (line) {
        ApplyInLine(node, line.Is<ColumnLayout>());
    }
}

// A column's children are as wide as it is, unless it puts them on one side or in the middle.
void TemplatePlace::ApplyInLine(Node& node, bool isColumn) const {
    auto line = node.Parent()->Get<LineLayout>();
    float across = PartOf(line->Align()).x;
    // -1 means that nothing was asked for, since 0 is a real value here.
    Vector2 least{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
    float* parts[2][3] = {{&least.x, &preferred.x, &flexible.x},
                          {&least.y, &preferred.y, &flexible.y}};
    for (int axis = 0; axis < 2; ++axis) {
        auto length = size_[axis];
        if (!length && axis == 0 && isColumn && across == 0 && !node.Get<Icon>())
            length = Length{Length::Kind::Fill};
        if (!length || length->kind == Length::Kind::Fit) {
            if (node.Get<LayoutGroup>())
                *parts[axis][2] = 0; // what fills it doesn't make it grow
            continue;
        }
        if (length->kind == Length::Kind::Fill) {
            *parts[axis][2] = 1;
            // True for the height in a column and the width in a row. Across the line, least and
            // preferred stay at -1.
            if (isColumn == (axis == 1)) // those that fill a line share it alike
                *parts[axis][0] = *parts[axis][1] = 0;
        } else {
            *parts[axis][0] = *parts[axis][1] = length->number;
            *parts[axis][2] = 0;
        }
    }
    // `preferred` needs no test, as it is only set together with `least`. If nothing was asked
    // for, no LayoutSize is added.
    if (least.x >= 0 || least.y >= 0 || flexible.x >= 0 || flexible.y >= 0) {
        auto size = node.GetOrAdd<LayoutSize>();
        auto over = [](Vector2 own, Vector2 wish) { // what the template set by hand stays
            return Vector2{wish.x >= 0 ? wish.x : own.x, wish.y >= 0 ? wish.y : own.y};
        };
        size->SetLeast(over(size->Least(), least));
        size->SetPreferred(over(size->Preferred(), preferred));
        size->SetFlexible(over(size->Flexible(), flexible));
    }
    // margin_ holds left, top, right, bottom, while the layout takes bottom second and top last,
    // hence the swap.
    if (margin_)
        node.GetOrAdd<LayoutSize>()->SetMargin({margin_->x, margin_->w, margin_->z, margin_->y});
    Start(node, isColumn ? 0 : 1, flexible, preferred);
    // Keeps the label's row and replaces its side: Align 3 in a centred column becomes 3 + 1 = 4,
    // and 5 where `across` is 1.
    if (auto label = node.Get<Label>(); label && isColumn && across > 0)
        label->SetAlign(Align(int(label->Align()) / 3 * 3 + int(across * 2)));
}

// What the layout will find, roughly. The rows of a ListView keep it: no layout places them.
void TemplatePlace::Start(Node& node, int across, Vector2 flexible, Vector2 preferred) const {
    Rectangle& rectangle = node.Rectangle();
    Vector2 size{std::max(0.0f, preferred.x), std::max(0.0f, preferred.y)};
    rectangle.SetSizeDelta(size);
    if ((across == 0 ? flexible.x : flexible.y) <= 0)
        return;
    Vector4 padding = node.Parent()->Get<LineLayout>()->Padding(); // left, bottom, right, top
    // In a column with 8 of padding left and right, a node 40 high gets the offsets (8, -40) and
    // (-8, 0): stretched along the top edge, inside the padding.
    if (across == 0) {
        rectangle.SetAnchors({0, 1}, {1, 1});
        rectangle.SetOffsets({padding.x, -size.y}, {-padding.z, 0});
    } else {
        rectangle.SetAnchors({0, 0}, {0, 1});
        rectangle.SetOffsets({0, padding.y}, {size.x, -padding.w});
    }
}

void TemplatePlace::ApplyFree(Node& node) const {
    // Left, bottom and right, top.
    Vector4 margin = margin_.value_or(Vector4());
    float before[2] = {margin.x, margin.w}, after[2] = {margin.z, margin.y};
    bool isIcon = node.Get<Icon>() && !size_[0] && !size_[1];
    Vector2 part = PartOf(at_.value_or(Align::Centre));
    Vector2 held = pivot_ ? PartOf(*pivot_) : part; // the own point that is put there
    // Controls shrink about their middle while they are held down.
    bool isFixed = !pivot_ && node.Get<Control>() && size_[0] && size_[1] &&
                   size_[0]->kind != Length::Kind::Fit && size_[1]->kind != Length::Kind::Fit;
    // A Fit axis has no known size yet, so the shift for a middle pivot couldn't be worked out;
    // such controls keep the held point as their pivot.
    Vector2 pivot = isFixed ? Vector2{0.5f, 0.5f} : held;
    float parts[2] = {part.x, part.y}, pivots[2] = {pivot.x, pivot.y}, helds[2] = {held.x, held.y};
    Vector2 move = move_.value_or(Vector2());
    float moves[2] = {move.x, move.y};
    float low[2], high[2], place[2], delta[2];
    Fit fits[2] = {Fit::Free, Fit::Free};
    for (int axis = 0; axis < 2; ++axis) {
        auto length = size_[axis];
        // Without `at`, an axis that wasn't mentioned fills the parent; with `at`, or for an icon
        // without sizes, it fits its content.
        if (!length)
            length = Length{at_ || isIcon ? Length::Kind::Fit : Length::Kind::Fill};
        float size = length->number;
        if (length->kind == Length::Kind::Fill) {
            low[axis] = 0;
            high[axis] = 1;
            // Margins of 10 before and 30 after give a delta of -40 and, with a pivot of 0.5, a
            // place of 10 - 20 = -10.
            delta[axis] = -before[axis] - after[axis];
            place[axis] = before[axis] + delta[axis] * pivots[axis] + moves[axis];
            continue;
        }
        if (length->kind == Length::Kind::Fit)
            fits[axis] = Fit::Preferred;
        low[axis] = high[axis] = parts[axis];
        delta[axis] = size;
        // Only the margin at the edge in use counts: with 10 before and 30 after, the inset is 10
        // at the low edge, -30 at the high edge and -10 in the middle.
        float inset = before[axis] * (1 - parts[axis]) - after[axis] * parts[axis];
        if (parts[axis] == 0.5f)
            inset = before[axis] / 2 - after[axis] / 2;
        // Makes up for a pivot that differs from the held point. A control of 100 by 40 at the top
        // left moves by (0.5 - 0) * 100 = 50 and (0.5 - 1) * 40 = -20, so its corner stays in the
        // parent's corner.
        place[axis] = inset + (pivots[axis] - helds[axis]) * size + moves[axis];
    }
    Rectangle& rectangle = node.Rectangle();
    rectangle.SetPivot({pivots[0], pivots[1]});
    rectangle.SetAnchors({low[0], low[1]}, {high[0], high[1]});
    rectangle.SetSizeDelta({delta[0], delta[1]});
    rectangle.SetAnchoredPosition({place[0], place[1]});
    // Both axes are written, so the one that doesn't fit is set to Free and keeps the size given
    // above.
    if (fits[0] != Fit::Free || fits[1] != Fit::Free) {
        auto fitter = node.GetOrAdd<SizeFitter>();
        fitter->SetWidth(fits[0]);
        fitter->SetHeight(fits[1]);
    }
}

} // namespace engine
