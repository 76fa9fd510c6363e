// PTController: measures traffic, for developers, and writes what it has seen into files of the data folder.
// The command "traffic" in the debugger's console opens the panel for it: see ResDataShow and StatisticsTest.
#pragma once

#include "assets/cache/statisticsType.h"
#include "core/Singleton.h"

#include <deque>

class PTController final : public CSingletion<PTController> {
    DESCRIBED(PTController)

    // One answer of the API: where from, its bytes, and the seconds it took.
    void Netstatistics(const std::string& protocol, int size, float time);
    // The same of a file of the content server. It is recorded if it is of the kind `auto_`.
    void DownLoadstatistics(const std::string& url, int size, float time, statisticsType type);
    static inline statisticsType auto_ = statisticsType::Null;

    // -- Files ---------------------------------------------------------------------------------------------
    void ExportNetstatistics(); // the largest first
    void ExportDownLoadstatistics();
    // What is downloaded between these two goes into one named after the room, if any.
    void StartScenestatistics();
    void EndScenestatistics(const std::string& room);

    void IsStartScenestatistics(bool isstart); // a scene begins to load; false: it is there
    float sceneTime = 0;                       // seconds that it took

    Map<std::string, List<Ref<Node>>> dic; // groups of elements, whose cost is compared
    bool GetUISHow(const std::string&) const { return false; } // no group is ever switched off

private:
    std::deque<Json> jsonData;         // answers
    std::deque<std::string> resjsdate; // addresses of downloads
    std::vector<std::string> scenedata;
    bool startstatistics = false;
    double startT = 0; // 0: nothing loads
};
