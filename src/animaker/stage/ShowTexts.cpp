/*
 * Turns the parts of a show into texts and files, and reads such texts back with checks. A part
 * with nothing in it is written as Nothing, which reads as an empty object and not as an error.
 * Poses are written and read on a worker thread that answers through a callback, while the shorter
 * parts are done in place. A reader stops with a Failure at damaged content, but passes over names
 * that aren't places of the stage.
 */
#include "animaker/stage/ShowTexts.h"

#include "animaker/stage/AniPicMgrTool.h"
#include "animaker/view/MakerModes.h"
#include "engine/base/Worker.h"
#include "util/ZipClass.h"

#include <cmath>

using engine::Failure;

static Result<Json> Object(const std::string& text) {
    // Callers find an object without members here and need no special case for a part that was
    // never filled.
    if (text == ShowTexts::Nothing || text.empty())
        return Json::Object();
    auto json = Json::Parse(text);
    if (!json || !json->IsObject())
        return Failure("a show has a damaged part: " + text.substr(0, 100));
    return json;
}

// "P1" to "P5"; servers add things of their own.
static std::optional<int> PlaceOf(std::string_view name) {
    auto place = ParseEnum<AniCharacter>(name);
    if (!place || *place < AniCharacter::P1 || *place > AniCharacter::P5)
        return std::nullopt;
    // A place is the enum's value less one, and NameOf adds the one again, so the two must change
    // together. With P1 as 1, "P3" is place 2.
    return int(*place) - 1;
}

static std::string NameOf(int place) { return EnumName(AniCharacter(place + 1)); }

Shared<UIAniClipInfo> ShowTexts::ByHand(const AniClipData& data) {
    return Create<UIAniClipInfo>(AniPicMgrTool::GetAllTimeByAniClipData(data), 1, data);
}

// -- Beside the frames -------------------------------------------------------------------------------------------

static engine::Worker& Writer() {
    // Writing and reading share this worker. It is made at the first call, and the language sees
    // to it that this happens once.
    static engine::Worker worker;
    return worker;
}

void ShowTexts::WriteAside(const Map<int, AniClips>& avatars, const AniClips& first,
                           const Callback<Written>& done) {
    Map<int, AniClips> copies; // another thread reads them
    for (const auto& [place, clips] : avatars)
        copies[place] = AniPicMgrTool::Clone(clips);
    // The job owns its copies and its result, so edits on the stage during the writing don't get
    // into it.
    Writer().Run(
        [avatars = std::move(copies), first = AniPicMgrTool::Clone(first)] {
            return Written{engine::WebForm().Add("show_json", Poses(avatars)),
                           engine::WebForm().AddFile(
                               "show", ZipClass::ZipByte(AniPicMgrTool::ACDToDicToStr(first)),
                               "action.txt", "text/plain")};
        },
        done);
}

// The text is taken by value and moved into the job, which may run when the caller's own string is
// gone.
void ShowTexts::ReadPosesAside(std::string text, const Callback<Result<Map<int, AniClips>>>& done) {
    Writer().Run([text = std::move(text)] { return ReadPoses(text); }, done);
}

// -- The camera ----------------------------------------------------------------------------------------------------

std::string ShowTexts::Camera(const AniKeys& keys) {
    if (keys.empty())
        return Nothing;
    Json json = Json::Object();
    // The time is the member's name, and the value holds seven numbers, rotation before position:
    // 0, 0, 0, 1 for no turn, then for example 0, 1, 4. ReadCamera relies on this order.
    for (const auto& [time, pose] : keys)
        json.Set(ToText(time), Format("{0},{1},{2},{3}|{4},{5},{6}", pose.ro.x, pose.ro.y,
                                      pose.ro.z, pose.ro.w, pose.pos.x, pose.pos.y, pose.pos.z));
    return json.Write();
}

Result<AniKeys> ShowTexts::ReadCamera(const std::string& text) {
    auto json = Object(text);
    if (!json)
        return Failure(json.error());
    std::vector<AniKey> keys;
    for (auto [name, value] : json->Members()) {
        // This member may stand among the times, and would fail as a key.
        if (name == "user_id")
            continue;
        auto time = engine::ParseInteger(name);
        std::vector<float> numbers;
        // With the bar turned into a comma, one split gives all seven numbers. A part that isn't a
        // finite number is left out, so "0,0,x,1|0,1,4" gives six and fails the count below. The
        // test comes after the change to float, because 1e99 fits a double but not a float.
        for (const std::string& part :
             engine::Split(engine::Replace(value.AsText(), "|", ","), ","))
            if (auto number = engine::ParseNumber(part); number && std::isfinite(float(*number)))
                numbers.push_back(float(*number));
        if (!time || *time < 0 || !IsTime(*time) || numbers.size() != 7)
            return Failure("a show has a damaged camera key: " + std::string(name));
        const auto& n = numbers;
        // The position comes last in the text but first in the pose. The rotation is normalised,
        // as numbers that went through a text needn't have a length of exactly 1.
        keys.push_back(
            {int(*time), {{n[4], n[5], n[6]}, Quaternion{n[0], n[1], n[2], n[3]}.Normalised()}});
    }
    return AniKeys(std::move(keys));
}

// -- Short ones ----------------------------------------------------------------------------------------------------

static std::string Single(const char* name, const std::string& value) {
    // An empty value becomes Nothing and not a member with an empty text, so a part that isn't set
    // has one way of being written.
    return value.empty() ? ShowTexts::Nothing : Json::Object({{name, value}}).Write();
}

static Result<std::string> ReadSingle(const char* name, const std::string& text) {
    auto json = Object(text);
    if (!json)
        return Failure(json.error());
    return (*json)[name].AsText();
}

std::string ShowTexts::Music(const std::string& song) { return Single("Music", song); }
Result<std::string> ShowTexts::ReadMusic(const std::string& text) {
    return ReadSingle("Music", text);
}
static Result<Shared<SaveKeyAudioClip>> ReadPiece(const Json& written) {
    constexpr double Day = 24 * 3600;
    auto piece = engine::FromJson<SaveKeyAudioClip>(written);
    // The good case is spelled out and then negated, so that a time that is not a number fails
    // too, as each comparison with it is false. A piece from 5 to 5 passes, one from 8 to 5
    // doesn't, and the end must lie below 86400 seconds.
    if (!piece ||
        !(piece->startTime >= 0 && piece->endTime >= piece->startTime && piece->endTime < Day))
        return Failure("a show has a damaged piece of music");
    return piece;
}

// Each is a text within the text.
Result<List<Shared<SaveKeyAudioClip>>> ShowTexts::ReadPieces(const std::string& text) {
    auto json = Object(text);
    if (!json)
        return Failure(json.error());
    List<Shared<SaveKeyAudioClip>> pieces;
    for (auto [name, written] : json->Members()) {
        // "Music" is the song that ReadMusic takes, not a piece with times.
        if (name == "Music" || name == "user_id")
            continue;
        auto object = Object(written.AsText());
        auto piece = object ? ReadPiece(*object) : Failure(object.error());
        // One damaged piece fails the whole list, so the caller never gets a shortened one without
        // knowing.
        if (!piece)
            return Failure(piece.error());
        pieces.push_back(*piece);
    }
    return pieces;
}

std::string ShowTexts::Scene(const std::string& room) { return Single("room_id", room); }
Result<std::string> ShowTexts::ReadScene(const std::string& text) {
    return ReadSingle("room_id", text);
}

std::string ShowTexts::Moulds(const Map<int, std::string>& looks) {
    if (looks.empty())
        return Nothing;
    Json json = Json::Object();
    // Going through the places, not the map, gives a fixed order and leaves out entries outside 0
    // to Places - 1.
    for (int place = 0; place < Places; ++place)
        if (const std::string* look = looks.Get(place))
            json.Set(NameOf(place), *look);
    return json.Write();
}

Result<Map<int, std::string>> ShowTexts::ReadMoulds(const std::string& text) {
    auto json = Object(text);
    if (!json)
        return Failure(json.error());
    Map<int, std::string> looks;
    for (auto [name, value] : json->Members())
        if (auto place = PlaceOf(name))
            looks[*place] = value.AsText();
    return looks;
}

// -- Faces and music ---------------------------------------------------------------------------------------------

constexpr std::pair<const char*, float FaceShapesData::*> Weights[] = {
    {"ZUOYANKAIHE", &FaceShapesData::ZUOYANKAIHE},
    {"YOUYANKAIHE", &FaceShapesData::YOUYANKAIHE},
    {"ZUI_A", &FaceShapesData::ZUI_A},
    {"ZUI_O", &FaceShapesData::ZUI_O},
    {"MEIMAOQINGXIE_Q", &FaceShapesData::MEIMAOQINGXIE_Q},
    {"MEIMAOQINGXIE_E", &FaceShapesData::MEIMAOQINGXIE_E},
};

std::string ShowTexts::Extend(const Extras& extras) {
    Json faces = Json::Object(), pieces = Json::Array();
    for (const auto& [place, keys] : extras.faces) {
        Json list = Json::Array();
        for (const FaceShapesData& face : keys) {
            Json key = Json::Object({{"time", face.time}});
            // Weights of 0 are left out of the text. The same table serves ReadExtend, so a name
            // changed in it would no longer be found in shows that are already saved.
            for (auto [name, weight] : Weights)
                if (face.*weight != 0)
                    key.Set(name, face.*weight);
            list.Append(key);
        }
        faces.Set(NameOf(place), list);
    }
    for (const auto& piece : extras.pieces)
        pieces.Append(engine::ToJson(piece));
    // Nothing stands for both being empty. With only one of them filled, both members are written.
    if (faces.Size() == 0 && pieces.Size() == 0)
        return Nothing;
    return Json::Object({{"faces", faces}, {"pieces", pieces}}).Write();
}

Result<ShowTexts::Extras> ShowTexts::ReadExtend(const std::string& text) {
    auto json = Object(text);
    if (!json)
        return Failure(json.error());
    Extras extras;
    for (auto [name, list] : (*json)["faces"].Members())
        if (auto place = PlaceOf(name))
            for (const Json& key : list.Items()) {
                // The default of -1 makes a key without a time fail the next test, where 0 would
                // pass as a real time.
                FaceShapesData face{.time = key["time"].AsInt(-1)};
                if (face.time < 0 || !IsTime(face.time))
                    return Failure("a show has a face without a time");
                // A weight out of range is brought back and not refused: 130 becomes 100, and -5
                // becomes 0.
                for (auto [shape, weight] : Weights)
                    face.*weight = std::clamp(key[shape].AsFloat(), 0.0f, 100.0f);
                extras.faces[*place].Set(face);
            }
    for (const Json& written : (*json)["pieces"].Items()) {
        // These pieces are objects themselves, not texts within the text as in ReadPieces, so they
        // go straight to the common check.
        auto piece = ReadPiece(written);
        if (!piece)
            return Failure(piece.error());
        extras.pieces.push_back(*piece);
    }
    return extras;
}
