// PresetEffect2: how a voice is to sound; the server keeps it as JSON under these names.
#pragma once

class PresetEffect2 : public Record {
    DESCRIBED(PresetEffect2)

    Text ID = "-1"; // so far the server has none for it
    Text PresetName;
    bool IsSysytem = false; // everybody's; nobody can change it
    float Pitch = 0;
    int pindai = 0;                               // the band ...
    int zengyizhi = 0;                            // ... and its gain
    int rensheng_qiangdu = 0, xinhao_qiangdu = 0; // of the voice and of the rest
    int hunxiang = 0, delayLength = 0, hunxiang_chixuqiangdu = 0;
    float inGain = 0, outGain = 0; // of the echo
    int numDelays = 0;
    List<int> delay;
    List<float> decay;
    float roomSize = 0, reverberance = 0, damping = 0, toneLow = 0, toneHigh = 0, preDelay = 0;
};
