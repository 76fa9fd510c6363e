// ScrollRectMain: a long list of icon cells that builds itself page by page while it is scrolled. It
// takes many kinds of records, fetches their icons and hands each to a copy of its cell template.
//
//   mlist->Init(seeds);                                // records of one kind
//   mlist->Init(reply["rooms"], "room_icon", "room_name"); // or rows of JSON
//
// In the template: ScrollRectMain: {itemprefab1: item}, on a node with a scroll view.
#pragma once

#include "ui/older/scrollrectdata.h"

namespace engine {
class Button;
class ScrollView;
class Texture;
} // namespace engine
class ListItem;

class ScrollRectMain final : public Behaviour {
    DESCRIBED(ScrollRectMain)
    using scrollrectdata = ::scrollrectdata;
    using Entries = std::vector<Shared<scrollrectdata>>;
    // Rows and columns as the view has room for, or a single row or column.
    ENUM_INSIDE(ScrolType, Custom, Horizontal, Vertical)

    // -- Each shows other records from the first page on; not while the own node is switched off --------
    // The cells get the entries, or with `initjsdata` the rows themselves with `itemdata`.
    void Init(const std::vector<Json>& rows, const std::string& iconkey, const std::string& namekey,
              bool initjsdata = false, const Any& itemdata = {});
    void Init(const Json& rows, const std::string& iconkey, const std::string& namekey,
              bool initjsdata = false, const Any& itemdata = {});
    void Init(const std::vector<Shared<BaseElementItem>>& elements);
    void Init(const std::vector<Shared<photobgdata>>& photos);
    void Init(const std::vector<Shared<PersonView_Data::action_list_data>>& actions);
    void Init(const std::vector<Shared<JsonUserClothDataList>>& clothes);
    void Init(const std::vector<Shared<Mox_SceneHome::family_scene>>& scenes);
    void Init(const std::vector<Shared<gooddata>>& goods);
    void Clear() { ClearItems(); }
    void InitClear() { ClearItems(); }

    void RefreshList(); // builds the shown cells anew
    void DragList();    // adds the next page once it is scrolled far enough
    void AddListDatas(const Entries& entries);
    void AddBottomItem(const Ref<ListItem>& item); // stays below all others
    static Entries GetPage(const Entries& entries, int page, int pagesize); // from 1

    void SelectFirstItem();
    std::vector<Ref<ListItem>> SelectItems() const; // the chosen ones
    std::vector<Ref<ListItem>> showitems;

    // -- Textures from other addresses, fetched one after the other into the texture cache ---------------
    void AddTask(const std::string& icon, const std::string& loadpath);
    void RemoveTask(const std::string& icon) { loadtasks.erase(icon); }
    void StartWebLoadTextureOnce();
    void ClearTask();
    void ClearTexture(); // destroys those that it fetched

    void Created() override;

private:
    template <class Records, class Fill>
    void Show(const Records& records, Fill fill);
    void InitSize();
    void ClearItems();
    void AddCells(const Entries& entries, int first);
    Routine IEWebLoadTextureOnce();
    void KeepTexture(const std::string& icon, const Ref<engine::Texture>& texture);

    // From the template.
    Ref<engine::Button> _left, _right; // move a sideways list a little
    ScrolType mtype = ScrolType::Custom;
    Ref<engine::ScrollView> rect1; // the one on the own node, unless set
    Ref<ListItem> itemprefab1;
    float space = 0;        // between cells
    int pagesizeoffest = 0; // more cells a page
    bool selectfirst = false;
    float dragoffest = 250; // how far to scroll before the second page comes

    int horsize = 4, vecsize = 5; // rows and columns of a page
    int pagesize = 20;
    float itemheight = 250, itemwidth = 250;

    Entries saverectdatas; // all
    Entries rectdatas;     // pages 1 to bgpage
    int bgpage = 1;
    Ref<ListItem> bottomitem;

    Map<std::string, std::string> loadtasks; // addresses by icon
    Map<std::string, Ref<engine::Texture>> loadtextures;
    Routine loading_;
};
