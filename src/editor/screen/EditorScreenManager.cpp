/*
 * Keeps tween points and rope starts in two forms, one in the world and one relative to the thing
 * that owns them. When a thing is chosen, SelectObject stores it and lets Complete work out
 * relative values from the world ones. When a thing's transform is refreshed, RefreshTranslate
 * goes the other way and rebuilds the world values. Complete has to come before the first move, as
 * points without relative values are skipped there and stay behind.
 */
#include "editor/screen/EditorScreenManager.h"

#include "building/HGObject.h"
#include "components/framework/SceneElement.h"
#include "components/motion/OBIRopeSaveData.h"
#include "components/motion/TweenComponent.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "ui/mvc/GameCustomEvent.h"

using ObjComponentConfig::OBIRopeSaveData;
using ObjComponentConfig::TweenBinderSaveData;

void EditorScreenManager::AddEventHandle() {
    Watcher::On(MoxEventType::RayClickDownHGObject, {&EditorScreenManager::SelectObject});
    Watcher::On(MoxEventType::RefreshBuildTransform, {&EditorScreenManager::RefreshTranslate});
}

void EditorScreenManager::RemoveEventHanld() {
    Watcher::Off(MoxEventType::RayClickDownHGObject, {&EditorScreenManager::SelectObject});
    Watcher::Off(MoxEventType::RefreshBuildTransform, {&EditorScreenManager::RefreshTranslate});
    *currentHGObject = nullptr;
    SendMessage(GameCustomEvent::DECAddComponentViewClose);
}

void EditorScreenManager::SelectObject(const Ref<HGObject>& object) {
    *currentHGObject = object;
    SendMessage(GameCustomEvent::DECAddComponentViewHide);
    if (object)
        Complete(object->ThisNode());
}

template <class T>
static Shared<T> Settings(const Node& thing) {
    auto element = thing.Get<SceneElement>();
    return element ? element->Settings<T>() : nullptr;
}

// A LocalScale of zero marks a point whose relative values were never filled in.
static bool IsWhole(const ObjComponentConfig::GlimraSegmentData& point) {
    return point.LocalScale != Vector3::Zero;
}

// Points are kept as they are seen from the thing, too. Some were saved only as they are in the world: where the thing
// stands before it is moved tells the rest.
void EditorScreenManager::Complete(const Node& thing) {
    Vector3 size = thing.LocalScale();
    // The scales below are divided by each axis, so a thing that is flat on one axis gets nothing
    // filled in, its ropes included.
    if (size.x * size.y * size.z == 0)
        return;
    if (auto way = Settings<TweenBinderSaveData>(thing))
        for (const auto& point : way->tweenSets) {
            if (!point || IsWhole(*point))
                continue;
            point->LocalPosition = thing.PointToLocal(point->Position);
            point->LocalRotate = thing.Rotation().Inverse() * point->Rotate;
            // A point of scale 4 on a thing of scale 2 keeps 2; when the thing grows to 3,
            // RefreshTranslate makes the point 6.
            point->LocalScale = {point->Scale.x / size.x, point->Scale.y / size.y,
                                 point->Scale.z / size.z};
        }
    if (auto hangs = Settings<OBIRopeSaveData>(thing))
        for (const auto& rope : hangs->datas)
            if (rope) {
                // Unlike points, ropes are measured anew at each choice, together with the size
                // that later growth is compared to.
                rope->localStartPoint = thing.PointToLocal(rope->StartPoint);
                rope->thingsSize = size.y;
            }
}

void EditorScreenManager::RefreshTranslate(const Ref<Node>& thing) {
    if (auto way = Settings<TweenBinderSaveData>(*thing))
        for (const auto& point : way->tweenSets) {
            if (!point || !IsWhole(*point))
                continue;
            point->Position = thing->PointToWorld(point->LocalPosition);
            point->Rotate = thing->Rotation() * point->LocalRotate;
            point->Scale = thing->LocalScale() * point->LocalScale;
        }
    if (auto hangs = Settings<OBIRopeSaveData>(*thing))
        for (const auto& rope : hangs->datas)
            if (rope && rope->localStartPoint != Vector3::Zero) { // zero: nobody has chosen it yet
                rope->StartPoint = thing->PointToWorld(rope->localStartPoint);
                // Only the height counts: from 2 to 3 the factor is 1.5, and a length of 4 becomes
                // 6. The exchange stores the new size, so a second call at the same size gives 1
                // and nothing grows twice. A former size of 0 also gives 1.
                const float size = thing->LocalScale().y,
                            before = std::exchange(rope->thingsSize, size),
                            grown = before > 0 && size > 0 ? size / before : 1;
                rope->length *= grown;
                rope->size *= grown;
            }
}

Ref<TweenComponent> EditorScreenManager::GetTweenComponnet(const Ref<Node>& thing) {
    if (auto there = thing->Get<TweenComponent>())
        return there;
    auto way = Settings<TweenBinderSaveData>(*thing);
    return way ? TweenComponent::InitObjectEditor(thing->Get<SceneElement>(), way) : nullptr;
}
