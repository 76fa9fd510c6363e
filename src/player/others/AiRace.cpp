#include "engine/animation/Animator.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"

void Ai::SyncSugarAni(const Protos::SyncSugarAniState&) { NotYetBuilt(); }
