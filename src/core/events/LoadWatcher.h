// LoadWatcher: the event bus of loading: progress, texts, sizes and changes of the network.
#pragma once

#include "core/events/EventBus.h"

class LoadWatcher : public EventBus<LoadWatcher> {
public:
    // Of a download: its name, the bytes so far, whether it lay on the device, and whether it is complete.
    static constexpr Event<std::string, int, bool, bool> LoadSizeEvent{"LoadSizeEvent"};
    static constexpr Event<float> LoadProgressValue{"LoadProgressValue"}; // the bar's, from 0 to 1
    static constexpr Event<> LoadProgressTo0{"LoadProgressTo0"};
    static constexpr Event<std::string> LoadProgressDes{"LoadProgressDes"}; // the line about it
};
