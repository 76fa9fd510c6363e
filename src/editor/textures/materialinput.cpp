/*
 * Fills the cells below colorpan from a fixed table of wallpapers, all for part 0; the cells
 * themselves handle the taps.
 */
#include "editor/textures/materialinput.h"

#include "building/BuildObject.h"
#include "editor/textures/Folding.h"
#include "editor/textures/textureitem.h"
#include "proto/records/texturedata.h"

DESCRIBE(materialinput, Behaviour, FIELDS(colorpan), METHODS(ClickSwitch))

constexpr struct {
    const char *name, *icon;
} materials[] = {{"wall_skin_1", "materials/mint_stripes.png"},
                 {"wall_skin_2", "materials/cloud_paper.png"}};

void materialinput::Init(const Ref<HGObject>& mobj) {
    int count = 0;
    // Cells aren't made here, so colorpan needs at least as many children as the table has rows.
    for (const auto& material : materials) {
        auto cover = Create<texturedata>();
        cover->mapping_url = material.name;
        cover->mapping_icon = material.icon;
        // 1 picks the second child of the cell's `state`, not the first with the prices.
        cover->haved = 1;
        colorpan->Child(count++)->Get<textureitem>()->SetData(mobj.As<BuildObject>(), 0, cover);
    }
}

void materialinput::ClickSwitch() { FoldPart(*colorpan); }
