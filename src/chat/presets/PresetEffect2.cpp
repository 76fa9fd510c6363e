/*
 * Names the fields that go into a voice's JSON, which VoicePresetEffect writes and PresetScollView
 * reads back.
 */
#include "chat/presets/PresetEffect2.h"

DESCRIBE(PresetEffect2, Record,
         FIELDS(ID, PresetName, IsSysytem, Pitch, pindai, zengyizhi, rensheng_qiangdu,
                xinhao_qiangdu, hunxiang, delayLength, hunxiang_chixuqiangdu, inGain, outGain,
                numDelays, delay, decay, roomSize, reverberance, damping, toneLow, toneHigh,
                preDelay))
