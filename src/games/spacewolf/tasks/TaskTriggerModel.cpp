/*
 * Watches one place of a task and tells SKTaskCtr when the user comes or goes. PerFrame joins the
 * task's state, the distance and the line of sight into isin, and reports just the changes; the
 * outline follows isin, while the pickup mark also needs the controller to have chosen this place.
 * Init must run first, as it sets the place and range that the tests use. Reset retires the place,
 * and Destroyed takes back what was announced by message.
 */
#include "games/spacewolf/tasks/TaskTriggerModel.h"

#include "config/GameDefine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ModelOutline.h"
#include "engine/physics/Physics.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"

DESCRIBE(TaskTriggerModel, Behaviour)

using M = SKmessages;

void TaskTriggerModel::Init(const Ref<SKTaskBase>& task, SKTriggerFlag flag, int end,
                            const std::string& modelname) {
    sKTaskBase = task;
    triggerflag = flag;
    i = end;
    selfmodelname = modelname;
    isover = false;
    const bool isStart = flag == SKTriggerFlag::Start;
    // Without a number `end` is -1 and the first end place is used, while i stays -1, so GetEndDel
    // gives "".
    const auto place = std::size_t(std::max(end, 0));
    pos = isStart ? task->startpoint : task->endpoint.at(place);
    range = isStart ? task->startpointrange : task->endpointrange.at(place);
    ThisNode().SetPosition(pos);
    ThisNode().SetAngles(isStart ? task->startrotate : task->endrotate.at(place));
    // The node is announced under the model's name; Destroyed sends the same name with an empty
    // Ref to withdraw it.
    Watcher::Dispatch(M::SKdialogcreatenpc, modelname, Ref<Node>(&ThisNode()));
}

std::string TaskTriggerModel::GetEndDel() const {
    return i < 0 || !sKTaskBase ? "" : sKTaskBase->endtext.at(std::size_t(i));
}

// -- Who is there -----------------------------------------------------------------------------------------------------

bool TaskTriggerModel::IsNear() const {
    if (!OwnPlayer())
        return false;
    constexpr float Storey = 3; // a place so much higher is on another storey
    // Height and ground distance are tested apart: a place 2 higher can be near, one 4 higher is
    // not, even if it is right overhead.
    const Vector3 way = pos - OwnPlayer()->ThisNode().Position();
    return way.y < Storey && Vector2(way.x, way.z).Length() <= range;
}

bool TaskTriggerModel::RayCheck() const {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return false;
    const Vector3 eye = camera->ThisNode().Position();
    const Vector3 way = (pos - eye).Normalised();
    // Every layer but the player's, or the user's own body could stop the ray.
    const int all = ~(1 << engine::Layers::Number(GameDefine::Layers::Player));
    // The ray starts 0.2 behind the eye and ends 0.3 before the place: at a distance of 5 it
    // covers -0.2 to 4.7. What stands at the place itself is thus left out, and a hit hides it
    // only if tagged "camera_zoom".
    auto hit = engine::Physics::CastRay(eye - way * 0.2f, way, Vector3::Distance(eye, pos) - 0.1f,
                                        all, engine::Triggers::Skip);
    return !hit || hit->collider->ThisNode().Tag() != "camera_zoom";
}

// During a meeting nobody counts as being here, so whoever still stands here afterwards has just come.
void TaskTriggerModel::PerFrame() {
    const bool now = sKTaskBase && sKTaskBase->isstart && IsNear() && RayCheck();
    // isin is set before the call, as TriggerTask is the same for coming and going and gets no
    // other sign of which it is.
    if (now != isin) {
        isin = now;
        ShowOutline(now);
        SKTaskCtr::Instance()->TriggerTask(this);
    }
    ShowPickup(isin && SKTaskCtr::Instance()->taskTriggerModel == this);
}

// -- What shows it ----------------------------------------------------------------------------------------------------

void TaskTriggerModel::ShowOutline(bool show) {
    // The outline is made when first shown; hiding a place that never had one does nothing.
    if (!outlinable && show) {
        outlinable = ThisNode().GetOrAdd<engine::ModelOutline>();
        outlinable->colour = {0, 1, 1, 1};
        outlinable->width = 10;
        outlinable->parts = engine::OutlineParts::Visible;
    }
    if (outlinable)
        outlinable->SetEnabled(show);
}

// In every frame: the camera moves.
void TaskTriggerModel::ShowPickup(bool show) {
    constexpr float Above = 0.8f;
    // While shown, a message goes out in each frame; after that one last message hides the mark,
    // and then nothing is sent.
    if (std::exchange(showpickup, show) || show)
        Watcher::Dispatch(M::SKshowtaskpickupjiantou, show,
                          show ? pos + Vector3::Up * Above : Vector3());
}

// -- The end ----------------------------------------------------------------------------------------------------------

void TaskTriggerModel::Reset() {
    isover = true;
    ShowOutline(false);
    SetEnabled(false);
    // PerFrame no longer runs once this is disabled, so the user's leaving has to be told here.
    // isin is cleared first, so that the controller sees the place as left.
    if (std::exchange(isin, false))
        SKTaskCtr::Instance()->TriggerTask(this);
    ShowPickup(false);
}

void TaskTriggerModel::Destroyed() {
    // The mark is shown by message and would otherwise outlast the place.
    ShowPickup(false);
    Watcher::Dispatch(M::SKdialogcreatenpc, selfmodelname, Ref<Node>());
}
