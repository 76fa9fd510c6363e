/*
 * Turns avatars and clothes into protobuf messages and back. Tables of member pointers pair each
 * record field with its message field, and both directions walk the same tables, so a pair added
 * there travels both ways. Colours, gender and style are copied by hand and must be kept in step
 * in StringToVirtual and VirtualToString. Avatars are JSON text on the near side, while clothes
 * are lists of records.
 */
#include "server/commands/AvatarMessages.h"

#include "avatar/record/SaveData.h"
#include "proto/clients_virtualdata.pb.h"

using Protos::virtualSaveData;
using Protos::virtualuserclothdata;
using VantaClient::ColorSaveData;
using VantaClient::SaveData;
using VantaClient::SaveDataBase;
using VantaClient::UserClothElementData;

namespace {

// Which field travels as which.
template <class Record, class Value, class Message, class Sent>
struct Pair {
    // Both are pointers to members, so a pair holds no data: `record.*field` and `message.*sent`
    // reach the values of whichever objects are at hand.
    Value Record::* field;
    Sent Message::* sent;
};

using Parts = List<Shared<SaveDataBase>>;
using SentParts = std::vector<Protos::SaveDataBase>;
// These lists all hold the same kind of part, which lets one loop copy them.
constexpr Pair<SaveData, Parts, virtualSaveData, SentParts> partLists[] = {
    {&SaveData::bodySave, &virtualSaveData::BodySave},
    {&SaveData::faceSave, &virtualSaveData::FaceSave},
    {&SaveData::clothSave, &virtualSaveData::ClothSave},
    {&SaveData::clothElementSave, &virtualSaveData::ClothElementSave},
    {&SaveData::spriteSave, &virtualSaveData::SpriteSave},
};
constexpr Pair<SaveData, Text, virtualSaveData, Protos::String> lookTexts[] = {
    {&SaveData::hairSave, &virtualSaveData::HairSave},
    {&SaveData::hairExtra, &virtualSaveData::HairExtra},
    {&SaveData::headSave, &virtualSaveData::Head},
};
// A field of UserClothElementData that isn't listed here isn't sent, and has its default value
// after the way back.
constexpr Pair<UserClothElementData, Text, virtualuserclothdata, Protos::String> clothTexts[] = {
    {&UserClothElementData::element_id, &virtualuserclothdata::Elementid},
    {&UserClothElementData::element_type_id, &virtualuserclothdata::Elementtypeid},
    {&UserClothElementData::element_sub_type_id, &virtualuserclothdata::Elementsubtypeid},
    {&UserClothElementData::element_third_type_id, &virtualuserclothdata::Elementthirdtypeid},
    {&UserClothElementData::model_id, &virtualuserclothdata::Modelid},
    {&UserClothElementData::model_prefab, &virtualuserclothdata::Modelprefab},
    {&UserClothElementData::model_mapping, &virtualuserclothdata::Modelmapping},
    {&UserClothElementData::model_mapping_json, &virtualuserclothdata::ModelmappingJson},
    {&UserClothElementData::model_mask, &virtualuserclothdata::Modelmask},
};

// Unset texts travel as empty ones.
void CopyTexts(const auto& pairs, const auto& record, auto& message) {
    // The types are left open because lookTexts and clothTexts belong to different records and
    // messages.
    for (auto [field, sent] : pairs)
        message.*sent = std::string(record.*field);
}

} // namespace

virtualSaveData AvatarMessages::StringToVirtual(const std::string& data) {
    virtualSaveData message;
    // Returning before the parse gives "" a message of defaults instead of the error below.
    if (data.empty())
        return message;
    auto json = Json::Parse(data);
    // Text that isn't JSON and JSON that gives no SaveData both end as null here, so one check
    // covers them.
    auto look = json ? engine::FromJson<SaveData>(*json) : nullptr;
    if (!look)
        throw Error("this is no avatar: " + data);
    for (auto [field, sent] : partLists)
        for (const auto& part : *look.*field) {
            // Parts behind a gap move up: a, null, b arrives as a, b. Receivers can't count on the
            // position in the list, only on the id.
            if (!part) // servers also send none
                continue;
            auto& added = (message.*sent).emplace_back();
            added.Id = part->id;
            added.FloatValue = part->floatValue;
            added.FloatValue1 = part->floatValue1;
            added.StrValue = std::string(part->strValue);
        }
    for (const auto& colour : look->colorSave) {
        if (!colour)
            continue;
        auto& added = message.ColorSave.emplace_back();
        added.Id = colour->id;
        // Make() has to come first: it creates the nested colour that the next three lines write
        // into.
        added.Color.Make().X = colour->color.x;
        added.Color->Y = colour->color.y;
        added.Color->Z = colour->color.z;
        added.Color->W = colour->color.w;
    }
    CopyTexts(lookTexts, *look, message);
    message.Gender = look->gender;
    message.Style = look->style;
    return message;
}

// The way back from StringToVirtual. The lists it builds hold no nulls, so a second trip drops
// nothing more.
std::string AvatarMessages::VirtualToString(const virtualSaveData& message) {
    SaveData look;
    for (auto [field, sent] : partLists)
        for (const auto& part : message.*sent) {
            auto added = Create<SaveDataBase>();
            added->id = part.Id;
            added->floatValue = part.FloatValue;
            added->floatValue1 = part.FloatValue1;
            added->strValue = part.StrValue;
            (look.*field).push_back(added);
        }
    for (const auto& colour : message.ColorSave) {
        auto added = Create<ColorSaveData>();
        added->id = colour.Id;
        // A colour may come without its value. The entry is still added with its id, and its
        // colour stays at the default.
        if (const auto* sent = colour.Color.Get())
            added->color = {sent->X, sent->Y, sent->Z, sent->W};
        look.colorSave.push_back(added);
    }
    for (auto [field, sent] : lookTexts)
        look.*field = message.*sent;
    look.gender = message.Gender;
    look.style = message.Style;
    return engine::ToJson(look).Write();
}

std::vector<virtualuserclothdata> AvatarMessages::_ToVirtualCloth(const Clothes& elements) {
    std::vector<virtualuserclothdata> messages;
    // The message is added in the same call that fills it, so a missing element leaves no empty
    // message behind.
    for (const auto& element : elements)
        if (element) // servers also send none
            CopyTexts(clothTexts, *element, messages.emplace_back());
    return messages;
}

AvatarMessages::Clothes AvatarMessages::VirtualClothTo_(
    const std::vector<virtualuserclothdata>& messages) {
    Clothes elements;
    for (const auto& message : messages) {
        // Each message gets a record of its own, since the list shares its elements by pointer;
        // one record reused would make all entries alike.
        auto element = Create<UserClothElementData>();
        for (auto [field, sent] : clothTexts)
            (*element).*field = message.*sent;
        elements.push_back(element);
    }
    return elements;
}
