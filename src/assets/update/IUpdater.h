// IUpdater: hears how the update of a resource package goes.
#pragma once

class IUpdater {
public:
    virtual ~IUpdater() = default;
    virtual void OnMessage(const std::string& msg) = 0;
    virtual void OnProgress(float progress) = 0; // 0 to 1
    virtual void OnVersion(const std::string& ver) = 0;
    virtual void OnLoadSceneProgress(float progress) = 0; // of the scene that follows
    virtual void OnLoadSceneFinish() = 0;
    virtual void OnUpdateFinish(bool result) = 0; // false: it goes on with what was there
};

// One made of callbacks, each of which may be missing.
class BaseUpdater final : public IUpdater {
public:
    Callback<std::string> onMessage;
    Callback<float> onProgress;
    Callback<std::string> onVersion;
    Callback<float> onLoadSceneProgress;
    Callback<> onLoadSceneFinish;
    Callback<bool> onUpdateFinish;

    void OnMessage(const std::string& msg) override { onMessage(msg); }
    void OnProgress(float progress) override { onProgress(progress); }
    void OnVersion(const std::string& ver) override { onVersion(ver); }
    void OnLoadSceneProgress(float progress) override { onLoadSceneProgress(progress); }
    void OnLoadSceneFinish() override { onLoadSceneFinish(); }
    void OnUpdateFinish(bool result) override { onUpdateFinish(result); }
};
