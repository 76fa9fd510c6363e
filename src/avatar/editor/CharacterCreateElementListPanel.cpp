/*
 * Puts a cell that starts an upload at the head of the list, and opens a suit's own panel when the
 * suit is chosen. Both go through UICharacterController, while the drawing and reporting of cells
 * stay with the base panel.
 */
#include "avatar/editor/CharacterCreateElementListPanel.h"

#include "avatar/editor/ElementListData.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/record/ElementModule.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"

DESCRIBE(CharacterCreateElementListPanel, CharacterElementListPanel, FIELDS(AddBtn))

void CharacterCreateElementListPanel::BeforeRenderList() {
    // The base's BeforeRenderList isn't called, so this cell stands in place of the one that takes
    // things off.
    auto add = AddBtn->Copy(Content);
    add->SetActive(true);
    add->FindDeep("count")->Get<engine::Label>()->SetText(
        ToText(VantaClient::ElementModule::Instance()->CustomWearList.size()));
    add->GetBelow<engine::Button>(Inactive::Include)
        ->clicked.Add({this, &CharacterCreateElementListPanel::CreateDingzhi});
}

void CharacterCreateElementListPanel::RenderList(const Ref<Node>& item, const Any& data) {
    CharacterElementListPanel::RenderList(item, data);
    auto toggle = item->Get<engine::Toggle>();
    // Added beside the base's listener on the same toggle, which still reports the choice through
    // Chosen. The suit is captured as a shared pointer, so it lives as long as the listener.
    toggle->changed.Add({this, [=, suit = data.As<Shared<ElementListData>>()](bool isOn) {
                             if (isOn)
                                 UICharacterController::GetInstance()->OpenDingzhiPanel(suit,
                                                                                        toggle);
                         }});
}

void CharacterCreateElementListPanel::CreateDingzhi() {
    UICharacterController::GetInstance()->StartUploadDingzhi();
}
