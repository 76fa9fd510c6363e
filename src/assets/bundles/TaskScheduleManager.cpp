/*
 * Turns requests for bundles and assets into tasks with a key and works them off from one queue.
 * Both Schedule methods go through Add, which joins a request to a waiting task of the same key or
 * queues a new one. Tick then takes tasks from the front and hands them to Finish, which runs the
 * load and calls the listeners. A request in sync mode goes to Finish directly from Schedule.
 */
#include "assets/bundles/TaskScheduleManager.h"

#include "assets/bundles/AssetLoader.h"
#include "assets/bundles/GAssetBundle.h"
#include "assets/bundles/GameResourceMgr.h"
#include "assets/cache/AssetBundle.h"
#include "engine/scene/Frame.h"

#include <chrono>

namespace brask::assetmanager {

// -- The tasks ---------------------------------------------------------------------------------------

Any LoadBundleTask::Excute() {
    auto bundle = GameResourceMgr::Instance()->LoadAssetbundleRecusivelySyncMode(taskKey);
    return bundle ? bundle->assetBundle() : Ref<AssetBundle>();
}

LoadAssetTask::LoadAssetTask(const Shared<GAssetBundle>& bundle, const std::string& asset,
                             const Type* type)
    : mBundle(bundle), mHold(bundle->RequiredHoldOn()), mAsset(asset), mType(type) {
    // The type is part of the key, so one asset asked for as two types makes two tasks. Without a
    // type the key ends in "|".
    taskKey = Format("{0}|{1}|{2}", bundle->fileName(), asset, type ? type->Name() : "");
}

Any LoadAssetTask::Excute() {
    mHold = nullptr;
    if (!mBundle->assetBundle()) // somebody has closed it since
        mBundle =
            GameResourceMgr::Instance()->LoadAssetbundleRecusivelySyncMode(mBundle->fileName());
    // Opening it again can fail and leave mBundle null, hence the check.
    return mBundle ? mBundle->LoadAsset(mAsset, mType) : Any();
}

// -- The queue ---------------------------------------------------------------------------------------

void TaskScheduleManager::Schedule(const std::string& bundle, const Callback<Any>& complete,
                                   const Callback<float>& progress) {
    Add(Create<LoadBundleTask>(bundle), bundle, complete, progress);
}

void TaskScheduleManager::Schedule(const Shared<GAssetBundle>& bundle, const std::string& asset,
                                   const Type* type, const Callback<Any>& complete,
                                   const Callback<float>& progress) {
    // Add may give a task that waited already. Finishing it here also answers those who asked
    // earlier.
    auto task =
        Add(Create<LoadAssetTask>(bundle, asset, type), bundle->fileName(), complete, progress);
    if (AssetLoader::Inst()->IsSyncLoadMode(bundle->fileName()))
        Finish(task);
}

Shared<BaseTask> TaskScheduleManager::Add(const Shared<BaseTask>& task, const std::string& bundle,
                                          const Callback<Any>& complete,
                                          const Callback<float>& progress) {
    auto same = std::ranges::find(mRequestQueue, task->taskKey,
                                  [](const auto& waiting) { return waiting->taskKey; });
    auto waiting = same == mRequestQueue.end() ? task : *same;
    waiting->completeListener.push_back(complete);
    waiting->progressListener.push_back(progress);
    if (waiting != task)
        return waiting;
    // Only a new task is placed by this. A joined one keeps its place in the queue.
    if (AssetLoader::Inst()->IsInHightLoad(bundle))
        mRequestQueue.push_front(task);
    else
        mRequestQueue.push_back(task);
    return task;
}

void TaskScheduleManager::Tick() {
    using namespace std::chrono;
    auto end = steady_clock::now() + 8ms;
    while (!mRequestQueue.empty()) {
        Finish(mRequestQueue.front());
        // Checked after each task, so at least one runs per call. With tasks of 5 ms, two run and
        // the loop ends at about 10 ms.
        if (steady_clock::now() > end)
            break;
    }
}

// A mistake of one who waits is not the others'.
void TaskScheduleManager::Finish(Shared<BaseTask> task) {
    // It leaves the queue first, so a listener that asks for the same key gets a new task instead
    // of growing the list being walked. The parameter is a copy because Tick passes a reference
    // into the queue.
    std::erase(mRequestQueue, task);
    Any result;
    engine::Guarded(task->taskKey, [&] { result = task->Excute(); });
    for (const auto& listener : task->progressListener)
        engine::Guarded(task->taskKey, [&] { listener(1); });
    for (const auto& listener : task->completeListener)
        engine::Guarded(task->taskKey, [&] { listener(result); });
}

} // namespace brask::assetmanager
