/*
 * Collects what the API answered and what was downloaded, and writes it out as text files, one
 * entry per line. Downloads go first to the watchers, then through the filter `auto_`, and only
 * then into the list of all downloads and, while a scene is being recorded, into that scene's
 * list. Exporting leaves the two general lists as they are, while ending a scene empties its own.
 */
#include "assets/cache/PTController.h"

#include "assets/download/DownLoadController.h"
#include "config/GameDefine.h"
#include "core/events/Watcher.h"
#include "core/util/DateTime.h"
#include "engine/files/Files.h"

DESCRIBE(PTController, CSingletion<PTController>)

// The client may run for days.
template <class T>
static void Record(std::deque<T>& list, const T& item) {
    // With the 10,001st entry the oldest one goes, so a list holds the latest 10,000.
    constexpr std::size_t most = 10'000;
    list.push_back(item);
    if (list.size() > most)
        list.pop_front();
}

void PTController::Netstatistics(const std::string& protocol, int size, float time) {
    // In units of 1024 bytes. The cast comes before the division, so 1536 gives 1.5 and not 1.
    Record(jsonData,
           Json::Object({{"protocol", protocol}, {"size", float(size) / 1024}, {"time", time}}));
}

// The number by which ResDataShow tells them apart; 0 counts only among all.
static int KindInPanel(statisticsType type) {
    switch (type) {
    case statisticsType::AB: return 1;
    case statisticsType::Texture: return 3;
    case statisticsType::Video: return 4;
    case statisticsType::Music: return 5;
    default: return 0;
    }
}

void PTController::DownLoadstatistics(const std::string& url, int size, float,
                                      statisticsType type) {
    // Dispatched before the filter, so watchers hear of kinds that aren't recorded. With `auto_`
    // at Texture, an AB is announced here and then dropped below.
    Watcher::Dispatch(DownLoadController::ResLoadAmount, KindInPanel(type), url, double(size));
    if (auto_ != statisticsType::All && auto_ != type)
        return;
    Record(resjsdate, url);
    if (startstatistics)
        scenedata.push_back(url);
}

// -- Files -------------------------------------------------------------------------------------------

// Rooms are named by users.
static void Export(std::string name, const auto& lines) {
    // A name such as "a/b:c" becomes "a_b_c"; a slash left in it would point into another folder.
    std::ranges::replace_if(
        name, [](char c) { return std::string_view("/\\:*?\"<>|").contains(c); }, '_');
    std::string text;
    for (const std::string& line : lines)
        text += line + "\n";
    std::string path = Format("{0}{1}_{2}_{3}.json", GameDefine::SetDataPath(), name,
                              GameDefine::version, FormatDate(LocalNow(), "yyyyMMdd-Hmmss"));
    if (auto written = engine::Files::Write(path, text))
        Log::Info(path);
    else
        Log::Error(written.error());
}

void PTController::ExportNetstatistics() {
    // Sorted as a copy: jsonData must stay in order of arrival, because Record drops from its
    // front.
    std::vector<Json> all(jsonData.begin(), jsonData.end());
    std::ranges::sort(all, std::greater(),
                      [](const Json& answer) { return answer["size"].AsFloat(); });
    std::vector<std::string> lines;
    for (const Json& answer : all)
        lines.push_back(answer.Write());
    Export("Netstatistics", lines);
}

void PTController::ExportDownLoadstatistics() { Export("DownRes", resjsdate); }

void PTController::StartScenestatistics() {
    startstatistics = true;
    scenedata.clear();
}

void PTController::EndScenestatistics(const std::string& room) {
    // Ends the recording and asks whether there was one. A second call in a row therefore writes
    // no file and leaves sceneTime alone.
    if (!std::exchange(startstatistics, false))
        return;
    if (scenedata.empty())
        Log::Error("no statistics");
    else
        Export(room.empty() ? "no_scenename" : room, scenedata);
    scenedata.clear();
    sceneTime = 0;
}

// Called with true, then false: from 12.0 to 15.5 gives a sceneTime of 3.5. A false without a true
// before it keeps the earlier sceneTime, since startT is 0 then.
void PTController::IsStartScenestatistics(bool isstart) {
    if (!isstart && startT > 0)
        sceneTime = float(Clock::SinceStart() - startT);
    startT = isstart ? Clock::SinceStart() : 0;
}
