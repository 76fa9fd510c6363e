#include "editor/screen/EditorScreenManager.h"

#include "building/HGObject.h"
#include "components/framework/SceneElement.h"
#include "components/motion/TweenComponent.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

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
        CompleteWay(object->ThisNode());
}

EditorScreenManager::Way EditorScreenManager::WayOf(const SceneElement& element) {
    for (const auto& record : element.ComDataTotal)
        if (auto way = record.As<ObjComponentConfig::TweenBinderSaveData>())
            return way;
    return {};
}

static bool IsWhole(const ObjComponentConfig::GlimraSegmentData& point) {
    return point.LocalScale != Vector3::Zero;
}

// Some were saved only as they are in the world. Where the thing stands before it is moved tells the rest.
void EditorScreenManager::CompleteWay(const Node& thing) {
    auto element = thing.Get<SceneElement>();
    auto way = element ? WayOf(*element) : nullptr;
    Vector3 size = thing.LocalScale();
    if (!way || size.x * size.y * size.z == 0)
        return;
    for (const auto& point : way->tweenSets) {
        if (!point || IsWhole(*point))
            continue;
        point->LocalPosition = thing.PointToLocal(point->Position);
        point->LocalRotate = thing.Rotation().Inverse() * point->Rotate;
        point->LocalScale = {point->Scale.x / size.x, point->Scale.y / size.y,
                             point->Scale.z / size.z};
    }
}

// Its points are kept as they are seen from the thing, too.
void EditorScreenManager::RefreshTranslate(const Ref<Node>& thing) {
    auto element = thing->Get<SceneElement>();
    auto way = element ? WayOf(*element) : nullptr;
    if (!way)
        return;
    for (const auto& point : way->tweenSets) {
        if (!point || !IsWhole(*point))
            continue;
        point->Position = thing->PointToWorld(point->LocalPosition);
        point->Rotate = thing->Rotation() * point->LocalRotate;
        point->Scale = thing->LocalScale() * point->LocalScale;
    }
}

Ref<TweenComponent> EditorScreenManager::GetTweenComponnet(const Ref<Node>& thing) {
    if (auto there = thing->Get<TweenComponent>())
        return there;
    auto element = thing->Get<SceneElement>();
    auto way = element ? WayOf(*element) : nullptr;
    return way ? TweenComponent::InitObjectEditor(element, way) : nullptr;
}
