/*
 * Gives a level its parsed file, either from `known` or by parsing its bytes on the worker. Only
 * files that parse are kept, so a missing or damaged one is tried anew at the next Load.
 */
#include "components/boards/colouring/LevelLoader.h"

#include "assets/cache/ResourceManager.h"
#include "components/boards/colouring/LevelData.h"
#include "components/boards/colouring/LevelFile.h"
#include "engine/base/Worker.h"

static PerWorld<Map<std::string, std::shared_ptr<const LevelFile>>> known; // by their files' names
static PerWorld<engine::Worker> worker;

bool LevelLoader::Load(const Shared<LevelData>& level, const Callback<std::string, bool>& done) {
    const std::string path = level->levelPath;
    if (const auto* file = known->Get(path)) {
        // `done` isn't called here; the false tells the caller.
        level->file = *file;
        return false;
    }
    const std::string* bytes = ResourceManager::GetInstance()->LoadTextAssets(path);
    if (!bytes) {
        Log::Warning("Failed to load bytes.bytes file");
        done(level->id, false);
        return true;
    }
    auto finish = [=](const Result<LevelFile>& file) {
        if (file)
            (*known)[path] = level->file = std::make_shared<const LevelFile>(*file);
        else
            Log::Warning(Format("{0}: {1}", path, file.error()));
        done(level->id, bool(file));
    };
    // The work holds its own copy of the bytes, not the pointer from ResourceManager.
    worker->Run([bytes = *bytes] { return LevelFile::Parse(bytes); },
                Callback<Result<LevelFile>>(finish));
    return true;
}
