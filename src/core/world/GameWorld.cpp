#include "core/world/GameWorld.h"

#include "assets/bundles/GameResourceMgr.h"
#include "assets/filesystem/FileUtils.h"
#include "assets/pool/MySpriteAtlasLoader.h"
#include "assets/pool/ObjectPoolManager.h"
#include "core/timers/TimeManager.h"
#include "core/util/PlatformDefine.h"
#include "core/world/GameMonitor.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "engine/scene/Scene.h"

#include <algorithm>

namespace brask {

DESCRIBE(GameWorld, MonoSingleton<GameWorld>)

PerWorld<bool> GameWorld::initialize;

Ref<IGameWorld> GameWorld::New(const Ref<Node>& node) {
    if (!Instance())
        node->Add<GameWorld>();
    return Instance();
}

void GameWorld::AddEnterGameWorldListener(const Callback<>& action) {
    __onEnterGameWorldHandler = action;
}
void GameWorld::AddRestartGameWorldListener(const Callback<>& action) {
    __onRestartGameWorldHandler = action;
}

void GameWorld::EnterGameWorld() {
    mIsRestart = false;
    GameInstNode();
    engine::Device::KeepAwake(true);
    InitFileFindSys(); // first, as the bundle manager looks for its manifest at once
    InstallBaseServices();
}

void GameWorld::InstallBaseServices() {
    mGameResourceManager = ThisNode().Add<assetmanager::GameResourceMgr>();
    mObjectPoolManager = ThisNode().Add<objectpool::ObjectPoolManager>();
    mObjectPoolManager->IsCleanGPoolByLRU = false;
    mObjectPoolManager->IsDebugPool = false;
    mObjectPoolManager->fLastGPoolUnUsedTime = 15;
    mTimeManager = ThisNode().Add<TimeManager>();
    __onEnterGameWorldHandler();
}

void GameWorld::InitialzeEnd() {
    *initialize = true;
    OnGameWorldInitCompleteListener(true);
}

// -- Restart -----------------------------------------------------------------------------------------

void GameWorld::LateFrame() {
    if (!*initialize || !mIsRestart)
        return;
    Restart();
    mIsRestart = false;
}

void GameWorld::Restart() {
    filesystem::FileUtils::Instance()->removeFullPathCache();
    mGameResourceManager->Restart();
    mObjectPoolManager->DestroyDefault();
    mObjectPoolManager->Cleanup(true);
    ClearInstNodeGameObjects();
    if (auto atlases = utils::MySpriteAtlasLoader::Instance())
        atlases->ClearCache();
    engine::LoadScene("preload");
}

// -- Nodes of the world ------------------------------------------------------------------------------

Ref<Node> GameWorld::UGUI() {
    if (!mUITransform)
        mUITransform = Node::FindWithTag("UGUI");
    return mUITransform;
}

Ref<engine::Camera> GameWorld::MainCamera() {
    if (!mMainCamera)
        mMainCamera = engine::Camera::Main();
    return mMainCamera;
}

Ref<Node> GameWorld::MainCameraTransform() {
    auto camera = MainCamera();
    return camera ? Ref<Node>(&camera->ThisNode()) : Ref<Node>();
}

Ref<engine::Camera> GameWorld::UICamera() {
    if (!mUICamera)
        if (auto node = Node::FindInWorld("UGUI/Camera"))
            mUICamera = node->Get<engine::Camera>();
    return mUICamera;
}

Ref<Node> GameWorld::GameInstNode() {
    if (!mInstTransformNode) {
        mInstTransformNode = Node::FindInWorld("__instNode__");
        if (!mInstTransformNode)
            mInstTransformNode = Create<Node>("__instNode__");
        mInstTransformNode->Persist();
        mInstTransformNode->SetActive(false);
    }
    return mInstTransformNode;
}

void GameWorld::ClearInstNodeGameObjects() {
    if (mInstTransformNode)
        for (Node* child : mInstTransformNode->Children())
            Destroy(child);
}

// -- Keys and files ----------------------------------------------------------------------------------

KeyCodeDefine GameWorld::GetKeyDownCode() const {
    std::vector<KeyCodeDefine> down = KeyboardDefine::WentDown();
    const auto& known = KeyboardDefine::listKeyBoard();
    auto found = std::ranges::find_first_of(known, down);
    return found == known.end() ? KeyCodeDefine::None : *found;
}

void GameWorld::InitFileFindSys() {
    auto files = filesystem::FileUtils::Instance();
    if (files->isFileExist("buildid"))
        Log::Info("[InitFileFindSys]: build svnversion=" +
                  files->getEncodeStringFromFile("buildid"));
    std::string downloads = PlatformDefine::downloadSavePath();
    if (auto made = engine::Files::MakeFolder(downloads); !made)
        Log::Error(made.error());
    files->addSearchPath(PlatformDefine::defaultInnerResPath());
    std::vector<std::string> paths = files->getSearchPaths();
    paths.insert(paths.begin(), downloads);
    files->setSearchPaths(paths);
}

// -- What the host tells -----------------------------------------------------------------------------

void GameWorld::PerFrame() {
    if (*initialize && mIsOpenBackgroundUnloadThread)
        opt::GameMonitor::Instance()->Update();
}
void GameWorld::AppFocused(bool state) {
    if (mIsOpenBackgroundUnloadThread)
        opt::GameMonitor::Instance()->OnApplicationFocus(state);
}
void GameWorld::AppPaused(bool state) {
    if (mIsOpenBackgroundUnloadThread)
        opt::GameMonitor::Instance()->OnApplicationPause(state);
}
void GameWorld::AppQuitting() { Log::Info("ApplicationQuit!!!"); }
void GameWorld::ReleaseOnDestroy() { Log::Info("clientapp::OnDestroy()"); }

} // namespace brask
