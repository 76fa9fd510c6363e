// AvatarMessages: avatars as the API keeps them, in JSON, and as they travel between users.
#pragma once

#include "proto/records/UserClothElementData.h"

namespace Protos {
struct virtualSaveData;
struct virtualuserclothdata;
} // namespace Protos

class AvatarMessages {
public:
    using Clothes = List<Shared<VantaClient::UserClothElementData>>;

    // Of VantaClient::SaveData as JSON; "" gives an empty message. Throws when it is something else.
    static Protos::virtualSaveData StringToVirtual(const std::string& data);
    static std::string VirtualToString(const Protos::virtualSaveData& message);

    // Clothes lose on the way what only the catalogue needs.
    static std::vector<Protos::virtualuserclothdata> _ToVirtualCloth(const Clothes& elements);
    static Clothes VirtualClothTo_(const std::vector<Protos::virtualuserclothdata>& messages);
};
