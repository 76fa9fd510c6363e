// Quality: how much work goes into a picture. Level 0 is for weak phones, 2 for strong ones; every
// part can be changed by itself afterwards.
#pragma once

namespace engine {

struct Quality {
    static Quality& Now();

    void SetLevel(int level); // beyond 2 shadows get sharper and reach further
    int level = 2;            // the one that was set

    float scale = 1;           // of what cameras draw, to the screen; UI stays sharp
    int samples = 4;           // for each pixel: 1, 2, 4 or 8
    int triangles = 1'000'000; // in a picture; beyond that things get coarser, and far shadows go
    // Bloom and whatever else needs a second look at the picture; colours don't.
    bool effects = true;
    bool occlusion = true; // darkens corners
    bool weaves = true;    // shows what things are made of

    int shadowSize = 2048; // pixels of the sun's; 0 for none at all
    float shadowDistance = 30;
    bool softShadows = true;
    int lamps = 32;       // lights that are no suns, in one picture; at most 32
    int lampShadows = 16; // a spot takes one, a point six; at most 16

    // Choices of their own, which SetLevel leaves alone:
    float detail = 1; // of DetailLevels: less shows coarser ones earlier
    int longest = 0; // most pixels along the longer side of what cameras draw; 0: as the screen has
};

} // namespace engine
