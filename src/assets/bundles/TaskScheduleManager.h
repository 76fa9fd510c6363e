// TaskScheduleManager: does one piece of loading after the other, for a few milliseconds a frame. Whoever
// asks for what is waiting already gets the same.
#pragma once

#include <deque>

namespace brask::assetmanager {

class GAssetBundle;

class BaseTask : public Record {
public:
    virtual Any Excute() = 0; // gives what was loaded; none when it failed

    std::string taskKey; // tasks with the same one load the same
    std::vector<Callback<Any>> completeListener;
    std::vector<Callback<float>> progressListener; // get 1 at the end
};

// Opens a bundle with all that it needs.
class LoadBundleTask final : public BaseTask {
public:
    explicit LoadBundleTask(const std::string& bundle) { taskKey = bundle; }
    Any Excute() override;
};

// Takes an asset out of an open one, which stays open until then.
class LoadAssetTask final : public BaseTask {
public:
    LoadAssetTask(const Shared<GAssetBundle>& bundle, const std::string& asset, const Type* type);
    Any Excute() override;

private:
    Shared<GAssetBundle> mBundle;
    std::shared_ptr<void> mHold;
    std::string mAsset;
    const Type* mType;
};

class TaskScheduleManager {
public:
    void Schedule(const std::string& bundle, const Callback<Any>& complete,
                  const Callback<float>& progress = {});
    // At once when AssetLoader::IsSyncLoadMode says so.
    void Schedule(const Shared<GAssetBundle>& bundle, const std::string& asset, const Type* type,
                  const Callback<Any>& complete, const Callback<float>& progress = {});

    void Tick();
    bool IsTaskMgrScheduling() const { return !mRequestQueue.empty(); }
    void Reset() { mRequestQueue.clear(); } // nobody is called back

private:
    // Puts it into the queue, unless one for the same waits there, and gives the one that does.
    Shared<BaseTask> Add(const Shared<BaseTask>& task, const std::string& bundle,
                         const Callback<Any>& complete, const Callback<float>& progress);
    void Finish(Shared<BaseTask> task);

    std::deque<Shared<BaseTask>> mRequestQueue;
};

} // namespace brask::assetmanager
