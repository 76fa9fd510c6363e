/*
 * Fills a card of the hall from a room's record and leads into that room when tapped. SetData
 * looks up names in the tables by number, and PickOn hands the kept record to the PartyNewView
 * above the card.
 */
#include "hub/party/PartyChooseItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/UserRows.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/party/PartyNewView.h"
#include "proto/records/RoomData.h"
#include "tasks/Deeds.h"
#include "tasks/TaskFunID.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(PartyChooseItem, Behaviour,
         FIELDS(rawImage_sceneIcon, image_hot, node_tag, txt_tag, txt_humanNum, txt_desc,
                txt_housetype, txt_name),
         METHODS(PickOn))

// The name in the table's row with that number; "" when there is none.
template <class R>
static std::string NameOf(const List<Shared<R>>& rows, Text R::* number, Text R::* name, int id) {
    for (const auto& row : rows)
        if (engine::ToInt((*row).*number) == id)
            return (*row).*name;
    return "";
}

void PartyChooseItem::SetData(const Shared<RoomData>& room) {
    constexpr int recommended = 2;
    roomData = room;
    PictureLoader::Show(rawImage_sceneIcon, room->room_icon, DownType::Texture);
    ShowTranslated(txt_name, engine::PeersText(room->room_name));
    txt_desc->SetText(engine::PeersText(Translated(room->room_desc)));
    txt_humanNum->SetText(ToText(room->people_num) + Translated("人在线"));
    // Only the value 2 shows the mark; 1 leaves it off just as 0 does.
    image_hot->SetActive(room->room_recommend == recommended);
    // The large card ends here, so whatever both cards show has to be set above.
    if (!node_tag)
        return;
    using Topic = CFG_Vantor_Party_Topic;
    using Type = CFG_Vantor_Party_Type;
    const CfgManager& tables = CfgManager::Instance();
    std::string topic = NameOf(tables.dic_Vantor_Party_Topic, &Topic::party_topic_id,
                               &Topic::party_topic_name, room->room_topic_id);
    std::string type = NameOf(tables.dic_Vantor_Party_Types, &Type::id, &Type::party_type_name,
                              room->room_topic_id);
    // A number without a row gives an empty name, and the tag is hidden rather than shown blank.
    node_tag->SetActive(!topic.empty());
    ShowTranslated(txt_tag, topic);
    txt_housetype->ThisNode().SetActive(!type.empty());
    ShowTranslated(txt_housetype, type);
}

void PartyChooseItem::PickOn() {
    // A card without data yet does nothing.
    if (!roomData)
        return;
    // Told before entering, so the tap counts whatever Enter does.
    Deeds::Tell(TaskFunID::AchievementPartyRoom);
    ThisNode().GetAbove<PartyNewView>()->Enter(roomData);
}
