// SimplePetTuning: how a kind of pet runs, waits and jumps. Its row of the table says what is different:
// "followDis,1.6|runspeed,1.6|appearfxPos,0/0.3/0".
#pragma once

namespace SimplePet {

struct SimplePetTuning {
    static SimplePetTuning Read(const std::string& pets_extend); // what makes no sense is left out

    float dis = 3,
          maxdis = 20;   // it stays within one, and is put beside its owner from the other on
    float playtime = 10; // seconds from one decision to the next
    float playpro = 80;  // of 100 that it plays then
    float runspeed = 1, runaniSpeed = 1;
    float runspeedDisValue = 1, rundisValue = 1; // it runs faster the further away its owner is
    float jumpspeed = 1, jumpaniSpeed = 1, idlespeed = 1;
    // Whoever hasn't got out of `disDaotuiV` for so long steps back, comes on and jumps.
    float disDaotuiV = 0.2f, maxKaSiTime = 4;
    float backtime = 2, backanispeed = -1, backspeed = 1;
    float backfronttime = 1.8f, backfrontanispeed = -1, backfrontspeed = 1;
    Vector3 disFolV{0.2f, 0.2f, 0.2f}; // from its owner to where it is put
    std::string fxName = "53bianshen_yanwu";
    Vector3 fxPos;
};

} // namespace SimplePet
