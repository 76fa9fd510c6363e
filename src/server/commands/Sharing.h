// Sharing: tells the others in the room something, under a key by which SharedKeys hears it there.
//
//   Sharing::PushText("VehicleUserClear", vehicleId);
#pragma once

#include "config/account/MainAccountData.h"
#include "net/socket/Opcode.h"
#include "server/NetworkController.h"

namespace Sharing {

using Network::Opcode;

void Send(Opcode id, const Protos::Message& message);
// If the link breaks before it has arrived, it goes out again once the user is back.
void SendSurely(Opcode id, const Protos::Message& message);

// To everybody in the room, under a key that says what it is.
void Push(const std::string& key, const Protos::Message& message);
void PushText(const std::string& key, const std::string& text); // see SharedKeys::HearText
// What begins or ends something: if the link breaks before it has arrived, it goes out again once the user is back.
void PushSurely(const std::string& key, const Protos::Message& message);
void PushTextSurely(const std::string& key, const std::string& text);

// The same for messages that name their sender.
template <class M>
void PushMine(const std::string& key, M message) {
    message.Userid = OwnId();
    Push(key, message);
}

template <class M>
void PushMineSurely(const std::string& key, M message) {
    message.Userid = OwnId();
    PushSurely(key, message);
}

// To everybody in the room now and later.
template <class M>
void SetMine(const std::string& key, M message) {
    message.Userid = OwnId();
    NetworkController::GetInstance()->SetUserRequest(key, message.Serialize());
}

std::vector<float> Floats(Vector3 v);
std::vector<float> Floats(Quaternion q);

} // namespace Sharing
