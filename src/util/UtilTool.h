// UtilTool: small helpers for parts of models, colliders, rounding, directions and pictures.
// Not in use yet: SetColliderLay, SetMeshColliderConvex, GetFloat2, ConvertDateTimeToLong, ConvertLongToDateTime,
// VectorReflect, GetVerticalDir, RotateRound.
#pragma once

#include "core/util/DateTime.h"
#include "core/util/NodeOf.h"
#include "engine/math/Box.h"

namespace engine {
class Camera;
class Collider;
class Texture;
} // namespace engine

class UtilTool {
public:
    // The text of a file that the client brings along.
    static void LoadFileBytes(const std::string& m_bundleName, const Callback<std::string>& action);

    // -- Nodes, switched off ones too ----------------------------------------------------------------
    // The first one of that name below the node, or the node itself if it may be that.
    static Ref<Node> GetSpriteByName(const NodeOf& _node, const std::string& _name,
                                     bool _checkparen);
    template <class T>
    static Ref<T> GetSpriteByName(const NodeOf& _node, const std::string& _name, bool _checkparen) {
        auto found = GetSpriteByName(_node, _name, _checkparen);
        return found ? found->Get<T>() : Ref<T>();
    }

    // -- Colliders of the node and all below, also of hidden ones ----------------------------------------
    // The first, on inactive nodes too.
    static Ref<engine::Collider> GetCollider(const NodeOf& _node);
    static std::vector<Ref<engine::Collider>> HGetColliders(const NodeOf& _node);
    static void SetColliderEnabled(const NodeOf& _node, bool _enabled);
    static void SetColliderTrigger(const NodeOf& _node, bool _enabled);
    static void SetColliderLay(const NodeOf& _node, int _lay);
    static void SetMeshColliderConvex(const NodeOf& _node);

    // Around all that is seen of the node, and its own place.
    static engine::Box GetBound(const NodeOf& _transform);

    // -- Numbers and times ---------------------------------------------------------------------------
    static float GetFloat(float _value) { return std::floor(_value * 10) / 10; }
    static float GetFloat2(float _value) { return std::floor(_value * 100) / 100; }
    static float GetFloat2342(float _value) { return std::nearbyint(_value * 4) / 4; }

    static std::string GetTimeTex(int time); // "01:05", without whole hours
    static long long ConvertDateTimeToLong(DateTime time) { return UnixSeconds(time); }
    static DateTime ConvertLongToDateTime(long long timeStamp) { return LocalTime(timeStamp); }

    // -- Directions ----------------------------------------------------------------------------------
    static float Vector3Angle(Vector3 _dir1, Vector3 _dir2) { return Vector3::Angle(_dir1, _dir2); }
    static Vector3 VectorReflect(Vector3 inDirection, Vector3 inNormal); // off an upright wall
    // Level and at a right angle to `_dir`, on the side away from `czd`.
    static Vector3 GetVerticalDir(Vector3 _dir, Vector3 czd);
    static Vector3 RotateRound(Vector3 position, Vector3 center, Vector3 axis, float angle) {
        return center + Quaternion::FromAxis(axis, angle) * (position - center);
    }
    // Whether the target is so near that the direction doesn't matter, or within `_checkdis` and no
    // more than `_checkangle` to either side of where the node looks. Heights don't count.
    static bool CheckSector(Vector3 _targetpos, const NodeOf& _transform, float _checkangle,
                            float _checkdis, float _aroundcheck);

    static bool IsInView(Vector3 worldPos, const Ref<engine::Camera>& camera = {}); // the main one
    static Ref<engine::Texture> ScaleTexture(const Ref<engine::Texture>& source, float targetWidth,
                                             float targetHeight);
};
