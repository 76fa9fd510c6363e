#include "avatar/editor/CharacterCreateElementListPanel.h"

#include "avatar/ScreenShootManager.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"

DESCRIBE(CharacterCreateElementListPanel, CharacterElementListPanel, FIELDS(AddBtn))

using VantaClient::ElementModule, VantaClient::WebRequestUtility;

void CharacterCreateElementListPanel::ShowSuits() {
    WebRequestUtility::UserMouldSuitCustom({this, &CharacterCreateElementListPanel::OnSuits});
}

void CharacterCreateElementListPanel::OnSuits() {
    AnyList suits;
    for (const auto& suit : ElementModule::Instance()->CustomWearList) {
        auto element = Create<ElementListData>();
        element->element_name = suit->mould_name;
        element->element_icon = suit->mould_icon;
        element->moulddata = suit;
        suits.push_back(element);
    }
    Init(suits);
}

void CharacterCreateElementListPanel::BeforeRenderList() {
    auto add = AddBtn->Copy(Content);
    add->SetActive(true);
    add->FindDeep("count")->Get<engine::Label>()->SetText(
        ToText(ElementModule::Instance()->CustomWearList.size()));
    add->GetBelow<engine::Button>(Inactive::Include)
        ->clicked.Add({this, &CharacterCreateElementListPanel::CreateDingzhi});
}

void CharacterCreateElementListPanel::CreateDingzhi() {
    ScreenShootManager::GetInstance()->AddCustomSuit(
        {this, &CharacterCreateElementListPanel::ShowSuits});
}
