// ListItem: the base of list cells. It keeps the record that it shows, fetches its icon from the
// texture cache as soon as it is there, and can be chosen: one cell at a time in all open lists,
// unless it is `isMultiple`.
//
//   class HomeVisitorItem : public ListItem {
//       DESCRIBED(HomeVisitorItem)
//       using ListItem::Init;                                  // the others still work
//       void Init(const Json& data, const Any& args) override; // calls ListItem::Init(data, args)
//   };
//
// A cell goes by Clear(), never by Destroy.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
namespace Mox_SceneHome {
class family_scene;
}
namespace PersonView_Data {
class action_list_data;
class m_friend_list;
} // namespace PersonView_Data
class BaseElementItem;
class ItemData;
class JsonUserClothDataList;
class gooddata;
class photobgdata;
class scrollrectdata;
class seeddata;

class ListItem : public Behaviour {
    DESCRIBED(ListItem)
    ListItem();
    ~ListItem() override;

    // -- Each shows one kind of record ---------------------------------------------------------------
    virtual void Init(const Shared<scrollrectdata>& entry);
    virtual void Init(const Json& record, const Any& args);
    virtual void Init(const Shared<BaseElementItem>& record);
    virtual void Init(const Shared<JsonUserClothDataList>& record);
    virtual void Init(const Shared<Mox_SceneHome::family_scene>& record);
    virtual void Init(const Shared<photobgdata>& record);
    virtual void Init(const Shared<gooddata>& record, int rank); // from 1
    void Init(const Shared<seeddata>& record);
    void Init(const Shared<PersonView_Data::action_list_data>& record);
    void Init(const std::string& icon);
    virtual void InitData(const Any& record);
    virtual void InitData(const Shared<ItemData>& record);
    void InitData(const Shared<PersonView_Data::m_friend_list>& record);

    // -- The icon ------------------------------------------------------------------------------------
    virtual void SetLoadIcon(const std::string& iconname); // this one has arrived in the cache
    virtual void GetLoaclIcon(const std::string& url);     // shows it, or waits for it

    // -- Being chosen: only once the icon shows --------------------------------------------------------
    virtual void OnSelected();
    virtual void OnCancelSelected();
    void OnPointerListItem(const Ref<ListItem>& item); // another cell was chosen, or none
    bool GetSelected() const { return select; }

    void Clear(); // ends the cell with its node

    // From the template.
    Ref<engine::Picture> bg;
    Ref<engine::Picture> mrawicon;
    Ref<engine::Picture> selectimg; // marks a chosen cell
    Ref<Node> loadiconimg;          // shows until the icon is there
    Ref<engine::Label> mnum;        // a name or a number
    bool isMultiple = false;

    int listindex = 0;

    // What Init was given.
    Shared<ItemData> data;
    Shared<scrollrectdata> rectdata;
    Json jsdata;
    Any jsobjdata;
    Shared<BaseElementItem> msavedata;
    Shared<JsonUserClothDataList> clothjsdata;
    Shared<Mox_SceneHome::family_scene> mareascenedata;
    Any mobjdata;
    Shared<PersonView_Data::m_friend_list> frienddata;
    Shared<photobgdata> mphotodata;
    Shared<::gooddata> gooddata;
    Shared<seeddata> mseeddata;
    Shared<PersonView_Data::action_list_data> mactiondata;

    std::string checkicon;  // the icon that it shows or waits for
    bool getsprite = false; // the icon shows; subclasses without a cached icon set this themselves
    bool reg = false;       // it hears of textures that arrive

    void FirstRun() override; // subclasses that override it call this one

protected:
    virtual void OnInit(const Shared<ItemData>&) {}
    virtual void OnInit(const Json&) {}
    virtual void OnClear() {}

private:
    using ShowIcon = void (ListItem::*)(const std::string&);
    void TakeIcon(const std::string& icon, ShowIcon show);
    void WaitForIcon();

    bool select = false;
    std::optional<Vector2> iconroom_;
};

namespace VantaClient {

// CommonCell: the base of cells that only take their record.
class CommonCell : public Behaviour {
    DESCRIBED(CommonCell)
    virtual void Init(const Any&) {}
};

} // namespace VantaClient
