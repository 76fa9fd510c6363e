/*
 * Asks the server for kinds and things, and shows them in a row of chips and a list. Opening leads
 * through InitData and GetInitData to Begin, or straight to Begin when the kinds are known. A
 * part, a search or filters end in RefreshTypeItems, which keeps the question in asked_ and takes
 * its answer from jsdatadic or through AskThings. GetThirdTypeData then fills the list, whose
 * cells read jsdatadic under shown_. So asked_ is what the user wants and shown_ what the list
 * holds; they differ while an answer is on its way.
 */
#include "editor/catalogue/ObjListView.h"

#include "building/BuildingManager.h"
#include "commerce/dialog/buyitemview.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/catalogue/ObjPlacing.h"
#include "editor/catalogue/ObjViewListItem.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "home/views/ScenePreForm.h"
#include "net/http/Pages.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ObjListView, MoxForm,
         FIELDS(menuView, buyitem, mrect, Search, Filter, KindPicture, Kind, Head, Bar, Open, Chip,
                Nothing, Failed))

using engine::ListRow, engine::ListView;

// -- Its life ----------------------------------------------------------------------------------------------------------

void ObjListView::OnAwake() {
    MoxForm::OnAwake();
    placing = Get<ObjPlacing>();
    Row = Chip->Parent()->Get<engine::ToggleGroup>();
    Kind->Get<engine::Button>()->clicked.Add({this, &ObjListView::ShowKinds});
    Filter->clicked.Add({this, &ObjListView::ShowScreenMenu});
    Failed->clicked.Add({this, &ObjListView::Load});
    Search->submitted.Add({this, &ObjListView::OnSearch});
    // Emptying the field counts as a search for everything, without a submit.
    Search->changed.Add({this, [this](const std::string& text) {
                             if (text.empty())
                                 OnSearch("");
                         }});
    placing->placed.Add(
        {this, [this](const Shared<ItemData>& thing, const Ref<BuildObject>& build) {
             mrect->Refresh(); // its cell says that it is in use
             OnPlaced(thing, build);
         }});
}

void ObjListView::Listen(bool on) {
    Hearing change(this, on);
    change(MoxEventType::RefreshDecorateList, &ObjListView::OnRefreshDecorateList);
    change(MoxEventType::SaveSceneComplete, &ObjListView::OnSaved);
    if (on && mrect->IsStarted())
        mrect->Refresh(); // cells may have changed while it was closed
}

void ObjListView::ShowForm(const Any&) {
    OpenForm();
    const std::string scene = BuildingManager::Current()->sceneid;
    // Another scene has other kinds, so the old ones are dropped and InitData asks again. Stored
    // things can stay, as their questions contain the scene's id.
    if (std::exchange(sceneid, scene) != scene)
        curelement_types = {};
    if (curelement_types.IsNull())
        InitData();
    else
        Begin();
}

void ObjListView::Begin() {
    Refresh(FirstKind());
    OnKinds();
}

void ObjListView::CloseForm() {
    Hide();
    placing->ClearDrag();
    HideForm();
}

void ObjListView::Hide() {
    if (menuView->Visible())
        menuView->CloseForm();
    Row->SetAllOff();
    SetExpanded(false);
}

void ObjListView::SetExpanded(bool expanded) {
    const auto& theme = engine::Theme::Current();
    Open->SetActive(expanded);
    auto& bar = Bar->Rectangle();
    float height = expanded ? 308 : 124; // with the things, and without
    // A running tween would go on setting the height against the new one.
    height_.Kill();
    // A closed bar takes its height at once, with no tween.
    if (!ThisNode().IsActive())
        return bar.SetHeight(height);
    height_ = engine::StartTween(this, theme.times["normal"],
                                 [&bar, from = bar.Height(), height](float part) {
                                     // From 124 to 308, a part of 0.5 gives 216. Starting from the
                                     // present height avoids a leap when the direction changes
                                     // midway.
                                     bar.SetHeight(engine::Mix(from, height, part));
                                 })
                  .SetEase(engine::Ease::OutCubic);
}

void ObjListView::SetInput(bool enabled) {
    Head->SetInteractable(enabled);
    Kind->SetInteractable(enabled);
}

// -- Kinds -------------------------------------------------------------------------------------------------------------

void ObjListView::InitData() {
    Kind->ThisNode().SetActive(false); // no kind is known yet
    auto refused = [this](const Json&) {
        ShowFailed(true);
        SetExpanded(true); // the failure is told where the things are
    };
    SharedCall::Ask(PROTOCOLS::sceneElementTypes, {{"scene_id", sceneid}},
                    Callback<Json>(this, &ObjListView::GetInitData), Callback<Json>(this, refused));
}

void ObjListView::GetInitData(const Json& reply) {
    ShowFailed(false);
    curelement_types = reply["element_types"];
    curelement_styles = reply["element_styles"];
    curelement_tags = reply["element_tags"];
    curelement_buy_types = reply["element_buy_types"];
    curelement_order_types = reply["element_order_types"];
    // The filters came anew, so ShowScreenMenu must hand them to the menu again.
    isMenuFilled_ = false;
    Begin();
}

void ObjListView::Load() {
    // Without kinds it was their question that failed; otherwise it was the one in asked_.
    if (curelement_types.IsNull())
        return InitData();
    AskThings(Asking::Busy);
}

// Once kinds are known they still show, so that the user can choose another one.
void ObjListView::ShowFailed(bool failed) {
    Failed->ThisNode().SetActive(failed);
    Head->ThisNode().SetActive(!failed || !curelement_types.IsNull());
    mrect->ThisNode().SetActive(!failed);
    Nothing->SetActive(false); // only an empty answer shows it
}

void ObjListView::Refresh(std::optional<int> kind) {
    ShowKinds();
    if (kind)
        Choose(*kind);
}

void ObjListView::ClearSearch() {
    EndScreen();
    Search->SetTextSilently("");
}

void ObjListView::EndScreen() {
    // The menu is told only if filters were set, and they are gone from here by then.
    if (std::exchange(mscreenData, nullptr))
        menuView->ClearChoice();
}

void ObjListView::ShowKinds() {
    ClearSearch();
    Hide();
    picked();
    // A search from the row of kinds must not carry the kind chosen before.
    type_ = {};
    Kind->ThisNode().SetActive(false);
    FillRow(curelement_types, "element_sub_type", {this, &ObjListView::OnClickButton});
}

void ObjListView::OnClickButton(const Json& type) {
    ClearSearch();
    SetExpanded(false); // the things that show are of another kind, until a part is chosen
    picked();
    type_ = type;
    Log::Info("选着二级类型:" + type["element_sub_type_id"].AsText());
    Kind->ThisNode().SetActive(true);
    PictureLoader::Show(KindPicture, type["element_sub_type_icon"].AsText(), DownType::Texture);
    FillRow(type["childrens"], "element_third_type", {this, &ObjListView::OnClickSubButton});
    // After FillRow, since Choose looks among the chips that it made.
    if (auto part = FirstPart())
        Choose(*part);
}

void ObjListView::OnClickSubButton(const Json& part) {
    Log::Info("选着三级类型:" + part["element_third_type_id"].AsText());
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
        "click_ugc",
        Json::Object({{"ugc_tag_name", type_["element_sub_type_name"].AsText() + "-" +
                                           part["element_third_type_name"].AsText()}}));
    // Silently, because the listener for changes would start an empty search, which drops the
    // filters and switches the chips off.
    Search->SetTextSilently(""); // the filters stay
    RefreshTypeItems(part["element_third_type_id"].AsInt(), "");
}

// `level`: what the names of their fields begin with.
void ObjListView::FillRow(const Json& items, const std::string& level, const Callback<Json>& act) {
    // Works on a copy of the children, as destroying them changes the list. Chip itself stays, as
    // the pattern for the new ones.
    for (Node* chip : std::vector(Row->ThisNode().Children()))
        if (chip != Chip.Get()) {
            chip->SetActive(false); // the layout would count it until the frame ends
            Destroy(chip);
        }
    for (const Json& item : items.Items()) {
        // Choose finds a chip by this name: the id 12 makes Chip12.
        auto chip = Chip->CopyAs("Chip" + item[level + "_id"].AsText(), &Row->ThisNode());
        chip->SetActive(true);
        chip->GetBelow<engine::Label>(Inactive::Include)
            ->SetText(engine::PeersText(Translated(item[level + "_name"].AsText())));
        PictureLoader::Show(chip->Find("Icon")->Get<engine::Picture>(),
                            item[level + "_icon"].AsText(), DownType::Texture);
        // Copies item and act, since the chip outlives this call. Switching off does nothing, so
        // SetAllOff asks for no things.
        chip->Get<engine::Toggle>()->changed.Add([=](bool isOn) {
            if (isOn)
                act(item);
        });
    }
    Row->ThisNode().GetAbove<engine::ScrollView>()->SetHorizontalPosition(0);
}

std::vector<Ref<engine::Toggle>> ObjListView::Chips() const {
    std::vector<Ref<engine::Toggle>> chips;
    for (Node* chip : Row->ThisNode().Children())
        if (chip->IsSwitchedOn())
            chips.push_back(chip->Get<engine::Toggle>());
    return chips;
}

// An id that is not in the row chooses nothing, and what shows stays.
void ObjListView::Choose(const std::string& id) {
    for (const auto& chip : Chips())
        if (chip->ThisNode().Name() == "Chip" + id)
            return chip->SetOn(true);
}

void ObjListView::Choose(int index) {
    const auto chips = Chips();
    // A row that is shorter, or empty, leaves nothing chosen. The index must not be negative.
    if (index < int(chips.size()))
        chips[std::size_t(index)]->SetOn(true);
}

// -- Things ------------------------------------------------------------------------------------------------------------

void ObjListView::Screen(const Shared<ScreenMenuView::ScreenData>& screenData) {
    mscreenData = screenData;
    Search->SetTextSilently("");
    // Filters look through the whole chosen kind, or all kinds if there is none, so no part stays
    // marked. Its id goes out as 0.
    Row->SetAllOff();
    RefreshTypeItems(0, "");
}

void ObjListView::OnSearch(const std::string& text) {
    // Must come before the question is made, because RefreshTypeItems adds the filters for as long
    // as mscreenData is set.
    EndScreen();
    Row->SetAllOff();
    RefreshTypeItems(0, text);
}

void ObjListView::ShowScreenMenu() {
    menuView->OpenForm();
    // The menu gets its lists at the first opening after each reply with kinds, and keeps the
    // user's choices at later ones.
    if (!std::exchange(isMenuFilled_, true))
        menuView->SetData({}, curelement_styles, curelement_tags, curelement_buy_types,
                          curelement_order_types);
}

// The key for jsdatadic and answers_: each field adds a line such as page=1, so two questions
// share an answer only if all their fields agree.
static std::string Written(const SharedCall::Form& form) {
    std::string text;
    for (const auto& [name, value] : form)
        text += name + "=" + value + "\n";
    return text;
}

// The guide is told other things each time.
void ObjListView::RefreshTypeItems(int element_third_type_id, const std::string& search_content) {
    SharedCall::Form form{{"scene_id", sceneid},
                          {"search_content", search_content},
                          {"type_id", type_["element_type_id"].AsInt()},
                          {"type_sub_id", type_["element_sub_type_id"].AsInt()},
                          {"type_third_id", element_third_type_id},
                          {"page", 1}};
    if (mscreenData)
        for (const auto& [name, value] : engine::ToJson(mscreenData).Members())
            if (!value.AsText().empty())
                form[std::string(name)] = value.AsText();
    bool isGuided = *MainAccountData::guide_home && !guidekey.empty();
    if (isGuided)
        form["pos_node"] = guidekey;
    // Set before anything is asked, since answers and failures compare themselves with it to see
    // whether they are still wanted.
    asked_ = form;
    picked();
    ShowFailed(false);
    SetExpanded(true);
    // A question answered before shows at once without the server. A guided one goes out even if
    // its answer is stored.
    if (!isGuided && jsdatadic.contains(Written(form)))
        GetThirdTypeData(Written(form));
    else
        AskThings(Asking::Busy);
}

void ObjListView::AskThings(Asking how) {
    // Keeps its own copy of the question, because the user may have chosen something else by the
    // time the answer comes. The number tells apart several requests for the same question.
    auto came = [this, form = asked_,
                 number = answers_[Written(asked_)].Choose()](const Json& all) {
        if (!answers_[Written(form)].Takes(number)) // a newer answer came first
            return;
        Json things = Json::Array();
        for (const Json& thing : all.Items())
            if (thing["model_operate"].AsText() != "1")
                things.Append(thing);
        // Stored even when the user has moved on, so that coming back to it needs no new request.
        jsdatadic[Written(form)] = things;
        if (form == asked_)
            GetThirdTypeData(Written(form));
    };
    auto failed = [this, form = asked_] {
        // A failure shows only if its question is still the last one and has no stored things; a
        // quiet refresh that fails leaves the old ones in view.
        if (form == asked_ && !jsdatadic.contains(Written(form)))
            ShowFailed(true);
    };
    Pages::ReadAll({PROTOCOLS::sceneElementList, asked_, "element.element_list"}, {this, came}, how,
                   {this, failed});
}

void ObjListView::GetThirdTypeData(const std::string& question) {
    ShowFailed(false);
    // The same question again, as after a purchase, only updates the count and the cells. Another
    // one starts the list anew.
    bool isOther = std::exchange(shown_, question) != question;
    int count = int(jsdatadic[question].Size());
    Nothing->SetActive(count == 0);
    if (mrect->IsStarted() && !isOther) {
        mrect->SetCount(count);
        mrect->Refresh();
    } else {
        mrect->Start(count, this, &ObjListView::OnGetItemByIndex);
    }
    Watcher::Dispatch(MoxEventType::RefreshElenentList);
    OnThings();
}

// The whole row becomes elementData, while the id, icon, prefab and name are also copied out of
// its model fields for ItemData.
static Shared<ItemData> ThingOf(const Json& row) {
    auto thing = Create<ItemData>();
    thing->elementData = engine::FromJson<ElementData>(row);
    thing->id = row["model_id"].AsInt();
    thing->icon = row["model_icon"].AsText();
    thing->prefab = row["model_prefab"].AsText();
    thing->name = row["model_name"].AsText();
    return thing;
}

Ref<ListRow> ObjListView::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    // Reads what is stored now, not what was there at Start, so a Refresh shows a newer answer.
    // Indexes beyond it get no row.
    auto things = jsdatadic[shown_].Items();
    if (index < 0 || index >= int(things.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<ObjViewListItem>()->Init(ThingOf(things[std::size_t(index)]));
    return row;
}

void ObjListView::OnClickGobjItem(const Shared<ItemData>& thing) {
    placing->GetCreateObject(thing);
}
void ObjListView::GetDropItem(const Shared<ItemData>& thing, int finger) {
    picked(); // deselects: a chosen thing has no colliders for this one to stand on
    placing->GetDropItem(thing, finger);
}

// -- Buying ------------------------------------------------------------------------------------------------------------

void ObjListView::Buy(const Shared<ItemData>& thing) {
    ScenePreForm::MakeRoom(buyitem, true);
    // Set anew for each purchase and holding the sheet rather than this, it gives back the room
    // that MakeRoom took.
    buyitem->closed = [sheet = buyitem] { ScenePreForm::MakeRoom(sheet, false); };
    buyitem->OpenForm();
    buyitem->ShowElement(thing->elementData);
}

// The user bought something, or deleted a thing from the place.
void ObjListView::OnRefreshDecorateList() {
    // An open sheet means a purchase, which changes what the server answers. After a deletion it
    // is enough to draw the cells again.
    buyitem->ThisNode().IsActive() ? AskAnew() : mrect->Refresh();
}

// Saving the place pays for its new furniture.
void ObjListView::OnSaved(const Json&) {
    // Nothing stored means that no things have come yet, so there is nothing to renew.
    if (!jsdatadic.empty())
        AskAnew();
}

void ObjListView::AskAnew() {
    Json shown = jsdatadic[shown_];
    // Answers to other questions are out of date too; they are asked for again when next chosen.
    jsdatadic.clear();
    jsdatadic[shown_] = shown; // shows until the new answer is there
    // Asks for asked_, and came replaces the stored things when the answer arrives.
    AskThings(Asking::Quiet);
}
