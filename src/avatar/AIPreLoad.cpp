#include "avatar/AIPreLoad.h"

#include "proto/room.pb.h"

DESCRIBE(AIPreLoad, Record)

void AIPreLoad::Load(const Shared<Protos::RoomUserInfo>&,
                     const Callback<Ref<Node>, Shared<AIPreLoad>>&) {
    NotYetBuilt();
}
void AIPreLoad::ClearLoad() { NotYetBuilt(); }
