/*
 * Keeps which regions of which picture have a colour, and turns taps into colours. SetData has the
 * level read and StartLevel hands it to the picture area, which asks back for the colour of each
 * region. A tap then goes from pixel to region to the saved progress, and only a region that was
 * newly coloured is painted and announced through `changed`. Progress is kept by level id, so it
 * outlasts a change of picture.
 */
#include "components/boards/colouring/PictureColoringComponet.h"

#include "components/boards/colouring/LevelFile.h"
#include "components/boards/colouring/LevelLoader.h"
#include "components/boards/colouring/PictureArea.h"
#include "engine/ui/Picture.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(PictureColoringComponet, Behaviour, FIELDS(pictureArea))

void PictureColoringComponet::Created() {
    *instance_ = this;
    pictureArea->pixelClicked.Add({this, &PictureColoringComponet::OnPixelClicked});
    Log::Info("可添加测试but");
}

void PictureColoringComponet::SetData(const Shared<LevelData>& level) {
    activeLevelData = level;
    // Holds the level it was made for. If A is chosen and then B, the end of A's loading finds B
    // active and starts nothing. After Clear none is active, so a late level can't come back
    // either.
    auto loaded = [=, this](const std::string& id, bool worked) {
        Log::Info(Format("{0}   {1}", id, worked));
        if (activeLevelData == level) // or another one was chosen since
            StartLevel(level);
    };
    // When Load returns false, the level is started right here instead of by the callback.
    if (!LevelLoader::Load(level, {this, loaded}))
        StartLevel(level);
}
void PictureColoringComponet::StartLevel(const Shared<LevelData>& level) {
    auto progress = GetLevelSaveData(level->id);
    // Shares the progress instead of copying it, so a colour added later is found too. Get leaves
    // the map as it is, where an index would add an entry and make the region count as coloured.
    pictureArea->Setup(level, [progress](int region) {
        const Colour* colour = progress->coloredRegions.Get(region);
        return colour ? *colour : Colour::White;
    });
    // Setup shows nothing when the file or the picture is missing, so a missing texture is the
    // sign of failure.
    if (!GetPictureColor()->Texture())
        TellMissing();
    changed();
}

void PictureColoringComponet::Clear() {
    activeLevelData = nullptr;
    pictureArea->Clear();
    changed();
}
void PictureColoringComponet::TellMissing() { Toast("图片加载失败"); }

Ref<engine::Picture> PictureColoringComponet::GetPictureColor() const {
    return pictureArea->GetPictureColor();
}
void PictureColoringComponet::ResetZoom() { pictureArea->ResetZoom(); }
bool PictureColoringComponet::IsTouched() const {
    // Looks without creating, unlike GetLevelSaveData: asking about a picture mustn't leave an
    // empty entry for it.
    const auto* progress = activeLevelData ? levelSaveDatas.Get(activeLevelData->id) : nullptr;
    return progress && !(*progress)->coloredRegions.empty();
}

Shared<LevelSaveData> PictureColoringComponet::GetLevelSaveData(const std::string& levelId) {
    // The reference is into the map, so filling it stores the new progress for the next call with
    // this id.
    auto& progress = levelSaveDatas[levelId];
    if (!progress)
        progress = Create<LevelSaveData>();
    return progress;
}

// -- Taps ------------------------------------------------------------------------------------------------------------

void PictureColoringComponet::OnPixelClicked(int x, int y) {
    if (!activeLevelData || !activeLevelData->file)
        return;
    // A pixel may belong to no region; such a tap changes nothing.
    const LevelRegion* region = activeLevelData->file->GetRegionAt(x, y);
    if (!region || !ColorRegion(region->id))
        return;
    pictureArea->NotifyRegionColored(region->id, selectColor);
    if (GetLevelSaveData(activeLevelData->id)->isCompleted)
        pictureArea->NotifyLevelCompleted();
    changed();
}

// False for a region that has its colour already: it stays.
bool PictureColoringComponet::ColorRegion(int region) {
    auto progress = GetLevelSaveData(activeLevelData->id);
    // emplace keeps an entry that exists. A red region tapped with blue stays red, and false keeps
    // the caller from painting it or calling the listeners.
    if (!progress->coloredRegions.emplace(region, selectColor).second)
        return false;
    // Worked out anew after each new colour. Which colour a region got doesn't matter, only that
    // it has one.
    progress->isCompleted =
        std::ranges::all_of(activeLevelData->file->regions, [&](const LevelRegion& one) {
            // A negative index means that the region needn't be coloured. With the indexes -1, 0
            // and 2, the picture is complete once the last two regions have a colour.
            return one.colorIndex < 0 || progress->coloredRegions.contains(one.id);
        });
    return true;
}
