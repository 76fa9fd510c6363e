/*
 * Turns a draft into JSON text, packs such text for the server, and reads the packed form back.
 * Write takes the record through engine::ToJson and then through a writer of its own, which fixes
 * how numbers and letters look. Unpack goes the way of Pack backwards, from numbers to bytes to
 * JSON to the record, and gives a failure at the first stage that can't go on.
 */
#include "editor/modelbuilder/ModelDratfDataS.h"

#include "engine/data/Encode.h"
#include "engine/data/Gzip.h"
#include "scene/materials/SaveMaterialData.h"

#include <charconv>

DESCRIBE(ModelDratfSegment, Record,
         FIELDS(position, rotate, localscale, vertices, uvs, normals, subMeshCount, matShader,
                triangles))
DESCRIBE(ModelDratfDataS, Record, FIELDS(modelDratfSegments))

// All digits that it takes to read the same number again.
static std::string Exactly(double number) {
    // The shortest form of a double takes at most 24 characters, so to_chars can't run out of room
    // here.
    char digits[32];
    return engine::ToUpper({digits, std::to_chars(digits, std::end(digits), number).ptr});
}

// As older clients write and read it: "1.0" for numbers that may have a fraction, and nothing beyond ASCII.
static void Write(std::string& out, const Json& json) {
    auto each = [&](char open, const auto& items, char close, const auto& write) {
        out += open;
        // exchange hands out the old value: nothing before the first item, a comma before each
        // later one.
        for (const char* before = ""; const auto& item : items)
            out += std::exchange(before, ","), write(item);
        out += close;
    };
    if (json.GetKind() == Json::Kind::Number) {
        const std::string number = Exactly(json.AsFloat());
        out += number;
        // 5 becomes "5.0", whole counts and indices included, while "0.25" and "1E+30" stay as
        // they are. The E is a capital because Exactly has raised it.
        if (number.find_first_of(".E") == number.npos)
            out += ".0";
    } else if (json.IsArray()) {
        each('[', json.Items(), ']', [&](const Json& item) { Write(out, item); });
    } else if (json.IsObject()) {
        each('{', json.Members(), '}', [&](const Json::Member& member) {
            out += Json(member.key).Write() + ':';
            Write(out, member.value);
        });
    } else {
        // Strings, true, false and null come here, already quoted and escaped where needed. A sign
        // beyond U+FFFF gives two escapes, one for each half of its surrogate pair.
        for (char16_t unit : engine::ToUtf16(json.Write()))
            if (unit < 0x7F)
                out += char(unit);
            else
                out += "\\u" + engine::ToHex(std::string{char(unit >> 8), char(unit)});
    }
}

std::string ModelDratfDataS::Write() const {
    std::string text;
    ::Write(text, engine::ToJson(*this));
    return text;
}

std::string ModelDratfDataS::Pack(const std::string& json) {
    std::string text;
    for (char byte : engine::Gzip(json)) {
        if (!text.empty())
            text += '/';
        // Without the cast, byte 139 would be written as -117 wherever char is signed, and Unpack
        // would refuse it.
        text += ToText(int(static_cast<unsigned char>(byte)));
    }
    return text;
}

Result<Shared<ModelDratfDataS>> ModelDratfDataS::Unpack(const std::string& text) {
    std::string bytes;
    for (const std::string& part : engine::Split(text, "/")) {
        auto number = engine::ParseNumber(part);
        if (!number || *number < 0 || *number > 255)
            return engine::Failure("\"" + part + "\" in a draft is no byte");
        bytes += char(static_cast<unsigned char>(*number));
    }
    auto unpacked = engine::Gunzip(bytes, 256u << 20);
    auto json = unpacked ? Json::Parse(*unpacked) : engine::Failure(unpacked.error());
    // A failed unpacking arrives here as well, since it was passed on into `json`.
    if (!json)
        return engine::Failure(json.error());
    auto draft = engine::FromJson<ModelDratfDataS>(*json);
    return draft ? Result<Shared<ModelDratfDataS>>(draft) : engine::Failure("this is no draft");
}
