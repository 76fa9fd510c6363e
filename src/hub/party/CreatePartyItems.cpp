/*
 * Cells of the form for a new party. SetData gives each cell its record and the form, and PickOn
 * reports the choice back to that form. Topics and themes are toggles that pass on a number; a
 * place passes its whole record and is marked through IsChoose, which the form calls on all
 * places.
 */
#include "hub/party/CreatePartyItems.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/rows/UserRows.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/party/CreatePartyNewView.h"
#include "hub/party/PartyRecords.h"
#include "ui/widgets/PictureLoader.h"
#include "util/DotBetween.h"

DESCRIBE(CreatePartyTopicItem, Behaviour, FIELDS(rawImage_icon, txt_desc), METHODS(PickOn))
DESCRIBE(CreatePartyThemeItem, Behaviour, FIELDS(txt_desc), METHODS(PickOn))
DESCRIBE(CreateHouseItem, Behaviour, FIELDS(rawImage_icon, image_pickOn, txt_name, txt_moneyCost),
         METHODS(PickOn))

void CreatePartyTopicItem::SetData(const Shared<CFG_Vantor_Party_Topic>& row,
                                   const Ref<CreatePartyNewView>& form) {
    // Has to be set before the toggle is switched on, or PickOn finds no form and the choice is
    // lost.
    createPartyNewView = form;
    topic = engine::ToInt(row->party_topic_id);
    ShowTranslated(txt_desc, row->party_topic_name);
    rawImage_icon->ThisNode().SetActive(!row->party_topic_icon.empty());
    PictureLoader::Show(rawImage_icon, row->party_topic_icon, DownType::Texture);
}
void CreatePartyTopicItem::PickOn(bool isOn) {
    // The toggle also reports being switched off; only the one that goes on counts.
    if (isOn && createPartyNewView)
        createPartyNewView->ChangeTopic(topic);
}

void CreatePartyThemeItem::SetData(const Shared<CFG_Vantor_Party_Type>& row,
                                   const Ref<CreatePartyNewView>& form) {
    createPartyNewView = form;
    type = engine::ToInt(row->party_type_id);
    ShowTranslated(txt_desc, row->party_type_name);
}
void CreatePartyThemeItem::PickOn(bool isOn) {
    if (isOn && createPartyNewView)
        createPartyNewView->ChangeTheme(type);
}

void CreateHouseItem::SetData(const Shared<PartySceneList>& scene,
                              const Ref<CreatePartyNewView>& form) {
    createPartyNewView = form;
    partySceneList = scene;
    PictureLoader::Show(rawImage_icon, scene->scene_icon, DownType::Texture);
    txt_name->SetText(engine::PeersText(Translated(scene->scene_name)));
    // A price of 0 gives no text, so 100 coins and 0 diamonds show the coins alone. With both at 0
    // the cost is empty and the place reads as free.
    auto sum = [](const char* money, int price) {
        return price > 0 ? Translated(money, {MainAccountData::MoneyNumShow(price)}) : "";
    };
    const std::string cost =
        DotBetween(sum("{0}金币", scene->Coins()), sum("{0}钻石", scene->Diamonds()));
    txt_moneyCost->SetText(cost.empty() ? Translated("免费") : cost);
}
void CreateHouseItem::IsChoose(const Shared<PartySceneList>& scene) {
    // Compares ids, not records, and null takes the mark off. SetData must have run before a scene
    // is passed.
    image_pickOn->SetActive(scene && scene->scene_id == partySceneList->scene_id);
}
void CreateHouseItem::PickOn() { createPartyNewView->ChangeSceneId(partySceneList); }
