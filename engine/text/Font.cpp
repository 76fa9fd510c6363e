/*
 * Opens the bytes of a font for two libraries: HarfBuzz answers which characters it has and how it
 * is shaped, FreeType delivers the glyphs. Open and Read both end in Make, which takes over the
 * blob. Draw turns scalable glyphs into distance fields and others into small colour bitmaps, and
 * gives their places in parts of the font size, whatever size they were drawn at. Each glyph is
 * loaded into the one slot of the face, so although Draw is const, two threads must not draw from
 * the same font at once.
 */
#include "engine/text/Font.h"

#include "engine/text/DistanceField.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <harfbuzz/hb.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr int DrawnSize = 64; // pixels a font size; sharp from half to three times of it
constexpr float Reach = 8;    // pixels on both sides of the edge
constexpr float Slant = 0.2f;

// Made at the first call and never released, so that fonts can close their faces at any time.
FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// FreeType counts in 64ths of a pixel: 96 is 1.5.
Vector2 ToPixels(const FT_Vector* point) { return {point->x / 64.0f, point->y / 64.0f}; }

DistanceField& Field(void* user) { return *static_cast<DistanceField*>(user); }

// `user` is the DistanceField that DrawOutline passes along. A result other than 0 would stop the
// walk through the outline.
constexpr FT_Outline_Funcs Collect{
    .move_to =
        [](const FT_Vector* to, void* user) {
            Field(user).MoveTo(ToPixels(to));
            return 0;
        },
    .line_to =
        [](const FT_Vector* to, void* user) {
            Field(user).LineTo(ToPixels(to));
            return 0;
        },
    .conic_to =
        [](const FT_Vector* control, const FT_Vector* to, void* user) {
            Field(user).CurveTo(ToPixels(control), ToPixels(to));
            return 0;
        },
    .cubic_to =
        [](const FT_Vector* control1, const FT_Vector* control2, const FT_Vector* to, void* user) {
            Field(user).CurveTo(ToPixels(control1), ToPixels(control2), ToPixels(to));
            return 0;
        },
    .shift = 0,
    .delta = 0,
};

} // namespace

// FreeType reads from the blob's memory without copying it, so the face has to go before the blob.
// Members that were never set are null, which lets Make give up at any step.
struct Font::Handles {
    hb_blob_t* file = nullptr;
    hb_font_t* shaper = nullptr;
    FT_Face face = nullptr;

    ~Handles() {
        if (face)
            FT_Done_Face(face);
        hb_font_destroy(shaper);
        hb_blob_destroy(file);
    }
};

Font::Font() : handles_(std::make_unique<Handles>()) {}
// Has to stand where Handles is complete, or unique_ptr couldn't delete it.
Font::~Font() = default;

Result<std::unique_ptr<Font>> Font::Open(const std::string& path, int face, float scale) {
    auto font = Make(hb_blob_create_from_file_or_fail(path.c_str()), face, scale);
    return font ? std::move(font) : Failure("the font " + path + ": " + font.error());
}

// The blob copies the bytes, so the caller may drop them afterwards.
Result<std::unique_ptr<Font>> Font::Read(std::string_view bytes, int face, float scale) {
    return Make(hb_blob_create_or_fail(bytes.data(), unsigned(bytes.size()),
                                       HB_MEMORY_MODE_DUPLICATE, nullptr, nullptr),
                face, scale);
}

// Owns `file` from the first lines on, so every early return frees it. Null is allowed and means
// that reading failed.
Result<std::unique_ptr<Font>> Font::Make(hb_blob_t* file, int face, float scale) {
    std::unique_ptr<Font> font(new Font);
    Handles& handles = *font->handles_;
    handles.file = file;
    if (!handles.file)
        return Failure("it can't be read");
    unsigned length = 0;
    auto* bytes = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(handles.file, &length));
    if (FT_New_Memory_Face(Library(), bytes, length, face, &handles.face) != 0)
        return Failure("it is no font");
    FT_Face opened = handles.face;
    // A width of 0 means the same as the height. Fonts made only of bitmaps can't be set to any
    // size, so their first one is selected.
    if (FT_IS_SCALABLE(opened))
        FT_Set_Pixel_Sizes(opened, 0, DrawnSize);
    else if (opened->num_fixed_sizes == 0 || FT_Select_Size(opened, 0) != 0)
        return Failure("it has no size");

    hb_face_t* shaped = hb_face_create(handles.file, face);
    handles.shaper = hb_font_create(shaped);
    int units = int(hb_face_get_upem(shaped));
    // The shaper holds its own reference to this face, so ours can go.
    hb_face_destroy(shaped);
    // With the units of the em as scale, HarfBuzz reports plain font units. Of 1000 units, an
    // advance of 500 times `toSize_` is half the font size at scale 1.
    hb_font_set_scale(handles.shaper, units, units);

    hb_font_extents_t extents{};
    hb_font_get_h_extents(handles.shaper, &extents);
    font->scale_ = scale;
    font->toSize_ = scale / units;
    font->ascent_ = extents.ascender * font->toSize_;
    // HarfBuzz gives the descender as negative below the baseline; Descent() is positive.
    font->descent_ = -extents.descender * font->toSize_;
    static int fonts = 0;
    // Starts at 1 and is never given out twice, so keys made from it stay unique.
    font->number_ = ++fonts;
    return font;
}

hb_font_t* Font::Shaper() const { return handles_->shaper; }

// Glyph 0 is the box for missing characters and doesn't count as having one.
bool Font::Has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(handles_->shaper, character, &glyph) && glyph != 0;
}

GlyphPicture Font::Draw(std::uint32_t glyph, bool slanted) const {
    return FT_IS_SCALABLE(handles_->face) ? DrawOutline(glyph, slanted) : DrawColours(glyph);
}

GlyphPicture Font::DrawOutline(std::uint32_t glyph, bool slanted) const {
    FT_Face face = handles_->face;
    // Gives an empty picture, of width 0, if loading fails or the glyph has no lines, as a space.
    // Hinting is off because it would fit the shape to the pixels of this one size.
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0 ||
        face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return {};
    FT_Outline& outline = face->glyph->outline;
    if (slanted) {
        // In 16.16 fixed point, where 0x10000 is 1. x grows by 0.2 of y: a point 50 pixels up
        // moves 10 to the right, and the baseline stays.
        FT_Matrix matrix{0x10000, FT_Fixed(Slant * 0x10000), 0, 0x10000};
        FT_Outline_Transform(&outline, &matrix);
    }
    DistanceField field;
    FT_Outline_Decompose(&outline, &Collect, &field);
    if (field.IsEmpty())
        return {};

    Vector2 low = field.Low(), high = field.High();
    // Leaves room for the distances to run out on all sides, in whole pixels. With x from 2.3 to
    // 30.6, the origin is floor(-5.7) = -6 and the width ceil(44.6) = 45.
    Vector2 origin{std::floor(low.x - Reach), std::floor(low.y - Reach)};
    GlyphPicture picture;
    picture.width = int(std::ceil(high.x + Reach - origin.x));
    picture.height = int(std::ceil(high.y + Reach - origin.y));
    picture.pixels = field.Draw(origin, picture.width, picture.height, Reach);
    float toSize = scale_ / DrawnSize;
    picture.area = {origin.x * toSize, origin.y * toSize, picture.width * toSize,
                    picture.height * toSize};
    // What the bytes from 0 to 255 span: 16 of 64 pixels, or 0.25 at scale 1.
    picture.distanceRange = 2 * Reach * toSize;
    return picture;
}

// Emoji come as bitmaps much larger than text. Half of it is enough.
GlyphPicture Font::DrawColours(std::uint32_t glyph) const {
    FT_Face face = handles_->face;
    if (FT_Load_Glyph(face, glyph, FT_LOAD_COLOR) != 0 ||
        face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
        return {};
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    GlyphPicture picture;
    picture.colours = true;
    // An odd last column or row is dropped, so that each pixel has four to be made from.
    picture.width = int(bitmap.width) / 2;
    picture.height = int(bitmap.rows) / 2;
    picture.pixels.resize(std::size_t(picture.width) * picture.height * 4);
    for (int y = 0; y < picture.height; ++y) {
        // The pitch may be negative, so the offset is signed.
        const std::uint8_t* above = bitmap.buffer + std::ptrdiff_t(2 * y) * bitmap.pitch;
        const std::uint8_t* below = above + bitmap.pitch;
        // The bitmap starts at the top, pictures at the bottom; its first rows go to the last one.
        std::uint8_t* to = &picture.pixels[std::size_t(picture.height - 1 - y) * picture.width * 4];
        for (int x = 0; x < picture.width; ++x, above += 8, below += 8, to += 4) {
            // Colours are divided by the summed opacity, so clear neighbours don't darken an edge.
            // One opaque red pixel beside three clear ones gives 255 * 255 / 255 = 255 red at an
            // opacity of 255 / 4 = 63.
            int sums[4];
            for (int i = 0; i < 4; ++i)
                sums[i] = above[i] + above[i + 4] + below[i] + below[i + 4];
            // Blue, green, red, already multiplied by the opacity.
            for (int i = 0; i < 3; ++i)
                to[i] = std::uint8_t(sums[3] ? std::min(255, sums[2 - i] * 255 / sums[3]) : 0);
            to[3] = std::uint8_t(sums[3] / 4);
        }
    }
    float toSize = scale_ / face->size->metrics.y_ppem;
    // `bitmap_top` is the height of the upper edge above the baseline, so the rows used are
    // subtracted to get the lower edge.
    picture.area = {face->glyph->bitmap_left * toSize,
                    (face->glyph->bitmap_top - 2 * picture.height) * toSize,
                    2 * picture.width * toSize, 2 * picture.height * toSize};
    return picture;
}

} // namespace engine
