#include "player/others/AiController.h"

#include "avatar/AIPreLoad.h"
#include "player/others/Ai.h"
#include "proto/room.pb.h"

DESCRIBE(AiController, Singleton<AiController>)

void AiController::CreateRoomUser(const Shared<Protos::RoomUserInfo>&, bool,
                                  const Shared<Protos::RoomInfo>&) {
    NotYetBuilt();
}
void AiController::AddAIUserInfo(const Protos::RoomUserInfo&) { NotYetBuilt(); }
void AiController::GoOut(const std::string&) { NotYetBuilt(); }
void AiController::ClearAll() { NotYetBuilt(); }
void AiController::SyncPush(const Protos::SyncPush&) { NotYetBuilt(); }
void AiController::SyncPush(const std::string&) { NotYetBuilt(); }
Ref<Ai> AiController::GetAi(const std::string&) const { return NotYetBuilt(); }
Shared<AIUserInfo> AiController::GetAIUserInfo(const std::string&) const { return NotYetBuilt(); }
void AiController::SetAiCreateCom(const std::string&, const Callback<>&) { NotYetBuilt(); }
void AiController::AiCreateCom(const std::string&) { NotYetBuilt(); }
void AiController::StartAiNumber() { NotYetBuilt(); }
void AiController::EndAiNumber() { NotYetBuilt(); }
void AiController::PhotoHideOther(const Any&) { NotYetBuilt(); }
void AiController::AiPlayAni(const std::string&, const Callback<Shared<engine::Clip>>&) {
    NotYetBuilt();
}
