// GameWorld: the host of the per-frame services: bundle manager, object pool and timers. It also
// restarts the client when asked to.
// Not in use yet: MainCameraTransform, SetUICamera, GetKeyDownCode, pressedKeyCode.
#pragma once

#include "core/Singleton.h"
#include "core/util/KeyboardDefine.h"

namespace engine {
class Camera;
}

namespace brask {

namespace assetmanager {
class GameResourceMgr;
}
namespace objectpool {
class ObjectPoolManager;
}
class TimeManager;

class IGameWorld {
public:
    virtual ~IGameWorld() = default;
    virtual bool IsRestart() const = 0;
    virtual void SetIsRestart(bool restart) = 0; // true: once the frame's work is done
    virtual void EnterGameWorld() = 0;
    virtual void AddEnterGameWorldListener(const Callback<>& action) = 0;
    virtual void AddRestartGameWorldListener(const Callback<>& action) = 0;
    virtual void NotifyEnterGameComplete() = 0;
};

class GameWorld final : public MonoSingleton<GameWorld>, public IGameWorld {
    DESCRIBED(GameWorld)

    static Ref<IGameWorld> New(const Ref<Node>& node); // the one that exists, if any

    bool IsRestart() const override { return mIsRestart; }
    void SetIsRestart(bool restart) override { mIsRestart = restart; }
    void EnterGameWorld() override;
    void AddEnterGameWorldListener(const Callback<>& action) override;
    void AddRestartGameWorldListener(const Callback<>& action) override;
    void NotifyEnterGameComplete() override { InitialzeEnd(); }
    static void InitialzeEnd();

    void Restart();

    static Ref<Node> UGUI(); // the root of all UI
    static Ref<engine::Camera> MainCamera();
    static Ref<Node> MainCameraTransform();
    static Ref<engine::Camera> UICamera();
    static void SetUICamera(const Ref<engine::Camera>& camera) { mUICamera = camera; }

    // Parked objects hang here: neither shown nor run, and kept through scene loads.
    static Ref<Node> GameInstNode();
    static void ClearInstNodeGameObjects();

    void OnSceneUnload() {}

    KeyCodeDefine GetKeyDownCode() const; // one that went down in this frame; see KeyboardDefine
    KeyCodeDefine pressedKeyCode() const { return mCurrentPressKeyCode; }

    // Downloaded files come before those that the client brought along.
    void InitFileFindSys();

    static inline Callback<bool> OnGameWorldInitCompleteListener;
    bool IsNetUpdate = false;
    bool IsReLogin = false;
    bool IsReCreate = false;

    void PerFrame() override;
    void LateFrame() override;
    void AppFocused(bool state) override;
    void AppPaused(bool state) override;
    void AppQuitting() override;
    void ReleaseOnDestroy() override;

private:
    void InstallBaseServices();

    static inline Ref<Node> mUITransform;
    static inline Ref<engine::Camera> mMainCamera;
    static inline Ref<engine::Camera> mUICamera;
    static inline Ref<Node> mInstTransformNode;
    static PerWorld<bool> initialize;

    bool mIsOpenBackgroundUnloadThread = false; // the memory monitor is on
    bool mIsRestart = false;
    KeyCodeDefine mCurrentPressKeyCode = KeyCodeDefine::None;
    Ref<objectpool::ObjectPoolManager> mObjectPoolManager;
    Ref<assetmanager::GameResourceMgr> mGameResourceManager;
    Ref<TimeManager> mTimeManager;
    Callback<> __onEnterGameWorldHandler;
    Callback<> __onRestartGameWorldHandler;
};

} // namespace brask
