// TaskInfo: one file to download, and everybody who waits for it.
#pragma once

#include "assets/download/DownType.h"

namespace engine {
class WebRequest;
}

class TaskInfo final : public Record {
public:
    std::string abname; // what it is asked for by
    DownType downType = DownType::SceneDef;
    std::string address;
    std::string copy; // its file on the device. Whoever orders it names it below the data folder
    std::optional<std::uint32_t> checksum; // of its bytes, where the server tells
    // What those who wait want, which may be both:
    bool downcomtoload = false; // the thing in memory
    bool isFileWanted = false;  // the file, so it is written before they hear of it
    struct Waiting {
        Callback<bool> done;
        const void* who; // whoever may give it up
    };
    std::vector<Waiting> m_callBacks;

    Shared<engine::WebRequest> webRequest; // while it runs
    int attempts = 0;                      // to fetch it. Before the first one, the copy is tried
    bool mayWait = false;                  // the user's own things come first
    bool isWorn = false;  // by an avatar, which the user takes along from place to place
    bool isabort = false; // nobody wants to hear of it any more
};
