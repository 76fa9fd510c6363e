/*
 * Makes a clip that plays from key 0 to `alltime`, both included, so Span() is `alltime` + 1.
 */
#include "animaker/stage/UIAniClipInfo.h"

DESCRIBE(UIAniClipInfo, Record)

UIAniClipInfo::UIAniClipInfo(int alltime, int speed, AniClipData data)
    : allTime(alltime), endTime(alltime), speed(speed), data(std::move(data)) {}
