// Signatures (Ed25519): they prove who made a text, and that nobody changed it since. Keys and
// signatures are bytes; texts hold them in Base64.
#pragma once

#include "engine/base/Errors.h"

#include <string>
#include <string_view>

namespace engine {

struct SigningKey {
    std::string secret, open; // 32 bytes each; whoever has the open one can only check

    static SigningKey New();
    static Result<SigningKey> FromSecret(std::string_view secret);
};

std::string Sign(std::string_view bytes, const SigningKey& key);
bool IsSigned(std::string_view bytes, std::string_view signature, std::string_view openKey);

} // namespace engine
