#include "localserver/Rights.h"

#include "localserver/Accounts.h"
#include "localserver/World.h"
#include "proto/Descriptor.h"
#include "proto/SyncKeys.h"
#include "proto/clients.pb.h"

using Protos::SyncMap;

static bool IsOverOthers(const std::string& key) { // whom it names is who suffers it
    return key == "Black" || key == "ToUserStopMic" || key == "AllForbid" || key == "manager";
}
static bool NeedsRight(const std::string& key, const std::string& value) {
    if (key == "VoiceUporDown") { // asking for the microphone is free, and so is an answer
        enum Command { Accept = 1, Ask, Reply };
        auto message = Protos::VoiceUpOrDown::Parse(value).value_or(Protos::VoiceUpOrDown());
        return message.VoiceCommand == Accept ||
               (!message.UpOrDown && message.VoiceCommand != Reply);
    }
    return IsOverOthers(key);
}

// "1002", or "TakeRideSync_1002". A vehicle moves with whoever drives it.
static bool IsOfAnother(const std::string& userId, const std::string& key) {
    std::string id = key.substr(key.rfind('_') + 1);
    return id != userId && !key.starts_with("Vheicle_") && Accounts::ById(id);
}

// People who live in a room are held by whoever stands before them: "pearl|1002|wave". Where they are comes under
// their own id, and says the same.
static bool HoldsForAnother(const std::string& userId, const std::string& key,
                            const std::string& value, bool isKnown) {
    std::string holder;
    if (key == "NPCRoleAiState_TriggerPlayer") {
        auto parts = engine::Split(value, "|");
        holder = parts.size() > 1 ? parts[1] : "";
    } else if (!isKnown) {
        auto parts = engine::Split(
            Protos::SyncVehicle::Parse(value).value_or(Protos::SyncVehicle()).WH, "|");
        holder = parts.size() == 4 ? parts[0] : "0";
    } else {
        return false;
    }
    return holder != "0" && holder != userId;
}

// "1002:0.5", or "1002:3.5:-1" for a ghost. Robots' ids have a colon, too, and so may what somebody writes.
static bool SpeaksForAnother(const std::string& userId, const std::string& key,
                             const std::string& value) {
    if (key == "SKtalkinput")
        return !value.starts_with(userId + ":");
    static const std::map<std::string, int> parts = {
        {"UserAnis", 1}, {"lrsvoice", 1}, {"GameTalkVoice", 1}, {"LRSGhost", 2}, {"SKGhost", 3}};
    auto known = parts.find(key);
    if (known == parts.end())
        return false;
    std::size_t end = value.size();
    for (int i = 0; i < known->second && end != std::string::npos; ++i)
        end = end == 0 ? std::string::npos : value.rfind(':', end - 1);
    return end == std::string::npos || value.substr(0, end) != userId;
}

// What others take for the sender.
static bool Names(const std::string& userId, const Protos::SyncKey& key, const std::string& value) {
    auto message = key.payload->Make();
    if (!message->MergeFrom(value))
        return false;
    Json fields = Json::Parse(message->ToText()).value();
    for (const char* sender :
         {"userid", "userId", "petid", "usermouldid", "sendUserID"}) // whichever that message has
        if (fields.Has(sender) && fields[sender].AsText() != userId)
            return false;
    return true;
}

bool MayShare(const std::string& userId, const std::string& roomId, SyncMap map,
              const std::string& key, const std::string& value) {
    auto room = NeedsRight(key, value) ? World::FindRoom(roomId) : nullptr;
    if (NeedsRight(key, value) && (!room || !room->IsRuledBy(userId)))
        return false;
    if (IsOverOthers(key))
        return true;
    auto known = Protos::FindSyncKey(map, key);
    if (map == SyncMap::UserState &&
        (HoldsForAnother(userId, key, value, known) || SpeaksForAnother(userId, key, value)))
        return false;
    return !IsOfAnother(userId, key) && (!known || !known->payload || Names(userId, *known, value));
}

bool MaySay(const std::string& userId, const std::string& line) {
    auto parts = engine::Split(line, "|");
    return parts.size() < 2 || parts[1] == userId;
}
