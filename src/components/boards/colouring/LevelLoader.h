// LevelLoader: reads the files of pictures to colour that were downloaded, beside the running frames. What it has read
// stays until the client ends.
#pragma once

class LevelData;

class LevelLoader {
public:
    // `done` gets the level's id, and whether it worked. False when the level is there already.
    static bool Load(const Shared<LevelData>& level, const Callback<std::string, bool>& done);
};
