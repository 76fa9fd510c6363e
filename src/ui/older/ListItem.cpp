/*
 * Gives a list cell its record, its icon and its chosen state. The Init overloads store the
 * record, and those with an icon go through TakeIcon, which shows a cached texture at once or else
 * empties the picture and waits for arrivals. An arriving name is compared with checkicon, so a
 * reused cell ignores icons that it no longer wants. Choosing a cell is announced to the others,
 * which then drop their own mark unless they are multiple.
 */
#include "ui/older/ListItem.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/gfx/Texture.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "proto/records/BaseElementItem.h"
#include "proto/records/JsonUserClothDataList.h"
#include "proto/records/family_scene.h"
#include "proto/records/gooddata.h"
#include "proto/records/m_action_list.h"
#include "proto/records/m_friend_list.h"
#include "proto/records/photobgdata.h"
#include "proto/records/seeddata.h"
#include "ui/older/scrollrectdata.h"

DESCRIBE(ListItem, Behaviour, FIELDS(bg, mrawicon, selectimg, loadiconimg, mnum, isMultiple))
namespace VantaClient {
DESCRIBE(CommonCell, Behaviour)
}

// The header only forward-declares the record types, so the Shared fields are constructed and
// destroyed here, where those types are complete.
ListItem::ListItem() = default;
ListItem::~ListItem() = default;

// -- Records -------------------------------------------------------------------------------------------

void ListItem::Init(const Shared<scrollrectdata>& entry) {
    rectdata = entry;
    if (mnum)
        ShowTranslated(mnum, entry->dataname);
    TakeIcon(entry->dataicon, &ListItem::GetLoaclIcon);
}

void ListItem::Init(const Json& record, const Any& args) {
    // Only keeps what it is given; showing it is left to subclasses.
    jsdata = record;
    jsobjdata = args;
}

void ListItem::Init(const Shared<BaseElementItem>& record) { msavedata = record; }
void ListItem::Init(const Shared<JsonUserClothDataList>& record) { clothjsdata = record; }

void ListItem::Init(const Shared<Mox_SceneHome::family_scene>& record) {
    mareascenedata = record;
    if (mnum)
        ShowTranslated(mnum, record->scene_name);
    TakeIcon(record->scene_icon, &ListItem::GetLoaclIcon);
}

void ListItem::Init(const Shared<photobgdata>& record) {
    // A reused cell cannot be chosen again until this record's icon shows.
    getsprite = false;
    mphotodata = record;
    mnum->SetText(record->isscene ? record->scene_name : record->id);
    TakeIcon(record->icon.empty() ? record->url : record->icon, &ListItem::SetLoadIcon);
}

// Within the class the plain name gooddata means the field, so the record's type needs the leading
// colons. The rank is not kept: a subclass that shows it must take it in its override.
void ListItem::Init(const Shared<::gooddata>& record, int) { gooddata = record; }

void ListItem::Init(const Shared<seeddata>& record) {
    getsprite = false;
    mseeddata = record;
    mnum->SetText(record->seed_name);
    TakeIcon(record->seed_icon, &ListItem::SetLoadIcon);
}

void ListItem::Init(const Shared<PersonView_Data::action_list_data>& record) {
    getsprite = false;
    mactiondata = record;
    ShowTranslated(mnum, record->action_name);
    TakeIcon(record->icon, &ListItem::SetLoadIcon);
}

void ListItem::Init(const std::string& icon) {
    getsprite = false;
    TakeIcon(icon, &ListItem::SetLoadIcon);
}

void ListItem::InitData(const Any& record) { mobjdata = record; }

void ListItem::InitData(const Shared<ItemData>& record) {
    data = record;
    if (mnum)
        mnum->SetText(ToText(record->num));
    if (auto picture = Get<engine::Picture>())
        picture->SetTakesPointer(true);
    OnInit(record);
}

void ListItem::InitData(const Shared<PersonView_Data::m_friend_list>& record) {
    frienddata = record;
    mnum->SetText(engine::PeersText(record->nickname));
}

// -- The icon ------------------------------------------------------------------------------------------

void ListItem::TakeIcon(const std::string& icon, ShowIcon show) {
    // Set before anything else, because SetLoadIcon compares names with it.
    checkicon = icon;
    // The call through the member pointer is virtual, so a subclass's own override runs.
    if (ResourceManager::GetInstance()->texturedic().contains(checkicon))
        return (this->*show)(checkicon);
    if (mrawicon)
        mrawicon->SetTexture({}); // removes the last entry's icon
    WaitForIcon();
}

// It listens once in its life: another icon only changes what it waits for.
void ListItem::WaitForIcon() {
    if (!std::exchange(reg, true))
        TextureLoadComWatcher::On(DownLoadController::TextureLoadCom,
                                  {this, &ListItem::SetLoadIcon});
}

void ListItem::SetLoadIcon(const std::string& iconname) {
    if (iconname == checkicon)
        GetLoaclIcon(checkicon);
}

void ListItem::GetLoaclIcon(const std::string& url) {
    const auto* cached = ResourceManager::GetInstance()->texturedic().Get(url);
    // The wait is for checkicon, not for url, so a caller with another url has to set checkicon
    // first.
    if (!cached)
        return WaitForIcon();
    Ref<engine::Texture> texture = *cached;
    // A cache entry may hold no texture; then the cell stays as it is and getsprite is not set.
    if (!texture)
        return;
    if (mrawicon) {
        mrawicon->SetTexture(texture);
        auto& rectangle = mrawicon->ThisNode().Rectangle();
        if (!iconroom_) // the template's size, not the last icon's
            iconroom_ = rectangle.SizeDelta();
        rectangle.SetSizeDelta(*iconroom_);
        // Height over width. In a room of 100 by 100, a texture of 50 by 100 has shape 2 and gets
        // width 50; one of 200 by 100 has shape 0.5 and gets height 50. At 0.2 or less the icon
        // fills the whole room.
        float shape = texture->Size().y / texture->Size().x;
        if (shape > 1)
            rectangle.SetWidth(rectangle.Height() / shape);
        else if (shape > 0.2f)
            rectangle.SetHeight(rectangle.Width() * shape);
    }
    // Set even if the template has no mrawicon, so that such a cell can be chosen too.
    getsprite = true;
    if (loadiconimg)
        loadiconimg->SetActive(false);
}

// -- Being chosen --------------------------------------------------------------------------------------

void ListItem::FirstRun() {
    // A cell without a mark has nothing to take away, so it does not listen.
    if (selectimg)
        Watcher::On(MoxEventType::OnPointerListItem, {this, &ListItem::OnPointerListItem});
}

void ListItem::OnSelected() {
    if (!getsprite)
        return;
    select = true;
    selectimg->ThisNode().SetActive(true);
    Watcher::Dispatch(MoxEventType::OnPointerListItem, Ref<ListItem>(this));
}

void ListItem::OnPointerListItem(const Ref<ListItem>& item) {
    // The chosen cell is spared by the comparison with itself. A null item equals no cell, so it
    // clears the mark of each listening cell that is not multiple.
    if (!isMultiple && item != this && select)
        OnCancelSelected();
}

void ListItem::OnCancelSelected() {
    select = false;
    selectimg->ThisNode().SetActive(false);
}

// Both subscriptions end first, so that no icon or choice reaches a cell on its way out; OnClear
// then runs while the node is still there.
void ListItem::Clear() {
    TextureLoadComWatcher::Off(DownLoadController::TextureLoadCom, {this, &ListItem::SetLoadIcon});
    Watcher::Off(MoxEventType::OnPointerListItem, {this, &ListItem::OnPointerListItem});
    OnClear();
    Destroy(&ThisNode());
}
