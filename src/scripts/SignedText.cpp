/*
 * Packs a script text behind one header line and opens it again after checking the signature. Both
 * directions build the signed bytes in the same helper, from kind, version and text, so a changed
 * layout makes texts sealed before it fail to open. Open hands out the text after the kind, the
 * version and the signature have all passed.
 */
#include "scripts/SignedText.h"

#include "engine/data/Encode.h"
#include "engine/data/Signature.h"

static std::string Signed(std::string_view text, std::string_view kind, std::string_view version) {
    return Format("{0} {1}\n", kind, version) + std::string(text);
}

Result<SignedText> SignedText::Open(std::string_view bytes, std::string_view kind,
                                    std::string_view openKey) {
    std::size_t end = bytes.find('\n');
    // A newline at offset 200 still passes, one at 201 doesn't, so a long first line is never
    // split.
    if (end == bytes.npos || end > 200)
        return engine::Failure("these are no signed scripts");
    auto words = engine::Split(std::string(bytes.substr(0, end)), " ");
    std::string_view text = bytes.substr(end + 1);
    if (words.size() != 3 || words[0] != kind)
        return engine::Failure(Format("these are no signed scripts of the kind \"{0}\"", kind));
    auto version = engine::ParseInteger(words[1]);
    auto signature = engine::FromBase64(words[2]);
    auto key = engine::FromBase64(openKey);
    // The signature is checked against the version as the header spells it, not against the parsed
    // number.
    if (!version || *version < 0 || *version > std::numeric_limits<int>::max() || !signature ||
        !key || !engine::IsSigned(Signed(text, kind, words[1]), *signature, *key))
        return engine::Failure("the scripts' signature is wrong");
    return SignedText{int(*version), std::string(text)};
}

std::string SignedText::Seal(std::string_view text, std::string_view kind, int version,
                             const engine::SigningKey& key) {
    std::string number = ToText(version);
    return Format("{0} {1} {2}\n", kind, number,
                  engine::ToBase64(engine::Sign(Signed(text, kind, number), key))) +
           std::string(text);
}
