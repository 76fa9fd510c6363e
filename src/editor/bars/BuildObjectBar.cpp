/*
 * Lets a finger drag the chosen thing by one of two handles and lays the controls out around it.
 * Grip() notes the finger and its offset, the drag handler moves the thing with them, and the end
 * of the drag lets go.
 */
#include "editor/bars/BuildObjectBar.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/HomeTasks.h"
#include "core/module/MoxEventType.h"
#include "editor/bars/DecorationHeightBar.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Camera.h"
#include "ui/widgets/UGUIDargEvent.h"

DESCRIBE(BuildObjectBar, EditBar,
         FIELDS(point, heightpoint, buildheightbar, tilepan, focusonbtn, Ways, Height),
         METHODS(OnClickFocusOn))

using engine::PointerEvent;

void BuildObjectBar::Created() {
    Follow(point, false);
    Follow(heightpoint, true);
    buildheightbar->held.Add({this, &BuildObjectBar::Hold});
}

void BuildObjectBar::OnInit(const Ref<Node>& thing) {
    EditBar::OnInit(thing);
    // Otherwise a drag begun on the former thing would go on with this one.
    finger_.reset();
    buildheightbar->SetBar(m_mbuild);
    auto editor = BuildingManager::Current(); // only one of its cameras turns around things
    focusonbtn->SetActive(!editor || editor->negativeindex == 0);
}

void BuildObjectBar::Disabled() {
    EditBar::Disabled();
    finger_.reset();
}

// The handle below it, and the rest at both sides, however small or close it is.
void BuildObjectBar::Arrange(const engine::Rect& thing) {
    constexpr float column = 160, handle = 128;
    engine::Rect wide = thing;
    wide.width = std::max(thing.width, handle);
    // Widened around its centre: a thing at x 300 with width 60 has its centre at 330, so it
    // becomes 128 wide from x 266.
    wide.x = thing.Centre().x - wide.width / 2;
    Put(point->ThisNode(), wide, {0, -1}, column, column);
    Put(*Ways, wide, {-1, 0}, 0, column + handle);
    Put(*Height, wide, {1, 0}, column + handle, 0);
}

void BuildObjectBar::Follow(const Ref<UGUIDargEvent>& handle, bool movey) {
    handle->onBeginDrag = {this, &BuildObjectBar::Grip};
    handle->onDrag = {this, [this, movey](const PointerEvent& event) {
                          // An empty finger_ equals no pointer, so drags that Grip() turned down
                          // do nothing here.
                          if (finger_ == event.pointer && m_mbuild)
                              m_mbuild->MoveBuild(event.position - grip_, movey, tilepan->IsOn());
                      }};
    handle->onEndDrag = {this, [this, movey](const PointerEvent& event) {
                             if (finger_ != event.pointer)
                                 return;
                             finger_.reset();
                             Hold(false);
                             // Only the ground handle counts for the task; moving up and down
                             // doesn't.
                             if (!movey)
                                 HomeTasks::Tell(HomeTaskType::DecorateElement);
                         }};
}

void BuildObjectBar::Grip(const PointerEvent& event) {
    auto camera = engine::Camera::Main();
    // A second finger is ignored while one is dragging.
    if (finger_ || !m_mbuild || !camera)
        return;
    finger_ = event.pointer;
    // Keeps the thing from jumping under the finger. Pressed at (510, 300) with the thing at (500,
    // 280), the grip is (10, 20); a finger at (610, 300) then moves the thing to (600, 280).
    grip_ = event.pressPosition - Vector2(camera->WorldToScreen(m_mbuild->modelpos()));
    Hold(true);
}

void BuildObjectBar::OnClickFocusOn() {
    if (m_mbuild)
        Watcher::Dispatch(MoxEventType::ThridCameraFocusOn, Ref<Node>(&m_mbuild->ThisNode()));
}
