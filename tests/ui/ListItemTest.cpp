/*
 * Checks how a ListItem cell gets its icon, how it fits the icon to the texture, and how cells in
 * different lists agree on which one is chosen. A texture takes two steps to arrive: it is put
 * into the ResourceManager's cache, and then its name is sent out through the watcher. A cell that
 * finds its texture in the cache during Init shows it at once; otherwise it waits for that name.
 */
#include "ui/older/ListItem.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "proto/records/family_scene.h"
#include "proto/records/seeddata.h"
#include "tests/ui/Screen.h"

using engine::Label;
using engine::Picture;
using engine::Texture;

namespace {

class ListItemTest : public Screen {
protected:
    // Wires up by hand the parts that the cell uses, so this has to be done before Init. The mark
    // for the chosen cell starts switched off.
    Ref<ListItem> Cell(const char* name) {
        Make<Box>(name, top, {0, 0, 200, 200});
        auto cell = top->Find(name)->Add<ListItem>();
        cell->mrawicon = Make<Picture>("icon", &cell->ThisNode(), {0, 0, 100, 80});
        cell->selectimg = Make<Picture>("chosen", &cell->ThisNode(), {0, 0, 20, 20});
        cell->selectimg->ThisNode().SetActive(false);
        cell->loadiconimg = Create<Node>("loading", &cell->ThisNode());
        cell->mnum = Make<Label>("name", &cell->ThisNode(), {0, 0, 200, 20});
        return cell;
    }
    static Ref<Texture> Cache(const std::string& name, int width = 4, int height = 4) {
        auto texture = Create<Texture>(engine::TextureInfo{.width = width, .height = height});
        // Replaces whatever had this name before, which lets a test give the same icon another
        // shape.
        ResourceManager::GetInstance()->texturedic()[name] = texture;
        return texture;
    }
    static void Arrive(const std::string& name) {
        TextureLoadComWatcher::Dispatch(DownLoadController::TextureLoadCom, name);
    }
};

TEST_F(ListItemTest, ShowsItsIconAsSoonAsItIsThere) {
    auto cell = Cell("cell");
    auto rose = Create<seeddata>();
    rose->seed_name = "Rose";
    rose->seed_icon = "rose";
    cell->Init(rose);
    EXPECT_EQ(cell->mnum->Text(), "Rose");
    Cache("rose");
    // The rose is in the cache by now, but the cell must act on its own name alone, so news of
    // another texture changes nothing.
    Arrive("tulip");
    EXPECT_FALSE(cell->getsprite);
    Arrive("rose");
    EXPECT_TRUE(cell->getsprite);
    EXPECT_FALSE(cell->loadiconimg->IsSwitchedOn());

    // The cell waits for the last picture alone.
    cell->Init("tulip");
    cell->Init("lily");
    auto tulip = Cache("tulip"), lily = Cache("lily");
    Arrive("lily");
    Arrive("tulip");
    EXPECT_EQ(cell->mrawicon->Texture(), lily);

    auto ready = Cell("ready");
    ready->Init("tulip");
    EXPECT_EQ(ready->mrawicon->Texture(), tulip);
    EXPECT_FALSE(ready->reg) << "nothing to wait for";
}

TEST_F(ListItemTest, IconKeepsTheShapeOfItsTexture) {
    struct Case {
        int width, height;
        Vector2 size; // the size then of an icon that was 100 x 80
    };
    auto cell = Cell("cell"); // used again for each
    // The cell is used again, so each size must be worked out from 100 x 80 and not from the last
    // result. A 20 x 40 texture keeps the height and gets 80 x 20 / 40 = 40 as its width; a 40 x
    // 20 one keeps the width. 40 x 4 would come to a height of 10, and the icon keeps its full 100
    // x 80 instead.
    for (const Case& one : {Case{20, 40, {40, 80}}, Case{40, 20, {100, 50}},
                            Case{40, 40, {100, 100}}, Case{40, 4, {100, 80}}}) {
        Cache("icon", one.width, one.height);
        cell->Init("icon");
        EXPECT_EQ(cell->mrawicon->Area().Size(), one.size) << one.width << " x " << one.height;
    }
}

TEST_F(ListItemTest, OneCellIsChosenInAllLists) {
    Cache("icon");
    auto a = Cell("a"), b = Cell("b"), many = Cell("many"), waiting = Cell("waiting");
    many->isMultiple = true;
    Run(0.02);
    for (const auto& cell : {a, b, many})
        cell->Init("icon");
    auto chosen = [&] {
        std::string names;
        // Names come in this order, whichever was chosen first. A cell counts if its flag and its
        // visible mark agree, and the check of the reference passes over one that has been
        // destroyed.
        for (const auto& cell : {a, b, many, waiting})
            if (cell && cell->GetSelected() && cell->selectimg->IsRunning())
                names += cell->ThisNode().Name() + " ";
        return names;
    };
    a->OnSelected();
    EXPECT_EQ(chosen(), "a ");
    waiting->OnSelected();
    EXPECT_EQ(chosen(), "a ") << "one without its icon can't be chosen";
    // A cell with isMultiple stays chosen next to others: it keeps its mark when b is chosen,
    // while a loses its own.
    many->OnSelected();
    b->OnSelected();
    EXPECT_EQ(chosen(), "b many ");
    // Stands for a choice of no cell at all, which takes the mark from b but not from the multiple
    // one.
    Watcher::Dispatch(MoxEventType::OnPointerListItem, nullptr);
    EXPECT_EQ(chosen(), "many ");
    b->OnSelected();
    // Goes while it is the chosen cell, so the next choice has to get along without it. Its node
    // is gone after the frame.
    b->Clear();
    a->OnSelected();
    Run(0.02);
    EXPECT_EQ(chosen(), "a many ");
    EXPECT_FALSE(top->Find("b"));
}

} // namespace
