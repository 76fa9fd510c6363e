/*
 * Keeps a list of payments that still await confirmation in the phone's preferences, so that it
 * outlasts the client. Each change reads the whole list, alters it and writes it back at once. The
 * list is shared by all accounts on the phone; only All picks out those of the current user.
 */
#include "commerce/payment/OpenCharges.h"

#include "config/PhoneKeys.h"
#include "config/account/MainAccountData.h"
#include "engine/files/Preferences.h"

using engine::Preferences;

// The device's clock may be days ahead.
static int Now() { return MainAccountData::Instance()->ServerTime(); }

static Json Read() {
    constexpr long long Longest = 24 * 3600;
    Json open = Json::Array();
    const Json kept =
        Json::Parse(Preferences::Default().GetText(PhoneKeys::OpenCharges)).value_or(Json());
    // A payment of 23 hours ago stays, one of exactly 24 hours is left out. The stored text itself
    // shrinks only with the next Write.
    for (const Json& charge : kept.Items())
        if (Now() - charge["paid"].AsLong() < Longest)
            open.Append(charge);
    return open;
}

// At once: the phone may end the client in front of the store.
static void Write(const Json& open) {
    Preferences::Default().SetText(PhoneKeys::OpenCharges, open.Write());
    if (auto saved = Preferences::Default().Save(); !saved)
        Log::Error(saved.error());
}

void OpenCharges::Add(const Charge& charge) {
    Write(Read().Append(Json::Object({{"user", OwnId()},
                                      {"charge", charge.chargeId},
                                      {"uid", charge.uid},
                                      {"order", charge.orderId},
                                      {"paid", Now()}})));
}

void OpenCharges::Remove(const std::string& orderId) {
    Json left = Json::Array();
    const Json open = Read();
    for (const Json& charge : open.Items())
        if (charge["order"].AsText() != orderId)
            left.Append(charge);
    // Expired entries are missing from both lists, so only a real match causes a write.
    if (left.Size() < open.Size())
        Write(left);
}

std::vector<OpenCharges::Charge> OpenCharges::All() {
    std::vector<Charge> all;
    for (const Json& charge : Read().Items())
        if (charge["user"].AsText() == OwnId())
            all.push_back(
                {charge["charge"].AsText(), charge["uid"].AsText(), charge["order"].AsText()});
    return all;
}
