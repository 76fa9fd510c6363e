/*
 * Turns the poses of a show, and ready-made moves, into texts and back. In a show, % ends an
 * avatar, @ its place, # a clip, | a field of a clip, & a bone, ] a bone's name or a key, and ^
 * parts the numbers of a key. Poses writes from the outside in; ReadPoses cuts in the same order
 * through ReadClip, StringToAniClipData and ReadKey, so both sides must change together. The first
 * damaged part ends the reading with a Failure. Moves are JSON, with the keys of each bone as JSON
 * once more inside a string.
 */
#include "animaker/stage/AniPicMgrTool.h"
#include "animaker/stage/ShowTexts.h"

#include <charconv>
#include <cmath>

using engine::Failure;

// -- Writing: a long show has millions of numbers ----------------------------------------------------------------

static void Add(std::string& text, float value) {
    // Minus zero equals zero too, so it loses its sign here.
    if (value == 0) { // most places
        text += '0';
        return;
    }
    char buffer[40];
    // Seven significant digits in the shorter of the plain and the exponent form: a third gives
    // 0.3333333, and 0.00001 gives 1e-05, which the next step makes 1E-05.
    char* end =
        std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, 7).ptr;
    std::replace(buffer, end, 'e', 'E');
    text.append(buffer, end);
}

static void Add(std::string& text, int value) {
    char buffer[16];
    text.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}

// A separator inside a name would cut the text in the wrong place when it is read, so names and
// paths that hold one are kept out.
static bool CanBeWritten(std::string_view text) {
    return text.find_first_of("%@#|&]^") == std::string_view::npos;
}

// A bone Head with one unturned key at 30 becomes Head]30^0^0^0^0^0^0^1]& here. A bone without
// keys still leaves its name, and comes back with an empty AniKeys.
std::string AniPicMgrTool::AniClipDataToString(const AniClipData& data) {
    std::string text;
    for (const auto& [bone, keys] : data) {
        if (!CanBeWritten(bone)) {
            Log::Warning("a bone's name would break the show: " + bone);
            continue;
        }
        text += bone;
        text += ']';
        for (const auto& [time, pose] : keys) {
            Add(text, time);
            for (float value :
                 {pose.pos.x, pose.pos.y, pose.pos.z, pose.ro.x, pose.ro.y, pose.ro.z, pose.ro.w}) {
                text += '^';
                Add(text, value);
            }
            text += ']';
        }
        text += '&';
    }
    return text;
}

std::string ShowTexts::Poses(const Map<int, AniClips>& avatars) {
    if (avatars.empty())
        return Nothing;
    std::string text;
    // Goes by place and not through the map, so avatars come in rising order and a place outside 0
    // to Places - 1 is not written.
    for (int place = 0; place < Places; ++place)
        if (const AniClips* clips = avatars.Get(place)) {
            Add(text, place);
            text += '@';
            for (const auto& clip : *clips) {
                // ReadClip takes these five numbers in this very order, as nothing in the text
                // names them.
                for (int value :
                     {clip->allTime, clip->endTime, clip->startTime, clip->baseBiLi, clip->speed}) {
                    Add(text, value);
                    text += '|';
                }
                text += CanBeWritten(clip->path) ? clip->path : ""; // its picture alone is lost
                text += '|';
                text += AniPicMgrTool::AniClipDataToString(clip->data);
                text += '#';
            }
            text += '%';
        }
    return text;
}

// -- Reading -------------------------------------------------------------------------------------------------------

// The text up to the separator, which both go from the rest. Without one it is all.
static std::string_view Cut(std::string_view& rest, char separator) {
    // From "a|b" this returns "a" and leaves "b". The piece is a view into the caller's text and
    // lives no longer than that.
    std::size_t end = rest.find(separator);
    std::string_view piece = rest.substr(0, end);
    // Without a separator end + 1 would wrap round to 0: nothing would be removed, and the loops
    // that run until the rest is empty would not end.
    rest.remove_prefix(end == std::string_view::npos ? rest.size() : end + 1);
    return piece;
}

template <class T>
static bool Read(std::string_view text, T& value) {
    // The number must fill the whole text, so "12x" and an empty piece fail. from_chars also
    // accepts "inf" and "nan", which isfinite turns away.
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() && std::isfinite(double(value));
}

// Takes a time and seven floats. A missing number fails, since Cut then yields an empty piece;
// anything after the eighth is ignored.
static bool ReadKey(std::string_view text, AniKey& key) {
    AniRoPos& pose = key.pose;
    if (!Read(Cut(text, '^'), key.time) || !ShowTexts::IsTime(key.time))
        return false;
    for (float* value :
         {&pose.pos.x, &pose.pos.y, &pose.pos.z, &pose.ro.x, &pose.ro.y, &pose.ro.z, &pose.ro.w})
        if (!Read(Cut(text, '^'), *value))
            return false;
    pose.ro = pose.ro.Normalised(); // poses that nobody set were stored as four zeros
    return true;
}

Result<AniClipData> AniPicMgrTool::StringToAniClipData(std::string_view text) {
    AniClipData data;
    std::vector<AniKey> keys;
    while (!text.empty()) {
        // Every bone ends with a separator, and a doubled one gives an empty entry, which is
        // skipped.
        std::string_view entry = Cut(text, '&');
        if (entry.empty())
            continue;
        std::string bone(Cut(entry, ']'));
        // One buffer serves all bones: AniKeys gets a copy of it, so its memory stays for the next
        // bone.
        keys.clear();
        while (!entry.empty())
            if (std::string_view written = Cut(entry, ']'); !written.empty())
                if (!ReadKey(written, keys.emplace_back()))
                    return Failure("the show has a damaged key of " + bone + ": " +
                                   std::string(written.substr(0, 100)));
        // AniKeys puts the keys in order, so the text need not be sorted. A bone that comes twice
        // keeps only its later entry.
        data[bone] = AniKeys(keys);
    }
    return data;
}

static Result<Shared<UIAniClipInfo>> ReadClip(std::string_view text) {
    auto clip = Create<UIAniClipInfo>();
    for (int* value :
         {&clip->allTime, &clip->endTime, &clip->startTime, &clip->baseBiLi, &clip->speed})
        if (!Read(Cut(text, '|'), *value) || !ShowTexts::IsTime(*value))
            return Failure("the show has a damaged clip");
    clip->path = Cut(text, '|');
    // The fields have been cut off by now, so what is left of the text is the bones alone.
    auto data = AniPicMgrTool::StringToAniClipData(text);
    if (!data)
        return Failure(data.error());
    clip->data = std::move(*data);
    // An open end becomes the last key, but not less than the start: with a start of 30 and a last
    // key at 20 the end is 30. ReadPoses compares end and start, so this has to come first.
    if (constexpr int Open = -1; clip->endTime == Open)
        clip->endTime =
            std::max(clip->startTime, AniPicMgrTool::GetAllTimeByAniClipData(clip->data));
    if (clip->startTime < 0)
        return Failure("the show has a clip that begins before its first key");
    return clip;
}

Result<Map<int, AniClips>> ShowTexts::ReadPoses(std::string_view text) {
    Map<int, AniClips> avatars;
    if (text == Nothing)
        return avatars;
    while (!text.empty()) {
        std::string_view entry = Cut(text, '%');
        if (entry.empty())
            continue;
        int place = 0, length = 0;
        // The clips of an avatar follow its place, so a text without a number before @ cannot be
        // assigned to anybody.
        if (!Read(Cut(entry, '@'), place))
            return Failure("the show has an avatar without a place");
        AniClips clips;
        while (!entry.empty()) {
            std::string_view written = Cut(entry, '#');
            if (written.empty())
                continue;
            auto clip = ReadClip(written);
            if (!clip)
                return Failure(clip.error());
            // Older clients kept what was left behind a cut, though nothing was. Keys by hand come last, in any case.
            if ((*clip)->endTime < (*clip)->startTime) {
                // With more clips after it, such a clip is dropped. As the last one it holds the
                // keys by hand, so its data is kept in a new clip.
                if (!entry.empty())
                    continue;
                clip = ByHand((*clip)->data);
            }
            // Checked after each clip, so that the sum is refused as soon as it is no valid time.
            if (!IsTime(length += (*clip)->Span()))
                return Failure("the show never ends");
            clips.push_back(*clip);
        }
        // A place out of range is dropped only now, so damage within it still fails the whole
        // show. If a place comes twice, the later one wins.
        if (place >= 0 && place < Places && !clips.empty())
            avatars[place] = std::move(clips);
    }
    return avatars;
}

// -- Moves ---------------------------------------------------------------------------------------------------------

std::string AniPicMgrTool::ACDToDicToStr(const AniClips& clips) {
    Map<std::string, std::string> bones; // the keys of each, as a text within a text
    int start = 0;
    for (const auto& clip : clips) {
        for (const auto& [bone, keys] : clip->data)
            for (const auto& [time, pose] : keys) {
                // Both ends belong to the clip. A bone whose keys all lie outside gets no entry,
                // because bones[bone] is first touched after this test.
                if (time < clip->startTime || time > clip->endTime)
                    continue;
                std::string& text = bones[bone];
                text += text.empty() ? R"({\"time\":)" : R"(,{\"time\":)";
                // Clips are laid end to end: after a first clip with a span of 60, a key at 25 in
                // a clip that starts at 10 is written as 60 + 25 - 10 = 75.
                Add(text, start + time - clip->startTime);
                auto add = [&text](const char* name, float value) {
                    text += name;
                    Add(text, value);
                };
                add(R"(,\"pos\":{\"x\":)", pose.pos.x);
                add(R"(,\"y\":)", pose.pos.y);
                add(R"(,\"z\":)", pose.pos.z);
                add(R"(},\"ro\":{\"x\":)", pose.ro.x);
                add(R"(,\"y\":)", pose.ro.y);
                add(R"(,\"z\":)", pose.ro.z);
                add(R"(,\"w\":)", pose.ro.w);
                text += R"(},\"hasPos\":true,\"hasRo\":true})";
            }
        start += clip->Span();
    }
    std::string file = "[";
    for (const auto& [bone, keys] : bones) {
        // The keys were written with their quotes already escaped, since they go into a string.
        // The name is not, so Json writes it.
        file += (file.size() > 1 ? R"(,{"key":)" : R"({"key":)") + Json(bone).Write();
        ((file += R"(,"value":"[)") += keys) += R"(]"})";
    }
    return file += ']';
}

Result<AniDates> AniPicMgrTool::ReadMove(const std::string& text, int ticks) {
    auto file = Json::Parse(text);
    if (!file || !file->IsArray())
        return Failure("a move is no list of bones");
    AniDates dates;
    for (const Json& bone : file->Items()) {
        // The value is a string, so it takes a second parse to get at the keys.
        auto keys = Json::Parse(bone["value"].AsText());
        if (!keys || !keys->IsArray())
            return Failure("a move has no keys for " + bone["key"].AsText());
        // A bone listed twice gets the keys of both entries in one list, in the order of the file
        // and not sorted by time.
        auto& list = dates[bone["key"].AsText()];
        for (const Json& key : keys->Items()) {
            const Json &pos = key["pos"], &ro = key["ro"];
            // Multiplied as long long, as twice a large int could overflow. A key without a time
            // counts as -1 and is refused below.
            const long long time = 1LL * key["time"].AsInt(-1) * ticks;
            AniDate date{
                .time = int(time),
                .pos = {pos["x"].AsFloat(), pos["y"].AsFloat(), pos["z"].AsFloat()},
                .ro = {ro["x"].AsFloat(), ro["y"].AsFloat(), ro["z"].AsFloat(), ro["w"].AsFloat()},
                .hasPos = key["hasPos"].AsBool(),
                .hasRo = key["hasRo"].AsBool()};
            // An infinity or NaN in any of the seven numbers makes the sum one as well, so a
            // single test covers them all.
            float sum = date.pos.x + date.pos.y + date.pos.z + date.ro.x + date.ro.y + date.ro.z +
                        date.ro.w;
            if (time < 0 || !ShowTexts::IsTime(time) || !std::isfinite(sum))
                return Failure("a move has a damaged key for " + bone["key"].AsText());
            date.ro = date.ro.Normalised();
            list.push_back(date);
        }
    }
    return dates;
}
