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
    std::string copy;                      // where its file is kept, below the data folder
    bool downcomtoload = false;            // somebody wants it in memory too
    bool isReadFromCopy = false;           // somebody only wants the file, so it has to be written
    std::optional<std::uint32_t> checksum; // of its bytes, where the server tells
    struct Waiting {
        Callback<bool> done;
        const void* who; // whoever may give it up
    };
    std::vector<Waiting> m_callBacks;

    Shared<engine::WebRequest> webRequest; // while it runs
    int attempts = 0;
    bool mayWait = false; // the user's own things come first
    bool isWorn = false;  // by an avatar, which the user takes along from place to place
    bool isabort = false; // nobody wants to hear of it any more
};
