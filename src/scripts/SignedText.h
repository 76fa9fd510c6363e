// SignedText: scripts as they travel: a line with their kind, version and signature, then the text.
// The signature covers all three, so that an older text, or one of another kind, can't take the place
// of this one.
// Not in use yet: Seal.
#pragma once

namespace engine {
struct SigningKey;
}

struct SignedText {
    int version = 0;
    std::string text;

    // `openKey` in Base64. An error when the bytes are of another kind or signed by somebody else.
    static Result<SignedText> Open(std::string_view bytes, std::string_view kind,
                                   std::string_view openKey);
    static std::string Seal(std::string_view text, std::string_view kind, int version,
                            const engine::SigningKey& key);
};
