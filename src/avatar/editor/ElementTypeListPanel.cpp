/*
 * Fills a strip of tabs from records and passes on the one that is chosen. RenderList dresses a
 * tab and ties its toggle to OnSelect; AfterRenderList then sets the marks for new things and
 * switches on the tab `first`. A choice reaches OnSelect through the toggle's `changed`, which
 * ChooseAgain calls directly. OnSelect changes the looks, hands the record to `Selected` or else
 * to the editor, and reports the tab's name.
 */
#include "avatar/editor/ElementTypeListPanel.h"

#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/UICharacterController.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SpriteAtlas.h"
#include "engine/ui/Theme.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(ElementTypeListPanel, BaseListPanel, FIELDS(ToggleGroup))

using VantaClient::ECustomStyple;

// Names of clothes come from the server, but for one kind.
static std::string NameOf(const ElementTypeListData& data) {
    constexpr int named = 8;
    const bool isServers = data.type == ECustomStyple::Cloth && data.typeid_ != named;
    // A garment without elementdata falls back to its own typeName, so this can be called for any
    // record.
    return isServers && data.elementdata ? data.elementdata->element_sub_type_name : data.typeName;
}

static void ShowIcons(const Ref<Node>& item, ElementTypeListData& data) {
    auto rest = item->FindDeep("unselect")->Get<engine::Picture>(),
         chosen = item->FindDeep("select")->Get<engine::Picture>();
    auto icons = data.isLocal ? ConstantUtils::LoadSpriteAtlas("UISpriteAtlas/Character") : nullptr;
    // The icon's node is off when there is no name, or when a local icon's atlas couldn't be
    // loaded.
    item->Find("Icon")->SetActive(!data.icon.empty() && (icons || !data.isLocal));
    if (icons) {
        rest->SetSprite(icons->GetSprite(data.icon));
        chosen->SetSprite(icons->GetSprite(std::string(data.icon) + "_selected"));
    }
    if (data.icon.empty() || data.isLocal)
        return;
    // The server's address names a pair of pictures: "a/hat.png" is cut to "a/hat", which gives
    // "a/hat_1.png" at rest and "a/hat_2.png" when chosen.
    constexpr std::string_view ending = ".png";
    std::string icon = data.icon;
    if (icon.size() > ending.size() && icon.contains(ending))
        icon.resize(icon.size() - ending.size());
    // The shortened address stays in the record; when the tab is drawn again there is no ending
    // left to cut, and the same pair comes out.
    data.icon = icon;
    PictureLoader::Show(rest, icon + "_1.png", DownType::Texture);
    PictureLoader::Show(chosen, icon + "_2.png", DownType::Texture);
}

static void ShowChosen(const Ref<Node>& item, bool isOn) {
    item->FindDeep("unselect")->SetActive(!isOn);
    item->FindDeep("select")->SetActive(isOn);
    item->Find("name")->Get<engine::Label>()->SetColour(
        engine::Theme::Current().colours[isOn ? "on_night" : "ink_soft"]);
}

void ElementTypeListPanel::RenderList(const Ref<Node>& item, const Any& record) {
    BaseListPanel::RenderList(item, record);
    auto data = record.As<Shared<ElementTypeListData>>();
    item->SetActive(true);
    ShowIcons(item, *data);
    ShowChosen(item, false);
    // The background starts at no size, the same scale to which OnSelect shrinks it when a tab
    // goes off.
    item->Find("bg")->SetLocalScale({0, 0, 1});
    ShowTranslated(item->Find("name")->Get<engine::Label>(), NameOf(*data));
    auto toggle = item->Get<engine::Toggle>();
    toggle->SetGroup(ToggleGroup);
    // The handler holds the node and the shared record, so both can be used whenever the toggle
    // changes.
    toggle->changed.Add({this, [=, this](bool isOn) { OnSelect(item, data, isOn); }});
}

void ElementTypeListPanel::ShowNew() {
    for (std::size_t i = 0; i < m_ItemList.size(); ++i) {
        // Tabs and records go by the same index. A kind without elementdata never gets the mark.
        const auto& served = m_ItemDataList[i].As<Shared<ElementTypeListData>>()->elementdata;
        m_ItemList[i]->Find("New")->SetActive(served && served->new_num > 0);
    }
}

void ElementTypeListPanel::AfterRenderList() {
    BaseListPanel::AfterRenderList();
    ShowNew();
    Choose(first);
}

void ElementTypeListPanel::Choose(int index) {
    if (index < 0 || index >= int(m_ItemList.size()))
        return;
    auto item = m_ItemList[index];
    item->Get<engine::Toggle>()->SetOn(true);
    // It runs after Choose has returned, so it keeps its own copy of `item`.
    auto bring = [=] { engine::ScrollView::BringToCentre(*item); };
    engine::CallLater(item, 0.05f, bring); // it has its place by then
}

void ElementTypeListPanel::ChooseAgain() {
    // The tab is on already, so its handlers are called by hand: OnSelect runs in full once more.
    // With no tab on, nothing happens.
    if (auto chosen = ToggleGroup->Chosen())
        chosen->changed(true);
}

static void Report(const std::string& name) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("click_face_tag",
                                                       Json::Object({{"face_click_name", name}}));
    // The funnel counts this step only while the editor is there with isCreate set; the event
    // above goes out regardless.
    if (auto editor = UICharacterController::GetInstance(); editor && editor->isCreate)
        Funnel("Funnel_PinchFace_click_face_tag", {{"face_click_name", name}});
}

void ElementTypeListPanel::OnSelect(const Ref<Node>& item, const Shared<ElementTypeListData>& data,
                                    bool isOn) {
    ShowChosen(item, isOn);
    // A tween still running from a quick change would go on pulling the background towards the
    // other scale.
    engine::KillTweens(item->Find("bg"));
    engine::ScaleTo(item->Find("bg"), isOn ? Vector3{1, 1, 1} : Vector3{0, 0, 1}, 0.3f);
    if (!isOn)
        return;
    engine::ScrollView::BringToCentre(*item);
    // `Selected` takes the place of the editor's own page; only one of the two gets the record.
    if (Selected)
        Selected(data);
    else
        UICharacterController::GetInstance()->SelectElemntType(data, true);
    Report(NameOf(*data));
}
