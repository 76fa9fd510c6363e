/*
 * Wraps messages for the room and hands them to the network. Plain sends and pushes go out once,
 * while the Surely variants are repeated after a broken link. Push and PushSurely only turn a
 * message into text and pass it on to PushText and PushTextSurely, so those two decide which way a
 * key and its value travel.
 */
#include "server/commands/Sharing.h"

#include "net/socket/Networker.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"

// Without a networker the message is dropped and the caller isn't told.
void Sharing::Send(Opcode id, const Protos::Message& message) {
    if (auto networker = Networker::GetInstance()) // none when the client ends
        networker->Send({id, message});
}

void Sharing::SendSurely(Opcode id, const Protos::Message& message) {
    if (auto networker = Networker::GetInstance())
        networker->SendSurely({id, message});
}

void Sharing::Push(const std::string& key, const Protos::Message& message) {
    PushText(key, message.Serialize());
}

void Sharing::PushText(const std::string& key, const std::string& text) {
    // A state with this one key, so no other keys are pushed along with it.
    Protos::State state;
    state.Values[key] = text;
    NetworkController::GetInstance()->SyncPushRequest(state);
}

void Sharing::PushTextSurely(const std::string& key, const std::string& text) {
    // Builds the SyncRequest itself, because PushText's way through NetworkController has no
    // resending. Make creates the nested UserState before its map is filled.
    Protos::SyncRequest request;
    request.UserState.Make().Values[key] = text;
    SendSurely(Opcode::SyncRequest, request);
}

void Sharing::PushSurely(const std::string& key, const Protos::Message& message) {
    PushTextSurely(key, message.Serialize());
}

// The order is part of the message: x, y, z, and for a rotation w last.
std::vector<float> Sharing::Floats(Vector3 v) { return {v.x, v.y, v.z}; }
std::vector<float> Sharing::Floats(Quaternion q) { return {q.x, q.y, q.z, q.w}; }
