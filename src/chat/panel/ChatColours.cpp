/*
 * Rebuilds a row of colour items from the config table and remembers which one the user picked.
 * When the pay dialog closes, or the user's own info changes, RefershDanmuColorItem asks Colours
 * for a fresh list, destroys the earlier copies and makes new ones. The pick in chosen_ may come
 * from an older list, so it is found again by power_id rather than by pointer.
 */
#include "chat/panel/ChatColours.h"

#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/DanmuColorLockItem.h"
#include "config/tables/CfgManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(ChatColours, Behaviour, FIELDS(danmu, colour))

using Entry = DanmuColorLockItem::Entry;

void ChatColours::Created() {
    Hearing hears(this);
    hears(GameCustomEvent::PayUICloseEvent, &ChatColours::RefershDanmuColorItem);
    hears(MessageTypes::UpdateUserInfoByRoleAvatar, &ChatColours::OnStanding);
}

// The VIP time may come a while after the purse was closed, or as a friend's gift.
void ChatColours::OnStanding(const bool& isOwn, const Shared<MasterData>&) {
    if (isOwn)
        RefershDanmuColorItem();
}

// White, and what the VIP levels bring, numbered in this order.
static std::vector<Entry> Colours() {
    constexpr const char* OfMessages = "20";
    std::vector<Entry> rows;
    for (const auto& [id, row] : CfgManager::Instance().dic_CFG_vantor_VIP_Prerogative)
        if (row->power_type == OfMessages)
            rows.push_back(row);
    // Without VIP rows not even white is returned, and RefershDanmuColorItem hides the whole bar
    // for an empty list.
    if (rows.empty())
        return rows;
    // The numbers given below follow this order, so the same table has to give the same order each
    // time, or a remembered power_id would mean another colour.
    std::ranges::sort(rows, {}, [](const Entry& row) {
        return std::pair(std::string(row->open_level), std::string(row->id));
    });
    auto white = Create<CFG_vantor_VIP_Prerogative>();
    white->power_id = "0";
    white->power_extend = "#FFFFFF";
    white->open_level = "0";
    std::vector<Entry> colours = {white};
    for (const Entry& row : rows)
        for (const std::string& colour : engine::Split(row->power_extend, ",")) {
            if (colour.empty())
                continue;
            // A clone, since the table's own row must keep its id and full colour list. The number
            // is the size so far: white is "0", so a first row with two colours gives "1" and "2".
            auto entry = engine::Clone(row);
            entry->power_id = ToText(colours.size());
            entry->power_extend = colour;
            colours.push_back(entry);
        }
    return colours;
}

void ChatColours::RefershDanmuColorItem() {
    auto colours = Colours();
    auto channel = CommonChatSystemController::GetInstance()->ChooseChannel;
    danmu->SetActive(!colours.empty() && channel == CommonChatSystemController::Room);
    auto parent = colour->Parent();
    // Goes through a copy of the children, as destroying them changes the parent's own list. The
    // sample stays, since the new items are copied from it.
    for (Node* old : std::vector(parent->Children()))
        if (old != &*colour)
            DestroyNow(old);
    auto chosen = std::ranges::find_if(colours, [this](const Entry& entry) {
        return chosen_ && entry->power_id == chosen_->power_id;
    });
    // An empty list stops at the first test, before anything is dereferenced; begin() is then
    // end() as well, and the loop below makes nothing.
    if (chosen == colours.end() || !DanmuColorLockItem::IsOpen(*chosen)) // the VIP time is over
        chosen = colours.begin();
    for (auto entry = colours.begin(); entry != colours.end(); ++entry) {
        auto item = colour->CopyAs((*entry)->power_id, parent);
        item->SetActive(true);
        item->Get<DanmuColorLockItem>()->SetData(*entry, entry == chosen);
    }
}

void ChatColours::DanmuColorSelect(const Entry& entry) { chosen_ = entry; }
Colour ChatColours::Chosen() const {
    return chosen_ ? DanmuColorLockItem::ColourOf(*chosen_) : Colour::White;
}
