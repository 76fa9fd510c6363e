/*
 * Turns a gift into text and back, and looks it up in the gift table. The text holds three fields
 * for the giver, three for the receiver, the count, perhaps "UE", and the gift's id at the end.
 */
#include "commerce/gifts/GiftMessage.h"

#include "config/tables/CfgManager.h"
#include "engine/base/Numbers.h"

std::optional<GiftMessage> GiftMessage::Read(const std::string& text) {
    auto fields = engine::Split(text, "|");
    constexpr std::size_t WithGift = 8;
    if (fields.size() < WithGift || fields[0].empty()) {
        Log::Warning("发送的礼物数据为出错");
        return std::nullopt;
    }
    GiftMessage message;
    message.from = {fields[0], fields[1], fields[2]};
    message.to = {fields[3], fields[4], fields[5]};
    message.count = std::clamp(engine::ToInt(fields[6]), 1, Most);
    // Taken from the back, because "UE" may stand before it: the id is then the ninth field, not
    // the eighth.
    message.gift = fields.back();
    return message;
}

std::string GiftMessage::SendUser() const {
    std::vector<std::string> fields{from.id, from.name, from.avatar,  to.id,
                                    to.name, to.avatar, ToText(count)};
    // A name like "a|b" becomes "ab"; otherwise it would shift the fields after it.
    for (std::string& field : fields)
        field = engine::Replace(field, "|", "");
    if (FillsScreen())
        fields.emplace_back("UE");
    return engine::Join(fields, "|");
}
std::string GiftMessage::Write() const { return SendUser() + "|" + gift; }

Shared<CFG_Vantor_Gifts> GiftMessage::Row() const {
    const auto* row = CfgManager::Instance().dic_vantor_gifts.Get(gift);
    if (!row)
        Log::Warning("发送的礼物数据为空");
    return row ? *row : nullptr;
}

bool GiftMessage::FillsScreen() const {
    const auto* row = CfgManager::Instance().dic_vantor_gifts.Get(gift);
    return row && (*row)->gifts_type == "4";
}
