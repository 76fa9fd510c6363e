/*
 * Reads timed song words and moves three labels through them: the line before, the current one and
 * the next. GetLrcFile parses the file and starts at zero; from then on PerFrame advances its own
 * clock and redraws only when the line changes. ResemMusic sets that clock to the music's position
 * again, and PauseMusic stops it.
 */
#include "games/singing/picker/ReadLRCFile.h"

#include "engine/files/Files.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "games/singing/SingDataMono.h"
#include "util/ConstantUtils.h"

DESCRIBE(ReadLRCFile, Behaviour, FIELDS(offest, txtUP, txtMid, txtDown))

constexpr float Fade = 0.2f;

// "01:05.5"; none for anything else, such as "ti:Rain".
static std::optional<float> TimeOf(const std::string& tag) {
    const auto colon = tag.find(':');
    if (colon == tag.npos || colon == 0 || tag.find_first_not_of("0123456789:.") != tag.npos)
        return {};
    // "01:05.5" gives 1 * 60 + 5.5 = 65.5 seconds.
    const auto parts = engine::Split(tag, ":");
    return float(engine::ToDouble(parts[0]) * 60 + engine::ToDouble(parts[1]));
}

constexpr const char* Unseen = " \t\xEF\xBB\xBF"; // before a tag; the last three begin some files

std::vector<ReadLRCFile::Line> ReadLRCFile::Parse(std::string_view file) {
    std::vector<Line> lines;
    for (std::string line : engine::Split(engine::Replace(file, "\r", ""), "\n")) {
        std::vector<float> times; // those of a line that comes again
        // Takes the tags off the front one by one. "[00:10][00:40]la" leaves "la" with the times
        // 10 and 40, and so becomes two lines. A tag that is no time is removed as well but adds
        // none, so a line with only such tags yields nothing.
        while (true) {
            const auto start = line.find_first_not_of(Unseen), end = line.find(']');
            if (start == line.npos || line[start] != '[' || end == line.npos)
                break;
            if (auto time = TimeOf(line.substr(start + 1, end - start - 1)))
                times.push_back(*time);
            line.erase(0, end + 1);
        }
        if (engine::ParseNumber(line)) // no words
            line.clear();
        // Inserting at the upper bound keeps the list sorted by time, which PerFrame relies on;
        // lines with equal times stay in the order of the file.
        for (float time : times)
            lines.insert(std::ranges::upper_bound(lines, time, {}, &Line::time), {time, line});
    }
    return lines;
}

void ReadLRCFile::GetLrcFile(const std::string& path) {
    auto file = engine::Files::Read(path);
    if (!file)
        return Log::Warning("no words: " + file.error());
    if (SingDataMono::Instance)
        SingDataMono::Instance->ChangePauseSprite(false);
    lines_ = Parse(*file);
    ShowLine(-1);
    ResemMusic(0);
    ConstantUtils::SetCanvasGroup(this, true, 1, Fade);
}

void ReadLRCFile::Clear() {
    lines_.clear();
    runs_ = false;
    ShowLine(-1);
    ConstantUtils::SetCanvasGroup(this, false, 0, Fade);
}

void ReadLRCFile::ResemMusic(int position) {
    place_ = float(position) / 1000;
    runs_ = !lines_.empty();
}

void ReadLRCFile::PerFrame() {
    if (!runs_)
        return;
    int line = 0; // the first one shows from the start
    while (line + 1 < int(lines_.size()) &&
           lines_[std::size_t(line + 1)].time - float(line + 1) * offest <= place_)
        ++line;
    if (line != shown_)
        ShowLine(line);
    place_ += Clock::FrameTime();
}

void ReadLRCFile::ShowLine(int line) {
    shown_ = line;
    auto show = [&](const Ref<engine::Label>& label, int number) {
        const bool isThere = line >= 0 && number >= 0 && number < int(lines_.size());
        label->SetText(isThere ? engine::PeersText(lines_[std::size_t(number)].text) : "");
    };
    show(txtUP, line - 1);
    show(txtMid, line);
    show(txtDown, line + 1);
}
