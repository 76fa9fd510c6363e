/*
 * Short steps for the pet's behaviour tree: the checks answer within one update, and the portal
 * runs until its time is up.
 */
#include "inventory/pets/PetTasks.h"

#include "engine/animation/Animator.h"

DESCRIBE(PetTask, engine::Task)
DESCRIBE(PetIdle, PetTask)
DESCRIBE(PetStateCheck, engine::Task, FIELDS(curState, CheckPetState))
DESCRIBE(PetMasterDis, engine::Task, FIELDS(Master, CheckDis))
DESCRIBE(PetPortal, engine::Task, FIELDS(Master, PortalTime))

using Status = engine::Task::Status;

// Looks at inactive nodes too, so a hidden model still yields its animator.
void PetTask::OnAwake() { ani = owner->GetBelow<engine::Animator>(Inactive::Include); }

void PetIdle::OnStart() {
    if (!ani)
        return;
    ani->SetFloat("moveSpeed", 0);
    ani->SetFloat("direction", 0);
}

Status PetStateCheck::OnUpdate() {
    return *curState == int(CheckPetState) ? Status::Success : Status::Failure;
}

Status PetMasterDis::OnUpdate() {
    auto master = *Master;
    // Without a master the pet counts as near, and so does one at exactly CheckDis.
    bool isFar = master && (master->Position() - owner->Position()).Length() > CheckDis;
    return isFar ? Status::Failure : Status::Success;
}

// Set anew at each start, so a second run waits the full time again.
void PetPortal::OnStart() { left_ = PortalTime; }

Status PetPortal::OnUpdate() {
    constexpr float Behind = 0.8f;
    left_ -= engine::Clock::FrameTime();
    if (left_ > 0)
        return Status::Running;
    // The pet lands 0.8 behind the master; with none it stays put, and the task still succeeds.
    if (auto master = *Master)
        owner->SetPosition(master->Position() - master->Forward() * Behind);
    return Status::Success;
}
