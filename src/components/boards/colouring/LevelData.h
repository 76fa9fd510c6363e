// LevelData: a picture to colour, as the table of pictures has it, and what its file says: which of its pixels
// belong together. LevelSaveData is how far somebody has come with it.
#pragma once

class LevelFile; // see LevelFile.h

class LevelData final : public Record {
    DESCRIBED(LevelData)

    Text id, iconPath, levelPath;          // the second is its picture, the last its file
    std::shared_ptr<const LevelFile> file; // none before LevelLoader has read it
};

class LevelSaveData final : public Record {
    DESCRIBED(LevelSaveData)

    Map<int, Colour> coloredRegions;
    bool isCompleted = false, isUnlocked = false;
};
