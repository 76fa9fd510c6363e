/*
 * Mirrors the pages of the glyph atlas as textures, one set per world. Get makes a page's texture
 * when it is first asked for and then uploads what has changed since, so ask again whenever a text
 * is drawn. When the atlas is wiped, the labels are told to draw anew.
 */
#include "engine/ui/GlyphPages.h"

#include "engine/base/PerWorld.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/Label.h"

namespace engine {

namespace {

void RedrawTexts() {
    for (const Ref<Label>& label : Node::FindBehaviours<Label>(Inactive::Include))
        label->SetDirty();
}

struct Textures {
    Textures() { GlyphAtlas::Current().wiped.Add(&RedrawTexts); }
    ~Textures() { GlyphAtlas::Current().wiped.Remove(&RedrawTexts); }
    std::vector<Ref<Texture>> pages;
};

} // namespace

Ref<Texture> GlyphPages::Get(int page) {
    static PerWorld<Textures> textures;
    GlyphAtlas& atlas = GlyphAtlas::Current();
    auto& pages = textures->pages;
    pages.resize(std::max<std::size_t>(pages.size(), atlas.PageCount()));

    Ref<Texture>& texture = pages.at(page);
    int side = atlas.PageSide(page);
    if (!texture) {
        bool colours = atlas.PageKind(page) == GlyphAtlas::Kind::Colours;
        texture = Create<Texture>(
            TextureInfo{.width = side,
                        .height = side,
                        .format = colours ? TextureInfo::Format::RGBA8 : TextureInfo::Format::R8,
                        .mipMaps = colours},
            atlas.All(page).pixels);
    }
    // Changes come as strips as wide as the page, perhaps several, so they are taken until none is
    // left.
    while (auto change = atlas.TakeChange(page))
        texture->Update(0, change->y, side, change->height, change->pixels);
    return texture;
}

} // namespace engine
