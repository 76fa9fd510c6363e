/*
 * Turns the path in an icon's SVG text into distances to its edge and writes them into the next
 * free cell of a shared texture page. Load parses before it takes a cell, so a file that fails
 * uses up none. Each icon holds its page's texture and its part of it, from which Shape makes the
 * quad to paint.
 */
#include "engine/ui/IconShape.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/text/DistanceField.h"

#include <cstdlib>

namespace engine {

DESCRIBE(IconShape, Object)

namespace {

constexpr float Grid = 96;
constexpr int Side = 80; // pixels that the grid becomes
constexpr int Reach = 4; // pixels of distance on both sides of the edge
constexpr int Cell = Side + 2 * Reach;
constexpr int PageSide = 1056; // 12 x 12 icons
constexpr int Columns = PageSide / Cell;

Result<DistanceField> ParsePath(std::string_view svg) {
    // The leading space keeps an attribute such as id from being taken for d.
    constexpr std::string_view Start = " d=\"";
    std::size_t start = svg.find(Start);
    if (start == std::string_view::npos)
        return Failure("it has no path");
    std::string path(svg.substr(start + Start.size()));
    path.resize(std::min(path.size(), path.find('"')));

    DistanceField field;
    const char* at = path.c_str();
    bool complete = true;
    auto skip = [&] {
        while (*at == ' ' || *at == ',' || *at == '\n')
            ++at;
    };
    auto number = [&] {
        skip();
        char* end = nullptr;
        float value = std::strtof(at, &end);
        // Where there is no number, strtof leaves end at the start, and the path fails; a NaN
        // fails the comparison.
        complete &= end != at && std::abs(value) < 10 * Grid;
        at = end;
        return value;
    };
    auto point = [&] {
        float x = number();
        // SVG counts y downwards, so it is turned over: 48, 24 on the grid becomes pixel 40, 60.
        return Vector2{x, Grid - number()} * (Side / Grid);
    };
    Vector2 first;
    char command = 0;
    for (skip(); *at && complete; skip()) {
        if (std::isalpha(static_cast<unsigned char>(*at)))
            command = *at++;
        switch (command) {
        case 'M':
            field.MoveTo(first = point());
            // Further points after an M without a letter of their own are lines, as in SVG.
            command = 'L';
            break;
        case 'L': field.LineTo(point()); break;
        case 'C': {
            Vector2 control1 = point(), control2 = point();
            field.CurveTo(control1, control2, point());
            break;
        }
        case 'Z':
            field.LineTo(first);
            command = 0;
            break;
        default: complete = false;
        }
    }
    if (!complete)
        return Failure("its path isn't made of M, L, C and Z with their numbers");
    return field;
}

struct Page {
    Ref<Texture> texture = Create<Texture>(
        TextureInfo{.width = PageSide, .height = PageSide, .format = TextureInfo::Format::R8});
    int count = 0;
};

} // namespace

Result<Ref<Object>> IconShape::Load(const std::string& name, const ContentFile& file) {
    auto text = file.Read();
    auto field = text ? ParsePath(*text) : Failure(text.error());
    if (!field)
        return Failure(field.error());

    static PerWorld<Page> page;
    // After 12 x 12 = 144 icons a new page begins; the old texture lives on through the icons that
    // hold it.
    if (page->count == Columns * Columns)
        *page = Page();
    int x = page->count % Columns * Cell, y = page->count / Columns * Cell;
    ++page->count;
    page->texture->Update(x, y, Cell, Cell, field->Draw({-Reach, -Reach}, Cell, Cell, Reach));

    auto icon = Create<IconShape>();
    icon->name_ = name;
    icon->texture_ = page->texture;
    icon->part_ = Rect{float(x), float(y), Cell, Cell};
    return icon;
}

PaintShape IconShape::Shape(const Rect& area, Colour colour) const {
    // In an area of 40 x 60 the scale is 0.5: the quad is 44 wide, so the icon's grid fills the 40
    // and a margin of 2 sticks out on each side.
    float scale = std::min(area.width, area.height) / Side; // units a pixel of the page
    float size = Cell * scale;
    Vector2 low = area.Centre() - Vector2{size, size} / 2;
    return {.area = {low.x, low.y, size, size},
            .colour = colour,
            .texture = texture_,
            .uv = {part_.x / PageSide, part_.y / PageSide, part_.width / PageSide,
                   part_.height / PageSide},
            .edges = PaintShape::Edges::Hard,
            .distanceRange = 2 * Reach * scale};
}

} // namespace engine
