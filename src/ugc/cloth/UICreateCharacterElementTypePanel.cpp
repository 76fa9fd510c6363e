/*
 * Builds a tab per clothing type from the template Item and marks the one that matches CurSubType
 * in the model. Switching a tab on writes its type back to CurSubType, and whoever is bound to
 * that value loads the clothes.
 */
#include "ugc/cloth/UICreateCharacterElementTypePanel.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/record/MouldReplies.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ugc/cloth/UICreateClothDataModel.h"

DESCRIBE(UICreateCharacterElementTypePanel, Behaviour, FIELDS(Item))

using VantaClient::ResourceUtility, VantaClient::UserElementSubTypeData;

void UICreateCharacterElementTypePanel::Init(const List<Shared<UserElementSubTypeData>>& types) {
    auto content = Item->Parent();
    ResourceUtility::ClearChildren(content, 1);
    const auto current =
        UICreateClothDataModel::Get()->Find<Shared<UserElementSubTypeData>>("CurSubType");
    for (const auto& type : types) {
        auto tab = Item->Copy(content);
        tab->SetActive(true);
        ShowTranslated(tab->FindDeep("Label")->Get<engine::Label>(), type->element_sub_type_name);
        // A picture for each of the two states.
        const std::string icon = engine::Replace(type->element_sub_type_icon, ".png", "");
        // The state's number goes before the extension: "a.png" becomes "a_1.png" for unselect and
        // "a_2.png" for select.
        for (auto [state, number] : {std::pair("unselect", 1), {"select", 2}})
            if (auto picture = tab->FindDeep(state); picture && !icon.empty())
                ResourceUtility::SetWebIcon(picture->Get<engine::Picture>(),
                                            Format("{0}_{1}.png", icon, number));
        auto toggle = tab->Get<engine::Toggle>();
        // Set silently and before the handler is added, so that building the tabs doesn't write
        // CurSubType again.
        toggle->SetOnSilently(current && current->element_sub_type_id == type->element_sub_type_id);
        // The tab that goes off reports a change too; only the one that goes on may write.
        toggle->changed.Add({this, [=](bool on) {
                                 if (on)
                                     UICreateClothDataModel::Get()->UpdateData(
                                         UICreateClothDataModel::CurSubType, type);
                             }});
    }
}
