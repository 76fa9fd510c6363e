/*
 * Gathers topic, theme, place and name for a party and asks the server to open it. The cells
 * report to ChangeTopic, ChangeTheme and ChangeSceneId; a new theme or kind of house runs Reload,
 * which drops the places and the choice and fetches the first page again, while ViewPackChange
 * fetches further pages one at a time. CreateFun checks the input, sends it and deals with an
 * answer that may come after the form is gone. Names of opened parties are stored and offered
 * again.
 */
#include "hub/party/CreatePartyNewView.h"

#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "hub/party/CreatePartyItems.h"
#include "hub/party/PartyProxy.h"
#include "hub/party/UIPartyNewCtr.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/lists/EndInSight.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/Draft.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

DESCRIBE(CreatePartyNewView, Behaviour,
         FIELDS(inputField_title, Earlier, History, HistroyName, tran_typeItem, obj_typeItem,
                tran_themeItem, obj_themeItem, Places, tran_sceneView, obj_sceneItem, Failed,
                NoPlaces, Go),
         METHODS(ChooseFree, ChooseCost, ChooseMine, ChooseAll, ShowHistory, CreateFun, CloseView,
                 ViewPackChange))

constexpr const char* Party = "party";

// A cell for each row of a table; the first one is on.
template <class Item, class R>
static void Fill(const Ref<Node>& cell, const Ref<Node>& cells, const List<Shared<R>>& rows,
                 const Ref<CreatePartyNewView>& form) {
    cell->SetActive(false);
    for (const auto& row : rows) {
        auto item = cell->Copy(cells);
        item->SetActive(true);
        item->template Get<Item>()->SetData(row, form);
        // Comes after SetData, as switching the toggle on makes the cell report its number to the
        // form. That is how the first topic and theme are chosen.
        if (row == rows.front())
            item->template Get<engine::Toggle>()->SetOn(true);
    }
}

void CreatePartyNewView::Created() {
    obj_sceneItem->SetActive(false);
    const CfgManager& tables = CfgManager::Instance();
    Fill<CreatePartyTopicItem>(obj_typeItem, tran_typeItem, tables.dic_Vantor_Party_Topic, this);
    Fill<CreatePartyThemeItem>(obj_themeItem, tran_themeItem, tables.dic_Vantor_Party_Types, this);
    // Usually the first theme, going on in Fill, has already run Reload; a second one would throw
    // that request away.
    if (!isLoading) // without a theme nothing has asked for scenes
        Reload();
    ShowNames();
    Draft::Show(inputField_title, Party);
}

// -- Where -----------------------------------------------------------------------------------------------------------

void CreatePartyNewView::ChangeTheme(int theme) {
    topic_theme = theme;
    Reload();
}
void CreatePartyNewView::ChooseHouseTyple(EHouseTyple kind, bool isOn) {
    // Changing from one kind to another reports twice, once off and once on, and only the second
    // may load. Tapping the present kind keeps the list and the chosen place.
    if (!isOn || kind == eHouseTyple)
        return;
    eHouseTyple = kind;
    Reload();
}

void CreatePartyNewView::Reload() {
    // Makes answers still under way count as outdated, so that a late page for the old theme can't
    // land in the new list.
    asked_.Next();
    for (const auto& item : tran_sceneView->GetAllBelow<CreateHouseItem>())
        Destroy(&item->ThisNode());
    places_ = {};
    _partySceneData = nullptr; // a place out of sight isn't chosen any more
    // An outdated answer no longer resets this, and ViewPackChange would return at once if it
    // stayed true.
    isLoading = false;
    EndInSight::Watch(Places, {this, [this] {
                                   if (!Failed->IsActive()) // a failure waits for a tap
                                       ViewPackChange();
                               }});
    ViewPackChange();
}

void CreatePartyNewView::ViewPackChange() {
    // The order matters: a complete list returns before the exchange, so isLoading isn't left on
    // without a request. While a page is under way, further calls end here.
    if (places_.isComplete || std::exchange(isLoading, true))
        return;
    Failed->SetActive(false);
    NoPlaces->SetActive(false);
    auto failed = [this](const Json&) {
        isLoading = false;
        Failed->SetActive(true);
    };
    // A failure leaves places_ as it is, so trying again asks for the same page.
    PartyProxy::GetPartySceneList(int(eHouseTyple), places_.page + 1,
                                  asked_.IfWanted(this, &CreatePartyNewView::CreateSceneItem),
                                  topic_theme, asked_.IfWanted(failed));
}

void CreatePartyNewView::CreateSceneItem(const List<Shared<PartySceneList>>& scenes) {
    isLoading = false;
    // Marks where the new rows begin: with 20 before and 38 after Add, cells are made for rows 20
    // to 37 and the earlier ones stay.
    const auto before = places_.rows.size();
    places_.Add(scenes, places_.Unknown, &PartySceneList::scene_id);
    for (auto i = before; i < places_.rows.size(); ++i) {
        const auto& scene = places_.rows[i];
        if (eHouseTyple == EHouseTyple::Free) // some servers don't mark them
            scene->free = "1";
        auto item = obj_sceneItem->Copy(tran_sceneView);
        item->SetActive(true);
        item->Get<CreateHouseItem>()->SetData(scene, this);
        item->Get<CreateHouseItem>()->IsChoose(_partySceneData);
    }
    NoPlaces->SetActive(places_.rows.empty());
}

void CreatePartyNewView::ChangeSceneId(const Shared<PartySceneList>& scene) {
    _partySceneData = scene;
    // Goes through all cells so that the former choice loses its mark.
    for (const auto& item : tran_sceneView->GetAllBelow<CreateHouseItem>())
        item->IsChoose(scene);
}

// -- Earlier names -----------------------------------------------------------------------------------------------------

static constexpr const char* Histroy = "CreateHistroy"; // the newest first

void CreatePartyNewView::SetHistroy(const std::string& name) {
    std::string before = GameTool::GetString(Histroy);
    // "Tea" put before a stored "Cake,Ball" gives "Tea,Cake,Ball". Repeated names are stored too;
    // ShowNames passes over them.
    GameTool::SetString(Histroy, before.empty() ? name : name + "," + before);
}

void CreatePartyNewView::ShowNames() {
    constexpr std::size_t most = 10;
    HistroyName->SetActive(false);
    List<std::string> names;
    for (const std::string& stored : engine::Split(GameTool::GetString(Histroy), ",")) {
        const std::string name(engine::Trim(stored)); // "Cake, tea" is two of them
        // The newest comes first, so a repeated name keeps its latest place: "Tea,Cake,Tea" shows
        // Tea and Cake. After ten names the rest are skipped.
        if (name.empty() || names.Contains(name) || names.size() == most)
            continue;
        names.push_back(name);
        auto item = HistroyName->Copy(HistroyName->Parent());
        item->SetActive(true);
        item->FindDeep("Label")->Get<engine::Label>()->SetText(name);
        item->Get<engine::Button>()->clicked.Add(
            {this, [this, name] { inputField_title->SetText(name); }});
    }
    Earlier->SetActive(!names.empty());
    History->SetActive(false);
}
void CreatePartyNewView::ShowHistory() { History->SetActive(!History->IsActive()); }

// -- The doors open ------------------------------------------------------------------------------------------------------

void CreatePartyNewView::CreateFun() {
    const std::string name(engine::Trim(inputField_title->Text()));
    const auto& purse = *MainAccountData::Instance()->userBase;
    // Place, money and name are checked before Go turns busy, so each of these returns leaves the
    // button usable.
    if (!_partySceneData)
        return CustomUtils::BobAlter("未选择房间");
    if (_partySceneData->Coins() > purse.jb || _partySceneData->Diamonds() > purse.zs)
        return CustomUtils::BobAlter("您的余额不足购买失败");
    if (name.empty())
        return CustomUtils::BobAlter("您创建的房间缺少房间名");
    Go->SetBusy(true);
    // The party is open and paid, also if the user has closed the sheet meanwhile or follows a friend.
    auto opened = [name, typed = inputField_title->Text(), isStill = RoomDoors::Still(),
                   sheet = Ref<CreatePartyNewView>(this)](const Shared<RoomData>& room) {
        // Runs even without the form, since the party exists by now. The trimmed name goes into
        // the history, while the draft is looked up by the text as typed.
        SetHistroy(name);
        Draft::Forget(Party, typed);
        if (sheet)
            sheet->Go->SetBusy(false); // entering may still be refused
        // Only a user who still has the form and hasn't gone elsewhere is led in; others get a
        // notice.
        if (sheet && isStill())
            return UIPartyNewCtr::EnterToRoom(room);
        Toast("派对已经办好，就在派对列表里");
        if (sheet)
            sheet->CloseView(); // it would offer a second party later
    };
    auto refused = [sheet = Ref<CreatePartyNewView>(this)](const Json& reply) {
        if (sheet)
            sheet->Go->SetBusy(false);
        SayWhy(reply, "派对没有办成，请稍后再试");
    };
    // These callbacks aren't tied to the form, unlike those for the list: they hold it only to
    // check whether it is still there.
    PartyProxy::GetCreatePartyHouse(topic_id, topic_theme, name, int(eHouseTyple),
                                    _partySceneData->scene_id, Callback<Shared<RoomData>>(opened),
                                    Callback<Json>(refused));
}

void CreatePartyNewView::CloseView() { SendMessage(GameCustomEvent::ClOSE_CREATE_PARTY_VIEW); }
