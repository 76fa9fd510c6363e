/*
 * Turns records of several kinds into entries with an icon, a name and the record itself, and
 * shows them as pooled cells, one page at a time. Each Init goes through Show, which measures the
 * page, stores all entries and builds the first page; scrolling then calls DragList, which appends
 * the next. InitCell picks what a cell receives by the field that is set in its entry. Apart from
 * that, a queue of textures is downloaded one by one into the shared cache, and an event tells
 * listeners of each arrival.
 */
#include "ui/older/ScrollRectMain.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "proto/records/BaseElementItem.h"
#include "proto/records/JsonUserClothDataList.h"
#include "proto/records/family_scene.h"
#include "proto/records/gooddata.h"
#include "proto/records/m_action_list.h"
#include "proto/records/photobgdata.h"
#include "ui/older/ListItem.h"
#include "ui/older/PoolManager.h"
#include "util/ConstantUtils.h"

using engine::ScrollView;

DESCRIBE(ScrollRectMain, Behaviour,
         FIELDS(_left, _right, mtype, rect1, itemprefab1, space, pagesizeoffest, selectfirst,
                dragoffest))

void ScrollRectMain::Created() {
    if (!rect1)
        rect1 = Get<ScrollView>();
    rect1->moved.Add({this, [this](Vector2) { DragList(); }});
    // The template itself stays hidden; PoolManager switches on the copies it hands out.
    if (itemprefab1)
        itemprefab1->ThisNode().SetActive(false);

    auto moves = [this](const Ref<engine::Button>& arrow, float part) {
        if (arrow)
            arrow->clicked.Add({this, [this, part] {
                                    // Positions run from 0 to 1, so a step at the end is cut: 0.99
                                    // + 0.015 gives 1, not 1.005.
                                    float place = rect1->Position().x + part;
                                    rect1->SetHorizontalPosition(std::clamp(place, 0.0f, 1.0f));
                                }});
    };
    moves(_left, -0.015f);
    moves(_right, 0.015f);
}

// -- Records -------------------------------------------------------------------------------------------

template <class Records, class Fill>
void ScrollRectMain::Show(const Records& records, Fill fill) {
    // Measuring comes first, because GetPage below needs the new page size. If the node is
    // switched off, the records are dropped and the former entries and cells stay.
    InitSize();
    if (!ThisNode().IsSwitchedOn())
        return;
    ClearItems();
    saverectdatas.clear();
    for (const auto& record : records) {
        auto entry = Create<scrollrectdata>();
        fill(*entry, record);
        saverectdatas.push_back(entry);
    }
    bgpage = 1;
    rectdatas = GetPage(saverectdatas, 1, pagesize);
    RefreshList();
}

// An entry keeps the whole row beside its icon and name. The flag is only stored here; InitCell
// reads it to decide whether the cell gets the row with itemdata or the entry.
void ScrollRectMain::Init(const std::vector<Json>& rows, const std::string& iconkey,
                          const std::string& namekey, bool initjsdata, const Any& itemdata) {
    Log::Info(Format("ScrollRectMain:{0}_{1}_{2}", iconkey, namekey, rows.size()));
    Show(rows, [&](scrollrectdata& entry, const Json& row) {
        entry.dataicon = row[iconkey].AsText();
        entry.dataname = row[namekey].AsText();
        entry.mdata = row;
        entry.initjs = initjsdata;
        entry.args = itemdata;
    });
}

void ScrollRectMain::Init(const Json& rows, const std::string& iconkey, const std::string& namekey,
                          bool initjsdata, const Any& itemdata) {
    auto items = rows.Items();
    Init(std::vector(items.begin(), items.end()), iconkey, namekey, initjsdata, itemdata);
}

void ScrollRectMain::Init(const std::vector<Shared<BaseElementItem>>& elements) {
    Log::Info(Format("ScrollRectMain:{0}", elements.size()));
    Show(elements, [](scrollrectdata& entry, const auto& element) {
        entry.dataicon = element->element_icon;
        entry.dataname = element->element_name;
        entry.elementitem = element;
    });
}

void ScrollRectMain::Init(const std::vector<Shared<photobgdata>>& photos) {
    Show(photos, [](scrollrectdata& entry, const auto& photo) {
        entry.dataicon = photo->icon;
        // Only scenes are shown by their name; other backgrounds go by their id.
        entry.dataname = photo->isscene ? photo->scene_name : photo->id;
        entry.photodata = photo;
    });
}

void ScrollRectMain::Init(const std::vector<Shared<PersonView_Data::action_list_data>>& actions) {
    Show(actions, [](scrollrectdata& entry, const auto& action) {
        entry.dataicon = action->action_icon;
        entry.dataname = action->action_name;
        entry.actiondata = action;
    });
}

void ScrollRectMain::Init(const std::vector<Shared<JsonUserClothDataList>>& clothes) {
    Show(clothes, [](scrollrectdata& entry, const auto& cloth) {
        entry.dataicon = cloth->model_icon;
        entry.dataname = cloth->model_name;
        entry.jsonUserCloth = cloth;
    });
}

void ScrollRectMain::Init(const std::vector<Shared<Mox_SceneHome::family_scene>>& scenes) {
    Show(scenes, [](scrollrectdata& entry, const auto& scene) {
        entry.dataicon = scene->scene_icon;
        entry.dataname = scene->scene_name;
        entry.areascenedata = scene;
    });
}

void ScrollRectMain::Init(const std::vector<Shared<gooddata>>& goods) {
    Show(goods, [](scrollrectdata& entry, const auto& good) {
        entry.dataicon = good->goods_icon;
        entry.dataname = good->goods_name;
        entry.mgooddata = good;
    });
}

// The first match wins, so the order matters if an entry has several fields set. A JSON row counts
// only with initjs, and a cloth only with an element_id; without these the cell falls through to
// the plain entry. Goods also get their place, counted from 1.
static void InitCell(ListItem& cell, const Shared<scrollrectdata>& entry, int index) {
    if (entry->photodata)
        cell.Init(entry->photodata);
    else if (entry->actiondata)
        cell.Init(entry->actiondata);
    else if (!entry->mdata.IsNull() && entry->initjs)
        cell.Init(entry->mdata, entry->args);
    else if (entry->elementitem)
        cell.Init(entry->elementitem);
    else if (entry->jsonUserCloth && !entry->jsonUserCloth->element_id.empty())
        cell.Init(entry->jsonUserCloth);
    else if (entry->areascenedata)
        cell.Init(entry->areascenedata);
    else if (entry->mgooddata)
        cell.Init(entry->mgooddata, index + 1);
    else
        cell.Init(entry);
}

// -- Pages ---------------------------------------------------------------------------------------------

void ScrollRectMain::InitSize() {
    engine::LayOutMarked(); // lists are filled in the frame that shows them
    if (itemprefab1) {
        Vector2 cell = itemprefab1->ThisNode().Rectangle().Size();
        // A side measured as zero keeps its former value, at first 250, so that the divisions
        // below do not rest on an empty cell.
        itemheight = cell.y != 0 ? cell.y : itemheight;
        itemwidth = cell.x != 0 ? cell.x : itemwidth;
    }
    // The extra row makes a page reach past the lower edge. With cells of 250 by 250, no space and
    // a view of 1000 by 900, there are 4 columns and 4 + 1 rows, so 20 cells a page; a vertical
    // list has one column and so 5.
    Vector2 view = ThisNode().Rectangle().Size();
    vecsize = int(std::ceil(view.x / (itemwidth + space)));
    horsize = int(std::ceil(view.y / (itemheight + space))) + 1;
    if (mtype == ScrolType::Vertical)
        vecsize = 1;
    if (mtype == ScrolType::Horizontal)
        horsize = 1;
    // A negative pagesizeoffest may shrink the page, but never below one cell, or paging could not
    // advance.
    pagesize = std::max(1, vecsize * horsize + pagesizeoffest);
}

// Both ends are clamped to the list, so the last page may be short and later ones are empty. Of 45
// entries with 20 a page, page 3 holds entries 40 to 44 and page 4 none.
ScrollRectMain::Entries ScrollRectMain::GetPage(const Entries& entries, int page, int pagesize) {
    auto place = [&](int pages) {
        return entries.begin() + std::clamp(pages * pagesize, 0, int(entries.size()));
    };
    return {place(page - 1), place(page)};
}

// Rebuilds all pages loaded so far, not just the first, since rectdatas holds pages 1 to bgpage.
void ScrollRectMain::RefreshList() {
    if (!ThisNode().IsSwitchedOn())
        return;
    ClearItems();
    AddCells(rectdatas, 0);
    if (selectfirst)
        SelectFirstItem();
}

// `first` is the index in rectdatas of the first new entry, so that numbering goes on across
// pages: with 20 cells there, the next page starts at listindex 20.
void ScrollRectMain::AddCells(const Entries& entries, int first) {
    for (int i = 0; i < int(entries.size()); ++i) {
        auto cell = PoolManager::GetGameObject<ListItem>(itemprefab1);
        Node& node = cell->ThisNode();
        // The parent is set before scale and place, which are relative to it; the pool has left
        // the template's values there. listindex is set before InitCell, so that the cell can
        // already use it.
        node.SetParent(rect1->content);
        node.SetLocalScale(Vector3::One);
        node.SetLocalPosition({});
        cell->listindex = first + i;
        InitCell(*cell, entries[i], first + i);
        showitems.push_back(cell);
        if (!entries[i]->dataicon.empty())
            DownLoadController::GetInstance()->TextureDown(entries[i]->dataicon, {},
                                                           DownType::Texture);
    }
    // New cells were just added behind the bottom item, so it has to move to the end again.
    if (bottomitem)
        bottomitem->ThisNode().SetLastSibling();
}

void ScrollRectMain::AddListDatas(const Entries& entries) {
    // Taken before the insert, while the size is still the index of the first new entry.
    int first = int(rectdatas.size());
    rectdatas.insert(rectdatas.end(), entries.begin(), entries.end());
    AddCells(entries, first);
}

void ScrollRectMain::DragList() {
    Vector2 offset = rect1->Offset(), room = rect1->Room();
    // Each loaded page moves the threshold on by one page of cells. With dragoffest 250, rows of
    // 250 and 4 rows a page, page 2 comes beyond 250 and page 3 beyond 1250. Reaching the end of
    // the scrolling room counts as well, in either direction.
    bool isFar = offset.y > dragoffest + itemheight * horsize * (bgpage - 1) ||
                 offset.x > dragoffest + itemwidth * vecsize * (bgpage - 1) ||
                 (room.y > 0 && offset.y >= room.y) || // pages of small cells are shorter than that
                 (room.x > 0 && offset.x >= room.x);
    // Stops once the loaded pages cover all entries: with 45 entries and 20 a page, 2 * 20 leaves
    // some over, while 3 * 20 does not.
    if (!isFar || bgpage * pagesize >= int(saverectdatas.size()))
        return;
    AddListDatas(GetPage(saverectdatas, ++bgpage, pagesize));
    Log::Info(Format("page:{0}", bgpage));
}

// Adding the same item again changes nothing. It joins showitems, so ClearItems and SelectItems
// treat it like any other cell.
void ScrollRectMain::AddBottomItem(const Ref<ListItem>& item) {
    if (std::ranges::find(showitems, item) != showitems.end())
        return;
    showitems.push_back(item);
    bottomitem = item;
    item->ThisNode().SetLastSibling();
}

void ScrollRectMain::ClearItems() {
    // showitems is emptied before the cells are cleared, so whatever Clear sets off does not find
    // half-cleared cells in it. References whose cell is gone are skipped.
    for (const auto& cell : std::exchange(showitems, {})) {
        if (!cell)
            continue;
        DownLoadController::GetInstance()->TextureRemove(cell->checkicon);
        cell->Clear();
    }
}

void ScrollRectMain::SelectFirstItem() {
    if (!showitems.empty())
        showitems[0]->OnSelected();
}

// The result follows the order of showitems and leaves out cells that no longer exist.
std::vector<Ref<ListItem>> ScrollRectMain::SelectItems() const {
    std::vector<Ref<ListItem>> chosen;
    std::ranges::copy_if(showitems, std::back_inserter(chosen),
                         [](const auto& cell) { return cell && cell->GetSelected(); });
    return chosen;
}

// -- Textures from other addresses -----------------------------------------------------------------------

void ScrollRectMain::AddTask(const std::string& icon, const std::string& loadpath) {
    // Icons already in the cache are not queued. For an icon that is waiting, emplace keeps the
    // first address.
    if (!ResourceManager::GetInstance()->texturedic().contains(icon))
        loadtasks.emplace(icon, loadpath);
}

void ScrollRectMain::StartWebLoadTextureOnce() {
    // One routine at most runs at a time. Tasks added meanwhile need no second start, since its
    // loop goes on until the queue is empty.
    if (!loading_.IsRunning() && !loadtasks.empty())
        loading_ = StartRoutine(IEWebLoadTextureOnce());
}

Routine ScrollRectMain::IEWebLoadTextureOnce() {
    while (!loadtasks.empty()) {
        // Copies, because the queue can change while the request is under way: RemoveTask may
        // erase this very entry.
        std::string icon = loadtasks.begin()->first;
        std::string url = loadtasks.begin()->second + "/" + icon;
        auto request = engine::WebRequest::Get(url);
        co_await request->Send();
        // Erased by key, which does no harm if it is gone already, and before the result is looked
        // at: a failed address would otherwise be fetched again without end.
        loadtasks.erase(icon);
        if (request->Succeeded()) {
            KeepTexture(icon, ConstantUtils::ConvertImage(request->Body()));
        } else {
            Log::Error("下载任务:" + url);
            Log::Error(request->Error());
        }
    }
}

// An image that cannot be converted only leaves its name in the log. The texture is in the cache
// before the event goes out, so listeners can fetch it from there at once.
void ScrollRectMain::KeepTexture(const std::string& icon, const Ref<engine::Texture>& texture) {
    if (!texture)
        return Log::Info(icon);
    texture->SetName(icon);
    loadtextures.emplace(icon, texture);
    ResourceManager::GetInstance()->texturedic().emplace(icon, texture);
    Watcher::Dispatch(MoxEventType::getlisticon, icon);
}

// Drops the download under way together with those that wait; textures that have arrived stay
// until ClearTexture.
void ScrollRectMain::ClearTask() {
    StopRoutine(loading_);
    loadtasks.clear();
}

void ScrollRectMain::ClearTexture() {
    // loadtextures records what this list put into the shared cache, so entries from elsewhere are
    // left alone.
    for (const auto& [icon, texture] : std::exchange(loadtextures, {})) {
        Destroy(texture);
        ResourceManager::GetInstance()->texturedic().erase(icon);
    }
}
