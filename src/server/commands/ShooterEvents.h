// ShooterEvents: how NetworkController tells the others in a room of weapons, shots and shapes that
// the user takes. `args` is for the scripts that listen.
#pragma once

// Has no fields, so no call depends on an earlier one and the caller passes the whole set of
// values each time. The signatures don't show how a message travels; that is settled in the method
// bodies by the helper they call.
class ShooterEvents {
public:
    void PushWearFps(const std::string& weaponKey, int state, const std::string& args);
    void PushWearTps(const std::string& weaponKey, int state, const std::string& args);
    // Goes out again after a broken link, as does FpsGameStartOrEnd.
    void PushShapeShift(int type, const std::string& args);
    // Also reaches those who enter later, as do both PushWear methods and PushFpsHit.
    void PushSetNodeGobj(const std::string& gobj, const std::string& node, const std::string& mes,
                         const std::string& state);

    void PushFpsFire(const std::string& direction, const std::string& args);
    void PushFpsClip(const std::string& playtype, const std::string& playkey,
                     const std::string& args);
    void PushFpsHit(const std::string& hitUserId, const std::string& args);
    void PushMoxPlayClip(const std::string& playkey, const std::string& cliptag,
                         const std::string& clipkey, const std::string& clipevents,
                         const std::string& args);
    // The offset becomes one text with commas, and the duration becomes text too.
    void PushMoxPlayEffect(const std::string& effectkey, float duration, Vector3 offset,
                           const std::string& args);

    void FpsGameStartOrEnd(bool used, const std::string& guid);
    void FpsAnimatorStateFun(bool ismove, bool isfire, bool isjump, bool isChangeBullet,
                             Vector2 direction);
    void FpsIKSet(Vector3 target);
    void FpsBulletTransform(Vector3 direction, Quaternion rotation);
    void FpsBulletBloom(float harmValue, const std::string& targetId);
};
