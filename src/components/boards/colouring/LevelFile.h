// LevelFile: which pixels of a picture to colour belong together, as the file beside it says. Its numbers are 32 bits
// wide, the lowest byte first; content/pictures/scripts/colouring.py writes it. x goes right and y up.
#pragma once

#include <array>

struct LevelRegion {
    struct Run {
        int from, to; // both belong to it
    };

    bool Contains(int x, int y) const;

    int id = 0, colorIndex = 0; // below 0: a picture is complete without it
    int minX = 0, maxX = 0, minY = 0, maxY = 0;
    bool pixelsByX = false; // the runs go up in columns, else right in rows
    std::vector<std::vector<Run>> pixelsInRegion;
    std::array<float, 4> atlasUvs{}; // where its picture is: left, bottom, right, top
};

class LevelFile {
public:
    static Result<LevelFile> Parse(std::string_view bytes);

    const LevelRegion* GetRegionAt(int x, int y) const; // the first one there

    int width = 0, height = 0;
    std::vector<LevelRegion> regions; // each at the place of its id
};
