/*
 * Fills a paged list with cells for one kind of element and turns taps into Chosen and TakenOff
 * for whoever listens. SetKind has to come before the list is drawn, because the kind decides
 * whether a cell for taking off is put first. Changes made from code set the toggles silently, so
 * only the user's own choices are reported. Cells and their data are matched by index throughout.
 */
#include "avatar/editor/CharacterElementListPanel.h"

#include "avatar/body/Slots.h"
#include "avatar/editor/ElementCell.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/UICharacterModel.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/Label.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/UserClothElementData.h"

DESCRIBE(CharacterElementListPanel, PageListPanel, FIELDS(DeleteBtn))

using VantaClient::ClothType, VantaClient::ECustomStyple;

// People are never without a top, trousers or shoes: something plain takes the place of those.
static bool CanBeWithout(ECustomStyple type, int kind) {
    using enum ClothType;
    constexpr ClothType extras[] = {Changtongwa, Toushi,  Yanjing,   Kouzhao, Ershi, Xianglian,
                                    Shoubiao,    Shoutao, Shouchiwu, Pijian,  Qita,  SpecialModel};
    // The kind is read as a ClothType only for clothes; scenes and motions can be done without
    // whatever their kind, and all other types never.
    return type == ECustomStyple::Scene || type == ECustomStyple::Motion ||
           (type == ECustomStyple::Cloth &&
            std::ranges::find(extras, ClothType(kind)) != std::end(extras));
}

void CharacterElementListPanel::Created() {
    PageListPanel::Created();
    // New offers only redraw the cells there are; toggles and their listeners are not set up
    // again, so the choice stays.
    Watcher::On(UICharacterModel::OffersChanged, {this, &CharacterElementListPanel::ShowOffers});
}
void CharacterElementListPanel::ShowOffers() {
    for (std::size_t i = 0; i < m_ItemList.size(); ++i)
        ElementCell::Show(m_ItemList[i], *m_ItemDataList[i].As<Shared<ElementListData>>());
}

void CharacterElementListPanel::SetKind(ECustomStyple type, int kind) {
    type_ = type;
    typeid_ = kind;
}

void CharacterElementListPanel::BeforeRenderList() {
    if (!CanBeWithout(type_, typeid_))
        return;
    // Copied into Content before the elements are drawn, which puts it ahead of them.
    auto none = DeleteBtn->Copy(Content);
    none->SetActive(true);
    none->GetBelow<engine::Button>(Inactive::Include)
        ->clicked.Add({this, &CharacterElementListPanel::TakeOff});
}

void CharacterElementListPanel::TakeOff() {
    // The toggles go off silently, so Chosen says nothing about the element that was on; TakenOff
    // alone tells of it.
    UnSelectAll();
    TakenOff();
}

void CharacterElementListPanel::UnSelectAll() {
    for (const auto& item : m_ItemList)
        item->Get<engine::Toggle>()->SetOnSilently(false);
}

bool CharacterElementListPanel::HasChosen() const {
    // Asks the toggle group on Content instead of the elements' isSelect, which this panel reads
    // only when it draws a cell.
    return bool(Content->Get<engine::ToggleGroup>()->Chosen());
}

void CharacterElementListPanel::Mark(const std::function<bool(const ElementListData&)>& isChosen) {
    // The test runs for every cell, so those it turns down go off as well. As this is silent, a
    // caller can bring the cells in line with what is worn without setting off Chosen.
    for (std::size_t i = 0; i < m_ItemList.size(); ++i)
        m_ItemList[i]->Get<engine::Toggle>()->SetOnSilently(
            isChosen(*m_ItemDataList[i].As<Shared<ElementListData>>()));
}

static void TaEvent_TryOn(const ElementListData& element, Json what) {
    // Taken from the element itself, so it is sent in all three cases below: clothes with an id, a
    // face, or only a prefab's name.
    what.Set("goodId", std::string(element.goods_id));
    what.Set("page", "role");
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("try_on_clothes", what);
}

static void TellTryingOn(const ElementListData& element) {
    const auto& cloth = element.elementdata;
    const auto& face = element.facedata;
    if (cloth && !cloth->element_id.empty())
        TaEvent_TryOn(element, Json::Object({{"model_type", "衣服"},
                                             {"id", std::string(cloth->element_id)},
                                             {"name", std::string(cloth->element_name)}}));
    else if (face)
        TaEvent_TryOn(element, Json::Object({{"model_type", "捏脸"},
                                             {"id", std::string(face->face_id)},
                                             {"name", std::string(face->face_name)}}));
    else
        TaEvent_TryOn(element, Json::Object({{"name", std::string(element.prefab_name)}}));
}

void CharacterElementListPanel::RenderList(const Ref<Node>& item, const Any& data) {
    PageListPanel::RenderList(item, data);
    auto element = data.As<Shared<ElementListData>>();
    item->SetActive(true);
    ElementCell::Show(item, *element);
    auto toggle = item->Get<engine::Toggle>();
    // Set silently and before the listener is added, so drawing an element that is already chosen
    // isn't taken for trying it on.
    toggle->SetOnSilently(element->isSelect);
    // Runs both ways: switching on is sent to analytics unless there is mould data, the mark for
    // new things goes either way, and Chosen is told last with the toggle's state. The element is
    // captured as a shared pointer and so outlives the call.
    toggle->changed.Add({this, [=, this](bool isOn) {
                             if (isOn && !element->moulddata) // a suit of their own is nothing new
                                 TellTryingOn(*element);
                             if (auto fresh = item->Find("Cell/New")) // suits have none
                                 fresh->SetActive(false);
                             Chosen(element, isOn);
                         }});
}
