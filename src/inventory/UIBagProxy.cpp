/*
 * Keeps the last known bag record for each user and bag type, and asks the server for newer ones.
 * BagInfo fills the store, GetBagTypeCount reads it, and SetCount changes it when something was
 * used up here. Both writers draw numbers from the same LastChosen, so that a late answer can't
 * undo a newer count.
 */
#include "inventory/UIBagProxy.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/util/LastChosen.h"
#include "inventory/BagList.h"
#include "net/http/SharedCall.h"

static PerWorld<Map<std::string, Shared<BagList>>> DicBagInfo;
static PerWorld<Map<std::string, LastChosen>> answers;

// With the user, since another one may sign in on this phone.
static std::string Key(int bagType) { return OwnId() + " " + ToText(bagType); }
// Null when nothing was stored under this key, and also when the stored record itself is null.
static Shared<BagList> Known(int bagType) {
    const auto* known = DicBagInfo->Get(Key(bagType));
    return known ? *known : nullptr;
}

void UIBagProxy::BagInfo(int bagType, const std::string& id,
                         const Callback<Shared<BagList>>& callback) {
    if (auto known = Known(bagType))
        callback(known);
    SharedCall::Form form = {{"bag_type", ToText(bagType)}};
    if (!id.empty())
        form["id"] = id;
    // Made once and captured, so an answer that comes after another sign-in is still filed under
    // the user who asked.
    const std::string key = Key(bagType);
    auto keep = [=, number = (*answers)[key].Choose()](const Shared<BagList>& things) {
        if ((*answers)[key].Takes(number)) // unless a newer answer came first
            (*DicBagInfo)[key] = things;
        // An outdated answer still calls back, but with what the store holds by then.
        callback((*DicBagInfo)[key]);
    };
    SharedCall::Ask("bag/bagInfo", form,
                    SharedCall::Read("bag_info", Callback<Shared<BagList>>(keep)),
                    &SharedCall::Ignore, Asking::Quiet);
}

int UIBagProxy::GetBagTypeCount(int bagType) {
    auto known = Known(bagType);
    return known ? known->item_count : -1;
}

Pages::List UIBagProxy::ThingsOf(int bagType) {
    return {PROTOCOLS::bagList, {{"bag_type", bagType}, {"page", 1}}, "bag_list.list"};
}

static void SetCount(int bagType, int count, const Callback<Shared<BagList>>& callback) {
    auto known = Known(bagType);
    // With nothing known there is no record to change, so neither the event nor the callback
    // happens.
    if (!known)
        return;
    auto& last = (*answers)[Key(bagType)];
    // Say a request went out as number 1: this takes number 2, so the answer to 1 is no longer
    // stored over the new count.
    last.Takes(last.Choose()); // answers that are under way are older than this
    // The stored record is changed in place, so whoever shares it sees the new count too.
    known->item_count = count;
    Watcher::Dispatch(MessageTypes::BagInfoChange, known);
    callback(known);
}

void UIBagProxy::ConsumeBagObject(int bagType, const Callback<Shared<BagList>>& callback) {
    // With nothing known this passes -1 - 1 = -2, which SetCount drops unused.
    SetCount(bagType, GetBagTypeCount(bagType) - 1, callback);
}
void UIBagProxy::NoneLeft(int bagType, const Callback<Shared<BagList>>& callback) {
    SetCount(bagType, 0, callback);
}

void UIBagProxy::MakingFood(const std::string& cookbook_id,
                            const Callback<bool, std::string, std::string>& callback) {
    SharedCall::Ask(
        PROTOCOLS::cooking, {{"cookbook_id", cookbook_id}},
        [callback](const Json& reply) {
            callback(true, reply["bag_id"].AsText(), reply["item_id"].AsText());
        },
        [callback](const Json& refusal) {
            SharedCall::SayRefused(refusal);
            callback(false, "", "");
        });
}
