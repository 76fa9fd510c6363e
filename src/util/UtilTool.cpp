/*
 * Reads texts, searches and changes nodes with what lies below them, and works out times,
 * directions and scaled textures. Nothing is kept between calls, so the methods need no order. The
 * setters for enabled, trigger and layer go through HGetColliders and so reach inactive nodes as
 * well, while SetMeshColliderConvex gathers its own list of one kind of collider.
 */
#include "util/UtilTool.h"

#include "engine/draw/Bounds.h"
#include "engine/files/Content.h"
#include "engine/gfx/TextureImage.h"
#include "engine/physics/MeshCollider.h"
#include "util/ConstantUtils.h"

// The action runs only when reading worked. A failure just leaves a line in the log, so a caller
// that waits for the action hears nothing.
void UtilTool::LoadFileBytes(const std::string& m_bundleName, const Callback<std::string>& action) {
    Log::Info("loadfile:" + m_bundleName);
    engine::Content::ReadLater("Mox_Config/" + m_bundleName,
                               [action](const Result<std::string>& text) {
                                   if (text)
                                       action(*text);
                                   else
                                       Log::Error("loadfile error:" + text.error());
                               });
}

Ref<Node> UtilTool::GetSpriteByName(const NodeOf& _node, const std::string& _name,
                                    bool _checkparen) {
    // Checked before the search below, so the node itself wins over a child of the same name.
    if (_checkparen && _node->Name() == _name)
        return _node;
    return _node->FindDeep(_name);
}

// -- Colliders -----------------------------------------------------------------------------------------

Ref<engine::Collider> UtilTool::GetCollider(const NodeOf& _node) {
    return _node->GetBelow<engine::Collider>(Inactive::Include);
}

std::vector<Ref<engine::Collider>> UtilTool::HGetColliders(const NodeOf& _node) {
    // Inactive ones too, as another floor may be shown later.
    return _node->GetAllBelow<engine::Collider>(Inactive::Include);
}

void UtilTool::SetColliderEnabled(const NodeOf& _node, bool _enabled) {
    for (const auto& collider : HGetColliders(_node))
        collider->SetEnabled(_enabled);
}

void UtilTool::SetColliderTrigger(const NodeOf& _node, bool _enabled) {
    for (const auto& collider : HGetColliders(_node))
        collider->SetTrigger(_enabled);
}

// SetLayer is called just on the nodes that carry a collider, not on those between them.
void UtilTool::SetColliderLay(const NodeOf& _node, int _lay) {
    for (const auto& collider : HGetColliders(_node))
        collider->ThisNode().SetLayer(_lay);
}

void UtilTool::SetMeshColliderConvex(const NodeOf& _node) {
    for (const auto& collider : _node->GetAllBelow<engine::MeshCollider>(Inactive::Include))
        collider->SetConvex(true);
}

engine::Box UtilTool::GetBound(const NodeOf& _transform) {
    engine::Box bound = engine::BoundsOf(*_transform);
    // A node's own position can lie outside what is drawn of it, so the box is widened to take it
    // in.
    bound.Add(_transform->Position());
    return bound;
}

// -- Times ---------------------------------------------------------------------------------------------

std::string UtilTool::GetTimeTex(int time) {
    // Times below 0 count as 0. As the format has no hours, 3665 seconds show as 01:05, just like
    // 65.
    return FormatDate(DateTime(std::chrono::seconds(std::max(time, 0))), "mm:ss");
}

// -- Directions ----------------------------------------------------------------------------------------

static Vector3 Level(Vector3 v) { return {v.x, 0, v.z}; }

Vector3 UtilTool::VectorReflect(Vector3 inDirection, Vector3 inNormal) {
    float angle = Vector3Angle(-Level(inDirection), inNormal);
    Vector3 way = inDirection.Normalised() / std::cos(angle * engine::DegreesToRadians);
    return (way + Level(inNormal)).Normalised();
}

Vector3 UtilTool::GetVerticalDir(Vector3 _dir, Vector3 czd) {
    Vector3 side(-_dir.z, 0, _dir.x);
    if (_dir.z == 0)
        side = -side;
    else if (_dir.x != 0)
        side = (side / _dir.x).Normalised();
    // Below 90 degrees the side leans towards `czd`, so it is turned round. For `_dir` (1, 0, 1)
    // the side is (-0.71, 0, 0.71); with `czd` (0, 0, 1) the angle is 45, and the result (0.71, 0,
    // -0.71).
    return Vector3Angle(side, czd) < 90 ? -side : side;
}

bool UtilTool::CheckSector(Vector3 _targetpos, const NodeOf& _transform, float _checkangle,
                           float _checkdis, float _aroundcheck) {
    Vector3 way = Level(_targetpos - _transform->Position());
    // 0 stands for a fifth of the distance: with `_checkdis` 10, a target nearer than 2 counts
    // even behind the node.
    float near = _aroundcheck == 0 ? _checkdis * 0.2f : _aroundcheck;
    if (way.Length() < near)
        return true;
    // The angle is measured from straight ahead, so a `_checkangle` of 60 covers a sector of 120
    // degrees.
    return way.Length() <= _checkdis &&
           Vector3Angle(Level(_transform->Forward()), way) <= _checkangle;
}

// -- The screen and pictures -----------------------------------------------------------------------------

bool UtilTool::IsInView(Vector3 worldPos, const Ref<engine::Camera>& camera) {
    return ConstantUtils::IsInView(worldPos, camera);
}

Ref<engine::Texture> UtilTool::ScaleTexture(const Ref<engine::Texture>& source, float targetWidth,
                                            float targetHeight) {
    // The new texture takes over the source's settings except for mip maps, which are switched
    // off. Fractions of a target size are cut off: 99.9 gives 99.
    engine::TextureInfo info = source->Info();
    info.mipMaps = false;
    return MakeTexture(engine::ReadImage(*source).Scaled(int(targetWidth), int(targetHeight)),
                       info);
}
