/*
 * Binds cells to elements and carries a tap on one to the rest of the editor. A row passes each
 * element to the cell of its column; the cell's toggle then has the list above record the choice
 * in the data, and the controller select or unselect the element. Switching on is also sent as an
 * analytics event.
 */
#include "avatar/editor/CharacterElementItem.h"

#include "avatar/body/Slots.h"
#include "avatar/editor/CharacterElementList.h"
#include "avatar/editor/ElementCell.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/UICharacterController.h"
#include "engine/controls/Toggle.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/UserClothElementData.h"

DESCRIBE(CharacterElementItem, Behaviour)
DESCRIBE(CharacterElementItemss, Behaviour)

void CharacterElementItemss::Created() {
    // Column numbers follow the order of the children, and at() throws for a column without one.
    for (Node* cell : ThisNode().Children())
        items.push_back(cell->GetOrAdd<CharacterElementItem>());
}

void CharacterElementItemss::InitData(int column, const Shared<ElementListData>& data) {
    items.at(column)->InitData(data);
}

static void TellChoice(const ElementListData& element) {
    Json what = Json::Object({});
    // Clothes with an empty id are passed over in favour of the face data; with neither, only the
    // type is sent.
    if (const auto& cloth = element.elementdata; cloth && !cloth->element_id.empty()) {
        what.Set("elementId", std::string(cloth->element_id));
        what.Set("name", std::string(cloth->element_name));
        what.Set("goodId", std::string(cloth->goods_id));
    } else if (const auto& face = element.facedata) {
        what.Set("faceId", std::string(face->face_id));
        what.Set("name", std::string(face->face_name));
    }
    what.Set("type", std::string(EnumName(element.type)));
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("face_opera", what);
}

void CharacterElementItem::InitData(const Shared<ElementListData>& data) {
    m_ElementData = data;
    ElementCell::Show(&ThisNode(), *data);
    auto toggle = Get<engine::Toggle>();
    // A cell can be given another element later. Without clearing, each InitData would add one
    // more OnToggle, and a single tap would be handled several times.
    toggle->changed.Clear();
    toggle->SetOnSilently(data->isSelect);
    toggle->changed.Add({this, &CharacterElementItem::OnToggle});
    ThisNode().Find("Price")->SetActive(data->isSelect && ElementCell::IsForSale(*data));
}

void CharacterElementItem::OnToggle(bool isOn) {
    ThisNode().Find("Price")->SetActive(isOn && ElementCell::IsForSale(*m_ElementData));
    // Going from A to B, B may report first: Mark(B) has then cleared A's isSelect, so A's going
    // off must not call Mark(nullptr), which would wipe out B. If A reports first, its flag is
    // still set and the list is cleared until B marks itself.
    if (isOn || m_ElementData->isSelect) // going off counts only if no other one was chosen
        ThisNode().GetAbove<CharacterElementList>()->Mark(isOn ? m_ElementData : nullptr);
    auto editor = UICharacterController::GetInstance();
    if (!isOn)
        return editor->UnselectElement(m_ElementData);
    editor->SelectElement(m_ElementData, Get<engine::Toggle>());
    TellChoice(*m_ElementData);
}
