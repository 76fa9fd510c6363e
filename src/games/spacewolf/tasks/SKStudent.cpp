/*
 * Shows one student who sits, raises a hand, stands to answer and reacts to the result, as the
 * class asks for it. The flag ishand ties this together: SetHand switches the outline and the
 * collider along with it, so a tap finds only those whose hand is up. Created strips the model,
 * and FirstRun then seats it and adds the collider.
 */
#include "games/spacewolf/tasks/SKStudent.h"

#include "avatar/body/CustomRoleController.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "config/GameDefine.h"
#include "engine/draw/ModelOutline.h"
#include "engine/physics/CharacterController.h"
#include "util/GameTool.h"

DESCRIBE(SKStudent, RoleBase)

void SKStudent::Created() {
    RoleBase::Created();
    GameTool::SetLayer(engine::Layers::Number(GameDefine::Layers::Player), &ThisNode());
    // Students wear no clothes of users, and don't turn their heads.
    for (const Ref<Behaviour>& part : {Ref<Behaviour>(Get<VantaClient::CustomRoleController>()),
                                       Ref<Behaviour>(Get<RoleHeadLookAt>())})
        if (part)
            Destroy(part);
}

void SKStudent::FirstRun() {
    SwitchState(GetRandomSit());
    AddCharacterController();
}

void SKStudent::Init(Vector3 position, Vector3 angles) {
    ThisNode().SetPosition(position);
    ThisNode().SetAngles(angles);
}

// What a finger finds. It reaches above the head of who sits, so only of those who may be tapped: one may sit behind another.
void SKStudent::AddCharacterController() {
    auto body = ThisNode().Add<engine::CharacterController>();
    constexpr float Radius = 0.45f; // of their hair, also of who leans
    // With its centre at 0.8 and a height of 1.6, the body reaches from the node's own height to
    // 1.6 above it.
    body->SetCentre({0, 0.8f, 0});
    body->SetSize(Radius, 1.6f);
    body->minMoveDistance = 0.001f;
    body->slopeLimit = 90;
    body->stepOffset = 0.1f;
    body->skinWidth = 0.0001f;
    // SetHand skips a body that doesn't exist yet, so the flag is applied here once more.
    body->SetEnabled(ishand);
}

std::string SKStudent::GetRandomSit() {
    return GameTool::Random(0, 2) == 0 ? "student_sit1" : "student_sit2";
}

void SKStudent::PushHand() {
    SetHand(true);
    SwitchState("student_handup", Softly);
}

void SKStudent::HandOver() { SetHand(false); }

void SKStudent::SetHand(bool up) {
    ishand = up;
    ShowOutLinable(up);
    if (auto body = Get<engine::CharacterController>())
        body->SetEnabled(up);
}

// Whoever isn't asked and has no hand up keeps their pose, so the rest of the class doesn't move.
void SKStudent::PlayAnswerAni(bool isanswer) {
    if (isanswer)
        SwitchState("student_stand", Softly);
    else if (ishand)
        SwitchState(GetRandomSit(), Softly);
}

void SKStudent::AnswerRight(bool isright) {
    SwitchState(isright ? "student_winsit" : "student_losesit", Softly);
}

void SKStudent::ShowOutLinable(bool show) {
    // The outline is made when it is first shown and only switched after that; hiding it earlier
    // does nothing.
    if (!outlinable && show) {
        outlinable = ThisNode().Add<engine::ModelOutline>();
        outlinable->colour = {0, 1, 1, 1};
        outlinable->parts = engine::OutlineParts::Visible;
    }
    if (outlinable)
        outlinable->SetEnabled(show);
}
