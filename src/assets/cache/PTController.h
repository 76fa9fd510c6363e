// PTController: measures traffic, for developers.
#pragma once

#include "assets/cache/statisticsType.h"
#include "core/Singleton.h"

class PTController final : public CSingletion<PTController> {
    DESCRIBED(PTController)

    // One answer of the API: where from, its bytes, and the seconds it took.
    void Netstatistics(const std::string& protocol, int size, float time);
    // The same of a file of the content server.
    void DownLoadstatistics(const std::string& url, int size, float time, statisticsType type);

    Map<std::string, List<Ref<Node>>> dic; // groups of elements, whose cost is compared
    bool GetUISHow(const std::string&) const { return false; } // no group is ever switched off

private:
    Json jsonData = Json::Array();
};
